import { replaceEqualDeep } from '@tanstack/react-query';
import type { ConversationSummary, PreviewType } from '@/api/records/chat';
import type { Badge } from '@/api/records/people';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { shortName } from '@/chat/engine/messages/shortName';

type Row = ConversationSummary;

/** The second line of a row in the team's list. */
export interface PreviewLine {
  /** The message type for the icon. */
  type: PreviewType | null;
  isPoll: boolean;
  isCall: boolean;
  sender: string;
  text: string;
  isDeleted: boolean;
}

export const DELETED_TEXT = 'Bu mesaj silindi';
const NOTHING_YET = 'Henüz mesaj yok';

export function previewLine({ preview, subtitle }: Pick<Row, 'preview' | 'subtitle'>): PreviewLine {
  if (!preview) {
    const text = subtitle || NOTHING_YET;
    return { type: null, isPoll: false, isCall: false, sender: '', text, isDeleted: false };
  }
  const { text, who, type, deleted, system } = preview;
  return {
    type: deleted ? null : type,
    isPoll: text.startsWith('📊 '),
    isCall: type === 'system' && text.toLowerCase().includes('arama'),
    sender: who && !system ? `${shortName(who)}: ` : '',
    // The row shows an icon instead of the server's emoji.
    text: deleted ? DELETED_TEXT : text.replace(/^(?:📷|🎤|📄) /u, '').replace(/^📊 /u, ''),
    isDeleted: deleted,
  };
}

export function rowLabel(row: Row): string {
  const { unread, marked_unread, unread_mentions, pinned } = row;
  const parts = [
    conversationTitle(row),
    pinned && 'sabitlenmiş',
    unread > 0 ? `${unread} okunmamış` : marked_unread && 'okunmadı olarak işaretli',
    unread_mentions && `${unread_mentions} bahsetme`,
    isMutedNow(row) && 'sessiz',
  ];
  return parts.filter(Boolean).join(', ');
}

/** The badge shown after the title. */
export const rowBadge = ({ badge, badges }: Pick<Row, 'badge' | 'badges'>): Badge | null =>
  badge ?? badges?.find(({ hidden }) => !hidden) ?? null;

const SHOWN_AS_IS = [
  'id',
  'title',
  'subtitle',
  'avatar',
  'unread',
  'muted',
  'last_at',
  'kind',
  'verified',
  'business',
  'peer_id',
] as const;

/** Whether two records give the same row. A missing field equals an empty one. */
export const looksTheSame = (a: Row, b: Row): boolean =>
  a === b ||
  (SHOWN_AS_IS.every((field) => a[field] === b[field]) &&
    Boolean(a.pinned) === Boolean(b.pinned) &&
    Boolean(a.marked_unread) === Boolean(b.marked_unread) &&
    (a.unread_mentions ?? 0) === (b.unread_mentions ?? 0) &&
    (a.muted_until ?? null) === (b.muted_until ?? null) &&
    (a.disappear_seconds ?? 0) === (b.disappear_seconds ?? 0) &&
    replaceEqualDeep(a.preview, b.preview) === a.preview &&
    replaceEqualDeep(rowBadge(a), rowBadge(b)) === rowBadge(a));
