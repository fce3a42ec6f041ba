import { ApiError, giveUpSession, lastingApi } from '@/api/apiFactory';
import { sendOnce } from '@/services/sendOnce';

/** Deletes the account. When no answer arrives, it is gone if the server no longer knows the session. */
export function deleteAccountOnce(password: string): Promise<'deleted'> {
  const api = lastingApi();
  return sendOnce({
    key: 'delete account',
    async send() {
      await api.deleteAccount(password);
      return 'deleted' as const;
    },
    async find() {
      const keepSession = giveUpSession('Hesabın silindi.');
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
}
