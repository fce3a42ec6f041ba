/*
 * Runs the demo's chat operations through MockApi and checks both the replies and the state behind
 * them. Every test starts with a new demo, so the ids it expects, such as 70 for the first new
 * poll or 1000 for the first new message, depend only on the calls within that test. Time is
 * jest's fake clock: pass moves it on, which also fires the timers for votes and scheduled
 * messages.
 */
import { inDemo, startDemo } from '@test/demo';
import type { PollInput } from '@/api/records/chat';
import { isoTime } from '../answering';
import { MockApi } from '../MockApi';
import { CASHIER, CHEF, FIRST_BRANCH, OWNER, WAITER } from '../personas';

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

const MINUTE = 60_000;
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const inMinutes = (minutes: number) => isoTime(Date.now() + minutes * MINUTE);
const ids = (list: readonly { id: number }[]) => list.map(({ id }) => id);

test('pins: newest first, ten at most, each announced once', async () => {
  const pin = async (conversation: number, message: number) =>
    (await inDemo(demo.pin(conversation, message))).map(({ message_id }) => message_id);
  // Two messages are pinned from the start, and the new pin goes in front of them.
  expect(await pin(4, 402)).toEqual([402, 404, 401]);
  expect(demo.s.find(4).preview).toMatchObject({ text: `${OWNER.firstName} bir mesajı sabitledi`, system: true });
  for (const id of [403, 405, 406, 407, 408]) await pin(4, id);
  // Three pins, five more from the line above and these two new messages make exactly ten.
  for (const client_id of ['a', 'b']) await pin(4, (await inDemo(demo.send(4, { client_id, body: 'Not' }))).id);
  const { version } = demo.s;
  expect(await pin(4, 401)).toHaveLength(10);
  // An unchanged version shows that pinning 401 again did nothing, although the list is full.
  expect(demo.s.version).toBe(version);
  const { id } = await inDemo(demo.send(4, { client_id: 'c', body: 'Not' }));
  await expect(pin(4, id)).rejects.toThrow('En fazla 10 mesaj sabitlenebilir. Önce birini kaldırın.');
  // Message 309 is a view-once photo, which cannot be pinned.
  await expect(pin(3, 309)).rejects.toThrow('Bu mesaj sabitlenemez.');
  expect(await inDemo(demo.unpin(4, 401))).toHaveLength(9);
});

test('forwarding keeps the order, and leaves out what cannot travel', async () => {
  const forward = (message_ids: number[], targets: number[]) =>
    inDemo(demo.forward({ conversation_id: 4, message_ids, targets }));
  // With a single target and nothing that may travel, the whole call fails instead of reporting a
  // failed target.
  await expect(forward([404], [3])).rejects.toMatchObject({ status: 403, message: 'İletilebilir mesaj yok.' });

  // The ids are out of order and 401 appears twice. Conversation 6 takes no cards, so it gets two
  // copies where conversation 3 gets three; 99 does not exist and is reported without stopping the
  // target after it.
  const { sent, failed } = await forward([402, 401, 404, 405, 401], [6, 99, 3]);
  expect(sent.map(({ message_ids }) => message_ids)).toEqual([
    [1000, 1001],
    [1002, 1003, 1004],
  ]);
  expect(failed).toEqual([{ conversation_id: 99, message: 'Sohbet bulunamadı.' }]);
  const [first] = demo.s.messagesOf(6).slice(-2);
  expect(first).toMatchObject({ body: expect.stringContaining('Kasa açıldı'), forwarded: true, forwarded_many: false });

  // Message 1000 is itself a forwarded copy, so forwarding it once more sets forwarded_many.
  await inDemo(demo.forward({ conversation_id: 6, message_ids: [1000], targets: [2] }));
  expect(demo.s.messagesOf(2).at(-1)).toMatchObject({ forwarded_many: true });
});

