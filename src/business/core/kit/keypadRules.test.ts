import { applyKey } from './keypadRules';

test.each([
  ['', '0', 4, '0'],
  ['0', '0', 4, '0'],
  ['0', '7', 4, '7'],
  ['', ',', 4, '0,'],
  ['12,', ',', 4, '12,'],
  ['12', ',', 0, '12'],
  ['1,2345', '6', 4, '1,2345'],
  ['1,2', '3', 4, '1,23'],
  ['0,', '0', 4, '0,0'],
  ['123456789', '1', 4, '123456789'],
  ['5', 'del', 4, ''],
  ['', 'del', 4, ''],
  ['12,5', 'clear', 4, ''],
  ['1', '12', 4, '1'],
])('%j and the key %j with %d decimals give %j', (text, key, decimals, result) => {
  expect(applyKey(text, key, decimals)).toBe(result);
});
