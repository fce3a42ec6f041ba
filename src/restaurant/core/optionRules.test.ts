/*
 * Checks how taps change a selection within a group's limits, and how short groups and defaults
 * are found.
 */
import type { OptionGroup } from '@/api/records/restaurant';
import { defaultOptions, missingGroup, toggleOption } from './optionRules';

/**
 * Group 1 has the options 11 to 14, group 2 has 21 to 24, and the first of each is its default.
 */
const group = (id: number, min: number, max: number): OptionGroup => ({
  id,
  name: `Grup ${id}`,
  min,
  max,
  options: [1, 2, 3, 4].map((option) => ({ id: 10 * id + option, name: `${id}.${option}`, def: option === 1 })),
});

test.each<[string, [min: number, max: number], number[], number, number[]]>([
  ['the only one of a needed group stays', [1, 1], [11, 21], 11, [11, 21]],
  ['one of two goes', [1, 2], [11, 12], 11, [12]],
  ['the last one of an optional group goes', [0, 1], [11], 11, []],
  ['one option takes the place of another', [1, 1], [11, 21], 12, [21, 12]],
  ['a full group takes no more', [0, 3], [11, 12, 13], 14, [11, 12, 13]],
  ['a group without limit does', [0, 0], [11, 12, 13], 14, [11, 12, 13, 14]],
])('%s', (_, [min, max], selection, tapped, expected) => {
  expect(toggleOption(selection, group(1, min, max), tapped)).toEqual(expected);
});

// With only 11 chosen, group 2 has 0 of the 2 it needs and comes before group 3. Defaults give one
// option per group, so they alone would leave group 2 short.
test('the first group that is short is named', () => {
  const groups = [group(1, 1, 1), group(2, 2, 3), group(3, 1, 1)];
  expect(missingGroup([11], groups)?.id).toBe(2);
  expect(missingGroup([11, 21, 22, 31], groups)).toBeNull();
  expect(defaultOptions(groups)).toEqual([11, 21, 31]);
});
