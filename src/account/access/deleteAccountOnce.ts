import { ApiError, getApi, giveUpSession, lastingApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import { whenServerIsBack } from '@/api/serverCache';
import { whenSignedOut } from '@/api/sessionStore';
import { repeated } from '@/services/repeated';

/** An attempt has got no answer. If the server refuses the session after that, the account is gone. */
let isDoubtful = false;
whenSignedOut(() => {
  isDoubtful = false;
});

/** Whoever turns away while there is no line wants it no more: `isWanted` is asked before each further attempt. */
export async function deleteAccountOnce(password: string, isWanted?: () => boolean): Promise<void> {
  const api = lastingApi();
  const takeBack = giveUpSession('Hesabın silindi.');
  const keepSession = () => {
    isDoubtful = false;
    takeBack();
  };
  const attempt = async () => {
    try {
      await api.deleteAccount(password);
    } catch (error) {
      if (isDoubtful && error instanceof ApiError && error.isAuth) return;
      isDoubtful = isUnanswered(error);
      throw error;
    }
  };
  try {
    await repeated(attempt, isWanted);
  } catch (error) {
    if (isDoubtful) void whenAlive(keepSession);
    else keepSession();
    throw error;
  }
}

/** A server that still answers this session has not deleted its account. What ends the session later is something else. */
async function whenAlive(tell: () => void): Promise<void> {
  try {
    await getApi().me();
    tell();
  } catch (error) {
    if (!isUnanswered(error)) return;
    const end = whenServerIsBack(() => {
      end();
      void whenAlive(tell);
    });
  }
}
