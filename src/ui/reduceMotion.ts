import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { useReducedMotion as reducedAtStart } from 'react-native-reanimated';

// The system's setting, read once for the whole app. A phone and a browser tell what it was at the start at once. When
// it changes while the first screen is being drawn, React begins anew.
let reduced = reducedAtStart();
let wired = false;
const listeners = new Set<() => void>();

function take(value: boolean): void {
  if (value === reduced) return;
  reduced = value;
  for (const listener of listeners) listener();
}

function wire(): void {
  if (wired) return;
  wired = true;
  try {
    AccessibilityInfo.isReduceMotionEnabled().then(take, () => {
      // Keep animations when the setting cannot be read.
    });
    AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  } catch {
    // As above.
  }
}

function subscribe(listener: () => void): () => void {
  wire();
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Whether the user asked the system for less motion, for code outside components. */
export function reduceMotionNow(): boolean {
  wire();
  return reduced;
}

export const useReduceMotion = (): boolean => useSyncExternalStore(subscribe, () => reduced);
