import type { ListedRoom } from '@/api/records/spaces';
import { friendsLine, insideColor, summaryCount, writeTarget } from './homeRules';

test.each([
  [998, '2 gün · 998 mesaj'],
  [1000, '2 gün · 999+ mesaj'],
])('%d messages are counted as "%s"', (messages, label) => {
  expect(summaryCount({ days: 2, messages, items: [] })).toBe(label);
});

test('a message from the front page goes to the first room where everybody may write', () => {
  const rooms = [
    { id: 1, format: 'chat', post_role: 'mod' },
    { id: 2, format: 'gallery', post_role: null },
    { id: 3, format: 'topics', post_role: null },
    { id: 4, format: 'chat', post_role: null },
  ] as ListedRoom[];
  expect(writeTarget(rooms)?.id).toBe(3);
  expect(writeTarget(rooms.slice(0, 2))).toBeUndefined();
  expect(writeTarget(undefined)).toBeUndefined();
});

test('an invitation names the friends who are there', () => {
  const friends = [{ name: 'Selin Ak' }, { name: 'Bora' }];
  expect(friendsLine({ friends, friends_more: 0 })).toBe('Selin, Bora burada');
  expect(friendsLine({ friends, friends_more: 2 })).toBe('Selin, Bora ve tanıdığın 2 kişi daha burada');
});

test('only the first dot is red, unless an event stands there', () => {
  expect((['room', 'room', 'event'] as const).map(insideColor)).toEqual(['#ef4444', '#86efac', '#c4b5fd']);
  expect((['event', 'room'] as const).map(insideColor)).toEqual(['#c4b5fd', '#86efac']);
});
