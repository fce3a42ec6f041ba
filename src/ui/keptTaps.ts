/** Longer than the two taps of a double tap take together. */
const PAIR_MS = 1000;

let keptAt = Number.NEGATIVE_INFINITY;

/**
 * For buttons on a ground that answers double taps: whoever votes and changes their mind, or goes through the speeds of
 * a voice message, has not tapped the message twice.
 */
export const keepsTaps = {
  onPressIn: (): void => {
    keptAt = performance.now();
  },
};

export const isTapKept = (): boolean => performance.now() - keptAt < PAIR_MS;
