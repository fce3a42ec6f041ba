/*
 * Runs the demo's restaurant through MockApi and compares the answers with the seeded menu, tables
 * and tickets. A test makes its own MockApi and keeps it while its steps build on each other, so
 * an order placed in one call shows in the next. The expected numbers follow from the seeds, so a
 * price, time or ticket changed there has to be changed here too.
 */
import { inDemo, startDemo } from '@test/demo';
import type { OrderLine } from '@/api/records/restaurant';
import { mockKioReply } from '../chat/kioReplies';
import { MockApi } from '../MockApi';

beforeEach(startDemo);

/**
 * Hands back the answer unawaited, so that one test can await it and another can expect it to
 * reject.
 */
const order = (lines: OrderLine[]) => {
  const demo = new MockApi();
  return { demo, answer: inDemo(demo.waiterOrder('A2', lines, 'u', null)) };
};

// A latte at 95 with options 12 and 21 costs 95 + 15 + 20 = 130, so two make 260. '401h' takes the
// half price 380; 402 has none, so the full 180 times 0.5 gives 90.
test.each<[string, OrderLine, object]>([
  [
    'a coffee as the guest likes it',
    { productId: '101', qty: 2, sel: { o: [12, 21] }, note: 'Sıcak' },
    { name: 'Latte', unit_price: 130, total: 260, options: ['Yulaf sütü', 'Ekstra shot'], note: 'Sıcak' },
  ],
  ['a half portion', { productId: '401h', qty: 1 }, { name: 'Serpme kahvaltı (yarım)', unit_price: 380, note: null }],
  ['half of what has no half', { productId: '402h', qty: 0.5 }, { name: 'Menemen (yarım)', total: 90 }],
])('a waiter orders %s', async (_what, line, stored) => {
  const { demo, answer } = order([line]);
  const { table } = await answer;
  expect(table).toMatchObject({ status: 'occupied', since_min: 0, lines: [stored] });
  const { tickets } = await inDemo(demo.kitchenTickets(null));
  // The first order takes number 108 and id 1000 + 108, and its ticket goes behind the seeded
  // ones.
  expect(tickets.at(-1)).toMatchObject({ id: 1108, number: '#108', table: 'A2', status: 'preparing' });
});

test('an order with one thing that is sold out is refused as a whole', async () => {
  const { demo, answer } = order([
    { productId: '101', qty: 1 },
    { productId: '203', qty: 1 },
  ]);
  await expect(answer).rejects.toMatchObject({ status: 422, code: 'invalid_product' });
  // 203 is inactive, and products are looked up before any line is stored, so the table stays
  // empty and the seven seeded tickets get no eighth.
  expect((await inDemo(demo.waiterTable('A2', null))).table).toMatchObject({ status: 'empty', lines: [] });
  expect((await inDemo(demo.kitchenTickets(null))).tickets).toHaveLength(7);
});

test('a table tells how long its food and its guests have waited', async () => {
  const demo = new MockApi();
  const { tables } = await inDemo(demo.waiterTables(null));
  const waits = tables.map(({ code, ready, ready_wait_min, idle_min }) => [code, ready, ready_wait_min, idle_min]);
  // B1 has tickets ready for 3 and 2 minutes, of which the longer wait counts, and its last order
  // is 10 minutes old. B3 has no lines, so the 25 minutes since seating are used.
  expect(waits).toContainEqual(['B1', 2, 3, 10]);
  expect(waits).toContainEqual(['A2', 0, null, null]);
  expect(waits).toContainEqual(['B3', 0, null, 25]);

  const { table } = await inDemo(demo.waiterServed(901, null));
  expect(table).toMatchObject({ code: 'B1', ready: 1, ready_tickets: [{ id: 902 }] });
});

// 901 is already ready, so 'started' gives it no start time. 'served' on 904 also fills in the
// ready time that was skipped, and 'preparing' takes 900 back and clears its later times.
test.each([
  ['started', 904, { status: 'preparing', started_at: expect.any(String), ready_at: null }],
  ['started', 901, { status: 'ready', started_at: null }],
  ['ready', 904, { status: 'ready', ready_at: expect.any(String), served_at: null }],
  ['served', 904, { status: 'served', ready_at: expect.any(String), served_at: expect.any(String) }],
  ['preparing', 900, { status: 'preparing', ready_at: null, served_at: null }],
])('the kitchen marks a ticket as %s (%i)', async (step, ticket, changed) => {
  const answer = await inDemo(new MockApi().kitchenStatus(ticket, step as 'ready'));
  expect(answer.ticket).toMatchObject(changed);
});

test('a loyalty member is found by phone and shown where guests sit', async () => {
  const demo = new MockApi();
  await expect(inDemo(demo.waiterGuest('A2', '0555 111 2', null))).rejects.toMatchObject({ code: 'validation_failed' });
  await expect(inDemo(demo.waiterGuest('A2', '0555 111 0000', null))).rejects.toMatchObject({
    code: 'guest_not_found',
  });
  await inDemo(demo.waiterGuest('A2', '0555 111 22 33', null));
  // A2 has the member by now, but an empty table shows no guest until an order makes it occupied.
  // Both tables then hold the same guest, so the note written at A2 is read at A1.
  expect((await inDemo(demo.waiterTable('A2', null))).table.guest).toBeNull();
  await inDemo(demo.waiterOrder('A2', [{ productId: '101', qty: 1 }], 'u', null));
  await inDemo(demo.waiterGuestNote('A2', ' Cam kenarı ', null));
  expect((await inDemo(demo.waiterTable('A1', null))).table.guest?.note).toBe('Cam kenarı');
});

// An amount without a unit gets 'adet', and 'KG' is lower-cased. 'Rapor iste' gives the report, so
// that word wins over 'iste', and 'istek' does not count as 'iste'.
test.each([
  ['Şubeye 10 kilo domates iste', '10 kg domates · Merkez şube'],
  ['3 koli süt', '3 koli süt · Merkez şube'],
  ['Talep 2,5 KG un', '2,5 kg un · Merkez şube'],
  ['5 limon iste.', '5 adet limon · Merkez şube'],
  ['iste', 'istediğiniz malzeme · Merkez şube'],
  ['Rapor iste', '• Net satış: 6.050,99 ₺'],
  ['SATIŞ', '• Net satış: 6.050,99 ₺'],
  ['Sistem durumu nasıl?', '• Bekleyen sıra: 0'],
  ['istek', '• Kasa raporu (PDF / Excel)'],
])('the assistant answers "%s"', (question, secondLine) => {
  expect(mockKioReply(question).split('\n')[1]).toBe(secondLine);
});

test('the assistant repeats typed markup as text, and forgets when told to', async () => {
  const demo = new MockApi();
  const typed = '<img src=x onerror=alert(1)> & co';
  const { messages } = await inDemo(demo.kioAsk(typed));
  expect(messages[0]).toMatchObject({ text: typed, html: '&lt;img src=x onerror=alert(1)&gt; &amp; co' });
  expect((await inDemo(demo.kioMessages())).messages).toEqual(messages);
  expect(await inDemo(demo.kioClear())).toBeUndefined();
  expect((await inDemo(demo.kioMessages())).messages).toEqual([]);
});
