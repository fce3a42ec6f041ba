/*
 * Checks which alert a table raises and how alerts are sorted. The cases sit on or just below the
 * limits of 5, 10 and 35 minutes.
 */
import type { DiningTable } from '@/api/records/restaurant';
import { tableAlerts } from './tableAlerts';

/**
 * Raises no alert by itself, since neither an idle time nor a ready dish is set; a case adds just
 * what it is about.
 */
const table = (code: string, fields: Partial<DiningTable>): DiningTable => ({
  code,
  status: 'occupied',
  seats: 4,
  since_min: 60,
  items: 2,
  total: 100,
  x: 0,
  z: 0,
  ...fields,
});

test.each<[string, Partial<DiningTable>, string | null]>([
  ['a dish that cools, before anything else', { ready: 1, ready_wait_min: 7, idle_min: 50 }, 'cold 7'],
  ['a dish that is just ready', { ready: 1, ready_wait_min: 4, idle_min: 20 }, null],
  ['no dish ready, whatever its time says', { ready: 0, ready_wait_min: 9, idle_min: 20 }, null],
  ['a cooling dish of a table that was closed already', { status: 'empty', ready: 1, ready_wait_min: 5 }, 'cold 5'],
  ['seated and nothing ordered', { items: 0, idle_min: 10 }, 'no_order 10'],
  ['seated a moment ago', { items: 0, idle_min: 9 }, null],
  ['reserved', { status: 'reserved', items: 0, idle_min: 90 }, null],
  ['nothing new for long', { idle_min: 35 }, 'upsell 35'],
  ['the same with the bill asked for', { status: 'bill', idle_min: 35 }, null],
  ['no time known', { items: 0, idle_min: null }, null],
])('%s', (_, fields, expected) => {
  // A table without an alert gives an empty list, so the first entry is undefined and is compared
  // as null.
  const [alert] = tableAlerts([table('A1', fields)]);
  expect(alert ? `${alert.kind} ${alert.min}` : null).toBe(expected);
});

test('the most urgent and the longest wait come first, equals keep the order of the tables', () => {
  const alerts = tableAlerts([
    table('A1', { idle_min: 80 }),
    table('A2', { items: 0, idle_min: 12 }),
    table('A3', { items: 0, idle_min: 30 }),
    table('A4', { items: 0, idle_min: 12 }),
    table('A5', { ready: 2, ready_wait_min: 6 }),
  ]);
  // A1 waits longest with 80 minutes but comes last, because the kind outweighs the time. A2 and
  // A4 tie at 12 and stay in table order.
  expect(alerts.map(({ code }) => code)).toEqual(['A5', 'A3', 'A2', 'A4', 'A1']);
  expect(alerts[0]?.text).toBe("Tabak 6 dk'dır mutfakta bekliyor");
});
