import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';

/** These screens list what stands in threads: after a change there, they look again. */
export function refreshMessageLists(conversationId: number): void {
  for (const queryKey of [chatKeys.saved, chatKeys.allSearches, chatKeys.mentions, chatKeys.allMedia(conversationId)]) {
    void queryClient.invalidateQueries({ queryKey });
  }
}
