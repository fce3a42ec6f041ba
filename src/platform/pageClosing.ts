/**
 * Runs `act` when the page is closed or loaded anew, and gives the function that ends that. Null on a phone, which ends
 * apps without a word.
 */
export const whenPageCloses = (_act: () => void): (() => void) | null => null;
