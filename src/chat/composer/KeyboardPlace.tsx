import { type ReactNode, useEffectEvent, useLayoutEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KEYBOARD_OPENS_MS, useKeyboardMotion } from '@/platform/keyboard';
import { timing } from '@/ui/motionTokens';

/** Until the keyboard has shown its own height. */
const HEIGHT = 300;

interface KeyboardPlaceProps {
  /** Stands there in place of the keyboard. */
  children: ReactNode;
  open: boolean;
  /** Whether the keyboard takes over from a panel that closes. */
  hasKeyboard(): boolean;
}

/** The ground under the writing bar, which stays where it is while panel and keyboard change places. */
export function KeyboardPlace({ children, open, hasKeyboard }: KeyboardPlaceProps) {
  const { bottom } = useSafeAreaInsets();
  const { height, progress } = useKeyboardMotion();
  const panel = useSharedValue(0);
  const change = useEffectEvent(() => {
    if (open) panel.set(progress.get() === 1 ? height.get() : HEIGHT + bottom);
    else {
      const wait = hasKeyboard() ? KEYBOARD_OPENS_MS : 0;
      panel.set(withDelay(wait, withTiming(0, timing.exit), ReduceMotion.Never));
    }
  });
  useLayoutEffect(() => change(), [open]);
  const place = useAnimatedStyle(() => ({
    height: Math.max(bottom * (1 - progress.get()), panel.get() - height.get()),
    // The phone's own edge.
    paddingBottom: bottom * (1 - progress.get()),
  }));
  return <Animated.View style={[styles.place, place]}>{children}</Animated.View>;
}

// There may be little room: then the panel gets less.
const styles = StyleSheet.create({ place: { flexShrink: 1, overflow: 'hidden' } });
