/*
 * Checks the zoom limits, the double tap offset and the resting place with plain numbers, without
 * gestures.
 */
import { nearerRest, offsetAt, withinBounds } from './zoomRules';

test('a shared screen is moved to its edge and no further', () => {
  expect(withinBounds(900, 3, 400)).toBe(400);
  expect(withinBounds(-900, 3, 400)).toBe(-400);
  expect(withinBounds(50, 1, 400)).toBe(0);
});

test('a double tap keeps the tapped point in its place', () => {
  expect(offsetAt(200, 400)).toBe(0);
  expect(offsetAt(0, 400)).toBe(300);
  // (200 - 150) * 1.5 = 75, inside the limit of 300.
  expect(offsetAt(150, 400)).toBe(75);
});

test('the camera rests on the nearer side, from the very middle on the second', () => {
  expect(nearerRest(100, 104, 400, 12, 284)).toBe(12);
  // 148 + 52 is exactly half of 400.
  expect(nearerRest(148, 104, 400, 12, 284)).toBe(284);
});
