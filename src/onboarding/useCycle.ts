import { useEffect } from 'react';
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { reduceMotionNow, useReduceMotion } from '@/ui/reduceMotion';

// The system answers a moment later; asked at load, its answer is there when the first page is drawn.
reduceMotionNow();

/** The components decide themselves how they stand still, so the runtime must not cut them short. */
export const PLAYED = ReduceMotion.Never;

interface CycleOptions {
  /** Milliseconds before the first cycle. */
  delay?: number;
  /** False holds the value at `rest`, as the system's wish for less motion does. */
  running?: boolean;
  rest?: number;
}

/**
 * The progress, from 0 to 1, through a cycle of `period` milliseconds that repeats for as long as the
 * component is there. It advances evenly: the styles that read it give each motion its shape.
 */
export function useCycle(
  period: number,
  { delay = 0, running = true, rest = 0 }: CycleOptions = {},
): SharedValue<number> {
  const held = useReduceMotion() || !running;
  const progress = useSharedValue(held ? rest : 0);
  useEffect(() => {
    if (held) {
      progress.set(rest);
      return;
    }
    const once = withTiming(1, { duration: period, easing: Easing.linear, reduceMotion: PLAYED });
    progress.set(0);
    progress.set(withDelay(delay, withRepeat(once, -1, false, undefined, PLAYED), PLAYED));
    return () => cancelAnimation(progress);
  }, [progress, held, period, delay, rest]);
  return progress;
}

/** The symmetric curve of everything that floats. */
export const easeInOut = Easing.bezierFn(0.42, 0, 0.58, 1);

export function inOutQuad(p: number): number {
  'worklet';
  return p < 0.5 ? 2 * p * p : 1 - 2 * (1 - p) * (1 - p);
}

/** From 0 to 1 and back within one cycle, at an even pace. */
export function triangle(progress: number): number {
  'worklet';
  return progress < 0.5 ? 2 * progress : 2 - 2 * progress;
}

/** As `triangle`, slowing down at both ends. */
export function thereAndBack(progress: number): number {
  'worklet';
  return easeInOut(triangle(progress));
}
