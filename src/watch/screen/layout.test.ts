/*
 * Pins down the numbers of the watch screen's layout: which windows count as wide, how film and
 * chat share the width, how high the player gets, and how a duration is told.
 */
import { durationText, playerBox, watchLayout } from './layout';

const plain = { isFull: false, canTurn: false, wantsChat: true };

// At 892 wide, 0.32 of the width rounds to a chat of 285 and leaves 607. At 720 the share of 230
// is raised to the minimum of 280. 412 × 400 is wider than high but under 560, so it stays narrow.
test.each([
  ['an upright phone', [412, 892], plain, { isWide: false, showsChat: false, columnWidth: 412 }],
  ['just too narrow', [719, 900], plain, { isWide: false, columnWidth: 719 }],
  ['an upright tablet', [720, 1000], plain, { isWide: true, showsChat: true, chatWidth: 280, columnWidth: 440 }],
  ['a phone on its side', [892, 412], plain, { isWide: true, chatWidth: 285, columnWidth: 607 }],
  ["half of a phone's screen", [412, 400], plain, { isWide: false, showsChat: false, columnWidth: 412 }],
  ['a closed chat', [892, 412], { ...plain, wantsChat: false }, { showsChat: false, columnWidth: 892 }],
  ['full screen, upright', [412, 892], { ...plain, isFull: true }, { isTurned: true, isWide: false, showsChat: false }],
  ['full screen, upright tablet', [800, 1000], { ...plain, isFull: true }, { isTurned: true, showsChat: false }],
  ['full screen before the phone turns', [412, 892], { ...plain, isFull: true, canTurn: true }, { isTurned: false }],
] as const)('%s', (_name, [width, height], wishes, expected) => {
  expect(watchLayout({ width, height, right: 0 }, wishes)).toMatchObject(expected);
});

// Upright, 412 less two margins of 12 gives 388, and 9/16 of that rounds to 218. Sideways, the
// picture's 341 is capped at 0.62 × 412, so 255; a site takes 0.58 × 412, so 239.
test('the player leaves room for its controls', () => {
  const upright = watchLayout({ width: 412, height: 892, right: 0 }, plain);
  expect(playerBox(upright, 892, false)).toEqual({ width: 388, height: 218 });
  const sideways = watchLayout({ width: 892, height: 412, right: 0 }, plain);
  expect(playerBox(sideways, 412, false)).toEqual({ width: 607, height: 255 });
  expect(playerBox(sideways, 412, true)).toEqual({ width: 607, height: 239 });
});

test.each([
  [0, null],
  [20, '1 dk'],
  [59 * 60, '59 dk'],
  [89 * 60, '1 saat'],
  [90 * 60, '2 saat'],
])('%d seconds are told as %s', (seconds, text) => expect(durationText(seconds)).toBe(text));
