import { useRef } from 'react';

/** The longest time between the two taps of a double tap. */
export const DOUBLE_TAP_MS = 300;

/**
 * For a button that takes back with the next tap what it has done with the first: the second tap of a double tap does
 * nothing.
 */
export function useSingleTap<Event extends unknown[]>(onTap: (...event: Event) => void): (...event: Event) => void {
  const tappedAt = useRef(Number.NEGATIVE_INFINITY);
  return (...event) => {
    const now = performance.now();
    const isSecond = now - tappedAt.current < DOUBLE_TAP_MS;
    tappedAt.current = now;
    if (!isSecond) onTap(...event);
  };
}
