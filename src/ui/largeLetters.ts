import { useWindowDimensions } from 'react-native';

/** From this font scale on, tiles are stacked instead of side by side. */
const LARGE_LETTERS = 1.4;

export const useLargeLetters = (): boolean => useWindowDimensions().fontScale >= LARGE_LETTERS;
