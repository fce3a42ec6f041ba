import type { TableLine } from '@/api/records/restaurant';
import type { SplitAssignments } from '../core/billShares';
import {
  amountText,
  type Bill,
  differenceText,
  holdLine,
  initialOf,
  lineInfo,
  nameOf,
  removePerson,
  splitSummary,
  splitTotals,
  tapLine,
} from './splitRules';

const line = (name: string, qty: number, unit_price: number): TableLine => ({
  id: name,
  name,
  qty,
  unit_price,
  total: qty * unit_price,
  note: null,
  options: [],
  sent: true,
});
const tea = line('Çay', 2, 20);
const toast = line('Tost', 1, 75.25);
const NONE: SplitAssignments = new Map();

/** The owners of a line's units after each of these taps. */
const taps = (tapped: TableLine, people: number[], n: number) => {
  let assignments = NONE;
  return people.map((selected) => {
    assignments = tapLine(tapped, assignments, selected, n);
    return [...assignments.values()].map((owners) => owners.join('')).join('|');
  });
};

test('taps hand out one unit after the other, and then take all back', () => {
  expect(taps(tea, [0, 2, 2, 1], 3)).toEqual(['0', '0|2', '|', '1|']);
});

test('taps on a single unit go from one to everybody to nobody', () => {
  expect(taps(toast, [1, 1, 1, 1, 0], 3)).toEqual(['1', '012', '', '1', '0']);
});

test('a unit whose owners have all gone is free', () => {
  const left = new Map([
    ['Çay#0', [3]],
    ['Çay#1', [0]],
  ]);
  expect(tapLine(tea, left, 1, 2).get('Çay#0')).toEqual([1]);
  expect(left.get('Çay#0')).toEqual([3]);
});

test.each([
  [3, 3, '0|1|2', 'Herkese bir'],
  [3, 4, '0123|0123|0123', '4 kişiye bölündü · 15 ₺'],
  [1, 2, '01', '2 kişiye bölündü · 10 ₺'],
  [2.5, 2, '01', '2 kişiye bölündü · 25 ₺'],
])('a long press on %p units with %p people', (qty, n, owners, sub) => {
  const held = line('Su', qty, 20);
  const assignments = holdLine(held, NONE, n);
  expect([...assignments.values()].map((one) => one.join('')).join('|')).toBe(owners);
  expect(lineInfo(held, assignments, n, []).sub).toBe(sub);
});

test('a line names its owners in the order of the table', () => {
  const assignments = new Map([
    ['Çay#0', [2]],
    ['Çay#1', [0]],
  ]);
  expect(lineInfo(tea, NONE, 3, []).sub).toBe('Kimse seçilmedi');
  expect(lineInfo(tea, assignments, 3, ['', '', ' Ece '])).toEqual({
    owners: [0, 2],
    sub: 'Kişi 1 · Ece',
    isOpen: false,
  });
  expect(lineInfo(tea, new Map([['Çay#0', [2]]]), 3, []).isOpen).toBe(true);
});

test('whoever leaves takes their name off every line, and the others move up', () => {
  const assignments = new Map([
    ['a', [0, 1, 3]],
    ['b', [1]],
  ]);
  expect([...removePerson(assignments, 1)]).toEqual([
    ['a', [0, 2]],
    ['b', []],
  ]);
});

test.each([
  [12, '12'],
  [12.5, '12,50'],
  [1234.5, '1.234,50'],
  [0.004, '0'],
])('%p is written %p', (amount, text) => {
  expect(amountText(amount)).toBe(text);
});

test('people have a name or a number', () => {
  expect([nameOf(['  '], 0), nameOf([], 2), nameOf([' Ali '], 0)]).toEqual(['Kişi 1', 'Kişi 3', 'Ali']);
  expect([initialOf(['ipek', 'ırmak'], 0), initialOf(['ipek', 'ırmak'], 1), initialOf([], 1)]).toEqual(['İ', 'I', '2']);
});

const bill = (fields: Partial<Bill>): Bill => ({
  mode: 'items',
  lines: [tea, toast],
  total: 115.25,
  n: 2,
  assignments: NONE,
  typed: [],
  ...fields,
});

test('typed amounts leave a rest, and never less than nothing', () => {
  expect(splitTotals(bill({ mode: 'amount', typed: [100.005] }))).toEqual({ perPerson: [100.005, 0], left: 15.24 });
  const tooMuch = splitTotals(bill({ mode: 'amount', typed: [100, 50] }));
  expect(tooMuch.left).toBe(0);
});

test.each<[string, Partial<Bill>, string | null]>([
  ['too much was typed', { mode: 'amount', typed: [100, 50] }, 'Yazılan tutarlar hesaptan 34,75 ₺ fazla'],
  ['some is left', { mode: 'amount', typed: [100] }, null],
  ['the till gave a discount', { total: 100 }, 'Ürünlerin toplamı hesaptan 15,25 ₺ fazla'],
  ['the till added a service charge', { total: 120 }, 'Ürünlerin toplamı hesaptan 4,75 ₺ eksik'],
  ['the dishes are the bill', { assignments: new Map([['Tost', [0, 1]]]) }, null],
  ['all pay the same', { mode: 'equal', total: 100 }, null],
])('the waiter is told whether the parts make the bill when %s', (_, fields, told) => {
  const split = bill(fields);
  expect(differenceText(split, splitTotals(split))).toBe(told);
});

test.each<[string, Partial<Bill>, string[]]>([
  [
    'a shared line',
    {
      assignments: new Map([
        ['Çay#0', [0]],
        ['Çay#1', [1]],
        ['Tost', [0, 1]],
      ]),
    },
    ['(ürün ürün)', 'Ece: 57,63 ₺ — Çay, Tost (ortak)', 'Kişi 2: 57,62 ₺ — Çay, Tost (ortak)'],
  ],
  [
    'a rest',
    {
      assignments: new Map([
        ['Çay#0', [0]],
        ['Çay#1', [0]],
      ]),
    },
    ['(ürün ürün)', 'Ece: 40 ₺ — 2× Çay', 'Kişi 2: 0 ₺', 'Kalan: 75,25 ₺'],
  ],
  ['equal parts', { mode: 'equal' }, ['(eşit)', 'Ece: 57,63 ₺', 'Kişi 2: 57,62 ₺']],
  [
    'parts that are more than the bill',
    { mode: 'amount', typed: [100, 50] },
    ['(tutara göre)', 'Ece: 100 ₺', 'Kişi 2: 50 ₺', 'Yazılan tutarlar hesaptan 34,75 ₺ fazla'],
  ],
])('the till reads of %s', (_, fields, [mode, ...lines]) => {
  const split = bill(fields);
  expect(splitSummary({ ...split, ...splitTotals(split), code: 'B2', names: ['Ece'] }).split('\n')).toEqual([
    `Masa B2 · hesap bölme ${mode}`,
    ...lines,
    'Toplam: 115,25 ₺',
  ]);
});
