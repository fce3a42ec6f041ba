import type { ImportCategory, ImportItem } from '@/api/records/restaurant';
import { mergeCats, missingPrices, scanSummary, toSave } from './importRules';

const item = (name_tr: string, price?: number, more: Partial<ImportItem> = {}): ImportItem => ({
  name_tr,
  price,
  ...more,
});
const category = (name_tr: string, ...items: ImportItem[]): ImportCategory => ({ name_tr, items });

test('pages merge by the names as Turkish writes them, and what is known stays', () => {
  const first = [category('kahveler', item('Latte', 95))];
  const merged = mergeCats(first, [
    category('KAHVELER ', item('LATTE', 110), item('Ilık süt', 40), item('ILIK SÜT', 45)),
    category('Çay', item('Çay', 20), item('Çay', 25)),
    category('Cay', item('Cay', 30)),
  ]);
  expect(merged).toEqual([
    category('kahveler', item('Latte', 95), item('Ilık süt', 40)),
    category('Çay', item('Çay', 20), item('Çay', 25)),
    category('Cay', item('Cay', 30)),
  ]);
  expect(first[0]!.items).toHaveLength(1);
});

test('the summary shows the first items, without the prices that nobody is sure of', () => {
  const menu = [
    category('Kahveler', item('Cortado', 0), item('Latte', 95, { uncertain: true }), item('Mocha', 105.5)),
    category('Tatlılar', item('Brownie', 135), item('Sufle')),
  ];
  expect(scanSummary(menu)).toEqual({
    total: 5,
    check: 3,
    chips: [
      { name: 'Cortado', price: null },
      { name: 'Latte', price: null },
      { name: 'Mocha', price: 105.5 },
    ],
    more: 2,
  });
  expect(missingPrices(menu)).toBe(2);
  expect(scanSummary([])).toEqual({ total: 0, check: 0, chips: [], more: 0 });
});

test('what the reader found goes on to the menu, without its doubts', () => {
  const read = {
    ...category(' Tatlılar ', item(' Brownie ', 135, { note: 'Bulanık', uncertain: true })),
    icon: 'cake',
  };
  read.items[0]!.is_vegetarian = true;
  expect(toSave([read])).toEqual([
    { name_tr: ' Tatlılar ', icon: 'cake', items: [{ name_tr: 'Brownie', price: 135, is_vegetarian: true }] },
  ]);
});
