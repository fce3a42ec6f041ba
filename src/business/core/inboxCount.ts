import type { Inbox, InboxKind } from '@/api/records/business';

/** How many things of these kinds wait for somebody. */
export function inboxCount(inbox: Inbox | null | undefined, kinds: readonly InboxKind[]): number {
  if (!inbox) return 0;
  const wanted: readonly string[] = kinds;
  return inbox.items.reduce((sum, item) => (wanted.includes(item.kind) ? sum + item.count : sum), 0);
}
