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

// Asked at load, so that the system's answer is there when the first page is drawn.
reduceMotionNow();

/** The components handle reduced motion themselves, so the animation library must not. */
export const PLAYED = ReduceMotion.Never;

interface CycleOptions {
  /** Milliseconds before the first cycle. */
  delay?: number;
  /** False keeps the value at `rest`; so does reduced motion. */
  running?: boolean;
  /** Null: wherever it has stopped. */
  rest?: number | null;
}

/**
 * Runs from 0 to 1 in `period` milliseconds, again and again while the component is mounted. It is linear: the styles
 * that read it add the easing.
 */
export function useCycle(
  period: number,
  { delay = 0, running = true, rest = 0 }: CycleOptions = {},
): SharedValue<number> {
  const held = useReduceMotion() || !running;
  const progress = useSharedValue((held && rest) || 0);
  useEffect(() => {
    if (held) {
      if (rest !== null) progress.set(rest);
      return;
    }
    const once = withTiming(1, { duration: period, easing: Easing.linear, reduceMotion: PLAYED });
    progress.set(0);
    progress.set(withDelay(delay, withRepeat(once, -1, false, undefined, PLAYED), PLAYED));
    return () => cancelAnimation(progress);
  }, [progress, held, period, delay, rest]);
  return progress;
}

/** Slow at both ends. */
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
