import type { Message } from '@/api/records/chat';
import { whenSignedOut } from '@/api/sessionStore';
import { within } from '@/api/within';
import { mergeMessages } from './mergeMessages';
import { fetchPage } from './messagePages';
import type { ThreadAccess } from './threadAccess';
import { withoutIds } from './threadRules';

const PATIENCE_MS = 5000;

/** Messages whose state is unknown, by conversation. */
const unknown = new Map<number, Set<number>>();
whenSignedOut(() => unknown.clear());

/** The messages are fetched once the connection is back. */
export function askLater(thread: ThreadAccess, messageIds: readonly number[]): void {
  if (thread.isCurrent()) unknown.set(thread.id, new Set([...(unknown.get(thread.id) ?? []), ...messageIds]));
}

/**
 * After a change without an answer: fetches the message as the server has it and shows that. Gives null when the
 * message is gone, and undefined when the server does not answer; then it is asked again when the connection is back.
 */
export async function showTrueState(thread: ThreadAccess, messageId: number): Promise<Message | null | undefined> {
  const page = await within(PATIENCE_MS, fetchPage(thread.id, { around: messageId })).catch(() => null);
  if (!page) {
    askLater(thread, [messageId]);
    return undefined;
  }
  const copy = page.messages.find(({ id }) => id === messageId) ?? null;
  thread.write((now) => {
    // A message that has left the thread meanwhile does not come back.
    const isHeld = now.messages.some(({ id }) => id === messageId);
    if (!isHeld) return {};
    return { messages: copy ? mergeMessages(now.messages, [copy]) : withoutIds(now.messages, [messageId]) };
  });
  return copy;
}

/** The connection is back: fetches the messages whose state is unknown. */
export function askForUnknown(thread: ThreadAccess): void {
  const ids = unknown.get(thread.id);
  unknown.delete(thread.id);
  for (const id of ids ?? []) void showTrueState(thread, id);
}
