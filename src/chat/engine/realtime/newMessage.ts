import type { ConversationSummary } from '@/api/records/chat';

/** A new message in a conversation that is not on screen. */
export interface NewMessage {
  /** The conversation's row, whose preview is the message. */
  row: ConversationSummary;
  /** It mentions the user. */
  isMention: boolean;
}

/** The one new message to show a notice for when the list has changed, or null. */
export function findNewMessage(
  before: readonly ConversationSummary[],
  after: readonly ConversationSummary[],
  openConversation: number | null,
): NewMessage | null {
  // Nothing to compare the first list with.
  if (!before.length) return null;
  const known = new Map(before.map((row) => [row.id, row]));
  for (const row of after) {
    const old = known.get(row.id);
    const isMention = (row.unread_mentions ?? 0) > (old?.unread_mentions ?? 0);
    if (row.id === openConversation || (row.muted && !isMention) || !row.preview || row.preview.system) continue;
    if (row.unread > (old?.unread ?? 0) && row.last_at !== old?.last_at) return { row, isMention };
  }
  return null;
}
