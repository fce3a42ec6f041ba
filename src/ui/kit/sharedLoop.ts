/**
 * Shares one endless animation between components. Returns `join`, which returns `leave`.
 *
 * The first component to join starts the animation if `mayRun` allows it; the last one to leave stops it.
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
