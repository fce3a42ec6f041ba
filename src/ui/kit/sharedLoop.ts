/**
 * One endless animation for any number of users. Returns the call with which each of them joins; its
 * result is the call to leave again.
 *
 * Only the first to join may start it, and the last to leave stops it: whoever joins while others are
 * there gets the animation as it is, running or not.
 */
export function sharedLoop(start: () => () => void, mayRun: () => boolean): () => () => void {
  let users = 0;
  let stop: (() => void) | null = null;
  return () => {
    users += 1;
    if (users === 1 && mayRun()) stop = start();
    return () => {
      users = Math.max(0, users - 1);
      if (users > 0) return;
      stop?.();
      stop = null;
    };
  };
}
