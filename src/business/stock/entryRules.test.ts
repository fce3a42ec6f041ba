/*
 * Checks the rules that turn typed text into a quantity with its caption, and those for the reason
 * of a movement.
 */
import type { StockItem, StockMoveType } from '@/api/records/operations';
import { countEntry, moveEntry, reasonAfterSwitch, reasonFault } from './entryRules';

/**
 * Only the fields the rules need here; every expected caption starts from these 3 kg.
 */
const flour = { quantity: 3, unit: 'kg' } as StockItem;

// Zero is a valid count, as a shelf may be empty, and a trailing comma is accepted while typing.
test.each([
  ['', null, 'Sayılan miktarı girin'],
  ['0', 0, 'Fark: −3 kg'],
  ['3,', 3, 'Fark yok'],
  ['4,25', 4.25, 'Fark: +1,25 kg'],
  ['99999999', 99_999_999, 'Fark: +99.999.996 kg'],
  ['100000000', null, 'Miktar çok büyük'],
])('a count of "%s"', (typed, value, caption) => {
  expect(countEntry(typed, flour)).toEqual({ value, caption });
});

// A movement must be above zero and at most 1,000,000, that limit included. Taking 5 from 3 keeps
// the value 5 but shows a balance of 0.
test.each<[StockMoveType, string, number | null, string]>([
  ['in', '', null, 'Eklenecek miktarı girin'],
  ['waste', '0,', null, 'Düşülecek miktarı girin'],
  ['in', '1000000', 1_000_000, 'Yeni bakiye: 3 → 1.000.003 kg'],
  ['out', '1000001', null, 'Miktar en fazla 1.000.000 olabilir'],
  ['out', '3', 3, 'Yeni bakiye: 3 → 0 kg'],
  ['out', '5', 5, 'Yeni bakiye: 3 → 0 kg (0’ın altına inmez)'],
])('%s of "%s"', (type, typed, value, caption) => {
  expect(moveEntry(typed, type, flour)).toEqual({ value, caption });
});

test('what leaves the shelf needs a reason, which belongs to its kind', () => {
  expect(reasonFault('in', '')).toBeNull();
  // Outer spaces do not count, so " x " is one character and too short.
  expect(reasonFault('out', ' x ')).toBe('Bir neden seçin ya da yazın (en az 2 karakter).');
  expect(reasonFault('waste', 'Bozuldu')).toBeNull();
  expect(reasonFault('in', 'a'.repeat(201))).toBe('Neden en fazla 200 karakter olabilir.');
  expect(reasonAfterSwitch(' İkram ', 'out')).toBe('');
  expect(reasonAfterSwitch('Düğün', 'out')).toBe('Düğün');
});
