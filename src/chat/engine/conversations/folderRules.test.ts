import type { ConversationKind, FolderInclude } from '@/api/records/chat';
import { folderMatches, folderUnread } from './folderRules';

const row = (id: number, kind: ConversationKind, changes = {}) => ({ id, kind, unread: 0, muted: false, ...changes });
const folder = (include: FolderInclude[], conversation_ids: number[] = []) => ({ include, conversation_ids });

test('a folder takes in chosen conversations and whole kinds', () => {
  const groups = folder(['groups'], [7]);
  const rows = [row(7, 'support'), row(8, 'group'), row(9, 'group_x'), row(10, 'direct'), row(11, 'branch')];
  expect(rows.filter((entry) => folderMatches(groups, entry)).map(({ id }) => id)).toEqual([7, 8, 9]);
  expect(folderMatches(folder(['unread']), row(1, 'direct', { marked_unread: true }))).toBe(true);
  expect(folderMatches(folder(['later' as FolderInclude]), row(1, 'direct', { unread: 1 }))).toBe(false);
});

test('a tab counts unread conversations that may call for attention', () => {
  const rows = [
    row(1, 'direct', { unread: 3 }),
    row(2, 'direct', { marked_unread: true }),
    row(3, 'direct', { unread: 1, user_archived: true }),
    row(4, 'direct', { unread: 1, muted: true, muted_until: '2020-01-01T00:00:00Z' }),
    row(5, 'group', { unread: 1 }),
    row(6, 'direct'),
  ];
  expect(folderUnread(folder(['direct']), rows)).toBe(2);
});
