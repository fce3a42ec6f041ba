/*
 * Pins the easing functions to fixed values inside their range, at its edges and beyond them, one
 * test for each row.
 */
import { bell, clamp01, inCubic, inOutCubic, mix, outBack, outCubic, outQuart, seg, wobble } from './easing';

// The results are computed while the table is built, before a test runs. For example, outBack(0.6)
// has q = -0.4 and gives 1 - 0.16 + 0.24 = 1.08; wobble(0.1) is sin(π/2) · 0.9² = 0.81.
test.each([
  ['clamp01 below', clamp01(-2), 0],
  ['clamp01 above', clamp01(1.2), 1],
  ['seg before', seg(50, 100, 200), 0],
  ['seg within', seg(200, 100, 200), 0.5],
  ['seg after', seg(400, 100, 200), 1],
  ['seg without length, before', seg(99, 100, 0), 0],
  ['seg without length, at its start', seg(100, 100, 0), 1],
  ['mix beyond', mix(10, 20, 1.5), 25],
  ['outCubic', outCubic(0.5), 0.875],
  ['outQuart', outQuart(0.5), 0.9375],
  ['inCubic', inCubic(0.5), 0.125],
  ['inOutCubic first half', inOutCubic(0.25), 0.0625],
  ['inOutCubic second half', inOutCubic(0.75), 0.9375],
  ['outBack at its height', outBack(0.6), 1.08],
  ['outBack halfway', outBack(0.5), 1.0625],
  ['outBack at its end', outBack(1), 1],
  ['bell below', bell(-1), 0],
  ['bell above', bell(2), 0],
  ['wobble', wobble(0.1), 0.81],
  ['wobble at its end', wobble(1), 0],
])('%s', (_, result, expected) => {
  // Compared with a tolerance because floating-point sines miss zero: bell(2) is sin(π), about
  // 1e-16.
  expect(result).toBeCloseTo(expected, 10);
});
