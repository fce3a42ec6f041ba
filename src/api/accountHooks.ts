/*
 * Derives the account's type from the session store: the hooks follow its changes, while
 * currentHome reads the state once, when called.
 */
import { accountType, homePath, isPersonal } from './accountRules';
import type { AccountType } from './records/session';
import { useSession } from './sessionStore';

export const useAccountType = (): AccountType => useSession(({ me }) => accountType(me));

export const usePersonal = (): boolean => useSession(({ me }) => isPersonal(me));

/** The account's home route, for code outside screens. */
export const currentHome = () => homePath(isPersonal(useSession.getState().me));
