/*
 * Pins down the loading progress, its status lines and the choice of how a sequence plays. These
 * are plain functions of their arguments, so no clock or rendering is needed.
 */
import { BOOT_STATUS, bootProgress, bootStatus, filmMode, splashMode } from './opening';

test('the progress hesitates, never goes back, and is complete when everything is ready', () => {
  expect([0, 980, 2520, 4000].map(bootProgress)).toEqual([0, 0, 1, 1]);
  expect(bootProgress(980 + 0.14 * 1540)).toBeCloseTo(0.17, 10);
  // Half of the 1540 ms lies midway between the keys 0.51 and 0.56, hence 0.535.
  expect(bootProgress(1750)).toBeCloseTo(0.535, 10);
  // One millisecond before the end, the rounded-down percentage must not read 100 yet.
  expect(Math.floor(bootProgress(2519) * 100)).toBe(99);
  for (let t = 981; t < 2520; t += 1) expect(bootProgress(t)).toBeGreaterThanOrEqual(bootProgress(t - 1));
});

test('every status line has its turn', () => {
  expect([-1, 0.17, 0.18, 0.99, 1].map(bootStatus)).toEqual([
    'Dünya kuruluyor…',
    'Dünya kuruluyor…',
    'Sohbetler eşitleniyor…',
    'Kio uyanıyor…',
    'Hazır!',
  ]);
  // A set keeps the order of first appearance, so this checks both that no line is skipped and
  // their sequence.
  const seen = new Set(Array.from({ length: 101 }, (_, percent) => bootStatus(percent / 100)));
  expect([...seen]).toEqual(BOOT_STATUS.map(([, line]) => line));
});

test.each([
  [{ played: true, appState: 'active', reduced: true }, 'skip'],
  [{ played: false, appState: 'background', reduced: false }, 'skip'],
  [{ played: false, appState: 'inactive', reduced: false }, 'full'],
  [{ played: false, appState: 'active', reduced: true }, 'static'],
] as const)('%o plays the start-up animation as "%s"', (situation, mode) => {
  expect(splashMode(situation)).toBe(mode);
});

test('a film that was seen is skipped, also with less motion', () => {
  expect(filmMode({ seen: true, reduced: true })).toBe('skip');
  expect(filmMode({ seen: false, reduced: true })).toBe('static');
});
