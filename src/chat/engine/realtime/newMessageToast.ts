/*
 * Picks the first row of the new conversation list that has news and builds its toast, or gives
 * null. Each row is held against the earlier row with the same id, and one not known before is
 * measured from zero.
 */
import type { ConversationKind, ConversationSummary } from '@/api/records/chat';
import type { ToastSpec } from '@/services/toastStore';

type AvatarKind = NonNullable<ToastSpec['avatar']>['kind'];

/**
 * Partial, because a kind missing here becomes 'group' where the toast is built.
 */
const AVATAR_KINDS: Partial<Record<ConversationKind, AvatarKind>> = {
  support: 'support',
  direct: 'person',
  direct_x: 'person',
  announce: 'announce',
  branch: 'branch',
};

const isOneToOne = (kind: ConversationKind) => kind === 'direct' || kind === 'direct_x' || kind === 'support';

export interface NewMessage {
  conversationId: number;
  toast: ToastSpec;
}

/** The one new message to tell the user of when the list has changed, or null. */
export function newMessageToast(
  before: readonly ConversationSummary[],
  after: readonly ConversationSummary[],
  openConversation: number | null,
): NewMessage | null {
  // Nothing to compare with: the first list of a run is no news.
  if (!before.length) return null;
  const known = new Map(before.map((row) => [row.id, row]));
  for (const row of after) {
    const { id, kind, title, preview, avatar } = row;
    const old = known.get(id);
    // Growth counts, not presence: going from 0 to 1 is a mention, staying at 1 is not.
    const isMentioned = (row.unread_mentions ?? 0) > (old?.unread_mentions ?? 0);
    if (id === openConversation || (row.muted && !isMentioned) || !preview || preview.system) continue;
    // Both must change: marking a row unread raises its count but leaves last_at alone.
    if (row.unread <= (old?.unread ?? 0) || row.last_at === old?.last_at) continue;
    const heading = preview.who && !isOneToOne(kind) ? `${preview.who} · ${title}` : title;
    return {
      conversationId: id,
      toast: {
        kind: 'message',
        title: isMentioned ? `@ ${heading}` : heading,
        body: preview.text,
        avatar: { uri: avatar, name: title, kind: AVATAR_KINDS[kind] ?? 'group' },
      },
    };
  }
  return null;
}
