/*
 * Checks that just one leading @ or # is left out of the two-character minimum.
 */
import { isSearchable } from './searchRules';

test.each([
  ['', false],
  ['a', false],
  ['@a', false],
  ['#a', false],
  ['ab', true],
  ['@ab', true],
  ['#ab', true],
  ['@@a', true],
])('%j is long enough: %p', (text, expected) => {
  expect(isSearchable(text)).toBe(expected);
});
