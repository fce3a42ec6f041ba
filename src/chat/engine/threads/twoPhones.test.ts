/** @jest-environment node */
import { eventually, type Phone, startPhone } from '@test/phone';
import { TestServer } from '@test/server/testServer';

// Navigation is replaced by a stub, so code that pushes a screen can run under Node.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

/** How many messages the two exchange over the bad connection. */
const COUNT = Number(process.env.MIRELO_MESSAGES ?? 60);

/**
 * Assigned anew by beforeEach, so messages and scripted faults of one test do not reach the next.
 */
let server: TestServer;
let ayse: Phone;
let mert: Phone;

beforeEach(async () => {
  server = new TestServer();
  await server.listen();
  ayse = startPhone(server, server.people.ayse);
  mert = startPhone(server, server.people.mert);
  await Promise.all([ayse.open(server.team), mert.open(server.team)]);
}, 30_000);

afterEach(async () => {
  // The phones go first; the server closes only after both have been switched off.
  ayse.switchOff();
  mert.switchOff();
  await server.close();
});

// A read mark may still be due.
afterAll(() => new Promise((wake) => setTimeout(wake, 700)));

/**
 * In the order the phone holds them. The first was there before the test sent anything, hence the
 * slice(1) in the tests.
 */
const bodies = (phone: Phone) => phone.messages(server.team).map(({ body }) => body);
const waits = (phone: Phone) => phone.requests('/realtime/wait').length;
/** Until the long polls of both have nothing more to tell. */
const quiet = async () => {
  // No count is -1, so the loop runs at least once. It ends when 150 ms pass without a new wait
  // request: counts of 4, 5 and 5 take two rounds.
  let before = -1;
  while (before !== waits(ayse) + waits(mert)) {
    before = waits(ayse) + waits(mert);
    await new Promise((wake) => setTimeout(wake, 150));
  }
};

test('what one sends, the other has with the next answer, in order and once', async () => {
  // Polls left over from opening would otherwise raise the count that is compared below.
  await quiet();
  const { sendText } = ayse.useThreads.getState();
  for (const text of ['Süt geldi mi?', 'Bir de', 'yulaf sütü lazım']) {
    const before = waits(mert);
    await sendText(server.team, text);
    await eventually(() => expect(bodies(mert).at(-1)).toBe(text));
    // Exactly one more poll: the text came with the answer to the one already open, and no extra
    // round was needed.
    expect(waits(mert)).toBe(before + 1);
    await quiet();
  }
  expect(bodies(mert).slice(1)).toEqual(['Süt geldi mi?', 'Bir de', 'yulaf sütü lazım']);
  expect(bodies(ayse)).toEqual(bodies(mert));
  expect(ayse.messages(server.team).filter(({ pending }) => pending)).toEqual([]);
});

test('a message that is slow on its way is not overtaken by the next', async () => {
  // Only the first post is late. The three sends below start together, so the order holds only if
  // the later texts wait for the first.
  server.script({ method: 'POST', path: /messages$/, times: 1, late: 300 });
  const { sendText } = ayse.useThreads.getState();
  const texts = ['Masa 4 iptal', 'Masa 5 iki kahve', 'Masa 6 hesap'];
  await Promise.all(texts.map((text) => sendText(server.team, text)));
  await eventually(() => expect(bodies(mert).slice(1)).toEqual(texts));
  expect(bodies(ayse)).toEqual(bodies(mert));
});

test('a change that was made stands, though its answer got lost', async () => {
  const { sendText, edit, react } = ayse.useThreads.getState();
  await sendText(server.team, 'Saat 9 da açıyoruz');
  const sent = ayse.messages(server.team).at(-1)!;
  // The change reaches the server but its answer does not reach the sender, who must find out the
  // result in another way.
  server.script({ method: 'PATCH', path: /messages/, fault: 'lose' });
  server.script({ method: 'POST', path: /reactions$/, fault: 'lose' });
  await edit(server.team, sent, 'Saat 10 da açıyoruz');
  await react(server.team, sent, '👍');
  await eventually(() => expect(bodies(mert).at(-1)).toBe('Saat 10 da açıyoruz'));
  expect(ayse.messages(server.team).at(-1)).toMatchObject({
    body: 'Saat 10 da açıyoruz',
    reactions: [{ e: '👍', n: 1, me: true }],
  });
});

