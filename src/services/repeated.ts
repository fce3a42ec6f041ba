import { ApiError, isUnanswered } from '@/api/errors';
import { doubtCache } from '@/api/serverCache';
import { type Found, orFound } from './sendOnce';

/** A request that changes something, and what is done when no answer comes. */
export interface Sending<Input, Answer> {
  send(input: Input): Promise<Answer>;
  /** It only sets or removes something, so it is sent again: that does the same. */
  repeatable?: boolean;
  /** For what is made, or answered differently the second time: looks whether the server has done it. */
  find?(input: Input): Promise<Found<Answer>>;
}

export const answerTo = <Input, Answer>(
  { send, repeatable, find }: Sending<Input, Answer>,
  input: Input,
): Promise<Answer> => (repeatable ? repeated(() => send(input)) : orFound(send(input), () => find?.(input)));

/**
 * Sends what only sets something, after silence a second time. Where a later choice can go out meanwhile, `isWanted`
 * keeps the second attempt from undoing it (`newestGuard` of `sendInOrder`).
 */
export async function repeated<Answer>(send: () => Promise<Answer>, isWanted = () => true): Promise<Answer> {
  try {
    return await send();
  } catch (error) {
    if (!isUnanswered(error) || !isWanted()) throw error;
  }
  // It may take as long as the first: a change that was called failed too early would come true all the same.
  return send().catch((error) => {
    doubtCache();
    throw error;
  });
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
