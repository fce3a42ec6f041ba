import { sessionGuard } from '@/api/sessionGuard';

/** Milliseconds that a request which does not answer may keep the next one waiting. */
const PATIENCE_MS = 5000;

/** What the next request of each line has to wait for. */
const lines = new Map<string, Promise<void>>();

/**
 * Requests of one line go out one after the other, in the order of the calls. An upload that makes progress calls
 * `moving`, so that the next one goes on waiting. What still waits when its session ends never goes out.
 */
export async function sendInOrder<T>(
  line: string,
  send: (moving: () => void) => Promise<T>,
  patienceMs = PATIENCE_MS,
): Promise<T> {
  const isCurrent = sessionGuard();
  const before = lines.get(line);
  let letNextGo = () => {};
  const done = new Promise<void>((resolve) => {
    letNextGo = resolve;
  });
  lines.set(line, done);
  // Without anybody ahead the request leaves within the call.
  if (before) await before;
  if (!isCurrent()) {
    letNextGo();
    return new Promise(() => {});
  }

  let patience = setTimeout(letNextGo, patienceMs);
  const moving = () => {
    clearTimeout(patience);
    patience = setTimeout(letNextGo, patienceMs);
  };
  try {
    return await send(moving);
  } finally {
    clearTimeout(patience);
    letNextGo();
    if (lines.get(line) === done) lines.delete(line);
  }
}

/** After a sign-out, the next account's messages do not wait for the old ones. */
export const forgetLines = (): void => lines.clear();

/** Whether a request of the line is under way, or waits. */
export const isSending = (line: string): boolean => lines.has(line);

/** How many changes each line has seen. */
const counts = new Map<string, number>();

/**
 * Call it when a change is made. The function it gives says whether that change is still the newest of its line: the
 * answer to an older one must not replace what the user sees.
 */
export function newestGuard(line: string): () => boolean {
  const number = (counts.get(line) ?? 0) + 1;
  counts.set(line, number);
  return () => counts.get(line) === number;
}
