import { ApiError, isUnanswered } from '@/api/errors';
import { doubtCache } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { within } from '@/api/within';

/** A request that changes something, and what is done when no answer comes. */
export interface Sending<Input, Answer> {
  send(input: Input): Promise<Answer>;
  /** It only sets or removes something, so it is sent again: that does the same. */
  repeatable?: boolean;
  /** For what is made, or answered differently the second time: looks whether the server has done it. */
  find?(input: Input): Promise<Found<Answer>>;
}

export function answerTo<Input, Answer>(
  { send, repeatable, find }: Sending<Input, Answer>,
  input: Input,
): Promise<Answer> {
  if (repeatable) return repeated(() => send(input));
  return find
    ? lookedFor(
        () => send(input),
        () => find(input),
      )
    : send(input);
}

/** Pauses before the next attempts of what fails at once: a phone often has no line at all for a second or two. */
const PAUSES_MS = [1000, 3000];

const pause = (ms: number) => new Promise<void>((wake) => setTimeout(wake, ms));

const isTimeout = (error: unknown) => error instanceof ApiError && error.code === 'timeout';

/**
 * Sends what only sets something, and again when no answer comes. Where a later choice can go out meanwhile, `isWanted`
 * keeps the next attempt from undoing it (`newestGuard` of `sendInOrder`).
 */
export async function repeated<Answer>(send: () => Promise<Answer>, isWanted = () => true): Promise<Answer> {
  const isCurrent = sessionGuard();
  const { tenantOverride } = useSession.getState();
  const pauses = [...PAUSES_MS];
  while (true) {
    try {
      return await send();
    } catch (error) {
      if (!isUnanswered(error) || !isWanted()) throw error;
      const next = pauses.shift();
      if (next === undefined) {
        doubtCache();
        throw error;
      }
      // Who has waited long already gets one more attempt, at once.
      if (isTimeout(error)) pauses.length = 0;
      else await pause(next);
      if (!isCurrent()) return new Promise(() => {});
      if (!isWanted() || useSession.getState().tenantOverride !== tenantOverride) throw error;
    }
  }
}

/** What a look at the server finds of a change: its answer, `true` where nobody reads one, or nothing. */
export type Found<Answer> = Answer | false | null;

/** Milliseconds for a look at the server, after a request that may have waited for long already. */
const LOOK_LIMIT_MS = 8000;

const look = async <Answer>(find: () => Promise<Found<Answer>>): Promise<Answer | null> =>
  (await within(LOOK_LIMIT_MS, find())) || null;

/** The answer to a request. When none comes, what `find` sees on the server; where that is nothing, the request's error. */
export async function orFound<Answer>(answering: Promise<Answer>, find: () => Promise<Found<Answer>>): Promise<Answer> {
  try {
    return await answering;
  } catch (error) {
    const found = isUnanswered(error) ? await look(find).catch(doubtCache) : null;
    if (!found) throw error;
    return found;
  }
}

/**
 * Sends what must not be done twice, and again only when `find` has just seen that it is not there. What the server has
 * kept waiting for long may still be done, so it is not sent again.
 */
export function lookedFor<Answer>(send: () => Promise<Answer>, find: () => Promise<Found<Answer>>): Promise<Answer> {
  let lost: unknown = null;
  const attempt = async () => {
    const found = lost ? await look(find).catch(() => Promise.reject(lost)) : null;
    const answering = () =>
      send().catch((error) => {
        lost = error;
        throw error;
      });
    // In doubt, screens would read and show the old state while the next attempt waits.
    const lookCalmly = () => find().catch((error) => (isTimeout(lost) ? Promise.reject(error) : null));
    return found ?? orFound(answering(), lookCalmly);
  };
  return repeated(attempt, () => !isTimeout(lost));
}

/** A change that removes something, after silence by a second try: what is not there any more has been removed. */
export const removal = <Input>(remove: (input: Input) => Promise<unknown>) => ({
  send: (input: Input) =>
    repeated<true>(async () => {
      try {
        await remove(input);
      } catch (error) {
        if (!(error instanceof ApiError && error.status === 404)) throw error;
      }
      return true;
    }),
});
