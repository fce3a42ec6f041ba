import { useWindowDimensions } from 'react-native';

/** From this size of the phone's letters on, tiles that stood side by side get a line each. */
const LARGE_LETTERS = 1.4;

export const useLargeLetters = (): boolean => useWindowDimensions().fontScale >= LARGE_LETTERS;
