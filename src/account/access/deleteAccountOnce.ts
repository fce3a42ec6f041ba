import { ApiError, giveUpSession, lastingApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { whenSignedOut } from '@/api/sessionStore';
import { repeated } from '@/services/repeated';

/** An attempt has got no answer. If the server refuses the session after that, the account is gone. */
let isDoubtful = false;
whenSignedOut(() => {
  isDoubtful = false;
});

export function deleteAccountOnce(password: string): Promise<void> {
  const api = lastingApi();
  const keepSession = giveUpSession('Hesabın silindi.');
  return repeated(async () => {
    try {
      await api.deleteAccount(password);
    } catch (error) {
      if (isDoubtful && error instanceof ApiError && error.isAuth) return;
      isDoubtful = isUnanswered(error);
      if (!isDoubtful) keepSession();
      throw error;
    }
  });
}
