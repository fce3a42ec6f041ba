import type { whenAtRest as onPhone } from './scrollRest';

/**
 * A browser has no event for the end of a swipe. With this throttle it tells only of the beginning and the end of each
 * movement.
 */
export const whenAtRest: typeof onPhone = (rest) => ({
  onScroll: rest,
  scrollEventThrottle: Number.POSITIVE_INFINITY,
});
