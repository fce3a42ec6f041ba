import { inDemo, startDemo } from '@test/demo';
import { MockApi } from '../MockApi';
import { CONTACT, OWNER } from '../personas';

const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

test('a message sent twice is there once', async () => {
  const input = { client_id: 'a', body: 'Merhaba', reply_to_id: 303 };
  const [first, second] = await Promise.all([inDemo(demo.send(3, input)), inDemo(demo.send(3, input))]);
  expect(second.id).toBe(first.id);
  expect(first.reply).toMatchObject({ id: 303, type: 'file', body: expect.stringMatching(/^📄 .+\.pdf$/) });
  expect(Date.parse(first.editable_until!) - Date.parse(first.created_at)).toBe(48 * 3_600_000);
  expect(await inDemo(demo.send(3, { client_id: 'b', sticker: 'kahve' }))).toMatchObject({
    type: 'sticker',
    body: 'kahve',
    editable_until: null,
  });
});

test('an upload tells its progress, and a view-once photo keeps its caption to itself', async () => {
  const steps: number[] = [];
  const photo = {
    client_id: 'a',
    kind: 'image',
    uri: 'blob:a',
    name: 'a.jpg',
    mime: 'image/jpeg',
    caption: 'Vitrin',
  } as const;
  const sent = await inDemo(demo.upload(3, photo, (step) => steps.push(step)));
  expect(steps).toEqual([0.2, 0.4, 0.6, 0.8, 1]);
  expect(sent).toMatchObject({
    body: 'Vitrin',
    delivery: 'sent',
    attachment: { id: sent.id + 1, thumb: 'blob:a', name: null },
  });
  expect(await inDemo(demo.upload(3, { ...photo, client_id: 'b', view_once: true }))).toMatchObject({
    body: null,
    view_once: { opened: false, can_open: false },
  });
});

test('pages of a long conversation', async () => {
  for (let i = 0; i < 60; i += 1) demo.pro.note(2, `Satır ${i}`);
  const page = async (query: Parameters<MockApi['messages']>[1]) => {
    const { messages, has_before, has_after, conversation } = await inDemo(demo.messages(2, query));
    return [messages[0]?.body, messages.length, has_before, has_after, Boolean(conversation)];
  };
  const id = (line: number) => 1000 + line;
  expect(await page({})).toEqual(['Satır 10', 50, false, false, true]);
  expect(await page({ before: id(5) })).toEqual([expect.stringContaining('toplantı'), 6, false, false, false]);
  expect(await page({ after: id(57) })).toEqual(['Satır 58', 2, false, false, false]);
  expect(await page({ around: id(30) })).toEqual(['Satır 15', 30, false, true, false]);
  expect(await page({ around: 9999 })).toEqual(['Satır 45', 15, false, false, false]);
});

test('opening a conversation reads it', async () => {
  await inDemo(demo.conversations());
  const { version } = demo.s;
  await inDemo(demo.messages(4));
  expect(demo.s.find(4)).toMatchObject({ unread: 0, unread_mentions: 0 });
  expect([await demo.markRead(3), demo.s.version]).toEqual([1, version]);
});

test('a reaction goes the way it came', async () => {
  const react = async (id: number, emoji: string) => (await inDemo(demo.react(3, id, emoji))).reactions;
  expect(await react(301, '👍')).toEqual([{ e: '👍', n: 2, me: true }]);
  expect(await react(301, '👍')).toEqual([{ e: '👍', n: 1, me: false }]);
  expect(await react(300, '😢')).toEqual([{ e: '😢', n: 1, me: true }]);
  expect(await react(300, '😢')).toEqual([]);
});

test('only my own messages can be taken back from everybody', async () => {
  await expect(inDemo(demo.deleteMessages(3, [305, 306], 'everyone'))).rejects.toMatchObject({ status: 403 });
  await expect(inDemo(demo.deleteMessages(3, Array(101).fill(305), 'me'))).rejects.toMatchObject({ status: 422 });
  expect(await inDemo(demo.deleteMessages(3, [310, 302, 7], 'me'))).toEqual({ removed: [302, 310], mode: 'me' });
  expect(demo.s.find(3).preview).toMatchObject({ text: '📷 Tek seferlik fotoğraf', who: '' });
});

test('a conversation is emptied for both sides only between two people', async () => {
  await expect(inDemo(demo.clearConversation(5, 'both'))).rejects.toThrow('Yalnızca birebir sohbetlerde yapılabilir.');
  expect(await inDemo(demo.clearConversation(3, 'both'))).toEqual({
    ok: true,
    cleared_upto: 310,
    removed: [301, 305, 310],
    total: 5,
  });
  expect(await inDemo(demo.clearConversation(5, 'me'))).toMatchObject({ cleared_upto: 503, removed: [] });
});

test('a new group gets a number that no other has', async () => {
  const first = await inDemo(demo.createGroup('Barista kursu', [18, 21, 25]));
  await demo.leave(6);
  const second = await inDemo(demo.createGroup('Yılbaşı', [18]));
  expect([first, second]).toEqual([56, 57]);
  expect(demo.s.convs[3]).toMatchObject({ title: 'Barista kursu', subtitle: '4 üye' });
  expect((await inDemo(demo.conversation(first))).members).toHaveLength(4);
  expect((await inDemo(demo.messages(first))).messages).toMatchObject([{ body: `${OWNER.name} grubu oluşturdu` }]);
});

test('a personal account makes groups of the people it talks with', async () => {
  await inDemo(demo.login('kisisel@a.example', 'x', device));
  await expect(inDemo(demo.createGroup('Gezi', [41]))).rejects.toThrow('yalnızca sohbet ettiğiniz');
  const id = await inDemo(demo.createGroup('Gezi', [CONTACT.id]));
  await expect(inDemo(demo.addMembers(id, [30, 42]))).rejects.toMatchObject({ status: 422 });
  expect(await inDemo(demo.addMembers(id, [30, CONTACT.id]))).toMatchObject({ subtitle: '3 üye' });
  await expect(inDemo(demo.openDirect(30))).rejects.toMatchObject({ status: 404 });
});

test.each([
  ['', [30, 41]],
  ['@okul', [30]],
  ['pel', [41]],
  ['zz', []],
])('a business finds people of others by "%s"', async (text, ids) => {
  expect((await inDemo(demo.searchPeople(text))).results.map(({ id }) => id)).toEqual(ids);
});
