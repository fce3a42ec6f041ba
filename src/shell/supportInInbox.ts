import { queryClient } from '@/api/serverCache';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { CONV_KEY, type ConversationCache, useChatCounts } from '@/chat/engine/conversations/conversationList';

const unreadAnswers = () =>
  queryClient.getQueryData<ConversationCache>(CONV_KEY)?.list.find(({ kind }) => kind === 'support')?.unread ?? 0;

/** The business's inbox holds the support's unread answers, too: it follows when one comes or is read in the messenger. */
export function followSupport(): () => void {
  let known = unreadAnswers();
  // The counts change once the server knows of it. The list of conversations comes right behind them.
  return useChatCounts.subscribe(() =>
    queueMicrotask(() => {
      const unread = unreadAnswers();
      if (unread === known) return;
      known = unread;
      invalidateBiz('inbox');
    }),
  );
}
