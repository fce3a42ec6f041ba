import { createElement, type ReactNode } from 'react';
import { type ScrollViewProps, StyleSheet, type TextInputInstance, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import type { KeyboardMotion, KeyboardRoomProps } from './keyboard';

export type { KeyboardMotion } from './keyboard';

/** Browsers resize the page for the on-screen keyboard. */
export function KeyboardMotionProvider({ children }: { children: ReactNode }) {
  return children;
}

export function useKeyboardMotion(): KeyboardMotion {
  return { height: useSharedValue(0), progress: useSharedValue(0) };
}

const { whole } = StyleSheet.create({ whole: { flex: 1 } });

export function KeyboardRoom({ style, enabled: _, ...view }: KeyboardRoomProps) {
  return createElement(View, { style: [whole, style], ...view });
}

export const KEYBOARD_OPENS_MS = 0;

export function KeyboardDragArea({ children }: { children: ReactNode }) {
  return children;
}

/** "none", because browser lists also scroll when rows change, and would take the focus from the field. */
export const dragClosesKeyboard: ScrollViewProps['keyboardDismissMode'] = 'none';

export const openKeyboard = (field: TextInputInstance): void => field.focus();
