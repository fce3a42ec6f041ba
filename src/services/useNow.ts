import { useSyncExternalStore } from 'react';

const MINUTE_MS = 60_000;

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** One timer for all texts on screen. It fires on the full minute, so that days change at midnight. */
function waitForMinute(): void {
  timer = setTimeout(
    () => {
      waitForMinute();
      for (const changed of [...listeners]) changed();
    },
    MINUTE_MS - (Date.now() % MINUTE_MS),
  );
}

function everyMinute(changed: () => void): () => void {
  if (!listeners.size) waitForMinute();
  listeners.add(changed);
  return () => {
    listeners.delete(changed);
    if (!listeners.size) clearTimeout(timer);
  };
}

/**
 * What tells of the time, as it is now: `useNow(() => formatRelative(at))`. It is read again with every minute and draws
 * anew only what has changed. Without it a compiled screen keeps "az önce" for as long as its data stay the same.
 */
export const useNow = <Value extends string | number>(read: () => Value): Value =>
  useSyncExternalStore(everyMinute, read);
