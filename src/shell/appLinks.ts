import { isPersonal } from '@/api/accountRules';
import { useSession } from '@/api/sessionStore';
import { setPendingInvite } from '@/services/inviteStore';
import { linkTarget } from './linkRules';

/** Called by the router for every link from outside. */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string {
  try {
    const { token, me } = useSession.getState();
    const { route, keepInvite } = linkTarget(path, { signedIn: Boolean(token), personal: isPersonal(me) });
    if (keepInvite) setPendingInvite(keepInvite);
    return route;
  } catch {
    return '/';
  }
}
