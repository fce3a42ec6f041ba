import type { TableLine } from '@/api/records/restaurant';
import { lineKeys, splitByItems, splitEqual, splitUnits, toKurus } from './billShares';

const line = (id: string, qty: number, unit_price: number): TableLine => ({
  id,
  name: id,
  qty,
  unit_price,
  total: qty * unit_price,
  note: null,
  options: [],
  sent: true,
});

test.each([
  [100, 3, [33.34, 33.33, 33.33]],
  [0.05, 8, [0.01, 0.01, 0.01, 0.01, 0.01, 0, 0, 0]],
  [115.25, 2, [57.63, 57.62]],
  [-10, 3, [-3.33, -3.33, -3.34]],
  [12, 0, [12]],
])('%p among %p', (amount, people, shares) => {
  expect(splitEqual(amount, people)).toEqual(shares);
});

test('no split makes or loses a kuruş', () => {
  for (const amount of [0.07, 19.99, 1234.56, 4999.95]) {
    for (let people = 1; people <= 8; people++) {
      const sum = splitEqual(amount, people).reduce((kurus, share) => kurus + toKurus(share), 0);
      expect(sum).toBe(toKurus(amount));
    }
  }
});

test.each([
  [1, 1],
  [2, 2],
  [50, 50],
  [51, 1],
  [2.5, 1],
  [0.5, 1],
])('a line of %p has %p units', (qty, units) => {
  const tea = line('a', qty, 20);
  expect(lineKeys(tea)).toHaveLength(units);
  expect(splitUnits([tea])[0]!.amount).toBe(units > 1 ? 20 : tea.total);
});

test('each unit is shared by itself, among the people who are still there', () => {
  const units = splitUnits([line('a', 3, 10), line('b', 1, 75)]);
  const all = new Map(['a#0', 'a#1', 'a#2'].map((key) => [key, [0, 1, 2]]));
  expect(splitByItems(units, all, 3)).toEqual({ perPerson: [10.02, 9.99, 9.99], unassigned: 75 });
  expect(splitByItems(units, new Map([['b', [2, 3]]]), 2)).toEqual({ perPerson: [0, 0], unassigned: 105 });
});
