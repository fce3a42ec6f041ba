import { whenSignedOut } from './sessionStore';

let session = 0;

/** Marks all requests sent so far as outdated. */
export function endSession(): void {
  session += 1;
}

whenSignedOut(endSession);

/**
 * Call it before a request; the returned function says whether the same session is still running. Answers can be
 * minutes late, when somebody else may be signed in.
 */
export function sessionGuard(): () => boolean {
  const mine = session;
  return () => mine === session;
}
