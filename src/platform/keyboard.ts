import type { ReactNode } from 'react';
import { createElement } from 'react';
import { type ScrollViewProps, StyleSheet, type TextInputInstance, type ViewProps } from 'react-native';
import {
  KeyboardAvoidingView,
  KeyboardController,
  KeyboardGestureArea,
  KeyboardProvider,
  useReanimatedKeyboardAnimation,
} from 'react-native-keyboard-controller';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

export interface KeyboardMotion {
  /** Height of the keyboard in points. */
  height: SharedValue<number>;
  /** 0 while closed, 1 while fully open. */
  progress: SharedValue<number>;
}

/** Wraps the whole app; `useKeyboardMotion` needs it. */
export function KeyboardMotionProvider({ children }: { children: ReactNode }) {
  return createElement(KeyboardProvider, { statusBarTranslucent: true, navigationBarTranslucent: true, children });
}

/** The on-screen keyboard's movement, frame by frame on the interface thread. */
export function useKeyboardMotion(): KeyboardMotion {
  // The package gives a negative height.
  const { height: shift, progress } = useReanimatedKeyboardAnimation();
  const height = useDerivedValue(() => Math.abs(shift.value));
  return { height, progress };
}

const { whole } = StyleSheet.create({ whole: { flex: 1 } });

export interface KeyboardRoomProps extends ViewProps {
  /** False for a screen beneath another one, whose keyboard would lay it out anew with each frame. */
  enabled?: boolean;
}

/** A view that shrinks by the keyboard's height. */
export function KeyboardRoom({ style, ...view }: KeyboardRoomProps) {
  return createElement(KeyboardAvoidingView, { behavior: 'padding', style: [whole, style], ...view });
}

/** How long a keyboard takes to rise, in milliseconds. */
export const KEYBOARD_OPENS_MS = 400;

/** Dragging down in this view closes the keyboard. */
export function KeyboardDragArea({ children }: { children: ReactNode }) {
  return createElement(KeyboardGestureArea, { interpolator: 'ios', style: whole, children });
}

/** The `keyboardDismissMode` of lists beneath a field. */
export const dragClosesKeyboard: ScrollViewProps['keyboardDismissMode'] = 'on-drag';

/** How long the phone takes to turn to the window beneath a menu that has closed, in milliseconds. */
const WINDOW_BACK_MS = 300;

/** Focuses a field. A field keeps the focus when its keyboard is closed, and `focus` alone would not open it again. */
export function openKeyboard(field: TextInputInstance): void {
  if (field.isFocused()) KeyboardController.setFocusTo('current');
  else field.focus();
  // The phone opens no keyboard for a window that is still beneath another one.
  setTimeout(() => {
    if (field.isFocused() && !KeyboardController.isVisible()) KeyboardController.setFocusTo('current');
  }, WINDOW_BACK_MS);
}
