import { whenSignedOut } from './sessionStore';

let session = 0;

/** From now on, whatever was asked for before counts as another session's. */
export function endSession(): void {
  session += 1;
}

whenSignedOut(endSession);

/**
 * Taken before a request, it tells when the answer comes whether the session that asked still runs. An answer may
 * be minutes late, and somebody else may be signed in by then.
 */
export function sessionGuard(): () => boolean {
  const mine = session;
  return () => mine === session;
}
