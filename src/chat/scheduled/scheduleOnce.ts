import { getApi } from '@/api/apiFactory';
import { parseDate } from '@/api/formatters';
import type { ScheduledMessage, ScheduleInput } from '@/api/records/chat';
import { sendOnce } from '@/services/sendOnce';

/** The server may keep a moment without its seconds. */
const SAME_MOMENT_MS = 60_000;

const isSame = (input: ScheduleInput) => {
  const at = parseDate(input.send_at)?.getTime() ?? 0;
  return ({ status, body, send_at }: ScheduledMessage) =>
    status === 'pending' && body === input.body && Math.abs((parseDate(send_at)?.getTime() ?? 0) - at) < SAME_MOMENT_MS;
};

/** Schedules a message, also when the answer to the first attempt got lost. */
export const scheduleOnce = (conversationId: number, input: ScheduleInput): Promise<ScheduledMessage> =>
  sendOnce({
    key: JSON.stringify(['schedule', conversationId, input]),
    send: () => getApi().schedule(conversationId, input),
    find: async () => (await getApi().scheduledList(conversationId)).find(isSame(input)) ?? null,
  });
