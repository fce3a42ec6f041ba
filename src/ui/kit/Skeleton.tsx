import { useEffect } from 'react';
import { Animated, type DimensionValue, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { reduceMotionNow } from '../reduceMotion';
import { colors, layout, space } from '../theme';
import { offScriptThread } from './animatedDriver';
import { sharedLoop } from './sharedLoop';

const shimmer = new Animated.Value(0);
const opacity = shimmer.interpolate({ inputRange: [0, 1], outputRange: [0.45, 0.9] });

const joinShimmer = sharedLoop(
  () => {
    const run = (toValue: number) =>
      Animated.timing(shimmer, {
        toValue,
        duration: 700,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: offScriptThread,
      });
    const loop = Animated.loop(Animated.sequence([run(1), run(0)]));
    loop.start();
    return () => loop.stop();
  },
  () => !reduceMotionNow(),
);

export interface SkeletonProps {
  width?: DimensionValue;
  height?: DimensionValue;
  radius?: number;
  style?: StyleProp<ViewStyle>;
}

export function Skeleton({ width, height, radius = 8, style }: SkeletonProps) {
  useEffect(joinShimmer, []);
  return <Animated.View aria-busy style={[styles.block, { width, height, borderRadius: radius, opacity }, style]} />;
}

export function ListSkeleton({ rows = 8, avatar = 48 }: { rows?: number; avatar?: number }) {
  return (
    <View style={styles.list}>
      {Array.from({ length: rows }, (_, i) => (
        <View key={i} style={styles.row}>
          {avatar > 0 && <Skeleton width={avatar} height={avatar} radius={avatar / 2} />}
          <View style={styles.bars}>
            <Skeleton width={`${50 + ((17 * i) % 35)}%`} height={13} />
            <Skeleton width={`${30 + ((23 * i) % 45)}%`} height={11} />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { backgroundColor: colors.surface3 },
  list: { paddingHorizontal: space.lg, paddingTop: space.sm },
  row: { ...layout.row, gap: 12, paddingVertical: 10 },
  bars: { flex: 1, gap: 8 },
});
