/*
 * Checks the path from recorded decibels to levels, and from levels to an upload field or to bars
 * scaled for drawing, with `series` building long inputs and expected results by formula.
 */
import { downsampleLevels, meterToLevel, resampleBars, waveformField, waveHeights } from './voiceWaveform';

const series = (length: number, level: (i: number) => number) => Array.from({ length }, (_, i) => level(i));

// Halfway through the 60 dB range, -30 gives 30 / 60 * 255 = 127.5, which rounds to 128.
test.each([
  [null, 0],
  [Number.NaN, 0],
  [-80, 0],
  [-60, 0],
  [-30, 128],
  [5, 255],
])('%p dB is level %i', (decibels, level) => {
  expect(meterToLevel(decibels)).toBe(level);
});

test('reduces a long series to the loudest of each slice', () => {
  expect(downsampleLevels([12.4, -3, 300])).toEqual([12, 0, 255]);
  const levels = series(1024, (i) => (i * 37) % 200);
  expect(downsampleLevels(levels)).toEqual(series(512, (i) => Math.max(levels[2 * i]!, levels[2 * i + 1]!)));
  // The slices cover indexes 0 to 1 and 2 to 4, so the odd fifth level falls into the last one.
  expect(downsampleLevels([1, 5, 2, 9, 3], 2)).toEqual([5, 9]);
});

test('a recording needs eight levels for a waveform', () => {
  expect(waveformField(null)).toBeUndefined();
  expect(waveformField(series(7, () => 9))).toBeUndefined();
  expect(waveformField(series(8, (i) => i + 0.4))).toBe('0,1,2,3,4,5,6,7');
  expect(waveformField(series(2000, () => 9))!.split(',')).toHaveLength(512);
  expect(resampleBars(series(7, () => 9))).toBeNull();
});

test('bars are scaled to the loudest', () => {
  const bars = resampleBars(series(8, (i) => i * 10))!;
  // Eight levels repeat six times each to fill 48 bars, and the loudest, 70, becomes 255.
  expect(bars).toEqual(series(48, (i) => Math.round((Math.floor(i / 6) / 7) * 255)));
  expect(resampleBars(series(100, () => 0))).toEqual(series(48, () => 0));
  expect(waveHeights([])).toBeNull();
  expect(waveHeights([0, 255, 300, Number.NaN, 51])).toEqual([0.08, 1, 1, 0.08, 0.2]);
});
