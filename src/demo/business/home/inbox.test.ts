/*
 * Checks that the inbox gathers what waits for a caller, from requests, calls, stock,
 * cancellations and support messages, and that it shrinks as things are dealt with. The tests act
 * through the same operations the app uses and then read the inbox again. Role, branch and the
 * notification switches decide which rows appear. The number of unread support messages is passed
 * in, since it does not come from MockBiz.
 */
import { cashier, istanbul, kitchen, outside, owner, staff, viewer } from '@test/demoCallers';
import type { DemoContext } from '../../demoState';
import { tableCallAction } from '../customers/tableCalls';
import { MockBiz } from '../MockBiz';
import { transition } from '../requests/transition';
import { stockCount } from '../stock/stockOperations';
import { inbox } from './inbox';
import { notificationSettings, updateNotificationSettings } from './notificationTopics';

let biz: MockBiz;
// Each test gets a new business, so answered calls and changed switches do not reach the next one.
// The clock stands still, so no new guest calls in between.
beforeEach(() => {
  const now = istanbul('2026-01-31 23:59');
  biz = new MockBiz(() => now);
});

const rows = (caller: DemoContext, branch: number | null = null, unread = 0) =>
  inbox(biz, branch, caller, unread).items.map(({ kind, priority, count, subtitle }) => [
    kind,
    priority,
    count,
    subtitle,
  ]);

test('the owner finds everything that waits, the urgent things first', () => {
  // High rows come before normal ones. A count can exceed the names shown: three calls wait, but
  // the subtitle names two.
  expect(rows(owner, null, 2)).toEqual([
    ['material_request_approval', 'high', 3, '#00129 · Moda (acil) ve 2 talep daha'],
    ['material_request_receive', 'high', 2, '#00124 · Moda, #00123 · Karaköy'],
    ['table_call', 'high', 3, 'Masa A3 · Moda, Masa 7 · Moda'],
    ['stock_alert', 'high', 17, 'Somon (fileto) · Moda ve 16 ürün daha · 5 tükendi'],
    ['suspicious', 'normal', 1, 'Moda · art arda 3 iptal (kasa)'],
    ['support_unread', 'normal', 2, 'Okunmamış destek mesajı'],
  ]);
  // The total adds up the counts, not the rows: 3 + 2 + 3 + 17 + 1 + 2.
  expect(inbox(biz, null, owner, 2).total).toBe(28);
  // A chosen branch is handed on, so the stock screen opens with the same filter.
  expect(inbox(biz, 4, owner, 0).items.find((item) => item.kind === 'stock_alert')?.target).toEqual({
    screen: 'stock',
    params: { filter: 'alert', branch: 4 },
  });
});

test('the others find what concerns their branch and their work', () => {
  const stock = ['stock_alert', 'high', 11, 'Somon (fileto) · Moda ve 10 ürün daha · 3 tükendi'];
  const delivery = ['material_request_receive', 'high', 1, '#00124 · Moda'];
  // The cashier sees a single branch, so the counts are smaller than the owner's, and requests
  // awaiting approval are absent.
  expect(rows(cashier)).toEqual([delivery, ['table_call', 'high', 2, 'Masa A3 · Moda, Masa 7 · Moda'], stock]);
  expect(rows(kitchen)).toEqual([delivery, stock]);
  expect(rows(staff)).toEqual([delivery, stock]);
  expect(rows(viewer)).toEqual([stock]);
  // This caller gets nothing from the business, only the support messages.
  expect(rows(outside, null, 1)).toEqual([['support_unread', 'normal', 1, 'Okunmamış destek mesajı']]);
  expect(() => inbox(biz, 4, cashier, 0)).toThrow('Aradığınız kayıt bulunamadı.');
});

test('what has been dealt with is gone, and one request that is left opens itself', () => {
  // Receiving 124 leaves one delivery, 123. Approving 128 and rejecting 129 leaves 127 to decide,
  // and 128 does not join the deliveries.
  transition(biz, 124, { action: 'receive' }, owner);
  transition(biz, 128, { action: 'approve' }, owner);
  transition(biz, 129, { action: 'reject', note: 'Depoda yok' }, owner);
  // Counting 8 pieces takes the item off the alerts, from 17 to 16.
  stockCount(biz, 100, { branch: 3, quantity: 8 }, owner);
  for (const call of [90, 91, 92]) tableCallAction(biz, call, owner);
  const items = inbox(biz, null, owner, 0).items;
  expect(items.map(({ kind, count }) => [kind, count])).toEqual([
    ['stock_alert', 16],
    ['material_request_approval', 1],
    ['material_request_receive', 1],
    ['suspicious', 1],
  ]);
  // With a single request left the target is that request itself, by its id.
  expect(items[1]?.target).toEqual({ screen: 'material_request', params: { id: 127 } });
});

test('a topic that is switched off stays out', () => {
  // One switch covers both kinds of request rows, and messages covers the unread support row,
  // though 2 are passed in below.
  const off = { material_requests: { inbox: false }, stock: { inbox: false }, messages: { inbox: false } };
  updateNotificationSettings(biz, { categories: off }, owner);
  expect(rows(owner, null, 2).map(([kind]) => kind)).toEqual(['table_call', 'suspicious']);
});

test('notification topics keep their switches and know whom they concern', () => {
  // Topics that do not concern the caller are still in the answer, so they are filtered by their
  // flag.
  const available = (caller: typeof owner) =>
    notificationSettings(biz, caller).categories.flatMap((topic) => (topic.available ? [topic.key] : []));
  expect(available(owner)).toHaveLength(7);
  expect(available(cashier)).toEqual(['messages', 'calls', 'table_calls', 'stock', 'material_requests']);
  expect(available(kitchen)).toEqual(['messages', 'calls', 'stock', 'material_requests']);
  expect(available(outside)).toEqual(['messages', 'calls']);

  expect(notificationSettings(biz, owner).updated_at).toBeNull();
  // Asking for the calls inbox has no effect, and a switch that is not named, such as the stock
  // inbox, stays as it was.
  const changes = { calls: { push: false, inbox: true }, stock: { push: false } };
  const changed = updateNotificationSettings(biz, { categories: changes }, owner);
  expect(changed.updated_at).toBe('2026-01-31T20:59:00.000Z');
  const switches = changed.categories.map(({ key, push, inbox }) => [key, push, inbox]);
  expect(switches).toContainEqual(['calls', false, false]);
  expect(switches).toContainEqual(['stock', false, true]);
  // A key that is not a known topic is refused with an error, not ignored.
  expect(() => updateNotificationSettings(biz, { categories: { rain: { push: true } } }, owner)).toThrow(
    'Bilinmeyen kategori.',
  );
});
