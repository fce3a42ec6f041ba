import { router } from 'expo-router';
import { useEffect } from 'react';
import { useSession } from '@/api/sessionStore';
import { parseInvite, setPendingInvite } from '@/services/inviteStore';

/**
 * Whether somebody is signed in. Nobody is when the link was typed into a browser: then the invitation is kept and
 * opens again after the sign-in.
 */
export function useKeptInvite(code: string): boolean {
  const ready = useSession((session) => session.ready);
  const signedIn = useSession((session) => Boolean(session.token));
  useEffect(() => {
    if (!ready || signedIn) return;
    const valid = parseInvite(code);
    if (valid) setPendingInvite(valid);
    router.replace('/');
  }, [ready, signedIn, code]);
  return signedIn;
}