test('saved messages: newest first, each once, also when the message is gone', async () => {
  const list = async () =>
    (await inDemo(demo.saved())).items.map(({ message_id, message }) => [message_id, message?.id]);
  expect(await list()).toEqual([
    [405, 405],
    [303, 303],
  ]);
  await inDemo(demo.save(5, 503));
  // The second save must not add a second entry; the list below shows 503 once.
  await inDemo(demo.save(5, 503));
  await inDemo(demo.unsave(303));
  await expect(inDemo(demo.save(3, 309))).rejects.toThrow('Tek seferlik fotoğraf kaydedilemez.');
  // Eight days on, message 503 can no longer be seen. Its entry stays in the list with no message,
  // while 405 still has one.
  jest.setSystemTime(Date.now() + 8 * 1440 * MINUTE);
  expect(await list()).toEqual([
    [503, undefined],
    [405, 405],
  ]);
});

describe('polls', () => {
  const poll: PollInput = {
    question: ' Kaçta açalım? ',
    options: ['8', '  ', '9'],
    multiple: false,
    anonymous: false,
    client_uuid: 'p',
  };

  test('a new one comes alive by the vote of a member', async () => {
    const { id, poll: made } = await inDemo(demo.createPoll(5, poll));
    expect((await inDemo(demo.createPoll(5, poll))).id).toBe(id);
    // The blank option takes no id, so '9' gets 501 right after 500, and the question has lost its
    // outer spaces.
    expect(made).toMatchObject({ id: 70, question: 'Kaçta açalım?', options: [{ id: 500 }, { id: 501, text: '9' }] });
    await pass(4000);
    expect(demo.s.messagesOf(5).at(-1)?.poll).toMatchObject({
      total_voters: 1,
      options: [{ votes: 1, voters: [{ id: CASHIER.id, name: CASHIER.name }] }, { votes: 0 }],
    });
  });

  test('an anonymous one keeps both votes and names nobody', async () => {
    // The calls are started without waiting for them, so that my vote is cast before the member's
    // timer fires. The short step lets the poll be created; the long one covers both my vote and
    // the member's.
    const making = demo.createPoll(5, { ...poll, anonymous: true });
    await pass(400);
    const voting = demo.vote(5, (await making).poll!.id, [501]);
    await pass(4000);
    await voting;
    expect(demo.s.messagesOf(5).at(-1)?.poll).toMatchObject({
      total_voters: 2,
      my_votes: [501],
      options: [
        { votes: 1, me: false, voters: [] },
        { votes: 1, me: true, voters: [] },
      ],
    });
  });

  test('my vote can be taken back, and a closed poll takes none', async () => {
    const voted = async (options: number[]) => (await inDemo(demo.vote(4, 61, options))).poll!;
    // Three others have voted on this poll, so my vote makes four and taking it back leaves three.
    expect(await voted([612])).toMatchObject({ total_voters: 4, my_votes: [612] });
    expect(await voted([])).toMatchObject({ total_voters: 3, my_votes: [] });
    // Both options exist, so it is their number that is refused.
    await expect(voted([611, 612])).rejects.toThrow('Bu ankette tek seçenek seçilebilir.');
    await expect(voted([1])).rejects.toThrow('Geçersiz seçenek.');
    await expect(inDemo(demo.closePoll(4, 61))).rejects.toMatchObject({ status: 403 });

    await inDemo(demo.createPoll(5, poll));
    await inDemo(demo.closePoll(5, 70));
    await expect(inDemo(demo.vote(5, 70, [500]))).rejects.toMatchObject({ status: 409, message: 'Anket kapandı.' });
    // The new client_uuid matters: with 'p' the earlier poll would come back before the options
    // are checked.
    await expect(inDemo(demo.createPoll(5, { ...poll, client_uuid: 'q', options: ['8'] }))).rejects.toThrow('en az 2');
  });
});

test('who has seen my message', async () => {
  const names = async (conversation: number, message: number) => {
    const { read, delivered, pending, hidden } = await inDemo(demo.receipts(conversation, message));
    return [...[read, delivered, pending].map((people) => people.map(({ name }) => name)), hidden];
  };
  expect(await names(3, 305)).toEqual([[CHEF.name], [], [], 0]);
  // Delivered to the only other member, which does not count as read.
  expect(await names(3, 310)).toEqual([[], [CHEF.name], [], 0]);
  const photo = { client_id: 'a', kind: 'image', uri: 'blob:a', name: 'a.jpg', mime: 'image/jpeg' } as const;
  const { id } = await inDemo(demo.upload(5, photo));
  // A message just sent, with two others in the conversation: the first has it and the second is
  // pending.
  expect(await names(5, id)).toEqual([[], [CASHIER.name], [WAITER.name], 0]);
  await expect(names(3, 306)).rejects.toMatchObject({ status: 403 });
});

