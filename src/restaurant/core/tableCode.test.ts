/*
 * Checks that dots and a missing code open no table.
 */
import { tableCode } from './tableCode';

test.each([
  ['Bahçe 1', 'Bahçe 1'],
  ['.', ''],
  ['..', ''],
  [undefined, ''],
])('the address of %p opens table "%s"', (code, table) => {
  expect(tableCode(code)).toBe(table);
});
