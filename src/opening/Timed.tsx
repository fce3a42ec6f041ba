import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

/** Milliseconds since a sequence began. Everything that moves in it is drawn from this one number. */
export type Clock = SharedValue<number>;

/** A browser's word for a texture. Without it, the lights behind everything are painted anew at each frame. */
const layer = process.env.EXPO_OS === 'web' ? ({ willChange: 'transform, opacity' } as ViewStyle) : undefined;

interface TimedProps {
  clock: Clock;
  /** The look at an instant. It runs on the UI thread, so it has to be a worklet. */
  look: (t: number) => ViewStyle;
  style?: StyleProp<ViewStyle>;
  /** Draws the content once and then only moves the picture of it. */
  texture?: boolean;
  children?: ReactNode;
}

export function Timed({ clock, look, style, texture, children }: TimedProps) {
  const moving = useAnimatedStyle(() => {
    const now = look(clock.get());
    // Most pieces wait out of sight for their turn. The same short style at each frame costs no drawing.
    return now.opacity === 0 ? { opacity: 0 } : now;
  });
  return (
    <Animated.View style={[style, texture && layer, moving]} renderToHardwareTextureAndroid={texture}>
      {children}
    </Animated.View>
  );
}
