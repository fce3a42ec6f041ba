import { isUnanswered } from '@/api/errors';
import { doubtCache } from '@/api/serverCache';
import { Attempt } from '@/api/serverClock';
import { whenSignedOut } from '@/api/sessionStore';
import { within } from '@/api/within';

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

/** What a look at the server finds of a change: its answer, `true` where nobody reads one, or nothing. */
export type Found<Answer> = Answer | false | null;

/** Milliseconds for a look at the server, after a request that may have waited for long already. */
const LOOK_LIMIT_MS = 8000;

/** The answer to a request. When none comes, what `find` sees on the server; where that is nothing, the request's error. */
export async function orFound<Answer>(
  answering: Promise<Answer>,
  find: () => Promise<Found<Answer>> | undefined,
): Promise<Answer> {
  try {
    return await answering;
  } catch (error) {
    const looking = isUnanswered(error) && find();
    const found = looking && (await within(LOOK_LIMIT_MS, looking).catch(doubtCache));
    if (found === null || found === undefined || found === false) throw error;
    return found;
  }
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
  const made = earlier ? await look() : null;
  const answer =
    made ??
    (await orFound(
      attempt.sent.run(() => send(attempt.sent)),
      () => {
        unanswered.set(key, attempt);
        return look();
      },
    ));
  unanswered.delete(key);
  return answer;
}
