import { type SessionState, useSession } from '@/api/sessionStore';

/** Lets the signed-in screens mount before something opens on top of them. */
const SETTLE_MS = 350;

const whenReady = (): Promise<SessionState> =>
  new Promise((resolve) => {
    const session = useSession.getState();
    if (session.ready) return resolve(session);
    const stop = useSession.subscribe((now) => {
      if (!now.ready) return;
      stop();
      resolve(now);
    });
  });

/** Resolves to whether somebody is signed in, once the session has been restored. */
export async function whenSignedIn(): Promise<boolean> {
  const { token } = await whenReady();
  if (!token) return false;
  await new Promise((wake) => setTimeout(wake, SETTLE_MS));
  return true;
}
