/*
 * Checks that only earned, visible badges within the limit reach the showcase, and that order
 * matters when two showcases are compared but not when two hidden lists are. The fixture serves as
 * both the collection and the choice.
 */
import type { Badge, MyBadges } from '@/api/records/people';
import { cleanChoice, collectionOf, isSameChoice } from './badgeChoice';

const badge = (key: string, priority = 0): Badge => ({ key, label: key, priority });
const mine = {
  badges: [badge('a', 1), badge('b', 3), badge('c', 2)],
  showcase: ['gone', 'c', 'a'],
  hidden: ['a'],
  catalog: [{ key: 'c' }, { key: 'd' }],
} as MyBadges;

test('badges that are gone or hidden leave the showcase, but not the list of the earned', () => {
  const { earned, slots, locked } = collectionOf(mine, mine, 3);
  expect([earned, slots, locked].map((list) => list.map(({ key }) => key).join(''))).toEqual(['bca', 'c', 'd']);
  expect(cleanChoice(mine, mine.badges, 3)).toEqual({ showcase: ['c'], hidden: ['a'] });
  // Three earned badges meet a limit of two, so the last one chosen drops out. Priority plays no
  // part: c stays ahead of b.
  expect(cleanChoice({ showcase: ['c', 'b', 'a'], hidden: [] }, mine.badges, 2).showcase).toEqual(['c', 'b']);
});

test('another order is a change of the showcase, not of what is hidden', () => {
  const choice = { showcase: ['a', 'b'], hidden: ['c', 'd'] };
  expect(isSameChoice(choice, { showcase: ['a', 'b'], hidden: ['d', 'c'] })).toBe(true);
  expect(isSameChoice(choice, { showcase: ['b', 'a'], hidden: ['c', 'd'] })).toBe(false);
  expect(isSameChoice(choice, { showcase: ['a', 'b'], hidden: ['c'] })).toBe(false);
});
