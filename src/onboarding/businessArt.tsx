import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from 'react-native-reanimated';
import { seg } from '@/ui/easing';
import { layout } from '@/ui/theme';
import { inOutQuad, thereAndBack, triangle, useCycle } from './core/useCycle';

const WAVE = [18, 26, 14, 22, 12];
const BARS = [
  { height: 10, color: '#6366f1' },
  { height: 16, color: '#818cf8' },
  { height: 13, color: '#a78bfa' },
  { height: 24, color: '#c4b5fd' },
];
const STAGGER_MS = 150;

const GROW_MS = 2800;
const GROWING = 1680 / GROW_MS;
const growEasing = Easing.bezierFn(0.2, 0.8, 0.2, 1);

/** A printed menu that is being scanned. */
export function MenuScan() {
  const cycle = useCycle(2400);
  const scan = useAnimatedStyle(() => ({ transform: [{ translateY: 28 * thereAndBack(cycle.get()) }] }));
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.thumbnail, styles.paper]}>
      <View style={[styles.print, styles.printTitle, { top: 8, width: 24 }]} />
      <View style={[styles.print, { top: 16, width: 32 }]} />
      <View style={[styles.print, { top: 24, width: 28 }]} />
      <Animated.View style={[styles.scan, scan]} />
    </View>
  );
}

export const VoiceWave = () => (
  <View style={[styles.thumbnail, styles.voice]}>
    {WAVE.map((height, index) => (
      <WaveBar key={index} height={height} delay={index * STAGGER_MS} />
    ))}
  </View>
);

function WaveBar({ height, delay }: { height: number; delay: number }) {
  const cycle = useCycle(1000, { delay });
  const squeeze = useAnimatedStyle(() => ({
    transform: [{ scaleY: 1 - 0.7 * inOutQuad(triangle(cycle.get())) }],
  }));
  return <Animated.View style={[styles.waveBar, { height }, squeeze]} />;
}

export const GrowingBars = () => (
  <View style={[styles.thumbnail, styles.chart]}>
    {BARS.map((bar, index) => (
      <GrowBar key={index} {...bar} delay={index * STAGGER_MS} />
    ))}
  </View>
);

function GrowBar({ height, color, delay }: { height: number; color: string; delay: number }) {
  const cycle = useCycle(GROW_MS, { delay, rest: 1 });
  const grow = useAnimatedStyle(() => ({ transform: [{ scaleY: growEasing(seg(cycle.get(), 0, GROWING)) }] }));
  return <Animated.View style={[styles.growBar, { height, backgroundColor: color }, grow]} />;
}

const styles = StyleSheet.create({
  thumbnail: { width: 52, height: 40, borderRadius: 10, overflow: 'hidden' },
  paper: { backgroundColor: '#f3ecdf' },
  print: { position: 'absolute', left: 8, height: 3, borderRadius: 1.5, backgroundColor: '#c9b596' },
  printTitle: { backgroundColor: '#7c5f3c' },
  scan: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: 2,
    height: 6,
    borderBottomWidth: 1.5,
    borderColor: '#6366f1',
    backgroundColor: 'rgba(99,102,241,0.35)',
  },
  voice: {
    ...layout.row,
    justifyContent: 'center',
    gap: 3,
    backgroundColor: '#5b21b6',
  },
  waveBar: { width: 3, borderRadius: 1.5, backgroundColor: '#ddd6fe' },
  chart: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 4,
    paddingBottom: 7,
    backgroundColor: '#1b1b26',
  },
  growBar: { width: 6, borderTopLeftRadius: 2, borderTopRightRadius: 2, transformOrigin: 'bottom' },
});
