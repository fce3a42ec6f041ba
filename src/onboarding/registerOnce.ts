import type { Api } from '@/api/api';
import { ApiError, isUnanswered } from '@/api/errors';
import type { RegistrationDevice, RegistrationInput } from '@/api/records/session';
import { sendOnce } from '@/services/sendOnce';

/**
 * Phones and browsers send a request again by themselves when its connection breaks. The second one is then refused
 * for what the first has just taken: the address and the name.
 */
const isRefusedForItself = (error: unknown): boolean =>
  error instanceof ApiError &&
  Object.keys(error.fields ?? {})
    .sort()
    .join() === 'email,username';

/** Opens an account, also when the answer to the first attempt got lost: it can then be signed in to. */
export function registerOnce(api: Api, server: string, input: RegistrationInput, device: RegistrationDevice) {
  const find = () =>
    api.login(input.email, input.password, device).catch((error) => {
      if (isUnanswered(error)) throw error;
      return null;
    });
  return sendOnce({
    key: JSON.stringify(['register', server, input.email]),
    send: () =>
      api.register(input, device).catch(async (error) => {
        const answer = isRefusedForItself(error) ? await find() : null;
        if (answer?.kind !== 'ok') throw error;
        return answer;
      }),
    find,
  });
}