test('a view-once photo opens once', async () => {
  const { url, expires_in } = await inDemo(demo.openViewOnce(3, 309));
  expect(decodeURIComponent(url)).toMatch(/^data:image\/svg\+xml;utf8,<svg .*Tek seferlik · tanıtım<\/text><\/svg>$/);
  expect(expires_in).toBe(60);
  const shown = demo.fileSource(url)!.uri;
  // The file source carries the same drawing in base64, so both forms must decode to the same SVG
  // text.
  expect(Buffer.from(shown.split('base64,')[1]!, 'base64').toString()).toBe(decodeURIComponent(url.split('utf8,')[1]!));
  await expect(inDemo(demo.openViewOnce(3, 309))).rejects.toMatchObject({ status: 410 });
});

describe('scheduled messages', () => {
  const schedule = (minutes: number) => inDemo(demo.schedule(3, { body: ' Günaydın ', send_at: inMinutes(minutes) }));
  // Counts the trimmed text only, so a message sent with its spaces would not be found.
  const sent = () => demo.s.messagesOf(3).filter(({ body }) => body === 'Günaydın').length;

  test('one is sent at its time and listed behind those that wait', async () => {
    // 0.9 minutes is 54 seconds, just under the minimum of one minute.
    await expect(schedule(0.9)).rejects.toMatchObject({ fields: { send_at: [expect.stringContaining('1 dakika')] } });
    await expect(schedule(366 * 1440)).rejects.toThrow('En fazla 365 gün sonrası seçilebilir.');
    const { id } = await schedule(2);
    // The send time is counted from before the call to schedule, which uses up some of the clock
    // itself. The message is therefore due a little less than two minutes after the call returns,
    // between 117 and 118 seconds.
    await pass(2 * MINUTE - 3000);
    expect(sent()).toBe(0);
    await pass(1000);
    expect(sent()).toBe(1);
    const [waiting, done] = await inDemo(demo.scheduledList(3));
    expect([waiting?.id, waiting?.status, done]).toEqual([
      1,
      'pending',
      expect.objectContaining({ id, status: 'sent' }),
    ]);
    expect(new Date(waiting!.send_at).getHours()).toBe(9);
    await expect(inDemo(demo.updateScheduled(id, { body: 'x' }))).rejects.toMatchObject({ status: 409 });
  });

  test('an edited time is the only one', async () => {
    const { id } = await schedule(5);
    // Moves the time from 5 to 8 minutes and sends a blank body, which must leave the text as it
    // was. Seven minutes later nothing may have gone out, which shows that the first timer is
    // gone.
    await inDemo(demo.updateScheduled(id, { send_at: inMinutes(8), body: ' ' }));
    await pass(7 * MINUTE);
    expect(sent()).toBe(0);
    await pass(MINUTE);
    expect(sent()).toBe(1);
  });

  test('one is not sent when it was cancelled, or its conversation left', async () => {
    await inDemo(demo.cancelScheduled((await schedule(5)).id));
    await schedule(5);
    // The second message is still pending when the conversation is left. Its timer finds the
    // conversation gone and cancels it, hence two cancelled entries below.
    await demo.leave(3);
    await pass(6 * MINUTE);
    expect(sent()).toBe(0);
    expect((await inDemo(demo.scheduledList(3))).map(({ status }) => status)).toEqual([
      'pending',
      'cancelled',
      'cancelled',
    ]);
  });
});

test.each([
  [{ q: 'TEDARİK' }, [308, 301]],
  [{ q: 'cheesecake' }, [310]],
  [{ q: 'kritik stok' }, []],
  [{ q: 'süt' }, [406]],
  [{ type: 'photo' }, [408, 403]],
  [{ type: 'link' }, [308]],
  [{ type: 'file', from: CHEF.id }, [303]],
  [{ q: 'sabah', conversation_id: 6 }, [600]],
  [{ type: 'text', date_to: '2020-01-01' }, []],
] as const)('searching %j', async (query, found) => {
  // The order of the ids is compared too, so hits have to come newest first.
  expect(ids((await inDemo(demo.searchMessages(query))).messages)).toEqual(found);
});

