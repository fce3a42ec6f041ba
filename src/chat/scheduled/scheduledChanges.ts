import { getApi } from '@/api/apiFactory';
import type { ScheduledMessage } from '@/api/records/chat';
import { putAnswer, queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useThreads } from '@/chat/engine/threads/threads';

/** Every list of scheduled messages: each conversation's own, and the one of all. */
const lists = { queryKey: chatKeys.scheduled(null).slice(0, 1) };

/**
 * Shows a changed scheduled message in all lists. In the list of one conversation, it also updates how many messages
 * are waiting there.
 */
export function showScheduled(
  conversationId: number | null,
  id: number,
  change: (now: ScheduledMessage) => ScheduledMessage,
): void {
  for (const { queryKey } of queryClient.getQueryCache().findAll(lists)) {
    putAnswer<ScheduledMessage[]>(queryKey, (items) => items?.map((one) => (one.id === id ? change(one) : one)));
  }
  if (conversationId === null) return;
  countScheduled(conversationId, queryClient.getQueryData(chatKeys.scheduled(conversationId)) ?? []);
}

/** Fetches the lists anew after a message was scheduled, and takes the number of waiting ones from there. */
export async function renewScheduled(conversationId: number): Promise<void> {
  void queryClient.invalidateQueries(lists);
  const queryKey = chatKeys.scheduled(conversationId);
  const queryFn = () => getApi().scheduledList(conversationId);
  countScheduled(conversationId, await queryClient.fetchQuery({ queryKey, queryFn }));
}

function countScheduled(conversationId: number, items: readonly ScheduledMessage[]): void {
  const waiting = items.filter((one) => one.status === 'pending' && one.conversation_id === conversationId).length;
  useThreads.getState().patchDetail(conversationId, { scheduled_count: waiting });
}
