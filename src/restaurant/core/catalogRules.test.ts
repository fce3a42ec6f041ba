/*
 * Runs the menu and cart rules on one small catalog that is built once and shared by the tests.
 * The expanded products and the group lookup made from it are passed on to the spoken and the
 * usual orders, so a change to the catalog shifts several expectations.
 */
import type { CatalogProduct, WaiterCatalog } from '@/api/records/restaurant';
import { menuOf, usualToCart, voiceToCart } from './catalogRules';

const product = (id: string, name: string, fields: Partial<CatalogProduct> = {}): CatalogProduct => ({
  id,
  name,
  price: 100,
  categoryId: '1',
  ...fields,
});

/**
 * Holds the awkward cases: product 1 lists group 9, which does not exist, the half of product 3 is
 * already product 4, and the half price of product 5 is a string, so neither 3 nor 5 gains a half.
 */
const catalog: WaiterCatalog = {
  categories: [],
  products: [
    product('1', 'Latte', { groups: [2, 9, 1] }),
    product('2', 'İskender', { halfId: '2h', halfPrice: 60, imageUrl: '/iskender.jpg' }),
    product('3', 'Pide', { halfId: '4', halfPrice: 50 }),
    product('4', 'Yarım pide'),
    product('5', 'Çorba', { halfId: '5h', halfPrice: '40' as never }),
  ],
  option_groups: [
    {
      id: 1,
      name: 'Süt',
      min: 1,
      max: 1,
      options: [
        { id: 11, name: 'Normal', def: true },
        { id: 12, name: 'Yulaf sütü', price: 15 },
      ],
    },
    { id: 2, name: 'Boy', min: 0, max: 1, options: [{ id: 21, name: 'Büyük', price: 10, def: true }] },
    { id: 3, name: 'Sos', min: 0, max: 1, options: [{ id: 31, name: 'Acı' }] },
  ],
};
const { products, byId, groupsOf } = menuOf(catalog);

test('half portions follow their whole ones, unless the catalog has them already', () => {
  expect(products.map(({ id }) => id)).toEqual(['1', '2', '2h', '3', '4', '5']);
  const half = { id: '2h', name: 'İskender (yarım)', price: 60, categoryId: '1', imageUrl: '/iskender.jpg' };
  expect(byId.get('2h')).toEqual(half);
});

test('a product has the groups that exist, in its own order', () => {
  expect(groupsOf(byId.get('1')!).map(({ id }) => id)).toEqual([2, 1]);
  expect(groupsOf(byId.get('4')!)).toEqual([]);
});

test('a spoken order keeps what the menu has and fills in what was not said', () => {
  const said = (productId: string, qty: number, options: number[] = [], note = '') => ({
    productId,
    qty,
    options,
    note,
  });
  // Option 31 belongs to a group that product 1 does not list, and the repeated 12 counts once.
  // The untouched group 2 adds its default 21, so the price is 100 + 15 + 10 = 125. Quantity 0
  // becomes 1, 0.2 rises to 0.5 and 150 drops to 99.
  const lines = voiceToCart(
    [said('1', 0, [31, 12, 12], ' az köpüklü '), said('9', 1), said('4', 0.2), said('4', 150)],
    byId,
    groupsOf,
  );
  expect(lines).toEqual([
    {
      productId: '1',
      name: 'Latte',
      unit: 125,
      qty: 1,
      note: 'az köpüklü',
      options: [12, 21],
      optionNames: ['Büyük', 'Yulaf sütü'],
    },
    expect.objectContaining({ productId: '4', qty: 0.5 }),
    expect.objectContaining({ productId: '4', qty: 99 }),
  ]);
});

test("a guest's usual order chooses options by name and notes down the rest", () => {
  // Splits into four choices, the last one empty and dropped. Only the first is an option; 21
  // comes in as the default of its group.
  const usual = ['YULAF SÜTÜ · az şekerli', 'ılık, '];
  expect(usualToCart({ name: ' latte ', usual }, products, groupsOf)).toMatchObject({
    options: [12, 21],
    note: 'az şekerli, ılık',
    qty: 1,
  });
  expect(usualToCart({ name: 'iskender (YARIM)', usual: [] }, products, groupsOf)?.productId).toBe('2h');
  expect(usualToCart({ name: 'Künefe', usual: [] }, products, groupsOf)).toBeNull();
});
