import { useEffect, useState } from 'react';
import { validateUsername } from '@/api/accountRules';
import { entranceApi } from './core/openSession';

export interface UsernameCheck {
  /** Also "idle" when the check failed: the server decides when the account is opened. */
  state: 'idle' | 'checking' | 'ok' | 'bad';
  message: string | null;
}

const IDLE: UsernameCheck = { state: 'idle', message: null };
const BAD_AFTER_MS = 500;
const ASK_AFTER_MS = 450;

/** Checks while the user types whether this username is free on this server. */
export function useSignupUsername(username: string, server: string): UsernameCheck {
  const [verdict, setVerdict] = useState({ ...IDLE, username, server });

  useEffect(() => {
    if (username === '') return;
    let current = true;
    const tell = (check: UsernameCheck) => current && setVerdict({ ...check, username, server });
    const problem = validateUsername(username);
    const timer = setTimeout(
      async () => {
        if (problem) {
          tell({ state: 'bad', message: problem });
          return;
        }
        tell({ state: 'checking', message: null });
        tell(await askServer(username, server));
      },
      problem ? BAD_AFTER_MS : ASK_AFTER_MS,
    );
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [username, server]);

  // The last result may belong to another name or server.
  return verdict.username === username && verdict.server === server ? verdict : IDLE;
}

async function askServer(username: string, server: string): Promise<UsernameCheck> {
  try {
    const { ok, message } = await (await entranceApi(server)).signupUsernameCheck(username);
    return ok ? { state: 'ok', message: null } : { state: 'bad', message: message || 'Bu kullanıcı adı alınmış.' };
  } catch {
    return IDLE;
  }
}
