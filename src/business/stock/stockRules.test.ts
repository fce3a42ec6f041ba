/*
 * Pins down the rules for decimals, status and new balances, one table for each function.
 */
import { nextQuantity, qtyDecimals, stockStatusOf } from './stockRules';

test.each([
  ['Adet', 0],
  [' ŞİŞE ', 0],
  ['kg', 4],
  [null, 4],
])('"%s" may be typed with %i decimals', (unit, decimals) => {
  expect(qtyDecimals(unit)).toBe(decimals);
});

test.each([
  [0, 5, 'out'],
  [-1, 0, 'out'],
  [5, 5, 'low'],
  [5.0001, 5, 'ok'],
  [3, 0, 'ok'],
])('%d at a critical level of %d is "%s"', (quantity, min, status) => {
  expect(stockStatusOf(quantity, min)).toBe(status);
});

// 0.3 − 0.1 is 0.19999999999999998 in floating point, so the exact comparison with 0.2 holds
// thanks to the rounding to four decimals.
test.each([
  [2, 'out', 5, 0],
  [0, 'count', 2.71844, 2.7184],
  [4, 'count', -3, 0],
  [1.5, 'in', 2.25, 3.75],
  [0.3, 'waste', 0.1, 0.2],
] as const)('%d, %s %d: %d', (current, op, amount, next) => {
  expect(nextQuantity(current, op, amount)).toBe(next);
});
