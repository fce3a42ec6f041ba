import { useSyncExternalStore } from 'react';
import { whenBack } from './whenBack';

export const SECOND_MS = 1000;
const MINUTE_MS = 60_000;

type Listen = (changed: () => void) => () => void;

/** One timer for all that look at the clock as often. It fires on the full minute or second: days change at midnight. */
function clock(everyMs: number): Listen {
  const listeners = new Set<() => void>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopLooking = () => {};

  function wait(): void {
    clearTimeout(timer);
    timer = setTimeout(tell, everyMs - (Date.now() % everyMs));
  }

  function tell(): void {
    wait();
    for (const changed of [...listeners]) changed();
  }

  return (changed) => {
    if (!listeners.size) {
      wait();
      stopLooking = whenBack(tell);
    }
    listeners.add(changed);
    return () => {
      listeners.delete(changed);
      if (listeners.size) return;
      clearTimeout(timer);
      stopLooking();
    };
  };
}

const clocks = new Map<number, Listen>();
const standing: Listen = () => () => {};

function clockOf(everyMs: number): Listen {
  const known = clocks.get(everyMs) ?? clock(everyMs);
  clocks.set(everyMs, known);
  return known;
}

/**
 * What tells of the time, as it is now: `useNow(() => formatRelative(at))`. It is read again with every minute, or as
 * often as `everyMs` says, and draws anew only what has changed; with null the clock stands still. Without it a compiled
 * screen keeps "az önce" for as long as its data stay the same.
 */
export const useNow = <Value extends string | number | boolean>(
  read: (now: number) => Value,
  everyMs: number | null = MINUTE_MS,
): Value =>
  useSyncExternalStore(everyMs === null ? standing : clockOf(everyMs), () => {
    // Two looks while one frame is drawn must see the same.
    const step = Math.min(everyMs ?? SECOND_MS, SECOND_MS);
    return read(Math.floor(Date.now() / step) * step);
  });

const asItIs = (now: number): number => now;

/** The present time in milliseconds, renewed every second, or as often as `everyMs` says, while `on` holds. */
export const useTime = (on: boolean, everyMs = SECOND_MS): number => useNow(asItIs, on ? everyMs : null);
