import { ApiError } from '@/api/errors';

/**
 * `send` and `find` of a change that removes something. After silence it is sent again: what is not there any more has
 * been removed, perhaps by an attempt whose answer got lost.
 */
export function removal<Input>(remove: (input: Input) => Promise<unknown>) {
  const send = async (input: Input): Promise<true> => {
    try {
      await remove(input);
    } catch (error) {
      if (!(error instanceof ApiError && error.status === 404)) throw error;
    }
    return true;
  };
  return { send, find: send };
}
