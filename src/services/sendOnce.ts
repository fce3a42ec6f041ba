import { Attempt } from '@/api/serverClock';
import { whenSignedOut } from '@/api/sessionStore';
import { lookedFor, orFound } from './repeated';

interface Once<Before, Answer> {
  /** The same for every attempt at the same thing. */
  key: string;
  /** What is known before the first attempt, where `find` needs it to tell what is new afterwards. */
  before?(): Before;
  /** `sent` tells of a record's time whether it lies within the attempt. */
  send(sent: Attempt): Promise<Answer>;
  /** Looks on the server for what an attempt has made; gives `null` when there is nothing. */
  find(before: Before, sent: Attempt): Promise<Answer | null>;
  /** What takes the server long may be under way when nothing is found yet: only the user sends it again. */
  isSlow?: boolean;
}

/** Attempts that got no answer, with what was known before them. */
const unanswered = new Map<string, { known: unknown; sent: Attempt }>();
whenSignedOut(() => unanswered.clear());

/**
 * Makes something once, though the server knows no key for it. Without an answer it looks whether the thing has been
 * made: at once, and again before the next attempt.
 */
export async function sendOnce<Before, Answer>(once: Once<Before, Answer>): Promise<Answer> {
  const { key, before, send, find, isSlow } = once;
  const earlier = unanswered.get(key);
  const attempt = earlier ?? { known: before?.(), sent: new Attempt() };
  const look = () => find(attempt.known as Before, attempt.sent);
  const run = () => attempt.sent.run(() => send(attempt.sent));
  const lookAfterwards = () => {
    unanswered.set(key, attempt);
    return look();
  };
  const made = earlier ? await look() : null;
  const answer = made ?? (await (isSlow ? orFound(run(), lookAfterwards) : lookedFor(run, lookAfterwards)));
  unanswered.delete(key);
  return answer;
}
