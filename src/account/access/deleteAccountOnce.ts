import { ApiError, getApi } from '@/api/apiFactory';
import { sendOnce } from '@/services/sendOnce';

/** Deletes the account. When no answer arrives, it is gone if the server no longer knows the session. */
export const deleteAccountOnce = (password: string): Promise<'deleted'> =>
  sendOnce({
    key: 'delete account',
    async send() {
      await getApi().deleteAccount(password);
      return 'deleted' as const;
    },
    async find() {
      try {
        await getApi().me();
        return null;
      } catch (error) {
        if (error instanceof ApiError && error.isAuth) return 'deleted' as const;
        throw error;
      }
    },
  });
