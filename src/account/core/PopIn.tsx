/*
 * Springs its children from 0.6 to full size while twelve sparks fly outward and fade. One effect
 * starts both shared values; the sparks read the same `flight`, and each turns it into its own
 * direction and distance. If inactive or under reduced motion, the content stands at full size
 * without sparks.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { useReduceMotion } from '@/ui/reduceMotion';
import { layout } from '@/ui/theme';

/**
 * At this stiffness and mass, a damping of about 45.6 would stop any swing; 13 lets the content
 * overshoot before it settles.
 */
const SPRING = { stiffness: 519.8, damping: 13, mass: 1 };
const SPARKS_MS = 1100;
const SPARKS = Array.from({ length: 12 }, (_, i) => i);
const SPARK_COLORS = ['#fbbf24', '#f472b6', '#a78bfa'];

/** Lets its content spring up once, with sparks around it. */
export function PopIn({ active, children }: { active: boolean; children: ReactNode }) {
  const reduced = useReduceMotion();
  const plays = active && !reduced;
  const scale = useSharedValue(plays ? 0.6 : 1);
  const flight = useSharedValue(0);
  useEffect(() => {
    if (!plays) {
      // Needed when `plays` turns false midway: the cleanup has stopped the spring, perhaps
      // between two sizes.
      scale.set(1);
      return;
    }
    scale.set(withSpring(1, SPRING));
    flight.set(withTiming(1, { duration: SPARKS_MS, easing: Easing.out(Easing.cubic) }));
    return () => {
      cancelAnimation(scale);
      cancelAnimation(flight);
    };
  }, [plays]);
  const size = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return (
    <View style={layout.centred}>
      <Animated.View style={size}>{children}</Animated.View>
      {plays && SPARKS.map((i) => <Spark key={i} i={i} flight={flight} />)}
    </View>
  );
}

function Spark({ i, flight }: { i: number; flight: SharedValue<number> }) {
  const angle = (i / SPARKS.length) * 2 * Math.PI;
  // Neighbours fly 46, 56 and 66 far in turn, at 30 degree steps.
  const reach = 46 + 10 * (i % 3);
  const place = useAnimatedStyle(() => {
    const way = flight.get() * reach;
    return {
      opacity: interpolate(flight.get(), [0, 0.1, 1], [0, 1, 0]),
      transform: [{ translateX: Math.cos(angle) * way }, { translateY: Math.sin(angle) * way }],
    };
  });
  return <Animated.View style={[styles.spark, { backgroundColor: SPARK_COLORS[i % 3] }, place]} />;
}

const styles = StyleSheet.create({
  spark: { position: 'absolute', width: 7, height: 7, borderRadius: 2, opacity: 0, pointerEvents: 'none' },
});
