import { useSession } from '@/api/sessionStore';

const LIMIT_MS = 20_000;
const LOOK_EVERY_MS = 200;
/** Lets the signed-in screens mount before something opens on top of them. */
const SETTLE_MS = 350;

/** Resolves to whether somebody is signed in, once the session has been restored. */
export function whenSignedIn(limitMs = LIMIT_MS): Promise<boolean> {
  const end = Date.now() + limitMs;
  return new Promise((resolve) => {
    const look = () => {
      const { ready, token } = useSession.getState();
      if (ready && token) setTimeout(() => resolve(true), SETTLE_MS);
      else if (ready || Date.now() >= end) resolve(false);
      else setTimeout(look, LOOK_EVERY_MS);
    };
    look();
  });
}
