import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';

/** The longest time between the two taps of a double tap. */
export const DOUBLE_TAP_MS = 300;

/** When the user has tapped, in milliseconds: a busy phone hears of the second tap much later than of the first. */
function timeOf(event: unknown): number {
  const { nativeEvent } = (event ?? {}) as { nativeEvent?: Partial<GestureResponderEvent['nativeEvent'] & Event> };
  return nativeEvent?.timestamp ?? nativeEvent?.timeStamp ?? performance.now();
}

/**
 * For a button that takes back with the next tap what it has done with the first: the second tap of a double tap does
 * nothing.
 */
export function useSingleTap<Event extends unknown[]>(onTap: (...event: Event) => void): (...event: Event) => void {
  const tappedAt = useRef(Number.NEGATIVE_INFINITY);
  return (...event) => {
    const now = timeOf(event[0]);
    // A tap by voice has another clock.
    const isSecond = Math.abs(now - tappedAt.current) < DOUBLE_TAP_MS;
    tappedAt.current = now;
    if (!isSecond) onTap(...event);
  };
}
