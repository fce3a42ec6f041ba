import { useEffect, useRef, useState } from 'react';
import { AppState, StyleSheet, useWindowDimensions, View } from 'react-native';
import {
  cancelAnimation,
  Easing,
  ReduceMotion,
  useReducedMotion,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { impact, notice } from '@/platform/haptics';
import { withNextFrame } from './nextFrame';
import { BOOT, BOOT_TIPS, markSplashDone, SPLASH, splashMode } from './opening';
import { SplashPicture } from './SplashPicture';

/** How much later than planned the animation ends by itself when its clock stalls. */
const STALLED_MS = 900;

/** It covers the app once in the life of the process. */
let played = false;

/** The start-up animation. Touches and screen readers reach the screen beneath it. */
export function AnimatedSplash({ onFinish }: { onFinish: () => void }) {
  const reduced = useReducedMotion();
  const [mode] = useState(() => splashMode({ played, appState: AppState.currentState, reduced }));
  useEffect(() => {
    played = true;
    if (mode !== 'skip') return;
    markSplashDone();
    onFinish();
  }, []);
  return mode === 'skip' ? null : <Splash reduced={mode === 'static'} onFinish={onFinish} />;
}

export function Splash({ reduced, onFinish }: { reduced: boolean; onFinish: () => void }) {
  const { width, height } = useWindowDimensions();
  const clock = useSharedValue(0);
  const finished = useRef(false);
  const [tip] = useState(() => BOOT_TIPS[Math.floor(Math.random() * BOOT_TIPS.length)]!);

  function finish() {
    if (finished.current) return;
    finished.current = true;
    markSplashDone();
    withNextFrame(onFinish);
  }

  useEffect(() => {
    const { total } = reduced ? BOOT.reduced : BOOT;
    const timing = { duration: total, easing: Easing.linear, reduceMotion: ReduceMotion.Never };
    clock.set(
      withTiming(total, timing, (isComplete) => {
        if (isComplete) scheduleOnRN(finish);
      }),
    );
    const timers = [
      setTimeout(() => {
        cancelAnimation(clock);
        finish();
      }, total + STALLED_MS),
    ];
    if (!reduced) {
      timers.push(
        setTimeout(() => impact('light'), SPLASH.hit),
        setTimeout(() => notice('success'), BOOT.ready),
      );
    }
    return () => {
      timers.forEach(clearTimeout);
      cancelAnimation(clock);
    };
  }, []);

  return (
    <View style={styles.cover} aria-hidden>
      <SplashPicture clock={clock} reduced={reduced} tip={tip} W={width} H={height} />
    </View>
  );
}

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
