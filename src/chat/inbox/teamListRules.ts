import type { ChatFolder, ConversationSummary } from '@/api/records/chat';
import {
  type ConversationFilterKey,
  FILTERS,
  filterConversations,
} from '@/chat/engine/conversations/conversationListRules';
import { looksUnread } from '@/chat/engine/conversations/conversationRules';
import { folderMatches } from '@/chat/engine/conversations/folderRules';

export type TeamFilter = ConversationFilterKey | 'unread' | 'archived' | `folder:${number}`;

interface FilterChip {
  key: TeamFilter;
  label: string;
}

/** Filters of platform accounts. */
const PLATFORM_FILTERS: readonly FilterChip[] = [
  { key: 'all', label: 'Açık' },
  { key: 'unread', label: 'Okunmamış' },
  { key: 'archived', label: 'Arşiv' },
];

export const filterChips = (platform: boolean): readonly FilterChip[] => (platform ? PLATFORM_FILTERS : FILTERS);

/** The folder id of a folder filter. */
export const folderOf = (filter: TeamFilter): number | null =>
  filter.startsWith('folder:') ? Number(filter.slice('folder:'.length)) : null;

interface TeamList {
  list: readonly ConversationSummary[];
  archived: readonly ConversationSummary[];
  folders: readonly ChatFolder[];
  filter: TeamFilter;
  search: string;
  platform: boolean;
}

/** The rows for the current filter and search. */
export function teamRows({ list, archived, folders, filter, search, platform }: TeamList): ConversationSummary[] {
  const found = (rows: readonly ConversationSummary[]) => filterConversations(rows, 'all', search);
  if (platform) {
    // Platform accounts use the support archive; their own archive is ignored.
    const desk = list.filter((row) => Boolean(row.archived) === (filter === 'archived'));
    return found(filter === 'unread' ? desk.filter(({ unread }) => unread > 0) : desk);
  }
  if (filter === 'requests') return [];
  if (filter === 'archived') return found(archived);
  const active = list.filter((row) => !row.user_archived);
  if (filter === 'unread') return found(active.filter(looksUnread));
  const folderId = folderOf(filter);
  if (folderId === null) return filterConversations(active, filter, search);
  const folder = folders.find(({ id }) => id === folderId);
  return folder ? found(active.filter((row) => folderMatches(folder, row))) : [];
}
