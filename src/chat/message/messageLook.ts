import { useWindowDimensions } from 'react-native';
import { alpha, colors } from '@/ui/theme';

export const LONG_PRESS_MS = 300;

/** The text of a message and of its captions. */
export const messageText = { fontSize: 15, lineHeight: 21, color: colors.text } as const;

/** Secondary text inside a bubble. */
export const softText = (mine: boolean): string => (mine ? alpha(colors.white, 0.72) : colors.textSubtle);

/** Bar and background of a quote or a preview inside a bubble. */
export const barColor = (mine: boolean): string => (mine ? '#e9d5ff' : '#a78bfa');
export const insetColor = (mine: boolean): string => alpha(mine ? colors.black : colors.white, mine ? 0.2 : 0.055);

const BUBBLE_SHARE = 0.76;
const BUBBLE_MAX = 420;

export const bubbleWidth = (windowWidth: number): number => Math.min(BUBBLE_SHARE * windowWidth, BUBBLE_MAX);

/** Padding and border of a bubble, on both sides together. */
const BUBBLE_EDGES = 26;

/** Minimum width of a bubble's content, limited by the bubble on a narrow phone. */
export const useLeastWidth = (wanted: number): number =>
  Math.min(wanted, bubbleWidth(useWindowDimensions().width) - BUBBLE_EDGES);
