import { conversation } from '@test/chatFixtures';
import type { ConversationSummary } from '@/api/records/chat';
import { findNewMessage } from '@/chat/engine/realtime/newMessage';
import { newMessageToast } from './newMessageToast';

const before = [conversation(1), conversation(2, { unread: 1 }), conversation(3)];
const fresh = (id: number, fields: Partial<ConversationSummary> = {}) =>
  conversation(id, { unread: 2, last_at: '2026-06-01', ...fields });

test.each<[what: string, after: ConversationSummary[], title: string | null]>([
  ['the first conversation with a new message', [conversation(1), fresh(2), fresh(3)], 'Mert · Sohbet 2'],
  ['a person by name alone', [fresh(1, { kind: 'direct_x' })], 'Sohbet 1'],
  ['a conversation not known before', [fresh(7)], 'Mert · Sohbet 7'],
  ['a mention, though muted', [fresh(1, { muted: true, unread_mentions: 1 })], '@ Mert · Sohbet 1'],
  ['nothing of a muted one', [fresh(1, { muted: true, muted_until: '2020-01-01' })], null],
  ['nothing of the open one', [fresh(9)], null],
  ['nothing without new unread messages', [fresh(2, { unread: 1 })], null],
  ['nothing when only marked unread', [conversation(1, { unread: 1 })], null],
  ['nothing of system lines', [fresh(1, { preview: { ...before[0]!.preview!, system: true } })], null],
])('tells of %s', (_what, after, title) => {
  const found = findNewMessage(before, after, 9);
  expect(found && newMessageToast(found).title).toBe(title);
});

test('tells of nothing when the first list comes', () => {
  expect(findNewMessage([], [fresh(1)], null)).toBeNull();
});
