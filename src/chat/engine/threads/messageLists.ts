import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';

/** The screens of saved messages and of media list what stands in threads: after a change there, they look again. */
export function refreshMessageLists(conversationId: number): void {
  for (const queryKey of [chatKeys.saved, chatKeys.allMedia(conversationId)]) {
    void queryClient.invalidateQueries({ queryKey });
  }
}
