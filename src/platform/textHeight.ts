import type { TextStyle } from 'react-native';

/** On the phone a field of several lines grows by itself. */
export function fitToText(_field: unknown): void {}

/** For the style of one-line inputs. */
export const roomForDots: TextStyle = {};
