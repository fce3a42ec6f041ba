import type { ConversationDetail } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { useThreads } from '@/chat/engine/threads/threads';

// A conversation is known in three places: the cached detail, its thread while that is open, and its row of the list.

/**
 * Changes of one conversation go out one after the other: each answer tells of the whole conversation, and an older one
 * that came last would show settings that no longer hold.
 */
export const changesOf = (id: number): string => `conversation ${id}`;

const isOpen = (id: number) => useThreads.getState().threads[id] !== undefined;

/** Shows what a change has made of a conversation, wherever the conversation is known. */
export async function showDetail(id: number, change: (now?: ConversationDetail) => ConversationDetail | undefined) {
  const queryKey = chatKeys.conversation(id);
  // An answer on its way was written before the change, and would take it back from the screen.
  await queryClient.cancelQueries({ queryKey });
  const detail = queryClient.setQueryData<ConversationDetail>(queryKey, change);
  if (detail && isOpen(id)) useThreads.getState().patchDetail(id, detail);
  void refreshConversations();
}

/** The same after a change whose answer does not tell of the conversation. */
export async function renewDetail(id: number): Promise<void> {
  void refreshConversations();
  await Promise.all([
    queryClient.invalidateQueries({ queryKey: chatKeys.conversation(id) }),
    isOpen(id) && useThreads.getState().refreshDetail(id),
  ]);
}
