import { getApi } from '@/api/apiFactory';
import { parseDate } from '@/api/formatters';
import type { ConversationSummary } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';

const timeOf = (moment: string | null | undefined): number => parseDate(moment)?.getTime() ?? 0;

/** Puts a post into a conversation, also when the answer to the first attempt got lost. */
export const shareOnce = (
  postId: number,
  { id, last_at }: Pick<ConversationSummary, 'id' | 'last_at'>,
  note: string | undefined,
): Promise<unknown> =>
  sendOnce<number, unknown>({
    key: JSON.stringify(['share post', postId, id, note]),
    before: () => timeOf(last_at),
    send: () => getApi().community.share(postId, id, note),
    async find(since) {
      const myId = useSession.getState().me?.user.id;
      const { messages } = await getApi().messages(id);
      return (
        messages.find(
          ({ card, user_id, created_at }) =>
            card?.kind === 'post' && card.ref_id === postId && user_id === myId && timeOf(created_at) > since,
        ) ?? null
      );
    },
  });
