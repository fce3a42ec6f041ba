/*
 * Checks how a table's code is turned into an area name, and how the areas of many tables are
 * listed.
 */
import type { DiningTable } from '@/api/records/restaurant';
import { areaOf, areasOf } from './areas';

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
  // D1 has too few letters for an area, so it yields Salon.
  const tables = ['Üst 1', 'Zemin 1', 'Çatı 1', 'Bahçe 1', 'D1', 'Dış 1', 'Bahçe 2'].map(
    (code) => ({ code }) as DiningTable,
  );
  expect(areasOf(tables)).toEqual(['Salon', 'Bahçe', 'Çatı', 'Dış', 'Üst', 'Zemin']);
});
