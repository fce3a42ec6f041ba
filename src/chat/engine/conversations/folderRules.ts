import type { ChatFolder, ConversationSummary, FolderInclude } from '@/api/records/chat';
import { looksUnread } from './conversationRules';

type Row = Pick<ConversationSummary, 'id' | 'kind' | 'unread' | 'marked_unread' | 'muted' | 'user_archived'>;

/** The kinds of conversation that a folder can take in as a whole. */
export const INCLUDE_OPTIONS: readonly { key: FolderInclude; label: string; hint: string }[] = [
  { key: 'direct', label: 'Birebir sohbetler', hint: 'Kişilerle olan tüm sohbetler' },
  { key: 'groups', label: 'Gruplar', hint: 'Tüm gruplar' },
  { key: 'channels', label: 'Kanallar', hint: 'Duyurular ve şube kanalları' },
  { key: 'unread', label: 'Okunmamışlar', hint: 'Okunmamış mesajı olan sohbetler' },
];

function takesIn(include: string, row: Row): boolean {
  switch (include) {
    case 'direct':
      return row.kind === 'direct' || row.kind === 'direct_x';
    case 'groups':
      return row.kind === 'group' || row.kind === 'group_x';
    case 'channels':
      return row.kind === 'announce' || row.kind === 'branch';
    case 'unread':
      return looksUnread(row);
    default:
      // A kind that only newer servers know.
      return false;
  }
}

export const folderMatches = (folder: Pick<ChatFolder, 'conversation_ids' | 'include'>, row: Row): boolean =>
  folder.conversation_ids.includes(row.id) || folder.include.some((include) => takesIn(include, row));

/** The number on a folder's tab. Muted conversations do not count, also when the mute has run out meanwhile. */
export const folderUnread = (folder: Pick<ChatFolder, 'conversation_ids' | 'include'>, rows: readonly Row[]): number =>
  rows.filter((row) => !row.user_archived && !row.muted && looksUnread(row) && folderMatches(folder, row)).length;