test('a hit does not give away what a spoiler hides', async () => {
  const [hit] = (await inDemo(demo.searchMessages({ q: 'limonlu' }))).messages;
  // The word hidden by the spoiler still leads to the message, but the hit shows blocks in its
  // place.
  expect(hit?.body).toContain('▒▒▒');
  expect(hit?.body).not.toContain('limonlu');
});

test('shared media and mentions', async () => {
  const media = async (conversation: number, type: 'photo' | 'file' | 'voice' | 'link') =>
    ids((await inDemo(demo.media(conversation, type))).items);
  // Conversation 3 holds the view-once photo 309, yet its list of photos is empty.
  expect([await media(4, 'photo'), await media(3, 'photo'), await media(3, 'voice'), await media(3, 'link')]).toEqual([
    [408, 403],
    [],
    [304],
    [308],
  ]);
  expect((await inDemo(demo.mentions())).items).toMatchObject([{ message: { id: 407 }, conversation: { id: 4 } }]);
});

test('business cards', async () => {
  const find = async (kind: 'stock' | 'loyalty_customer', text: string) =>
    (await inDemo(demo.cardSearch(kind, text))).map(({ ref_id }) => ref_id);
  expect(await find('stock', ' SÜT')).toEqual([7]);
  // Part of a phone number finds no customer; only the full number does.
  expect([await find('loyalty_customer', '0532 111'), await find('loyalty_customer', '0532 111 22 18')]).toEqual([
    [],
    [301],
  ]);
  // What is no example of the day comes from the business's own lists.
  const [avocado] = await inDemo(demo.cardSearch('stock', 'avo'));
  expect(avocado).toMatchObject({ title: 'Avokado', subtitle: `Stok · ${FIRST_BRANCH.name}` });
  // The client_uuid comes from the ref_id, so the two cards shared in conversation 3 are separate
  // messages and not repeats of one.
  const share = (conversation: number, ref_id: number) =>
    inDemo(demo.shareCard(conversation, { kind: 'stock', ref_id, client_uuid: `${ref_id}` }));
  expect((await share(3, avocado!.ref_id)).card).toMatchObject({ available: true, title: 'Avokado', screen: 'stock' });
  // Compared in full: a card whose record is gone carries nothing beyond these four fields.
  expect((await share(3, 8)).card).toEqual({ kind: 'stock', ref_id: 8, available: false, title: 'Kayıt artık yok' });
  await expect(share(6, 7)).rejects.toThrow('Bu sohbette kart paylaşılamaz.');
});

describe('the assistant', () => {
  test.each([
    [300, 'en', 'Good morning! We got less salmon today.'],
    [306, 'en', 'Sure, I’ll be there at 6 👍'],
    [306, 'de', '(DE) Olur, 6’da oradayım 👍'],
  ])('translates message %i into %s', async (id, lang, text) => {
    expect(await inDemo(demo.kioTranslate(3, id, lang))).toMatchObject({ ai: true, lang, text });
  });

  test('sums up what was said, and by how many', async () => {
    const summary = await inDemo(demo.kioSummary(3, 'unread'));
    // The count for unread stops at 6, while the text speaks of all 10 messages.
    expect([summary.count, summary.text.split('\n')[0]]).toEqual([6, '• 10 mesaj, 2 kişi.']);
    expect((await inDemo(demo.kioSummary(4, 'recent'))).text).toContain('şu an "08:00" önde.');
    // The reason comes from the conversation's own detail and takes the place of the gate's
    // default text.
    await expect(inDemo(demo.kioSummary(1))).rejects.toThrow('Destek sohbetlerinde Kio kullanılamaz.');
  });

  test('writes down voice messages only', async () => {
    expect((await inDemo(demo.kioTranscribe(3, 304))).text).toContain('teslimat dokuzda');
    // Message 303 is a file, so the request is refused as invalid.
    await expect(inDemo(demo.kioTranscribe(3, 303))).rejects.toMatchObject({ status: 422 });
  });
});