test('a message sent while the conversation is still opening comes soon after', async () => {
  // Another change would bring it along.
  mert.switchOff();
  await quiet();
  const zeynep = startPhone(server, server.people.zeynep);
  // Her phone gets a page that was made before the message.
  server.script({ method: 'GET', path: /messages$/, times: 1, delay: 400 });
  // Not awaited, because the text has to be sent while this page is still on its way.
  const opened = zeynep.open(server.team);
  // After 150 ms the page, held for 400 ms, has not arrived yet, so the text falls into the gap.
  await new Promise((wake) => setTimeout(wake, 150));
  await ayse.useThreads.getState().sendText(server.team, 'Yetişen var mı?');
  await opened;
  await eventually(() => expect(bodies(zeynep).at(-1)).toBe('Yetişen var mı?'), 2000);
  zeynep.switchOff();
});

test(
  'over a connection that loses, delays or cuts one answer in five, both end with the same messages',
  async () => {
    server.script({ path: /messages$/, method: 'POST', times: 3, fault: 'refuse' });
    // Together with the two below: 1/15 + 1/14 + 1/13 is about 0.215, so roughly one answer in
    // five.
    server.script({ path: /./, oneIn: 15, fault: 'lose' });
    server.script({ path: /./, oneIn: 14, fault: 'cut' });
    server.script({ path: /./, oneIn: 13, delay: 400 });

    const phones = [ayse, mert];
    for (let sent = 0; sent < COUNT; sent += 1) {
      // For the last ten, every request is refused. With 60 messages that begins at number 50 and
      // leaves each phone five that cannot get through.
      if (sent === COUNT - 10) {
        server.clearScripts();
        server.script({ path: /./, fault: 'refuse' });
      }
      // Even numbers go out from the first phone, odd ones from the second. Nothing is awaited, so
      // sends overlap.
      void phones[sent % 2]!.useThreads.getState().sendText(server.team, `Mesaj ${sent}`);
      await new Promise((wake) => setTimeout(wake, 20));
    }
    const stored = () => server.world.conversations.get(server.team)!.messages;
    await eventually(() => {
      for (const phone of phones) expect(phone.messages(server.team).at(-1)?.pending).toBe('failed');
    }, 10_000);

    // Nobody has to send anything again.
    server.clearScripts();
    await eventually(() => {
      for (const phone of phones) {
        // After a long gap a thread holds its newest page; the older ones come as the user scrolls.
        void phone.useThreads.getState().loadOlder(server.team);
        expect(bodies(phone)).toEqual(stored().map(({ body }) => body));
        expect(phone.messages(server.team).filter(({ pending }) => pending)).toEqual([]);
      }
    }, 30_000);

    // Nothing is lost, and nothing there twice.
    const texts = Array.from({ length: COUNT }, (_, index) => `Mesaj ${index}`);
    expect(new Set(bodies(ayse).slice(1))).toEqual(new Set(texts));
    // The sets above would hide a duplicate; the length does not. The extra one is the message
    // that was there at the start.
    expect(stored()).toHaveLength(COUNT + 1);
    for (const phone of phones) {
      expect(phone.messages(server.team).map(({ id }) => id)).toEqual(stored().map(({ id }) => id));
      // What one person writes keeps its order.
      const own = stored().filter(({ userId, body }) => userId === phone.account.id && body?.startsWith('Mesaj '));
      // "Mesaj " has six characters, so "Mesaj 12" gives 12. As numbers, 2 sorts before 10; as
      // text it would not.
      const numbers = own.map(({ body }) => Number(body!.slice(6)));
      expect(numbers).toEqual(numbers.toSorted((a, b) => a - b));
    }
  },
  60_000 + COUNT * 200,
);
