import type { Message } from '@/api/records/chat';

/** Once a message is deleted, its text can no longer be read in the answers to it. The same list when none is there. */
export function hideQuotes(messages: Message[], deletedIds: readonly number[]): Message[] {
  if (!deletedIds.length) return messages;
  const ids = new Set(deletedIds);
  const quotes = ({ reply }: Message) => Boolean(reply && !reply.deleted && ids.has(reply.id));
  if (!messages.some(quotes)) return messages;
  return messages.map((one) => (quotes(one) ? { ...one, reply: { ...one.reply!, body: '', deleted: true } } : one));
}
