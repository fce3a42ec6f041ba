import { moneyInput, parseMoney } from './amounts';

test.each([
  [1250, '1250'],
  [1250.5, '1250,50'],
  [0.005, '0,01'],
  [12.999, '13'],
])('%p stands in a field as %p', (amount, text) => {
  expect(moneyInput(amount)).toBe(text);
});

test.each([
  ['1.250', 1250],
  ['1.234.567', 1_234_567],
  [' 1.250 ', 1250],
  ['1.250,50', 1250.5],
  ['1.250 ₺', 1250],
  ['₺12,50', 12.5],
  ['45 TL', 45],
  ['1.25', 1.25],
  ['0.125', 0.125],
  ['12,', 12],
  ['abc', null],
  ['', null],
])('%p is read as %p', (typed, amount) => {
  expect(parseMoney(typed)).toBe(amount);
});

test('whatever a field is filled with is read back', () => {
  for (const amount of [0, 0.01, 7.5, 999, 1000, 1250.05, 1_234_567.89])
    expect(parseMoney(moneyInput(amount))).toBe(amount);
});
