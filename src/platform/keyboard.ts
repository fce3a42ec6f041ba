import type { ReactNode } from 'react';
import { createElement } from 'react';
import { KeyboardProvider, useReanimatedKeyboardAnimation } from 'react-native-keyboard-controller';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

export interface KeyboardMotion {
  /** How far the keyboard stands up now, in points, never below 0. */
  height: SharedValue<number>;
  /** 0 while closed, 1 while fully open. */
  progress: SharedValue<number>;
}

/** Once around all screens: without it `useKeyboardMotion` stays at a closed keyboard. */
export function KeyboardMotionProvider({ children }: { children: ReactNode }) {
  return createElement(KeyboardProvider, { statusBarTranslucent: true, navigationBarTranslucent: true, children });
}

/** The on-screen keyboard's movement, frame by frame on the interface thread. */
export function useKeyboardMotion(): KeyboardMotion {
  // The package counts upwards as negative.
  const { height: shift, progress } = useReanimatedKeyboardAnimation();
  const height = useDerivedValue(() => Math.abs(shift.value));
  return { height, progress };
}
