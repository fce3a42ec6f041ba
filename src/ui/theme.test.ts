/*
 * Checks the colour helpers of the theme with tables of inputs and exact results, including
 * malformed and missing colours.
 */
import { alpha, colors, readableAccent, safeColor, textOn } from './theme';

// Text that is not six hex digits comes back untouched, spaces included.
test.each([
  ['#ffffff', 0.12, 'rgba(255,255,255,0.12)'],
  ['7c4dff', 0.5, 'rgba(124,77,255,0.5)'],
  ['  #7C4DFF ', 1, 'rgba(124,77,255,1)'],
  ['rgba(0,0,0,0.6)', 0.5, 'rgba(0,0,0,0.6)'],
  [' #fff ', 0.5, ' #fff '],
  ['', 0.5, ''],
])('alpha of %j at %d', (color, a, result) => {
  expect(alpha(color, a)).toBe(result);
});

test.each([
  [' #AbCdEf ', '#AbCdEf'],
  ['7c4dff', colors.brand],
  ['#12345g', colors.brand],
  ['', colors.brand],
  [undefined, colors.brand],
  [null, colors.brand],
])('safeColor of %j', (value, result) => {
  expect(safeColor(value)).toBe(result);
});

// #1e3a8a has a lightness of 0.227, so red goes from 30 to 30 × 1.41 + 30 = 72, or 48 in
// hexadecimal.
test.each([
  ['#7C4DFF', '#7c4dff'],
  ['#1e3a8a', '#4870e1'],
  ['#4f1dd8', '#974bff'],
  ['#b91c1c', '#ff4343'],
  ['#1f2937', '#5d728f'],
  ['#ff0000', '#ff1e1e'],
  ['#0000ff', '#1e1eff'],
  ['#000000', '#1e1e1e'],
  ['#10B981', '#10b981'],
  [' #10b981', colors.brand],
])('readableAccent of %j', (color, result) => {
  expect(readableAccent(color)).toBe(result);
});

// The orange has a lightness of 0.65, just under the limit of 0.68.
test('texts turn dark only on fills too light for white', () => {
  expect(['#fde68a', '#f59e0b', '#7c4dff'].map(textOn)).toEqual(['#18181b', '#ffffff', '#ffffff']);
});
