import { ApiError, giveUpSession, lastingApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { sendOnce } from '@/services/sendOnce';

/** Deletes the account. When no answer arrives, it is gone if the server no longer knows the session. */
export async function deleteAccountOnce(password: string): Promise<'deleted'> {
  const api = lastingApi();
  const keepSession = giveUpSession('Hesabın silindi.');
  try {
    return await sendOnce({
      key: 'delete account',
      async send() {
        await api.deleteAccount(password);
        return 'deleted' as const;
      },
      async find() {
        try {
          await api.me();
          keepSession();
          return null;
        } catch (error) {
          if (error instanceof ApiError && error.isAuth) return 'deleted' as const;
          throw error;
        }
      },
    });
  } catch (error) {
    if (!isUnanswered(error)) keepSession();
    throw error;
  }
}
