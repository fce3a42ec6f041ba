import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { KioChat, KioMessage, KioReply } from '@/api/records/assistant';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import { repeated } from '@/services/repeated';
import { newestGuard } from '@/services/sendInOrder';
import { sendOnce } from '@/services/sendOnce';

const FRESH_MS = 60_000;
export const QUESTION_LENGTH = 1000;

/** The assistant's colour, wherever it speaks on its own screen. */
export const KIO_COLOR = '#b14cf0';

type KioKey = ReturnType<typeof chatKeys.kio>;

/** Every business has a chat of its own. */
export const useKioKey = (): KioKey => chatKeys.kio(useSession(({ tenantOverride }) => tenantOverride));

export const useKioMessages = (queryKey: KioKey, enabled = true) =>
  useQuery({ queryKey, queryFn: () => getApi().kioMessages(), staleTime: FRESH_MS, enabled });

const change = (queryKey: KioKey, next: (messages: KioMessage[]) => KioMessage[]) =>
  queryClient.setQueryData<KioChat>(queryKey, (chat) => chat && { ...chat, messages: next(chat.messages) });

/** Appends the answer. A refresh may have loaded some of its messages already. */
function withAnswer(messages: readonly KioMessage[], answer: readonly KioMessage[]): KioMessage[] {
  const arrived = new Set(answer.map(({ id }) => id));
  return [...messages.filter(({ id }) => !arrived.has(id)), ...answer];
}

/**
 * Asks the assistant, which may also do what it is told: when no answer arrives, the chat is looked at before the same
 * is asked again.
 */
const askOnce = (queryKey: KioKey, text: string): Promise<KioReply> =>
  sendOnce<number, KioReply>({
    key: JSON.stringify([queryKey, text]),
    before: () => Math.max(0, ...(queryClient.getQueryData<KioChat>(queryKey)?.messages ?? []).map(({ id }) => id)),
    send: () => getApi().kioAsk(text),
    async find(since) {
      const { messages } = await getApi().kioMessages();
      const place = messages.findIndex((one) => one.id > since && one.sender === 'user' && one.text === text);
      const isAnswered = place >= 0 && place < messages.length - 1;
      return isAnswered ? { messages: messages.slice(place) } : null;
    },
    isSlow: true,
  });

let lastLocalId = 0;

/** Shows the question at once, and removes it if the request fails. */
export async function askKio(queryKey: KioKey, text: string): Promise<void> {
  lastLocalId -= 1;
  // Clearing the chat again would take this question along.
  newestGuard('kio');
  const id = lastLocalId;
  // A running refresh does not have the question yet and would remove it.
  const interrupted = queryClient.isFetching({ queryKey }) > 0;
  await queryClient.cancelQueries({ queryKey });
  change(queryKey, (messages) => [
    ...messages,
    { id, sender: 'user', text, html: text, actions: [], created_at: new Date().toISOString() },
  ]);
  const others = (messages: KioMessage[]) => messages.filter((one) => one.id !== id);
  try {
    const { messages: answer } = await askOnce(queryKey, text);
    change(queryKey, (messages) => withAnswer(others(messages), answer));
  } catch (error) {
    change(queryKey, others);
    throw error;
  } finally {
    if (interrupted) void queryClient.invalidateQueries({ queryKey });
  }
}

export async function clearKio(queryKey: KioKey): Promise<void> {
  await repeated(() => getApi().kioClear(), newestGuard('kio'));
  putAnswer<KioChat>(queryKey, (chat) => chat && { ...chat, messages: [] });
}
