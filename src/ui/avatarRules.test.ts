import { avatarColor, avatarKindFor } from './avatarRules';

test.each([
  ['', '#7c4dff'],
  ['0', '#ec4899'],
  // Long enough to leave 32 bits, in both directions.
  ['Ayşe Yılmaz', '#f59e0b'],
  ['polygenelubricants', '#ec4899'],
])('the colour of %j', (seed, color) => {
  expect(avatarColor(seed)).toBe(color);
});

test('conversations of people, and of kinds yet unknown, show a person', () => {
  const kinds = ['group', 'group_x', 'announce', 'branch', 'support', 'direct', 'direct_x', 'self', 'yeni'];
  expect(kinds.map(avatarKindFor)).toEqual([
    'group',
    'group',
    'announce',
    'branch',
    'support',
    'person',
    'person',
    'person',
    'person',
  ]);
});
