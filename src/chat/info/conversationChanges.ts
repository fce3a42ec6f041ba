import type { ConversationDetail } from '@/api/records/chat';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { useThreads } from '@/chat/engine/threads/threads';

/**
 * Changes of one conversation go out one after the other: each answer tells of the whole conversation, and an older one
 * that came last would show settings that no longer hold.
 */
export const changesOf = (id: number): string => `conversation ${id}`;

/** Shows what a change has made of a conversation, wherever the conversation is known. */
export async function showDetail(id: number, changes: Partial<ConversationDetail>): Promise<void> {
  await useThreads.getState().patchDetail(id, changes);
  void refreshConversations();
}

/** The same after a change whose answer does not tell of the conversation. */
export async function renewDetail(id: number): Promise<void> {
  void refreshConversations();
  await useThreads.getState().refreshDetail(id);
}
