import { bubbleLeft, bubbleRise } from './bubble';
import { cornersOf, nearestCorner, pictureSize, TITLE_HEIGHT } from './miniCorners';

test('a reaction rises in the same place on every phone', () => {
  expect(bubbleLeft('a', 1030, 30)).toBeCloseTo(193.72);
  expect(bubbleLeft('ab', 1030, 30)).toBeCloseTo(199.8);
  expect(bubbleLeft('a', 20, 30)).toBe(0);
  expect([bubbleRise(100), bubbleRise(200)]).toEqual([80, 140]);
});

test('the mini player rests in a corner, above the tab bar and beneath the header', () => {
  expect(pictureSize({ width: 320, height: 600 })).toEqual({ width: 166, height: 93 });
  expect(pictureSize({ width: 900, height: 600 })).toEqual({ width: 240, height: 135 });
  const corners = cornersOf({ width: 400, height: 800 }, { top: 24, bottom: 20 });
  expect(corners).toEqual([
    { x: 180, y: 800 - 20 - 96 - TITLE_HEIGHT - 117 },
    { x: 12, y: 541 },
    { x: 180, y: 88 },
    { x: 12, y: 88 },
  ]);
  expect(nearestCorner(corners, { x: 30, y: 120 })).toBe(3);
  // Half-way between two, the first one.
  expect(nearestCorner(corners, { x: 96, y: 541 })).toBe(0);
});
