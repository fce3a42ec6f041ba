/*
 * Pins the chart geometry with exact numbers: the end of the scale, path strings, donut angles,
 * label steps and bar boxes. The functions are called directly, with nothing rendered, so a change
 * in rounding or spacing shows here first.
 */
import { arcPath, barLayout, barPath, donutSlices, labelStep, niceMax } from './chartGeometry';

// Values that are not above zero, NaN among them, get a scale of 1. For the others the end lies
// above the value: 925 still fits under 1000, while 926 moves on to 1200.
test.each([
  [0, 1],
  [-5, 1],
  [Number.NaN, 1],
  [1, 1.2],
  [10, 12],
  [100, 120],
  [925, 1000],
  [926, 1200],
  [4000, 5000],
])('the scale of %d ends at %d', (value, top) => {
  expect(niceMax(value)).toBe(top);
});

test('a bar rounds its upper corners no further than it is high', () => {
  // The corner radius is 4 at most, as in the next case; here the height of 3 limits it.
  // Coordinates are rounded to one decimal, so -0.04 becomes 0 below.
  expect(barPath(0, 10, 6, 3)).toBe('M0,13 L0,13 Q0,10 3,10 L3,10 Q6,10 6,13 L6,13 Z');
  expect(barPath(-0.04, 0, 10.25, 20)).toBe('M0,20 L0,4 Q0,0 4,0 L6.2,0 Q10.2,0 10.2,4 L10.2,20 Z');
  expect(barPath(0, 0, 0, 5)).toBe('');
});

test('a ring sector runs clockwise from twelve, and a full turn still draws', () => {
  expect(arcPath(50, 50, 50, 10, 0, 90)).toBe('M50,0 A50,50 0 0 1 100,50 L90,50 A40,40 0 0 0 50,10 Z');
  expect(arcPath(50, 50, 50, 10, 0, 360)).toMatch(/^M50,0 A50,50 0 1 1 50,0 L/);
  expect(arcPath(50, 50, 50, 10, 10, 10)).toBe('');
});

// Three gaps of 2.5 leave 352.5 degrees. Half of that is 176.25, and after half a gap it runs from
// 1.25 to 177.5. Zero shares take neither angle nor gap.
test.each([
  [
    [50, 30, 20],
    [
      [1.25, 177.5],
      [180, 285.75],
      [288.25, 358.75],
    ],
  ],
  [
    [0, 10, 0, 10],
    [
      [0, 0],
      [1.25, 178.75],
      [180, 180],
      [181.25, 358.75],
    ],
  ],
  [[7], [[0, 360]]],
  [
    [0, -3],
    [
      [0, 0],
      [0, 0],
    ],
  ],
])('shares %j lie at %j', (values, angles) => {
  const slices = donutSlices(values, 2.5);
  expect(slices.map(({ start, end }) => [start, end])).toEqual(
    angles.map(([start, end]) => [expect.closeTo(start!), expect.closeTo(end!)]),
  );
});

// Without room for labels, the step equals the number of bars, so only the first is labelled.
test.each([
  [24, 6, 4],
  [5, 7, 1],
  [10, 0, 10],
])('%d bars with room for %d labels label every %d', (bars, room, step) => {
  expect(labelStep(bars, room)).toBe(step);
});

test('a tiny sale still shows as a bar, nothing sold does not', () => {
  // The scale ends at 1200 over 134 points of height. 0.5 would be about 0.06 points high and is
  // raised to 2; zero and negative values give null, which keeps the positions in step with the
  // input.
  const { bars, base } = barLayout([1000, 0.5, 0, -20], 200, 160);
  expect(base).toBe(142);
  expect(bars[0]).toEqual({
    x: 4,
    y: expect.closeTo(142 - (1000 / 1200) * 134),
    width: 42,
    height: expect.any(Number),
  });
  expect(bars[1]?.height).toBe(2);
  expect(bars.slice(2)).toEqual([null, null]);
});
