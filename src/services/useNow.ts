import { useSyncExternalStore } from 'react';
import { whenBack } from './whenBack';

const MINUTE_MS = 60_000;

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;
let stopLooking = () => {};

/** One timer for all texts on screen. It fires on the full minute, so that days change at midnight. */
function waitForMinute(): void {
  clearTimeout(timer);
  timer = setTimeout(tell, MINUTE_MS - (Date.now() % MINUTE_MS));
}

function tell(): void {
  waitForMinute();
  for (const changed of [...listeners]) changed();
}

function everyMinute(changed: () => void): () => void {
  if (!listeners.size) {
    waitForMinute();
    stopLooking = whenBack(tell);
  }
  listeners.add(changed);
  return () => {
    listeners.delete(changed);
    if (listeners.size) return;
    clearTimeout(timer);
    stopLooking();
  };
}

/**
 * What tells of the time, as it is now: `useNow(() => formatRelative(at))`. It is read again with every minute and draws
 * anew only what has changed. Without it a compiled screen keeps "az önce" for as long as its data stay the same.
 */
export const useNow = <Value extends string | number>(read: () => Value): Value =>
  useSyncExternalStore(everyMinute, read);
