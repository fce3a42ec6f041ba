import type { Api } from '@/api/api';
import { isUnanswered } from '@/api/errors';
import type { RegistrationDevice, RegistrationInput } from '@/api/records/session';
import { sendOnce } from '@/services/sendOnce';

/** Opens an account, also when the answer to the first attempt got lost: it can then be signed in to. */
export const registerOnce = (api: Api, server: string, input: RegistrationInput, device: RegistrationDevice) =>
  sendOnce({
    key: JSON.stringify(['register', server, input.email]),
    before: () => null,
    send: () => api.register(input, device),
    find: () =>
      api.login(input.email, input.password, device).catch((error) => {
        if (isUnanswered(error)) throw error;
        return null;
      }),
  });
