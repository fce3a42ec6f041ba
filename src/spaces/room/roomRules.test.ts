/*
 * Checks the small rules of a room that need no server: what a message's menu offers, how its
 * writer and time are shown, what makes a valid poll, and what typed text or a typed time turns
 * into. The message cases vary one default, a text by a member with id 7.
 */
import type { SpaceMessage } from '@/api/records/spaces';
import { roomTheme } from '../core/roomTheme';
import { typedMoment } from '../core/spaceRules';
import { menuItems } from './menuRules';
import { authorOf, boardTime } from './messageTexts';
import { pollOf } from './roomForms';
import { postOf } from './useWriting';

const message = (more: Partial<SpaceMessage>) =>
  ({ kind: 'text', parent_id: null, user: { id: 7, name: '@ece' }, role: 'member', ...more }) as SpaceMessage;
const rights = { reactions: ['🎮', '🏆', '⭐'], can_manage: true, inThread: false };

test.each([
  ['another member’s', {}, { thread: true, ban: true, report: true }],
  ['the user’s own', { mine: true, can_delete: true }, { remove: true, ban: false, report: false }],
  ['a moderator’s', { role: 'mod' }, { ban: false, report: true }],
  ['a bot’s', { user: null }, { ban: false }],
  ['a reply', { parent_id: 3 }, { thread: false }],
  ['a clip', { kind: 'clip' }, { thread: false }],
] as const)('the menu of %s message', (_, more, offered) => {
  // The row comes last in the spread, so it overrides the defaults; only the fields named in
  // `offered` are compared.
  expect(menuItems(message({ mine: false, can_delete: false, ...more }), rights)).toMatchObject(offered);
});

test('eight reactions at most, and none twice', () => {
  // Six fixed ones leave room for two, so ⭐ falls out.
  expect(menuItems(message({}), rights).reactions.slice(6)).toEqual(['🎮', '🏆']);
  const own = { ...rights, reactions: ['🔥', '🎮'] };
  // 🔥 is a fixed one already, so the list ends at seven.
  expect(menuItems(message({}), own).reactions).toEqual(['👍', '❤️', '😂', '🔥', '👏', '😮', '🎮']);
});

test('who wrote a message', () => {
  const theme = roomTheme('violet');
  expect(authorOf(message({}), theme)).toMatchObject({ name: '@ece', initial: 'E', fill: '#16261d' });
  // Without a user, the id counts as 0 for the tint.
  expect(authorOf(message({ user: null }), theme)).toMatchObject({ name: 'Mirelo', initial: 'M', fill: '#1c2a36' });
  expect(authorOf(message({ role: 'owner' }), theme)).toMatchObject({ tag: 'KURUCU', nameColor: theme.main });
  // The bot's name wins over the user's, while the tag still follows the role.
  expect(authorOf(message({ bot: 'SkorBot', role: 'mod' }), theme)).toMatchObject({ name: 'SkorBot', tag: 'MOD' });
});

test('a poll needs a question and two options', () => {
  expect(pollOf({ question: ' Ne zaman? ', options: ['Cuma', ' ', 'Cumartesi'] })?.options).toEqual([
    'Cuma',
    'Cumartesi',
  ]);
  // Blank options are dropped before counting, which leaves one.
  expect(pollOf({ question: 'Ne zaman?', options: ['Cuma', ''] })).toBeNull();
  expect(pollOf({ question: ' ', options: ['a', 'b'] })).toBeNull();
});

test.each([
  ['9.05', 'Thu 09:05'],
  [' 21:00 ', 'Thu 21:00'],
  ['24:00', null],
  ['9:5', null],
  ['', null],
])('the board time %j', (typed, at) => {
  // The clock stands at Wednesday, 30 December, 23:00, so one day on is Thursday, even for an hour
  // that has passed today.
  const moment = typedMoment(1, typed, new Date(2026, 11, 30, 23));
  expect(moment && `${moment.toDateString().slice(0, 3)} ${moment.toTimeString().slice(0, 5)}`).toBe(at);
});

test('a board post tells its day', () => {
  expect(boardTime(new Date(2026, 2, 10, 21).toISOString())).toBe('10 Mar Sal · 21:00');
});

test.each([
  ['Merhaba', { body: 'Merhaba' }],
  ['/SKOR 3-1', { body: '/SKOR 3-1' }],
  ['/anket Ne? | a | b', { kind: 'poll', body: 'Ne?', options: ['a', 'b'] }],
  ['/anket Ne? | a', null],
  ['/Zar', null],
])('%s posts %j', (typed, posted) => {
  // `toEqual` passes over properties that are undefined.
  expect(postOf(typed)).toEqual(posted);
});
