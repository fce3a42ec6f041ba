import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { parseDate } from '@/api/formatters';
import type { ScheduledMessage, ScheduleInput } from '@/api/records/chat';

/** The server may keep a moment without its seconds. */
const SAME_MOMENT_MS = 60_000;

const isSame = (input: ScheduleInput) => {
  const at = parseDate(input.send_at)?.getTime() ?? 0;
  return ({ status, body, send_at }: ScheduledMessage) =>
    status === 'pending' && body === input.body && Math.abs((parseDate(send_at)?.getTime() ?? 0) - at) < SAME_MOMENT_MS;
};

/** What was asked for without an answer, by conversation. */
const unanswered = new Map<number, string>();

/**
 * Schedules a message once, though the server knows no key for it: whoever got no answer looks into the list of what
 * is scheduled, at once and before the next try.
 */
export async function scheduleOnce(conversationId: number, input: ScheduleInput): Promise<void> {
  const isThere = async () => (await getApi().scheduledList(conversationId)).some(isSame(input));
  const form = JSON.stringify(input);
  if (unanswered.get(conversationId) === form && (await isThere())) {
    unanswered.delete(conversationId);
    return;
  }
  try {
    await getApi().schedule(conversationId, input);
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    unanswered.set(conversationId, form);
    if (!(await isThere().catch(() => false))) throw error;
  }
  unanswered.delete(conversationId);
}
