import type { KitchenTicket } from '@/api/records/restaurant';
import { arrivalText, inColumns, isAllergy, isOverdue, lateBy, mmss, paceOf, waitingMinutes } from './ticketRules';

const NOW = Date.parse('2026-05-04T12:00:00Z');
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();

const ticket = (fields: Partial<KitchenTicket> = {}): KitchenTicket => ({
  id: 1,
  number: '#1',
  table: null,
  branch: 'Moda',
  status: 'preparing',
  created_at: ago(20),
  started_at: null,
  ready_at: null,
  items: [],
  ...fields,
});

test('tickets stand in their columns, each in its own order', () => {
  const tickets = [
    ticket({ id: 1, created_at: ago(5) }),
    ticket({ id: 2, created_at: ago(1) }),
    ticket({ id: 3, created_at: ago(4), started_at: ago(1) }),
    ticket({ id: 4, created_at: ago(9), started_at: undefined }),
    ticket({ id: 5, status: 'ready', ready_at: ago(1) }),
    ticket({ id: 6, status: 'ready', ready_at: ago(6) }),
    ticket({ id: 7, status: 'ready' }),
    ticket({ id: 8, status: 'served' }),
    ticket({ id: 9, status: 'cancelled' }),
  ];
  const { new: fresh, cooking, ready } = inColumns(tickets);
  expect([fresh, cooking, ready].map((column) => column.map(({ id }) => id))).toEqual([
    [2, 1],
    [4, 3],
    [7, 6, 5],
  ]);
});

test.each([
  [75, '1:15'],
  [3.9, '0:03'],
  [-5, '0:00'],
  [7500, '125:00'],
])('%p seconds are %s', (seconds, text) => {
  expect(mmss(seconds * 1000)).toBe(text);
});

test.each([
  [0, 8.9, 'onTime', null],
  [0, 9, 'hurry', null],
  [null, 12, 'hurry', null],
  [-3, 12.5, 'late', 0],
  [undefined, 13, 'late', 1],
  [8, 6, 'hurry', null],
] as const)('with a target of %p, %p minutes are %s', (target_min, minutes, pace, over) => {
  const cooking = ticket({ target_min, started_at: ago(minutes) });
  expect(paceOf(cooking, NOW)).toBe(pace);
  if (over !== null) expect(lateBy(cooking, NOW)).toBe(over);
});

test('a ready dish is overdue after three whole minutes', () => {
  const waits = [2.9, 3].map((minutes) => ticket({ status: 'ready', ready_at: ago(minutes) }));
  expect(waits.map((one) => [waitingMinutes(one, NOW), isOverdue(one, NOW)])).toEqual([
    [2, false],
    [3, true],
  ]);
  expect(waitingMinutes(ticket({ status: 'ready' }), NOW)).toBe(0);
});

test.each([
  ['fıstık alerjisi var', true],
  ['FISTIK YOK', true],
  ['fistiksiz', true],
  ['ALERJEN', true],
  ['Glutensiz ekmek', true],
  ['LAKTOZ', true],
  ['az şekerli', false],
])('%p warns of an allergy: %p', (note, warns) => {
  expect(isAllergy(note)).toBe(warns);
});

test.each([
  [[ticket({ number: '#12' })], 'Yeni sipariş #12'],
  [[ticket({ number: '#12', table: 'A4' })], 'Yeni sipariş #12 · Masa A4'],
  [[ticket(), ticket()], '2 yeni sipariş'],
])('arrivals are told', (arrived, text) => {
  expect(arrivalText(arrived)).toBe(text);
});
