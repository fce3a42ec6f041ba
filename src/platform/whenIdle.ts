/** The longest wait for a phone that stays busy. */
const BUSY_MS = 400;
/** The wait in browsers that never say when they are idle. */
const GUESSED_MS = 100;

/** Runs `act` once there is nothing more urgent to do. Returns the function that calls it off. */
export function whenIdle(act: () => void): () => void {
  if (typeof requestIdleCallback !== 'function') {
    const guessed = setTimeout(act, GUESSED_MS);
    return () => clearTimeout(guessed);
  }
  const idle = requestIdleCallback(act, { timeout: BUSY_MS });
  return () => cancelIdleCallback(idle);
}
