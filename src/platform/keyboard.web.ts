import { createElement, type ReactNode } from 'react';
import { type ScrollViewProps, StyleSheet, View, type ViewProps } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import type { KeyboardMotion } from './keyboard';

export type { KeyboardMotion } from './keyboard';

/** A browser makes its own room for an on-screen keyboard. */
export function KeyboardMotionProvider({ children }: { children: ReactNode }) {
  return children;
}

export function useKeyboardMotion(): KeyboardMotion {
  return { height: useSharedValue(0), progress: useSharedValue(0) };
}

const { whole } = StyleSheet.create({ whole: { flex: 1 } });

export function KeyboardRoom({ style, ...view }: ViewProps) {
  return createElement(View, { style: [whole, style], ...view });
}

export function KeyboardDragArea({ children }: { children: ReactNode }) {
  return children;
}

/** A browser's list also scrolls when its rows change, and would take the focus from the field in mid-word. */
export const dragClosesKeyboard: ScrollViewProps['keyboardDismissMode'] = 'none';
