/** Longer than a double tap takes. */
const PAIR_MS = 1000;

let tappedAt = Number.NEGATIVE_INFINITY;

/**
 * Props for buttons inside a message: two quick taps on them do not count as a double tap on the message.
 */
export const innerButton = {
  onPressIn: (): void => {
    tappedAt = performance.now();
  },
};

export const wasInnerTap = (): boolean => performance.now() - tappedAt < PAIR_MS;
