import { getApi } from '@/api/apiFactory';
import type { Message } from '@/api/records/chatMessages';
import type { Attempt } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';

/** Puts a post into a conversation, also when the answer to the first attempt got lost. */
export const shareOnce = (postId: number, conversationId: number, note: string | undefined): Promise<unknown> =>
  sendOnce<unknown, unknown>({
    key: JSON.stringify(['share post', postId, conversationId, note]),
    send: () => getApi().community.share(postId, conversationId, note),
    find: async (_, sent) => (await cardsOf(postId, conversationId, sent)).length > 0 || null,
  });

/** The messages that an attempt has made. */
async function cardsOf(postId: number, conversationId: number, sent: Attempt): Promise<Message[]> {
  const myId = useSession.getState().me?.user.id;
  const { messages } = await getApi().messages(conversationId);
  return messages.filter(
    ({ card, user_id, created_at }) =>
      card?.kind === 'post' && card.ref_id === postId && user_id === myId && sent.made({ at: created_at }),
  );
}
