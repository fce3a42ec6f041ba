/*
 * Checks how server messages join a thread's list: order, confirmation of local messages, and
 * object identity when nothing is new. The table runs mergeMessages on small lists and compares
 * them in the notation of short; the tests after it look at the objects themselves and at
 * reloadMessages.
 */
import { message } from '@test/chatFixtures';
import type { Message } from '@/api/records/chat';
import { mergeMessages, reloadMessages } from './mergeMessages';

const ME = 1;
const mine = (id: number, fields: Partial<Message> = {}) => message(id, { user_id: ME, ...fields });
/**
 * The key follows from the id: sending(-1) carries c1. Fields come last, so a case can turn it
 * into a failed one.
 */
const sending = (id: number, fields: Partial<Message> = {}) =>
  mine(id, { pending: 'sending', client_id: `c${-id}`, ...fields });

/** A list in short: ids, and for local messages their key. */
const short = (messages: readonly Message[]) =>
  messages.map(({ id, client_id }) => (client_id ? `${id}:${client_id}` : String(id))).join(' ');

/**
 * For types other than text and sticker the body is not compared, so a null body still confirms a
 * captioned photo.
 */
const photo = { type: 'image', body: null } as const;

// A confirmed local message leaves the candidates at once: of two equal texts, 7 takes c1, and 8
// can then only find c2. A client_uuid also matches a failed message, while a match without one
// needs pending 'sending'.
test.each<[what: string, current: Message[], incoming: Message[], ownId: number | null, expected: string]>([
  [
    'new messages go to the end, before those still being sent',
    [message(1), sending(-1)],
    [message(3)],
    ME,
    '1 3 -1:c1',
  ],
  ['an older page goes to the front', [message(8), message(9)], [message(3), message(4)], null, '3 4 8 9'],
  ['what was missing goes where it belongs', [message(1), message(9)], [message(10), message(4)], null, '1 4 9 10'],
  ['a message told twice is there once', [message(1)], [message(2), message(2)], ME, '1 2'],
  [
    'an echo takes the place of its message, even of a failed one',
    [sending(-1, { pending: 'failed' }), sending(-2)],
    [mine(7, { client_uuid: 'c1' })],
    ME,
    '7:c1 -2:c2',
  ],
  [
    'echoes without a key confirm equal texts one after the other',
    [sending(-1, { body: 'Tamam' }), sending(-2, { body: 'Tamam' })],
    [mine(7, { body: 'Tamam' }), mine(8, { body: 'Tamam' })],
    ME,
    '7:c1 8:c2',
  ],
  [
    'another text without a key confirms nothing',
    [sending(-1, { body: 'Tamam' })],
    [mine(7, { body: 'Olur' })],
    ME,
    '7 -1:c1',
  ],
  [
    'a photo without a key confirms the first one being sent, whatever the captions',
    [sending(-1), sending(-2, { ...photo, body: 'Vitrin' })],
    [mine(7, photo)],
    ME,
    '7:c2 -1:c1',
  ],
  [
    'a photo sent from another device leaves the one being uploaded here',
    [sending(-1, photo)],
    [mine(7, { ...photo, client_uuid: 'panel' })],
    ME,
    '7 -1:c1',
  ],
  [
    'an echo removes its message also when it was known before',
    [mine(7, { client_uuid: 'c1' }), sending(-1, { pending: 'failed' })],
    [mine(7, { client_uuid: 'c1' })],
    ME,
    '7',
  ],
  ['without an own id nothing is confirmed', [sending(-1)], [mine(7, { client_uuid: 'c1' })], null, '7 -1:c1'],
  [
    "somebody else's message confirms nothing",
    [sending(-1, { body: 'Tamam' })],
    [message(7, { body: 'Tamam' })],
    ME,
    '7 -1:c1',
  ],
])('%s', (_what, current, incoming, ownId, expected) => {
  // Changed messages are written by index, which must happen on a copy: the list passed in has to
  // stay as it was.
  const before = [...current];
  expect(short(mergeMessages(current, incoming, ownId))).toBe(expected);
  expect(current).toEqual(before);
});

test('what says nothing new leaves messages and list as they are', () => {
  const held = [message(1, { reactions: [{ e: '👍', n: 1, me: false }] }), mine(2, { client_id: 'c', local_uri: 'f' })];
  // Builds new objects on each call, without client_id and local_uri, so getting held back proves
  // comparison by content and that the phone's own fields are carried over.
  const again = (): Message[] => [message(1, { reactions: [{ e: '👍', n: 1, me: false }] }), mine(2)];
  expect(mergeMessages(held, [], ME)).toBe(held);
  expect(mergeMessages(held, again(), ME)).toBe(held);
  expect(reloadMessages(held, again(), ME)).toBe(held);

  // Only message 2 differs: it becomes a new object that keeps its local fields, while message 1
  // keeps its identity.
  const edited = mergeMessages(held, [{ ...again()[1]!, body: 'Yeni' }]);
  expect(edited[0]).toBe(held[0]);
  expect(edited[1]).toEqual({ ...held[1], body: 'Yeni' });
});

test('a reload keeps what the page cannot know, and drops what lies before it', () => {
  const held = [message(1), message(5), message(9), sending(-1, { pending: 'failed' }), sending(-2)];
  // The page ends at 6, so 9 counts as newer and stays, while 1 goes.
  expect(short(reloadMessages(held, [message(5), message(6)], ME))).toBe('5 6 9 -1:c1 -2:c2');
  // An empty page gives no highest id, so no confirmed message counts as newer and only the local
  // ones remain.
  expect(short(reloadMessages(held, [], ME))).toBe('-1:c1 -2:c2');
});
