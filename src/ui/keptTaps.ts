/** Longer than a double tap takes. */
const PAIR_MS = 1000;

let keptAt = Number.NEGATIVE_INFINITY;

/**
 * Props for buttons inside a message: two quick taps on them do not count as a double tap on the message.
 */
export const keepsTaps = {
  onPressIn: (): void => {
    keptAt = performance.now();
  },
};

export const isTapKept = (): boolean => performance.now() - keptAt < PAIR_MS;
