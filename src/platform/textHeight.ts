import type { TextStyle } from 'react-native';

/** Multi-line fields grow by themselves on the phone. */
export function fitToText(_field: unknown): void {}

/** For the style of one-line inputs. */
export const roomForDots: TextStyle = {};
