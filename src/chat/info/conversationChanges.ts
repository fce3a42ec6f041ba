import type { ConversationDetail } from '@/api/records/chat';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { useThreads } from '@/chat/engine/threads/threads';
import { type ChangeOptions, useChange } from '@/services/useChange';

/** Shows a changed conversation, also in the list. */
export function showDetail(id: number, changes: Partial<ConversationDetail>): void {
  useThreads.getState().patchDetail(id, changes);
  void refreshConversations();
}

/** Fetches the conversation anew, after a change whose answer does not contain it. */
export async function renewDetail(id: number): Promise<void> {
  void refreshConversations();
  await useThreads.getState().refreshDetail(id);
}

/**
 * Changes of one conversation go out one after the other: each answer tells of the whole conversation, and an older one
 * that came last would show settings that no longer hold. One that fails may have been done all the same, or by others.
 */
export const useConversationChange = <Input = void, Answer = unknown>(
  id: number,
  options: Omit<ChangeOptions<Input, Answer>, 'order' | 'failed'>,
) => useChange({ ...options, order: `conversation ${id}`, failed: () => void renewDetail(id) });
