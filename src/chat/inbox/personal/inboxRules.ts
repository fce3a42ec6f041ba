import { firstSign } from '@/api/formatters';
import type { ConversationSummary } from '@/api/records/chat';
import type { WatchLiveItem } from '@/api/records/watch';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { filterConversations } from '@/chat/engine/conversations/conversationListRules';
import { conversationTitle, looksUnread } from '@/chat/engine/conversations/conversationRules';
import { DELETED_TEXT } from '../conversationRowRules';

type Row = ConversationSummary;

/** The font of times, counts and the live tag. */
export const MONO = 'monospace';
export const INBOX_BG = '#08080a';

export interface Tone {
  from: string;
  to: string;
  /** Text colour. */
  fg: string;
}

/** Colours for avatars without a photo. */
export const TONES: readonly Tone[] = [
  { from: '#f9a8d4', to: '#be185d', fg: '#500724' },
  { from: '#7dd3fc', to: '#0369a1', fg: '#082f49' },
  { from: '#fde68a', to: '#b45309', fg: '#451a03' },
  { from: '#86efac', to: '#15803d', fg: '#052e16' },
  { from: '#c4b5fd', to: '#6d28d9', fg: '#1e1b4b' },
];

export function toneOf(seed: number | string): Tone {
  const value = typeof seed === 'number' ? seed : [...seed].reduce((sum, sign) => sum + sign.charCodeAt(0), 0);
  return TONES[Math.abs(value) % TONES.length]!;
}

export const isGroup = ({ kind }: Pick<Row, 'kind'>): boolean => kind === 'group' || kind === 'group_x';

/** The number of unread conversations. */
export const unreadChats = (list: readonly Row[]): number =>
  list.filter((row) => !row.user_archived && looksUnread(row)).length;

/** The initials of a name or username. */
export const faceLetters = (text: string, count = 1): string =>
  text
    .replace(/^@/, '')
    .split(/[\s._-]+/)
    .filter(Boolean)
    .slice(0, count)
    .map(firstSign)
    .join('');

const isDirect = ({ kind }: Row) => kind === 'direct' || kind === 'direct_x';

/** The people whom the user talked with last. */
export function peopleStrip(list: readonly Row[], n = 4): Row[] {
  const time = ({ last_at }: Row) => last_at;
  return list
    .filter((row) => isDirect(row) && !row.user_archived)
    .sort((a, b) => (time(a) === time(b) ? 0 : time(a) > time(b) ? -1 : 1))
    .slice(0, n);
}

/** The first word of a name or username. */
export const faceName = (title: string): string => title.replace(/^@/, '').split(/[\s.]/)[0]!;

/** The session of watching together to join from the inbox. */
export function liveCard(
  live: readonly WatchLiveItem[] | null | undefined,
  list: readonly Row[],
): { conv: Row; item: WatchLiveItem } | null {
  for (const item of live ?? []) {
    const conv = list.find(({ id }) => id === item.conversation_id);
    if (conv) return { conv, item };
  }
  return null;
}

export type InboxFilter = 'all' | 'unread' | 'groups' | 'requests' | 'archived';

export function inboxRows(
  filter: InboxFilter,
  active: readonly Row[],
  archived: readonly Row[],
  search: string,
): readonly Row[] {
  if (filter === 'requests') return [];
  const chosen = { all: active, archived, unread: active.filter(looksUnread), groups: active.filter(isGroup) }[filter];
  return search.trim() ? filterConversations(chosen, 'all', search) : chosen;
}

/** The text of a row's second line, after sender and icon. */
export function inboxText({ preview, subtitle }: Pick<Row, 'preview' | 'subtitle'>): string {
  if (!preview) return subtitle || 'Henüz mesaj yok';
  return preview.deleted ? DELETED_TEXT : preview.text.replace(/^(?:📷|🎤|📄|📊) /u, '');
}

export function inboxLabel(row: Row): string {
  const parts = [
    conversationTitle(row),
    row.pinned && 'sabitlenmiş',
    row.unread > 0 && `${row.unread} okunmamış`,
    isMutedNow(row) && 'sessiz',
  ];
  return parts.filter(Boolean).join(', ');
}
