/** Milliseconds that a request which does not answer may keep the next one waiting. */
const PATIENCE_MS = 5000;

/** For each line, what the next request has to wait for. */
const lines = new Map<string, Promise<void>>();

/**
 * Requests of one line go out one after the other, in the order of the calls. A request that takes its time, but
 * moves on, says so through `moving`, and keeps its place.
 */
export async function sendInOrder<T>(line: string, send: (moving: () => void) => Promise<T>): Promise<T> {
  const before = lines.get(line);
  let letNextGo = () => {};
  const done = new Promise<void>((resolve) => {
    letNextGo = resolve;
  });
  lines.set(line, done);
  // Without anybody ahead the request leaves within the call.
  if (before) await before;

  let patience = setTimeout(letNextGo, PATIENCE_MS);
  const moving = () => {
    clearTimeout(patience);
    patience = setTimeout(letNextGo, PATIENCE_MS);
  };
  try {
    return await send(moving);
  } finally {
    clearTimeout(patience);
    letNextGo();
    if (lines.get(line) === done) lines.delete(line);
  }
}

/** The next account's messages wait for nobody. */
export const forgetLines = (): void => lines.clear();

/** Whether a request of the line is under way, or waits. */
export const isBusy = (line: string): boolean => lines.has(line);

/** How many changes each line has seen. */
const counts = new Map<string, number>();

/**
 * Taken by a change when it is made, it tells whether that is still the newest of its line: the answer to an older one
 * must not be shown over it.
 */
export function newestGuard(line: string): () => boolean {
  const number = (counts.get(line) ?? 0) + 1;
  counts.set(line, number);
  return () => counts.get(line) === number;
}
