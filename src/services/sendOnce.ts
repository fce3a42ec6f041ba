import { isUnanswered } from '@/api/errors';
import { Attempt } from '@/api/serverClock';
import { whenSignedOut } from '@/api/sessionStore';

interface Once<Before, Answer> {
  /** The same for every attempt at the same thing. */
  key: string;
  /** What is known before the first attempt, where `find` needs it to tell what is new afterwards. */
  before?(): Before;
  /** `sent` tells of a record's time whether it lies within the attempt. */
  send(sent: Attempt): Promise<Answer>;
  /** Looks on the server for what an attempt has made; gives `null` when there is nothing. */
  find(before: Before, sent: Attempt): Promise<Answer | null>;
}

/** Attempts that got no answer, with what was known before them. */
const unanswered = new Map<string, { known: unknown; sent: Attempt }>();
whenSignedOut(() => unanswered.clear());

/**
 * Makes something once, though the server knows no key for it. Without an answer it looks whether the thing has been
 * made: at once, and again before the next attempt.
 */
export async function sendOnce<Before, Answer>({ key, before, send, find }: Once<Before, Answer>): Promise<Answer> {
  const earlier = unanswered.get(key);
  const attempt = earlier ?? { known: before?.(), sent: new Attempt() };
  const look = () => find(attempt.known as Before, attempt.sent);
  let answer = earlier ? await look() : null;
  try {
    answer ??= await attempt.sent.run(() => send(attempt.sent));
  } catch (error) {
    if (!isUnanswered(error)) throw error;
    unanswered.set(key, attempt);
    answer = await look().catch(() => null);
    if (answer === null) throw error;
  }
  unanswered.delete(key);
  return answer;
}
