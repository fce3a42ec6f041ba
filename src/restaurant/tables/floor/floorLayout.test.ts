import type { DiningTable } from '@/api/records/restaurant';
import type { TableAlert } from '../../core/tableAlerts';
import { chairsOf, hasLayout, layoutTables, sinceLabel } from './floorLayout';
import { shortCode, subLabel, tableLabel } from './planLooks';

const table = (fields: Partial<DiningTable> = {}): DiningTable => ({
  code: 'A1',
  status: 'occupied',
  seats: 4,
  since_min: 42,
  items: 2,
  total: 100,
  x: 0,
  z: 0,
  ...fields,
});
const at = (...places: [x: number | null, z: number | null][]) => places.map(([x, z]) => table({ x, z }));
const MARGINS = { top: 74, bottom: 46, side: 10 };

test.each<[string, DiningTable[], boolean]>([
  ['one table', at([1, 1]), false],
  ['all in one place', at([1, 1], [1, 1]), false],
  ['one without a place', at([1, 1], [2, 1], [null, 3]), false],
  ['two in two places', at([1, 1], [1, 2]), true],
])('a plan of %s', (_, tables, expected) => {
  expect(hasLayout(tables)).toBe(expected);
});

test('the room keeps its proportions and a least size', () => {
  const wide = layoutTables(at([0, 0], [11.2, 4]), 320, MARGINS);
  expect(wide.unit).toBeCloseTo(20);
  expect(wide.height).toBeCloseTo(276);
  const [first, last] = wide.placed;
  expect([first!.cx, first!.cy, last!.cx, last!.cy].map(Math.round)).toEqual([48, 112, 272, 192]);

  const narrow = layoutTables(at([0, 0], [1, 0]), 320, MARGINS);
  expect(narrow.unit).toBe(50);
  expect(layoutTables(at([0, 0], [20, 0]), 320, MARGINS).height).toBe(260);
});

test.each([
  [2, [1.5, 1.5], 2],
  [3, [1.7, 1.35], 4],
  [5, [1.7, 1.35], 6],
  [6, [2.7, 1.35], 6],
])('a table for %p', (seats, size, chairs) => {
  const { unit, placed } = layoutTables([table({ seats }), table({ x: 9 })], 320);
  expect([placed[0]!.w / unit, placed[0]!.h / unit]).toEqual(size.map((side) => expect.closeTo(side)));
  expect(chairsOf(placed[0]!, 4)).toHaveLength(chairs);
});

test.each([
  [4, 59, '59 dk'],
  [4, 60, '1:00'],
  [4, 75, '1:15'],
  [6, 125, '6 kişi · 2:05'],
  [8, 0, '8 kişi · 0 dk'],
])('%p guests after %p minutes: %s', (seats, minutes, text) => {
  expect(sinceLabel(seats, minutes)).toBe(text);
});

const alert = (kind: TableAlert['kind']): TableAlert => ({ code: 'A1', kind, min: 7, text: '' });

test.each<[string, Partial<DiningTable>, TableAlert | undefined, string | null, string]>([
  ['occupied', {}, undefined, '42 dk', 'Masa A1, dolu'],
  ['neglected', {}, alert('cold'), '7 dk', 'Masa A1, dolu, uzun süredir uğranmadı'],
  ['ready for more', {}, alert('upsell'), '42 dk', 'Masa A1, dolu'],
  ['about to pay', { status: 'bill', ready: 2 }, undefined, 'hesap', 'Masa A1, hesap istedi, 2 tabak hazır'],
  ['reserved', { status: 'reserved' }, undefined, null, 'Masa A1, rezerve'],
  ['of a new kind', { status: 'cleaning' }, undefined, null, 'Masa A1, boş'],
])('a table that is %s says so', (_, fields, warning, sub, spoken) => {
  expect(subLabel(table(fields), warning)).toBe(sub);
  expect(tableLabel(table(fields), warning, 0)).toBe(spoken);
});

test('a portion and a half that is not sent yet is spoken as it is written', () => {
  expect(tableLabel(table({}), undefined, 1.5)).toBe('Masa A1, dolu, gönderilmemiş 1,50 ürün');
});

test('long names keep the end that tells them apart', () => {
  expect(shortCode('Bahçe 1', 7)).toBe('Bahçe 1');
  expect(shortCode('Bahçe altı 12', 7)).toBe('Bah… 12');
  expect(shortCode('Bahçe altı 12', 1)).toBe('B…2');
});
