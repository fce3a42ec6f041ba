/*
 * Sends a forward request through `sendOnce` and supplies the means to tell whether an unanswered
 * attempt has arrived. For that it looks into each target for a fitting message and builds the
 * answer that the server would have given.
 */
import { getApi } from '@/api/apiFactory';
import type { ForwardInput, ForwardResult } from '@/api/records/chat';
import type { Attempt } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';

/** Forwards messages, also when the answer to the first attempt got lost. */
export const forwardOnce = (input: ForwardInput): Promise<ForwardResult> =>
  sendOnce<unknown, ForwardResult>({
    key: JSON.stringify(['forward', input]),
    send: () => getApi().forward(input),
    async find(_, sent) {
      const arrived = await Promise.all(input.targets.map((id) => hasForward(id, sent)));
      // One hit is enough to treat the request as arrived. For targets [2, 3] with a hit only in
      // 3, the result has 3 as sent and 2 as failed.
      if (!arrived.includes(true)) return null;
      return {
        sent: input.targets.filter((_, i) => arrived[i]).map((id) => ({ conversation_id: id })),
        failed: input.targets
          .filter((_, i) => !arrived[i])
          .map((id) => ({ conversation_id: id, message: 'Sunucu yanıt vermedi.' })),
      };
    },
  });

async function hasForward(conversation: number, sent: Attempt): Promise<boolean> {
  const myId = useSession.getState().me?.user.id;
  const { messages } = await getApi().messages(conversation);
  // All three conditions are needed: forwards by other people, the user's ordinary messages and
  // forwards from another time do not prove that this attempt arrived.
  return messages.some(
    ({ forwarded, user_id, created_at }) => forwarded && user_id === myId && sent.made({ at: created_at }),
  );
}
