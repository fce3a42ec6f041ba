import { isUnanswered } from '@/api/errors';
import { whenSignedOut } from '@/api/sessionStore';

interface Once<Before, Answer> {
  /** The same for every attempt at the same thing. */
  key: string;
  /** What is known before the first attempt, where `find` needs it to tell what is new afterwards. */
  before?(): Before;
  send(): Promise<Answer>;
  /** Looks on the server for what an attempt has made; gives `null` when there is nothing. */
  find(before: Before): Promise<Answer | null>;
}

/** Attempts that got no answer, with what was known before them. */
const unanswered = new Map<string, unknown>();
whenSignedOut(() => unanswered.clear());

/**
 * Makes something once, though the server knows no key for it. Without an answer it looks whether the thing has been
 * made: at once, and again before the next attempt.
 */
export async function sendOnce<Before, Answer>({ key, before, send, find }: Once<Before, Answer>): Promise<Answer> {
  const isRepeated = unanswered.has(key);
  const known = (isRepeated ? unanswered.get(key) : before?.()) as Before;
  let answer = isRepeated ? await find(known) : null;
  try {
    answer ??= await send();
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    unanswered.set(key, known);
    answer = await find(known).catch(() => null);
    if (answer === null) throw error;
  }
  unanswered.delete(key);
  return answer;
}
