import { useRef } from 'react';
import { cancelAnimation, Easing, ReduceMotion, type SharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { withNextFrame } from './nextFrame';

/** How much later than planned a sequence ends by itself when its clock stalls. */
const STALLED_MS = 900;

/** Runs the clock from where it stands to `total` and then calls `onEnd`. Returns the function that stops it there. */
export function runClock(clock: SharedValue<number>, total: number, onEnd: () => void): () => void {
  const duration = total - clock.get();
  const timing = { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never };
  clock.set(
    withTiming(total, timing, (isComplete) => {
      if (isComplete) scheduleOnRN(onEnd);
    }),
  );
  const stalled = setTimeout(() => {
    cancelAnimation(clock);
    onEnd();
  }, duration + STALLED_MS);
  return () => {
    clearTimeout(stalled);
    cancelAnimation(clock);
  };
}

/** Calls `onEnd` with the next frame or shortly after, and only once, however often the sequence ends. */
export function useEnding(onEnd: () => void): () => void {
  const hasEnded = useRef(false);
  return () => {
    if (hasEnded.current) return;
    hasEnded.current = true;
    withNextFrame(onEnd);
  };
}
