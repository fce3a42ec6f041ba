import { router, useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useSession } from '@/api/sessionStore';

/**
 * Whether somebody is signed in. A link can open a space's screen also where nobody is: the app then goes to its
 * start, after `onLeave`.
 */
export function useSignedIn(onLeave?: () => void): boolean {
  const ready = useSession((session) => session.ready);
  const signedIn = useSession((session) => Boolean(session.token));
  const isFocused = useIsFocused();
  const leave = useEffectEvent(() => {
    onLeave?.();
    router.replace('/');
  });
  useEffect(() => {
    if (ready && !signedIn && isFocused) leave();
  }, [ready, signedIn, isFocused]);
  return signedIn;
}
