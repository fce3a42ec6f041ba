import { useSyncExternalStore } from 'react';

const SECOND_MS = 1000;

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  timer ??= setInterval(() => {
    for (const tell of listeners) tell();
  }, SECOND_MS);
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/**
 * What somebody reads off the clock, looked at every second. Only they are drawn anew, and only when it has changed: a
 * hundred tickets stand still around their times.
 */
export const useSeconds = <Value extends string | number | boolean>(read: (now: number) => Value): Value =>
  useSyncExternalStore(subscribe, () => read(Math.floor(Date.now() / SECOND_MS) * SECOND_MS));
