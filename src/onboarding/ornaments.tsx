import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useEffect, useId } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { mix, outCubic, seg } from '@/ui/easing';
import { useReduceMotion } from '@/ui/reduceMotion';
import { layout } from '@/ui/theme';
import { easeInOut, inOutQuad, PLAYED, thereAndBack, useCycle } from './core/useCycle';
import { ON } from './palette';

/** Drawn once and then only moved, as a picture. */
const AS_PICTURE = { renderToHardwareTextureAndroid: true, shouldRasterizeIOS: true } as const;

const RISE_EASING = Easing.bezier(0.2, 0.8, 0.2, 1);
const RISE_WAY = 18;

/** Holds a page's glows and stars behind its content. */
export function Backdrop({ children }: { children?: ReactNode }) {
  return <View style={styles.backdrop}>{children}</View>;
}

interface Light {
  size: number;
  color: string;
  /** At the centre. */
  alpha: number;
}

function BlobSvg({ size, color, alpha }: Light) {
  const id = useId();
  return (
    <Svg width={size} height={size}>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor={color} stopOpacity={alpha} />
          <Stop offset="0.65" stopColor={color} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={size / 2} cy={size / 2} r={size / 2} fill={`url(#${id})`} />
    </Svg>
  );
}

interface BlobProps extends Light {
  /** The top left corner. */
  x: number;
  y: number;
  dx?: number;
  dy?: number;
  scale?: number;
  duration?: number;
}

/** A soft light that drifts. */
export function Blob({ x, y, dx = 0, dy = 0, scale = 1, duration = 15_000, ...light }: BlobProps) {
  const cycle = useCycle(duration);
  const drift = useAnimatedStyle(() => {
    const t = thereAndBack(cycle.get());
    return { transform: [{ translateX: dx * t }, { translateY: dy * t }, { scale: mix(1, scale, t) }] };
  });
  return (
    <Animated.View
      {...AS_PICTURE}
      style={[styles.placed, { left: x, top: y, width: light.size, height: light.size }, drift]}
    >
      <BlobSvg {...light} />
    </Animated.View>
  );
}

interface StarProps {
  x: number;
  y: number;
  size?: number;
  delay?: number;
}

export function Star({ x, y, size = 2, delay = 0 }: StarProps) {
  const cycle = useCycle(3000, { delay });
  const twinkle = useAnimatedStyle(() => ({ opacity: 0.15 + 0.75 * thereAndBack(cycle.get()) }));
  return (
    <Animated.View style={[styles.placed, styles.star, { left: x, top: y, width: size, height: size }, twinkle]} />
  );
}

interface RiseProps {
  delay?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** Lets a section fade in and rise when the page opens. */
export function Rise({ delay = 0, style, children }: RiseProps) {
  const reduced = useReduceMotion();
  const t = useSharedValue(reduced ? 1 : 0);
  useEffect(() => {
    t.set(
      reduced
        ? 1
        : withDelay(delay, withTiming(1, { duration: 700, easing: RISE_EASING, reduceMotion: PLAYED }), PLAYED),
    );
    return () => cancelAnimation(t);
  }, [t, reduced, delay]);
  const rise = useAnimatedStyle(() => ({
    opacity: t.get(),
    transform: [{ translateY: RISE_WAY * (1 - t.get()) }],
  }));
  return <Animated.View style={[style, rise]}>{children}</Animated.View>;
}

interface FloatProps {
  /** Points downwards; negative floats up. */
  amp: number;
  /** Degrees between which it rocks. */
  rotA: number;
  rotB: number;
  duration: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Float({ amp, rotA, rotB, duration, style, children }: FloatProps) {
  const cycle = useCycle(duration);
  const float = useAnimatedStyle(() => {
    const t = thereAndBack(cycle.get());
    return { transform: [{ translateY: amp * t }, { rotate: `${mix(rotA, rotB, t)}deg` }] };
  });
  return <Animated.View style={[style, float]}>{children}</Animated.View>;
}

interface SweepProps {
  /** Of the surface it crosses. */
  width: number;
  band?: number;
  duration?: number;
  soft?: boolean;
}

/** A band of light that crosses a surface from time to time. */
export function Sweep({ width, band = 60, duration = 3600, soft = true }: SweepProps) {
  const reduced = useReduceMotion();
  const cycle = useCycle(duration);
  const cross = useAnimatedStyle(() => {
    const t = easeInOut(seg(cycle.get(), 0.65, 0.35));
    return { transform: [{ translateX: mix(-1.4 * band, width + band, t) }, { skewX: '-20deg' }] };
  });
  if (reduced) return null;
  return (
    <Animated.View style={[styles.sweep, { width: band }, cross]}>
      {soft ? (
        <LinearGradient
          colors={['rgba(255,255,255,0)', 'rgba(255,255,255,0.3)', 'rgba(255,255,255,0)']}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <View style={[StyleSheet.absoluteFill, styles.flatBand]} />
      )}
    </Animated.View>
  );
}

interface DotProps {
  delay: number;
  color: string;
  size: number;
}

/** One dot of the typing dots: up and down in 720 ms of every 1200. */
function Dot({ delay, color, size }: DotProps) {
  const cycle = useCycle(1200, { delay });
  const hop = useAnimatedStyle(() => {
    const t = inOutQuad(seg(cycle.get(), 0, 0.3)) - inOutQuad(seg(cycle.get(), 0.3, 0.3));
    return { opacity: 0.25 + 0.75 * t, transform: [{ translateY: -2 * t }] };
  });
  return <Animated.View style={[{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }, hop]} />;
}

interface TypingDotsProps {
  color?: string;
  size?: number;
  gap?: number;
}

export function TypingDots({ color = '#c4b5fd', size = 5, gap = 4 }: TypingDotsProps) {
  return (
    <View style={[layout.row, { gap }]}>
      {[0, 200, 400].map((delay) => (
        <Dot key={delay} delay={delay} color={color} size={size} />
      ))}
    </View>
  );
}

/** A pulsing dot for what is live. */
export function LiveDot({ color = ON.green, size = 6 }: { color?: string; size?: number }) {
  const cycle = useCycle(1600);
  const spread = useAnimatedStyle(() => {
    const t = outCubic(cycle.get());
    return { opacity: 0.6 * (1 - t), transform: [{ scale: 1 + 1.7 * t }] };
  });
  const dot = { width: size, height: size, borderRadius: size / 2, backgroundColor: color };
  return (
    <View style={dot}>
      <Animated.View style={[styles.placed, dot, spread]} />
    </View>
  );
}

/** Lets its children pop into view, once. */
export function Pop({ delay = 800, children }: { delay?: number; children?: ReactNode }) {
  const reduced = useReduceMotion();
  const scale = useSharedValue(reduced ? 1 : 0);
  useEffect(() => {
    const grow = withTiming(1.25, { duration: 220, reduceMotion: PLAYED });
    const settle = withTiming(1, { duration: 160, reduceMotion: PLAYED });
    scale.set(reduced ? 1 : withDelay(delay, withSequence(PLAYED, grow, settle), PLAYED));
    return () => cancelAnimation(scale);
  }, [scale, reduced, delay]);
  const pop = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return <Animated.View style={pop}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  placed: { position: 'absolute', pointerEvents: 'none' },
  star: { borderRadius: 1, backgroundColor: '#ffffff' },
  sweep: { position: 'absolute', left: 0, top: 0, bottom: 0, pointerEvents: 'none' },
  flatBand: { backgroundColor: 'rgba(255,255,255,0.45)' },
});
