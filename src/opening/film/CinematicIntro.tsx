/*
 * Plays the intro film, or shows a still poster in its place. Film owns one clock that its picture
 * is drawn from, and runs it while the start-up animation is done and the app is active. Haptics
 * are timers set beside the clock, so both are stopped and started together. Running out and
 * skipping end in the same finish.
 */
import { useEffect, useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { cancelAnimation, useSharedValue } from 'react-native-reanimated';
import { impact } from '@/platform/haptics';
import { useAppActive } from '@/ui/motion';
import { FILM, type PlayMode, useOpening } from '../opening';
import { SkipButton } from '../SkipButton';
import { runClock, useEnding } from '../sequence';
import { FilmPicture } from './FilmPicture';
import { StaticPoster } from './StaticPoster';

interface CinematicIntroProps {
  mode: Exclude<PlayMode, 'skip'>;
  /** Called once, when the film has ended or was skipped. */
  onDone: () => void;
}

/** The film that tells a new user what the app is. */
export const CinematicIntro = ({ mode, onDone }: CinematicIntroProps) =>
  mode === 'static' ? <StaticPoster onDone={onDone} /> : <Film onDone={onDone} />;

/** The instants that can be felt. */
const HITS = [FILM.s1.dusunuyor, FILM.s4.hit];

function Film({ onDone }: { onDone: () => void }) {
  const { width, height } = useWindowDimensions();
  const clock = useSharedValue(0);
  const finish = useEnding(onDone);
  // Number of hits already given. A ref, so that it survives a pause and no hit is repeated
  // afterwards.
  const felt = useRef(0);
  const isSeen = useOpening((opening) => opening.splashDone);
  const isActive = useAppActive();
  const isPlaying = isSeen && isActive;

  useEffect(() => {
    if (!isPlaying) return;
    // Where the film stands, 0 at first and the place of the pause later. Timers are set for what
    // remains: with a pause at 3000, a hit at 4600 is due in 1600.
    const now = clock.get();
    const stop = runClock(clock, FILM.total, finish);
    const haptics = HITS.slice(felt.current).map((hit) =>
      setTimeout(() => {
        felt.current += 1;
        impact('light');
      }, hit - now),
    );
    // Runs on a pause and on unmounting. Timers left alive would give a hit in the background and
    // again after the return.
    return () => {
      haptics.forEach(clearTimeout);
      stop();
    };
  }, [isPlaying]);

  function skip() {
    // The clock is halted first, so the picture stands still while the ending is under way.
    cancelAnimation(clock);
    finish();
  }

  return (
    <FilmPicture clock={clock} W={width} H={height}>
      <SkipButton onPress={skip} />
    </FilmPicture>
  );
}
