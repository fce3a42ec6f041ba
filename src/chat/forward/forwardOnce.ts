import { getApi } from '@/api/apiFactory';
import { parseDate } from '@/api/formatters';
import type { ConversationSummary, ForwardInput, ForwardResult } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';

const timeOf = (moment: string | null | undefined): number => parseDate(moment)?.getTime() ?? 0;

/** Forwards messages, also when the answer to the first attempt got lost. */
export const forwardOnce = (input: ForwardInput, targets: readonly ConversationSummary[]): Promise<ForwardResult> =>
  sendOnce<readonly ConversationSummary[], ForwardResult>({
    key: JSON.stringify(['forward', input]),
    before: () => targets,
    send: () => getApi().forward(input),
    async find(before) {
      const arrived = await Promise.all(before.map(hasNewForward));
      if (!arrived.includes(true)) return null;
      return {
        sent: before.filter((_, i) => arrived[i]).map(({ id }) => ({ conversation_id: id })),
        failed: before
          .filter((_, i) => !arrived[i])
          .map(({ id }) => ({ conversation_id: id, message: 'Sunucu yanıt vermedi.' })),
      };
    },
  });

async function hasNewForward({ id, last_at }: ConversationSummary): Promise<boolean> {
  const myId = useSession.getState().me?.user.id;
  const { messages } = await getApi().messages(id);
  return messages.some(
    ({ forwarded, user_id, created_at }) => forwarded && user_id === myId && timeOf(created_at) > timeOf(last_at),
  );
}
