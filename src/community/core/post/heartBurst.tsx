import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { Heart } from '@/ui/icons';
import { offScriptThread } from '@/ui/kit/animatedDriver';
import { reduceMotionNow } from '@/ui/reduceMotion';
import { colors, layout } from '@/ui/theme';

const { delay, sequence, spring, timing } = Animated;
const useNativeDriver = offScriptThread;

/** From 0, before it appears, over 1, when it stands there, to 2, when it has gone. */
const appearing = (progress: Animated.Value) =>
  reduceMotionNow()
    ? sequence([
        timing(progress, { toValue: 1, duration: 1, useNativeDriver }),
        delay(550),
        timing(progress, { toValue: 2, duration: 1, useNativeDriver }),
      ])
    : sequence([
        spring(progress, { toValue: 1, friction: 4, tension: 140, useNativeDriver }),
        delay(320),
        timing(progress, { toValue: 2, duration: 220, useNativeDriver }),
      ]);

/** The heart that appears over a photo when it is liked by a double tap. It plays once. */
export function HeartBurst({ onEnd }: { onEnd: () => void }) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const burst = appearing(progress);
    burst.start(({ finished }) => {
      if (finished) onEnd();
    });
    return () => burst.stop();
  }, []);

  const opacity = progress.interpolate({ inputRange: [0, 0.15, 1, 1.85, 2], outputRange: [0, 1, 1, 0.4, 0] });
  const scale = progress.interpolate({
    inputRange: [0, 1, 2],
    outputRange: reduceMotionNow() ? [1, 1, 1] : [0.3, 1, 1.12],
  });
  return (
    <Animated.View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.middle, { opacity, transform: [{ scale }] }]}
    >
      <Heart size={96} color={colors.white} fill={colors.white} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, ...layout.centred, pointerEvents: 'none' },
});
