import type { DiningTable } from '@/api/records/restaurant';
import { areaOf, areasOf, plansOf } from './areas';

test.each([
  ['Bahçe 1', 'Bahçe'],
  [' Teras12 ', 'Teras'],
  ['Bar', 'Bar'],
  ['VIP 3', 'VIP'],
  ['İÇERİ 4', 'İÇERİ'],
  ['A1', 'Salon'],
  ['Üst Kat 2', 'Salon'],
  ['Bahçe 2A', 'Salon'],
  ['bahçe 1', 'bahçe'],
])('table %s stands in %s', (code, area) => {
  expect(areaOf(code)).toBe(area);
});

test('the main room comes first, the others in Turkish order', () => {
  const tables = ['Üst 1', 'Zemin 1', 'Çatı 1', 'Bahçe 1', 'D1', 'Dış 1', 'Bahçe 2'].map(
    (code) => ({ code }) as DiningTable,
  );
  expect(areasOf(tables)).toEqual(['Salon', 'Bahçe', 'Çatı', 'Dış', 'Üst', 'Zemin']);
});

test('areas that lie over one another get a plan each', () => {
  const table = (code: string, x: number) => ({ code, x, z: 0, seats: 4 }) as DiningTable;
  const codes = (tables: DiningTable[]) => plansOf(tables).map((plan) => plan.tables.map(({ code }) => code));
  expect(codes([table('A1', 0), table('Bahçe 1', 3), table('A2', 6)])).toEqual([['A1', 'Bahçe 1', 'A2']]);
  expect(codes([table('A1', 0), table('Bahçe 1', 1), table('A2', 6)])).toEqual([['A1', 'A2'], ['Bahçe 1']]);
  // Tables of one area that stand close together were put there.
  expect(codes([table('A1', 0), table('A2', 1)])).toEqual([['A1', 'A2']]);
});
