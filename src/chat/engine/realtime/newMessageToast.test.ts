/*
 * Compares one earlier list with small later ones, with conversation 9 open, and checks whether a
 * toast comes and what its title says.
 */
import { conversation } from '@test/chatFixtures';
import type { ConversationSummary } from '@/api/records/chat';
import { newMessageToast } from './newMessageToast';

const before = [conversation(1), conversation(2, { unread: 1 }), conversation(3)];
/**
 * Unread 2 is above the 1 that conversation 2 had before, and last_at is new, so the row counts as
 * news unless the given fields undo it.
 */
const fresh = (id: number, fields: Partial<ConversationSummary> = {}) =>
  conversation(id, { unread: 2, last_at: '2026-06-01', ...fields });

test.each<[what: string, after: ConversationSummary[], title: string | undefined]>([
  ['the first conversation with news', [conversation(1), fresh(2), fresh(3)], 'Mert · Sohbet 2'],
  ['a person by name alone', [fresh(1, { kind: 'direct_x' })], 'Sohbet 1'],
  ['a conversation not known before', [fresh(7)], 'Mert · Sohbet 7'],
  ['a mention, though muted', [fresh(1, { muted: true, unread_mentions: 1 })], '@ Mert · Sohbet 1'],
  ['nothing of a muted one', [fresh(1, { muted: true, muted_until: '2020-01-01' })], undefined],
  ['nothing of the open one', [fresh(9)], undefined],
  ['nothing without new unread messages', [fresh(2, { unread: 1 })], undefined],
  ['nothing when only marked unread', [conversation(1, { unread: 1 })], undefined],
  ['nothing of system lines', [fresh(1, { preview: { ...before[0]!.preview!, system: true } })], undefined],
])('tells of %s', (_what, after, title) => {
  // A null result reads as undefined through the optional chaining, which is what the table's
  // cases without a toast expect.
  expect(newMessageToast(before, after, 9)?.toast.title).toBe(title);
});

test('the first list is no news', () => {
  expect(newMessageToast([], [fresh(1)], null)).toBeNull();
});
