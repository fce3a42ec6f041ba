/*
 * Checks how `findSaved` tells a user's own lost delivery from an identical one booked under the
 * same account. Both deliveries agree in user, direction, quantity and note, so that the time of
 * the attempt has to decide.
 */
import type { StockItem, StockItemDetail, StockMovement } from '@/api/records/operations';
import { Attempt, readServerTime } from '@/api/serverClock';
import { findSaved } from './stockHistory';

const now = Date.now();
const item = { id: 1, quantity: 60, unit: 'adet' } as StockItem;
const delivery = (id: number, secondsAgo: number): StockMovement => ({
  ...{ id, label: 'Giriş', direction: 'in', quantity: 30, balance: 60, note: 'Tedarikçi teslimatı', user: 'Ayşe' },
  at: new Date(now - 1000 * secondsAgo).toISOString(),
});

test('a delivery that another phone of the same account has booked is not the own one', async () => {
  readServerTime(new Date().toUTCString(), Date.now());
  const sent = new Attempt();
  await sent.run(async () => {});
  const input = { branch: 1, item, op: 'in' as const, quantity: 30, reason: 'Tedarikçi teslimatı' };
  // With nothing known beforehand, the delivery of 20 seconds ago cannot be ruled out by its id.
  // That leaves `sent.made` to reject it.
  const write = { input, prev: item, known: [] };
  const record = (...movements: StockMovement[]) => ({ item, movements }) as StockItemDetail;

  expect(findSaved(record(delivery(8, 20)), write, sent, 'Ayşe')).toBeNull();
  expect(findSaved(record(delivery(9, 0), delivery(8, 20)), write, sent, 'Ayşe')?.movement?.id).toBe(9);
});
