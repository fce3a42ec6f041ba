import type { CatalogProduct, OptionGroup } from '@/api/records/restaurant';
import {
  addToCart,
  type CartLine,
  cartCount,
  cartQtyByProduct,
  cartTotal,
  lineOf,
  type NewLine,
  stepLine,
  toOrderLines,
  withoutSent,
} from './cartRules';

const latte: CatalogProduct = { id: '1', name: 'Latte', price: 95, categoryId: '1', groups: [1] };
const extras: OptionGroup = {
  id: 1,
  name: 'Ekstra',
  min: 0,
  max: 0,
  options: [
    { id: 11, name: 'Shot', price: 20 },
    { id: 12, name: 'Vanilya' },
  ],
};

const line = (fields: Partial<NewLine> = {}) => ({ ...lineOf(latte, [extras]), ...fields });
const cartOf = (...lines: NewLine[]) => lines.reduce<CartLine[]>(addToCart, []);

test('a line carries price and names of its options, in the order of the menu', () => {
  expect(lineOf(latte, [extras], { options: [12, 11] })).toMatchObject({
    unit: 115,
    options: [12, 11],
    optionNames: ['Shot', 'Vanilya'],
  });
});

test.each<[string, Partial<NewLine>, Partial<NewLine>, number[]]>([
  ['the same', {}, {}, [2]],
  ['options chosen in another order', { options: [11, 12] }, { options: [12, 11] }, [2]],
  ['blanks around the note', { note: 'sıcak ' }, { note: ' sıcak' }, [2]],
  ['another note', {}, { note: 'sıcak' }, [1, 1]],
  ['another option', {}, { options: [11] }, [1, 1]],
  ['more than fits', { qty: 998 }, { qty: 5 }, [999]],
])('a second line, %s', (_, first, second, quantities) => {
  expect(cartOf(line(first), line(second)).map(({ qty }) => qty)).toEqual(quantities);
});

test.each([
  [1.5, -1, [0.5]],
  [1, -1, []],
  [0.5, -1, []],
  [999, 1, [999]],
] as const)('%p and a step of %p', (qty, by, left) => {
  const cart = cartOf(line({ qty }));
  expect(stepLine(cart, cart[0]!.key, by).map((stepped) => stepped.qty)).toEqual(left);
});

test('what was added while an order was on its way stays in the cart', () => {
  const sent = cartOf(line({ qty: 2 }), line({ note: 'sıcak' }));
  const meanwhile = addToCart(addToCart(sent, line()), line({ productId: '2' }));
  expect(withoutSent(meanwhile, sent).map(({ productId, qty }) => [productId, qty])).toEqual([
    ['1', 1],
    ['2', 1],
  ]);
  // A line that was taken out and added anew is a new wish.
  expect(withoutSent(cartOf(line({ qty: 2 })), sent)).toHaveLength(1);
});

test('sums are free of the errors of decimal numbers', () => {
  const cart = cartOf(line({ unit: 0.1, qty: 0.7 }), line({ unit: 0.2, qty: 0.1, note: 'x' }));
  expect([cartCount(cart), cartTotal(cart), cartQtyByProduct(cart).get('1')]).toEqual([0.8, 0.09, 0.8]);
});

test('an order names products, options and notes, and leaves out what is empty', () => {
  const cart = cartOf(
    line({ note: '  ' }),
    line({ note: ` ${'a'.repeat(254)}😀 acil`, options: [12, 11] }),
    line({ productId: '2' }),
  );
  expect(toOrderLines(cart, (id) => id === '1')).toEqual([
    { productId: '1', qty: 1, sel: { o: [] } },
    { productId: '1', qty: 1, note: 'a'.repeat(254), sel: { o: [12, 11] } },
    { productId: '2', qty: 1 },
  ]);
});
