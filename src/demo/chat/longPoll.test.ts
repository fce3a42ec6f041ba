import { inDemo, startDemo } from '@test/demo';
import type { WaitAnswer, WaitRequest } from '@/api/records/chat';
import { MockApi } from '../MockApi';
import { CHEF } from '../personas';

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

/** What the next poll after the current version says, and how long it took. */
async function nextNews(request: WaitRequest = {}): Promise<WaitAnswer & { took: number }> {
  const start = Date.now();
  const call = demo
    .wait({ v: String(demo.s.version), ...request })
    .then((news) => ({ ...news, took: Date.now() - start }));
  let arrived = false;
  call.then(() => {
    arrived = true;
  });
  while (!arrived) await pass(100);
  return call;
}

test('the first poll answers at once, with everything', async () => {
  const news = await demo.wait({});
  expect(news).toMatchObject({ v: '1', fp: '1', total: 8, requests: 1, folders_v: '1', signals: [], woke: true });
  expect(news.conversations).toHaveLength(5);
  expect(news).not.toHaveProperty('messages');
});

test('a poll without news ends after 25 seconds, and a cancelled one soon', async () => {
  const { took, v } = await nextNews();
  expect([took >= 25_000, took <= 25_300, v]).toEqual([true, true, '1']);

  const cancel = new AbortController();
  const cancelled = demo.wait({ v: '1' }, cancel.signal);
  cancelled.catch(() => {});
  cancel.abort();
  await pass(300);
  await expect(cancelled).rejects.toMatchObject({ status: -1, code: 'aborted', message: 'İptal edildi' });
});

test('a message is received, read and answered', async () => {
  const { id } = await inDemo(demo.send(6, { client_id: 'a', body: 'Selam' }));
  // The reply came 2600 ms after the message was in.
  await pass(700);
  const news = await nextNews({ v: '0', c: 6, after: id });
  expect(news.messages).toMatchObject([{ id: id + 1, body: expect.stringMatching(/Tamamdır|Anlaşıldı|Hemen/) }]);
  expect(news).toMatchObject({ peer_read: id + 2, read_upto: id, delivered_upto: id, typing: [] });
});

test('the steps of an answer wake the poll one by one', async () => {
  await demo.wait({});
  const sent = demo.send(3, { client_id: 'a', body: 'Kaç kişiyiz?' });
  const typing = await nextNews({ c: 3 });
  expect([typing.typing, typing.delivered_upto]).toEqual([[CHEF.firstName], 310]);
  const { id } = await sent;
  const delivered = await nextNews({ c: 3, after: id });
  expect([delivered.delivered_upto, delivered.read_upto]).toEqual([id, 305]);
  const answered = await nextNews({ c: 3, after: id });
  expect([answered.messages?.length, answered.read_upto, answered.typing]).toEqual([1, id, []]);
});

test('a deletion is told once, to whoever looks at that conversation', async () => {
  await inDemo(demo.deleteMessages(3, [305], 'everyone'));
  const told = async (c: number) => (await demo.wait({ c })).removed;
  expect([await told(4), await told(3), await told(3)]).toEqual([undefined, [305], undefined]);
});

test('marks that nobody has reached yet are null, and only people have a presence', async () => {
  const branch = await demo.wait({ c: 4 });
  expect(branch).toMatchObject({ read_upto: null, delivered_upto: null, pins: [404, 401], watch: null });
  expect(branch).not.toHaveProperty('presence');
  expect(await demo.wait({ c: 3 })).toMatchObject({ presence: { online: true } });
  await expect(demo.wait({ c: 99 })).rejects.toMatchObject({ status: 404 });
});

test('nobody answers in a world that has been left', async () => {
  await inDemo(demo.send(6, { client_id: 'a', body: 'Selam' }));
  demo.s.personalize('Ece Yalman', 'ece.yalman', false);
  const { version } = demo.s;
  await pass(5000);
  expect(demo.s.version).toBe(version);
});
