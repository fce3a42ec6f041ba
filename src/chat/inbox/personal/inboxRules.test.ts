import { conversation } from '@test/chatFixtures';
import { faceLetters, faceName, liveCard, peopleStrip, TONES, toneOf, unreadChats } from './inboxRules';

test.each([
  ['@kitap.kurdu', 1, 'K'],
  ['Kitap kulübü', 2, 'KK'],
  ['irmak  özgür-taş', 3, 'İÖT'],
  ['👩‍🍳 Şef', 2, '👩Ş'],
  ['', 1, ''],
])('%s has the initials of %i words', (text, count, letters) => {
  expect(faceLetters(text, count)).toBe(letters);
});

test('faces have colours of their own, by number or by text', () => {
  expect([toneOf(7), toneOf(-3), toneOf('ab'), toneOf('')].map((tone) => TONES.indexOf(tone))).toEqual([2, 3, 0, 0]);
});

test('the strip shows the latest people, never groups or what was put away', () => {
  const at = (id: number, hour: string | null, fields = {}) =>
    conversation(id, { kind: 'direct_x', last_at: hour as string, ...fields });
  const list = [
    at(1, null),
    at(2, '09'),
    at(3, '12', { kind: 'group_x' }),
    at(4, '11'),
    at(5, '10', { kind: 'direct' }),
    at(6, '13', { user_archived: true }),
    at(7, '11'),
  ];
  expect(peopleStrip(list).map(({ id }) => id)).toEqual([4, 7, 5, 2]);
  expect(peopleStrip(list, 9).at(-1)?.id).toBe(1);
  expect([faceName('@nehir.okur'), faceName('Okan Balcı')]).toEqual(['nehir', 'Okan']);
});

test('unread counts conversations, and a live session needs a conversation in the list', () => {
  const list = [conversation(1, { unread: 12 }), conversation(2, { marked_unread: true }), conversation(3)];
  expect(unreadChats([...list, conversation(4, { unread: 1, user_archived: true })])).toBe(2);
  const live = [9, 3, 1].map((conversation_id) => ({ conversation_id, title: 'Film', viewers: 2 }));
  expect(liveCard(live, list)).toEqual({ conv: list[2], item: live[1] });
  expect([liveCard(undefined, list), liveCard([live[0]!], list)]).toEqual([null, null]);
});
