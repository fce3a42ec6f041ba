import {
  badgeTitle,
  moveInShowcase,
  reorderShowcase,
  sanitizeShowcase,
  setHidden,
  showcaseOf,
  sortBadges,
  toggleShowcase,
} from './badgeRules';
import type { Badge } from './records/people';

const badge = (key: string, fields: Partial<Badge> = {}): Badge => ({ key, label: key, ...fields });
const keysOf = (badges: readonly Badge[]) => badges.map(({ key }) => key).join(' ');

const badges = [
  badge('Çay'),
  badge('Ceviz', { rarity: 'toString' }),
  badge('nadir', { rarity: 'rare' }),
  badge('efsane', { rarity: 'legendary' }),
  badge('önde', { priority: 5 }),
  badge('gizli', { priority: 9, hidden: true }),
];

test('the default order: priority, rarity, Turkish alphabet', () => {
  expect(keysOf(sortBadges(badges))).toBe('gizli önde efsane nadir Ceviz Çay');
});

test('a profile shows the chosen badges, else the first ones', () => {
  expect(keysOf(showcaseOf(badges, ['Çay', 'gizli', 'yok', 'Çay', 'efsane'], []))).toBe('Çay efsane');
  expect(keysOf(showcaseOf(badges, ['gizli', 'nadir'], ['nadir']))).toBe('önde efsane Ceviz');
  expect(sanitizeShowcase(['a', 'b', 'a', 'c', 'd'], ['a', 'b', 'c', 'd'])).toEqual(['a', 'b', 'c']);
  expect(sanitizeShowcase(['a', 'b', 'c'], ['a', 'b'], ['a'])).toEqual(['b']);
});

test('choosing and ordering', () => {
  const abc = ['a', 'b', 'c'];
  expect(toggleShowcase(abc, 'd')).toEqual(abc);
  expect(toggleShowcase(abc, 'b')).toEqual(['a', 'c']);
  expect(toggleShowcase(['a'], 'b')).toEqual(['a', 'b']);
  expect(moveInShowcase(abc, 0, -1)).toEqual(abc);
  expect(moveInShowcase(abc, 2, 1)).toEqual(abc);
  expect(moveInShowcase(abc, 0, 2)).toEqual(['c', 'b', 'a']);
  expect(reorderShowcase(abc, 0, 5)).toEqual(['b', 'c', 'a']);
  expect(reorderShowcase(abc, 2, -1)).toEqual(['c', 'a', 'b']);
  expect(reorderShowcase(abc, 3, 0)).toEqual(abc);
});

test('a hidden badge leaves the showcase and does not return by itself', () => {
  const hidden = setHidden({ showcase: ['a', 'b'], hidden: ['c'] }, 'a', true);
  expect(hidden).toEqual({ showcase: ['b'], hidden: ['c', 'a'] });
  expect(setHidden(hidden, 'a', true)).toEqual(hidden);
  expect(setHidden(hidden, 'a', false)).toEqual({ showcase: ['b'], hidden: ['c'] });
});

test.each([
  [badge('seller', { label: 'Satış Ustası', level_label: 'Gümüş' }), 'Satış Ustası · Gümüş'],
  [badge('seller', { label: 'Satış Ustası', tier_label: 'Gümüş' }), 'Satış Ustası · Gümüş'],
  [badge('veteran', { label: '2 Yıllık', tier_label: '2 Yıllık' }), '2 Yıllık'],
  [badge('veteran', { label: 'Emektar', level_label: '2 Yıllık' }), 'Emektar · 2 Yıllık'],
  [badge('beta', { label: 'Beta' }), 'Beta'],
])('%j is titled %s', (one, title) => {
  expect(badgeTitle(one)).toBe(title);
});
