/*
 * Hands sendOnce a key made of post, conversation and note, the request itself, and a lookup that
 * searches the conversation for a share already made.
 */
import { getApi } from '@/api/apiFactory';
import type { Message } from '@/api/records/chatMessages';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';

/** Puts a post into a conversation, also when the answer to the first attempt got lost. */
export const shareOnce = (postId: number, conversationId: number, note: string | undefined): Promise<unknown> =>
  sendOnce<unknown, unknown>({
    key: JSON.stringify(['share post', postId, conversationId, note]),
    send: () => getApi().community.share(postId, conversationId, note),
    async find(_, sent) {
      const myId = useSession.getState().me?.user.id;
      const { messages } = await getApi().messages(conversationId);
      // All four must hold, so another member's share of the same post, or one at a time that
      // sent.made rejects, does not count.
      const isOurs = ({ card, user_id, created_at }: Message) =>
        card?.kind === 'post' && card.ref_id === postId && user_id === myId && sent.made({ at: created_at });
      return messages.find(isOurs) ?? null;
    },
  });
