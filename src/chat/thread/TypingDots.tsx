/*
 * Draws a row of dots animated by Reanimated's CSS animation styles, with no timer or state of its
 * own. The dots share the same keyframes and differ only in their delay, which creates the wave.
 * Under reduced motion the animation styles are left out.
 */
import { View } from 'react-native';
import Animated, { type CSSAnimationKeyframes } from 'react-native-reanimated';
import { useReduceMotion } from '@/ui/reduceMotion';
import { layout } from '@/ui/theme';

/**
 * The dots start at 0, 120 and 240 ms.
 */
const STEP_MS = 120;
/**
 * In a round of 1200 ms a dot is brightest at 30%, which is 360 ms.
 */
const wave: CSSAnimationKeyframes = { '0%': { opacity: 0.25 }, '30%': { opacity: 1 }, '70%': { opacity: 0.25 } };

/** Three dots that light up one after another while somebody writes. */
export function TypingDots({ color, size = 5, gap = 3 }: { color: string; size?: number; gap?: number }) {
  const reduced = useReduceMotion();
  return (
    <View style={[layout.row, { gap }]}>
      {[0, 1, 2].map((place) => (
        <Animated.View
          key={place}
          style={[
            { width: size, height: size, borderRadius: size / 2, backgroundColor: color },
            !reduced && {
              animationName: wave,
              animationDuration: '1200ms',
              animationDelay: `${place * STEP_MS}ms`,
              animationIterationCount: 'infinite',
              animationTimingFunction: 'ease-in-out',
            },
          ]}
        />
      ))}
    </View>
  );
}
