import type { ReactNode } from 'react';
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
