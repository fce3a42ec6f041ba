import { useEffect, useId, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { MASCOT_GRID, type MascotLayer, type MascotPose, PEMMO_LABEL, posePaths } from './mascotArt';
import { PixelPicture } from './PixelPicture';

export type { MascotPose } from './mascotArt';

const BOB_MS = 2800;
const BOB_POINTS = 3.5;
const HALO = 1.7;

// The caller decides whether the mascot moves.
const reduceMotion = ReduceMotion.Never;
const soft = Easing.inOut(Easing.quad);
const rise = Easing.out(Easing.quad);
const fall = Easing.in(Easing.quad);

type Step = readonly [target: number, ms: number, easing: typeof soft];

const SHAKE: readonly Step[] = [
  [-9, 50, soft],
  [9, 70, soft],
  [-7, 70, soft],
  [6, 70, soft],
  [-3, 60, soft],
  [0, 60, soft],
];
const JUMP: readonly Step[] = [
  [-28, 170, rise],
  [0, 180, fall],
  [-10, 110, rise],
  [0, 120, fall],
];
const SQUISH: readonly Step[] = [
  [0.9, 90, soft],
  [1.04, 120, soft],
  [1, 120, soft],
];

function play(value: SharedValue<number>, steps: readonly Step[]): void {
  const moves = steps.map(([target, duration, easing]) => withTiming(target, { duration, easing, reduceMotion }));
  value.set(withSequence(reduceMotion, ...moves));
}

export interface PemmoMascotProps {
  pose: MascotPose;
  /** Change it to play the pose's reaction again. */
  beat: number;
  size?: number;
  /** Whether animations run. */
  active: boolean;
  /** Shows a still picture, for reduced motion. */
  reduced: boolean;
}

export function PemmoMascot({ pose, beat, size = 92, active, reduced }: PemmoMascotProps) {
  const moving = active && !reduced;
  const loop = useSharedValue(0);
  const shake = useSharedValue(0);
  const jump = useSharedValue(0);
  const squish = useSharedValue(1);

  useEffect(() => {
    if (!moving) return;
    const lap = withTiming(loop.get() + 1, { duration: BOB_MS, easing: Easing.linear, reduceMotion });
    loop.set(withRepeat(lap, -1, false, undefined, reduceMotion));
    return () => {
      for (const value of [loop, shake, jump, squish]) cancelAnimation(value);
    };
  }, [moving]);

  const shown = useRef({ pose, beat });
  useEffect(() => {
    const before = shown.current;
    shown.current = { pose, beat };
    if (!moving || (before.pose === pose && before.beat === beat)) return;
    if (pose === 'sad') play(shake, SHAKE);
    else if (pose === 'happy') play(jump, JUMP);
    else play(squish, SQUISH);
  }, [pose, beat]);

  const body = useAnimatedStyle(() => ({
    transform: [
      { translateX: shake.get() },
      { translateY: Math.sin(2 * Math.PI * loop.get()) * BOB_POINTS + jump.get() },
      { scaleY: squish.get() },
      { scaleX: 2 - squish.get() },
    ],
  }));

  const overhang = (size * (1 - HALO)) / 2;
  const idle = pose === 'idle';
  const eyesOpen = useAnimatedStyle(() => ({ opacity: idle && !isBlinking(loop.get()) ? 1 : 0 }));
  const eyesShut = useAnimatedStyle(() => ({ opacity: idle && isBlinking(loop.get()) ? 1 : 0 }));

  return (
    <View style={{ width: size, height: size }} accessible role="img" aria-label={PEMMO_LABEL[pose]}>
      <View style={[styles.halo, { left: overhang, top: overhang }]}>
        <Halo size={size * HALO} />
      </View>
      <Animated.View style={[StyleSheet.absoluteFill, body]}>
        <Animated.View style={[StyleSheet.absoluteFill, eyesOpen]}>
          <PoseSvg layer="idle" size={size} />
        </Animated.View>
        <Animated.View style={[StyleSheet.absoluteFill, eyesShut]}>
          <PoseSvg layer="blink" size={size} />
        </Animated.View>
        {STILL_LAYERS.map((layer) => (
          <View key={layer} style={[StyleSheet.absoluteFill, { opacity: layer === pose ? 1 : 0 }]}>
            <PoseSvg layer={layer} size={size} />
          </View>
        ))}
      </Animated.View>
    </View>
  );
}

const STILL_LAYERS = ['cover', 'peek', 'sad', 'happy'] as const;

function isBlinking(loop: number): boolean {
  'worklet';
  const lap = loop - Math.floor(loop);
  return lap > 0.6 && lap < 0.645;
}

export function PoseSvg({ layer, size }: { layer: MascotLayer; size: number }) {
  return <PixelPicture paths={posePaths(layer)} grid={MASCOT_GRID} size={size} />;
}

/** The soft light behind the mascot. */
export function Halo({ size }: { size: number }) {
  const glow = useId();
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      <Defs>
        <RadialGradient id={glow} cx="50%" cy="50%" r="50%">
          <Stop offset={0} stopColor="#a78bfa" stopOpacity={0.45} />
          <Stop offset={0.55} stopColor="#7c4dff" stopOpacity={0.14} />
          <Stop offset={1} stopColor="#7c4dff" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={50} cy={50} r={50} fill={`url(#${glow})`} />
    </Svg>
  );
}

const styles = StyleSheet.create({ halo: { position: 'absolute', pointerEvents: 'none' } });
