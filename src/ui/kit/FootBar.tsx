import type { ViewProps } from 'react-native';
import Animated, { type AnimatedProps, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardMotion } from '@/platform/keyboard';

interface FootBarProps extends AnimatedProps<ViewProps> {
  /** Points beneath the content, besides the phone's lower edge. */
  room: number;
}

/** Stands at the phone's lower edge or on the open keyboard, which covers that edge. */
export function FootBar({ room, style, ...view }: FootBarProps) {
  const { bottom } = useSafeAreaInsets();
  const { progress } = useKeyboardMotion();
  const edge = useAnimatedStyle(() => ({ paddingBottom: room + bottom * (1 - progress.get()) }));
  return <Animated.View {...view} style={[style, edge]} />;
}
