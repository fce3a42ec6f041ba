import { useEffect, useState } from 'react';
import { AppState, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useReducedMotion, useSharedValue } from 'react-native-reanimated';
import { impact, notice } from '@/platform/haptics';
import { BOOT, BOOT_TIPS, markSplashDone, SPLASH, splashMode } from './opening';
import { SplashPicture } from './SplashPicture';
import { runClock, useEnding } from './sequence';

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
  const end = useEnding(onFinish);
  const [tip] = useState(() => BOOT_TIPS[Math.floor(Math.random() * BOOT_TIPS.length)]!);

  function finish() {
    markSplashDone();
    end();
  }

  useEffect(() => {
    const stop = runClock(clock, (reduced ? BOOT.reduced : BOOT).total, finish);
    const haptics = reduced
      ? []
      : [setTimeout(() => impact('light'), SPLASH.hit), setTimeout(() => notice('success'), BOOT.ready)];
    return () => {
      haptics.forEach(clearTimeout);
      stop();
    };
  }, []);

  return (
    <View style={styles.cover} aria-hidden>
      <SplashPicture clock={clock} reduced={reduced} tip={tip} W={width} H={height} />
    </View>
  );
}

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
