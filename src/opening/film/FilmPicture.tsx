/*
 * Draws the whole intro film as a function of one clock. Each `look` turns an instant in
 * milliseconds into a style, and the same clock goes to every scene, so they stay in step without
 * telling each other anything. The scenes are stacked in paint order, with the flash above them
 * all. Screen readers get one image with a summary, while `children` lie outside that image and
 * keep their own touches and labels.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { bell, inCubic, mix, outCubic, seg } from '@/ui/easing';
import { Aurora } from '../Aurora';
import { flashAmount } from '../logoMotion';
import { FILM } from '../opening';
import { type Clock, Timed } from '../Timed';
import { LogoScene, PunchLine } from './FilmEnding';
import { FILM_SUMMARY } from './filmWords';
import { ThinkingTill } from './ThinkingTill';
import { WordsAndCards } from './WordsAndCards';

interface FilmPictureProps {
  clock: Clock;
  /** The window's size. */
  W: number;
  H: number;
  /** What lies over the film and fades out with it. */
  children?: ReactNode;
}

/** The intro film as it is at the clock's instant. */
export function FilmPicture({ clock, W, H, children }: FilmPictureProps) {
  const scene = { clock, W, H };
  return (
    <Timed clock={clock} look={fadeOut} style={styles.screen}>
      <View accessible role="img" aria-label={FILM_SUMMARY} style={styles.picture}>
        <View aria-hidden style={StyleSheet.absoluteFill}>
          <Timed clock={clock} look={glowUp} style={StyleSheet.absoluteFill}>
            <Aurora clock={clock} periodMs={9000} intensity={0.9} />
          </Timed>
          <LightSweep {...scene} />
          <ThinkingTill {...scene} />
          <WordsAndCards {...scene} />
          <PunchLine {...scene} />
          <LogoScene {...scene} />
          <Timed clock={clock} look={lightUp} style={styles.flash} />
        </View>
      </View>
      {children}
    </Timed>
  );
}

function fadeOut(t: number) {
  'worklet';
  // Opaque until 5220, then down to 0 at 5520, which is also `FILM.total`.
  return { opacity: 1 - seg(t, ...FILM.exit) };
}

function glowUp(t: number) {
  'worklet';
  // Starts at a quarter of its light rather than from black, and is full after 700 ms.
  return { opacity: 0.25 + 0.75 * outCubic(seg(t, 0, 700)) };
}

function lightUp(t: number) {
  'worklet';
  // The two impacts are at 750 and 4660. Each flash is over 370 ms after its impact, so they don't
  // overlap, and the larger one is the one that burns. At its peak the layer is 7% opaque.
  return { opacity: 0.07 * Math.max(flashAmount(t, FILM.s1.dusunuyor + 30), flashAmount(t, FILM.s4.hit)) };
}

/** A line of light that crosses the screen. */
function LightSweep({ clock, W, H }: { clock: Clock; W: number; H: number }) {
  const cross = (t: number) => {
    'worklet';
    // Runs from 120 to 760. The mixed easing is quick at both ends and slower between: at p = 0.5
    // it gives 0.575, so the line is 0.15 W right of its place.
    const p = seg(t, ...FILM.sweep);
    return { opacity: bell(p), transform: [{ translateX: mix(-W, W, 0.4 * inCubic(p) + 0.6 * outCubic(p)) }] };
  };
  return (
    <Timed clock={clock} look={cross} style={[styles.sweep, { top: 0.43 * H, left: -0.05 * W, width: 1.1 * W }]}>
      <LinearGradient
        colors={['rgba(233,213,255,0)', 'rgba(233,213,255,0.95)', 'rgba(217,70,239,0)']}
        start={{ x: 0, y: 0.5 }}
        end={{ x: 1, y: 0.5 }}
        style={styles.light}
      />
    </Timed>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: '#07070a' },
  picture: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  sweep: { position: 'absolute', height: 2 },
  light: { flex: 1, borderRadius: 1 },
  flash: { ...StyleSheet.absoluteFill, backgroundColor: '#f5f3ff' },
});
