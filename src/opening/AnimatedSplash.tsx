/*
 * Covers the app with the start-up animation and reports when it is over. AnimatedSplash first
 * settles on a mode: "skip" reports the end straight away, the others mount Splash, which shows a
 * plain cover until the app is idle and then mounts Playing. There runClock drives the shared
 * clock that SplashPicture draws from, and calls `finish` at the end.
 */
import { startTransition, useEffect, useState } from 'react';
import { AppState, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useReducedMotion, useSharedValue } from 'react-native-reanimated';
import { impact, notice } from '@/platform/haptics';
import { whenIdle } from '@/platform/whenIdle';
import { BOOT, BOOT_TIPS, markSplashDone, SPLASH, splashMode } from './opening';
import { SPLASH_GROUND, SplashPicture } from './SplashPicture';
import { runClock, useEnding } from './sequence';

/** It covers the app once in the life of the process. */
let played = false;

/** The start-up animation. Touches and screen readers reach the screen beneath it. */
export function AnimatedSplash({ onFinish }: { onFinish: () => void }) {
  const reduced = useReducedMotion();
  // Settled once, on the first render. The effect below sets `played`, so asking again on a later
  // render could give another answer in the middle of the animation.
  const [mode] = useState(() => splashMode({ played, appState: AppState.currentState, reduced }));
  useEffect(() => {
    played = true;
    // With "skip" no clock will run, so the end has to be reported from here.
    if (mode !== 'skip') return;
    markSplashDone();
    onFinish();
  }, []);
  return mode === 'skip' ? null : <Splash reduced={mode === 'static'} onFinish={onFinish} />;
}

interface SplashProps {
  reduced: boolean;
  onFinish: () => void;
}

/** Its hundred moving parts are drawn once the screen beneath stands. Until then a plain cover hides that. */
export function Splash(props: SplashProps) {
  const [drawn, setDrawn] = useState(false);
  useEffect(() => whenIdle(() => startTransition(() => setDrawn(true))), []);
  return (
    <View style={[styles.cover, !drawn && styles.plain]} aria-hidden>
      {drawn ? <Playing {...props} /> : null}
    </View>
  );
}

function Playing({ reduced, onFinish }: SplashProps) {
  const { width, height } = useWindowDimensions();
  const clock = useSharedValue(0);
  const end = useEnding(onFinish);
  // Kept in state so that a new render, such as after a change of window size, does not draw
  // another tip.
  const [tip] = useState(() => BOOT_TIPS[Math.floor(Math.random() * BOOT_TIPS.length)]!);

  function finish() {
    markSplashDone();
    end();
  }

  // Runs once for each mount. The vibrations have timers of their own beside the clock, and the
  // still version has none. The cleanup clears them with the clock, so that nothing vibrates after
  // the splash is gone.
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

  return <SplashPicture clock={clock} reduced={reduced} tip={tip} W={width} H={height} />;
}

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  plain: { backgroundColor: SPLASH_GROUND },
});
