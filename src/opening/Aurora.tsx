/*
 * Draws soft coloured circles that drift along sine curves behind other content. Aurora takes a
 * preset and gives each of its circles the same clock, either the caller's or a counter of its
 * own. MovingBlob turns the clock's value into an angle and derives opacity, shift and scale from
 * it, which Timed applies. Place, size and gradient depend on the window and the props and are
 * worked out on render, so time alone never causes one.
 */
import { useEffect, useId } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { type Clock, Timed } from './Timed';

interface Blob {
  color: string;
  /** Centre, in parts of the window's width and height. */
  x: number;
  y: number;
  /** Diameter, in parts of the window's width. */
  size: number;
  strength: number;
  /** How far it drifts, in points, and how often in one period: whole numbers, so that it ends where it began. */
  ax: number;
  ay: number;
  fx: number;
  fy: number;
  /**
   * In radians. It shifts the curves so that the circles do not move in step, and it is the React
   * key as well, so it has to differ within a preset.
   */
  phase: number;
}

const PRESETS: Record<'center' | 'top', readonly Blob[]> = {
  center: [
    { color: '#7c4dff', x: 0.28, y: 0.4, size: 1.3, strength: 1, ax: 46, ay: 54, fx: 1, fy: 1, phase: 0 },
    { color: '#d946ef', x: 0.78, y: 0.6, size: 1.05, strength: 0.85, ax: 52, ay: 40, fx: 1, fy: 2, phase: 1.7 },
    { color: '#4f1dd8', x: 0.5, y: 0.9, size: 1.45, strength: 0.9, ax: 60, ay: 30, fx: 2, fy: 1, phase: 3.1 },
    { color: '#6d7cff', x: 0.86, y: 0.16, size: 0.95, strength: 0.55, ax: 36, ay: 44, fx: 1, fy: 1, phase: 4.4 },
  ],
  top: [
    { color: '#7c4dff', x: 0.12, y: 0.06, size: 1.35, strength: 0.95, ax: 40, ay: 34, fx: 1, fy: 1, phase: 0 },
    { color: '#d946ef', x: 0.96, y: 0.3, size: 1.05, strength: 0.7, ax: 44, ay: 38, fx: 1, fy: 2, phase: 2 },
    { color: '#4f1dd8', x: 0.35, y: 0.66, size: 1.25, strength: 0.55, ax: 54, ay: 30, fx: 2, fy: 1, phase: 3.6 },
    { color: '#6d7cff', x: 0.84, y: 0.98, size: 1, strength: 0.4, ax: 30, ay: 40, fx: 1, fy: 1, phase: 5 },
  ],
};

interface AuroraProps {
  /** Without one, the lights keep a time of their own while `active`. */
  clock?: Clock;
  /**
   * The length of one period. A clock that is passed in has to count in the same unit, because its
   * value is divided by this.
   */
  periodMs?: number;
  active?: boolean;
  focus?: keyof typeof PRESETS;
  intensity?: number;
}

/** Coloured lights that drift slowly. They fill their parent. */
export function Aurora({ clock, periodMs = 20_000, active = true, focus = 'center', intensity = 1 }: AuroraProps) {
  // Hooks have to be called on every render, so the counter exists even beside a given clock. It
  // is then told not to run and stays where it is.
  const own = useOwnTime(periodMs, active && !clock);
  return (
    <View style={styles.sky}>
      {PRESETS[focus].map((blob) => (
        <MovingBlob
          key={blob.phase}
          clock={clock ?? own}
          // The own time counts whole periods.
          period={clock ? periodMs : 1}
          blob={blob}
          intensity={intensity}
        />
      ))}
    </View>
  );
}

/** Counts periods while it runs, and goes on from where it stopped. */
function useOwnTime(periodMs: number, running: boolean): SharedValue<number> {
  const time = useSharedValue(0);
  useEffect(() => {
    if (!running) return;
    const reduceMotion = ReduceMotion.Never;
    // Stopped at 0.4, it runs on to 1.4 and then repeats from 0.4. That jump back is a whole
    // period, and as fx and fy are whole numbers the picture is the same at both ends. Each run
    // covers exactly 1, so the speed stays the same after a pause.
    const period = withTiming(time.get() + 1, { duration: periodMs, easing: Easing.linear, reduceMotion });
    time.set(withRepeat(period, -1, false, undefined, reduceMotion));
    return () => cancelAnimation(time);
  }, [time, periodMs, running]);
  return time;
}

interface MovingBlobProps {
  clock: Clock;
  period: number;
  blob: Blob;
  intensity: number;
}

function MovingBlob({ clock, period, blob, intensity }: MovingBlobProps) {
  const { width, height } = useWindowDimensions();
  // Each circle needs its own gradient id: on the web, ids count for the whole document, and a
  // shared one would give circles the wrong colour.
  const id = useId();
  const { color, size, strength, ax, ay, fx, fy, phase } = blob;
  const look = (t: number) => {
    'worklet';
    // The angle in radians, one full turn for each period. At 5000 of 20000 it is a quarter turn:
    // a circle with phase 0, ax 46 and fx and fy of 1 then stands 46 points to the right and at 0
    // vertically. Opacity stays between 0.56 and 1, scale between 0.92 and 1.08.
    const c = (2 * Math.PI * t) / period;
    return {
      opacity: 0.78 + 0.22 * Math.sin(fx * c + 1.3 * phase),
      transform: [
        { translateX: ax * Math.sin(fx * c + phase) },
        { translateY: ay * Math.cos(fy * c + phase) },
        { scale: 1 + 0.08 * Math.sin(fy * c + 0.7 * phase) },
      ],
    };
  };
  const diameter = Math.round(size * width);
  // From centre to top left corner. In a window 400 wide, size 1.3 makes a diameter of 520, and x
  // 0.28 puts the left edge at 112 - 260 = -148. The circle reaches beyond the window, and `sky`
  // clips it.
  const place = { left: blob.x * width - diameter / 2, top: blob.y * height - diameter / 2 };
  // Scales the gradient's stops: a strength of 0.85 at intensity 1 gives an opacity of 0.51 in the
  // centre and 0.204 at 42% of the radius, and it fades to 0 at the rim, so no edge shows.
  const light = strength * intensity;
  return (
    <Timed clock={clock} look={look} style={[styles.blob, place]} texture>
      <Svg width={diameter} height={diameter} viewBox="0 0 100 100">
        <Defs>
          <RadialGradient id={id} cx="50%" cy="50%" r="50%">
            <Stop offset={0} stopColor={color} stopOpacity={0.6 * light} />
            <Stop offset={0.42} stopColor={color} stopOpacity={0.24 * light} />
            <Stop offset={1} stopColor={color} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Circle cx={50} cy={50} r={50} fill={`url(#${id})`} />
      </Svg>
    </Timed>
  );
}

const styles = StyleSheet.create({
  sky: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  blob: { position: 'absolute' },
});
