import type { whenAtRest as onPhone } from './scrollRest';

/** A browser has no event for it. Without a throttle it tells of the beginning and the end of each movement. */
export const whenAtRest: typeof onPhone = (rest) => ({ onScroll: rest });
