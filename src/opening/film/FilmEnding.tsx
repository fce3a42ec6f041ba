/*
 * Draws the film's last two scenes, the punch line and the logo with its name and tagline. Nothing
 * here keeps time itself: Timed hands the clock's value to small worklets, which turn it into
 * opacity and transforms using the instants in FILM. Any moment of the film can thus be drawn from
 * the clock alone, also after a pause.
 */
import { StyleSheet, View } from 'react-native';
import { bell, inCubic, mix, outCubic, seg } from '@/ui/easing';
import { BOX, FlyingBars, ImpactBurst, Wordmark } from '../LogoReveal';
import { BOOT, FILM, SPLASH } from '../opening';
import { type Clock, Timed } from '../Timed';
import { ACCENT, FilmText, lineRoom } from './filmWords';

interface SceneProps {
  clock: Clock;
  W: number;
  H: number;
}

/** "Tek uygulama.": the third scene. */
export function PunchLine({ clock, W, H }: SceneProps) {
  // The scale that lineRoom gives for this width is multiplied into the punch below, so that the
  // line's resting size follows the window.
  const { place, scale } = lineRoom(W);
  const punch = (t: number) => {
    'worklet';
    // Progress of the 320 ms landing. Opacity uses three times this value and is full after about
    // 107 ms, while the line is still shrinking from 1.9 to its resting size.
    const raw = seg(t, FILM.s3.punch, 320);
    const leaving = inCubic(seg(t, ...FILM.s3.out));
    // Leaving is multiplied in, so it starts from wherever the landing stands: the line rises by
    // 60, shrinks by 15% and fades out.
    return {
      opacity: Math.min(1, 3 * raw) * (1 - leaving),
      transform: [{ translateY: -60 * leaving }, { scale: scale * mix(1.9, 1, outCubic(raw)) * (1 - 0.15 * leaving) }],
    };
  };
  // The second word has its own View so that its glowing copy covers just that word, letter on
  // letter.
  return (
    <Timed clock={clock} look={punch} style={[styles.line, place, { top: 0.44 * H }]} texture>
      <FilmText style={styles.punch}>Tek </FilmText>
      <View>
        <FilmText style={[styles.punch, { color: ACCENT }]}>uygulama.</FilmText>
        <Timed clock={clock} look={glow} style={StyleSheet.absoluteFill} texture>
          <FilmText style={[styles.punch, styles.glow]}>uygulama.</FilmText>
        </Timed>
      </View>
    </Timed>
  );
}

function glow(t: number) {
  'worklet';
  // Starts 120 ms after the punch, when the line is already fully opaque.
  return { opacity: bell(seg(t, FILM.s3.punch + 120, 700)) };
}

/**
 * The start-up animation's sweep with a start of its own, 200 ms after the letters begin.
 */
const SWEEP = { ...SPLASH.sweep, start: FILM.s4.letters + 200 };

/** The logo flies together over the name and "Kasan cebinde.": the last scene. */
export function LogoScene({ clock, W, H }: SceneProps) {
  const { hit, flight, letters } = FILM.s4;
  // The box's centre lies at the middle of the width and 40% of the height. Burst and bars get the
  // same hit, so the flash falls on the moment of impact. In the wordmark, start follows the
  // spread of BOOT.letters and so replaces any start in it.
  return (
    <View style={[styles.logo, { left: (W - BOX) / 2, top: 0.4 * H - BOX / 2 }]}>
      <ImpactBurst clock={clock} hit={hit} />
      <FlyingBars clock={clock} hit={hit} flight={flight} W={W} H={H} />
      <View style={styles.name}>
        <Wordmark clock={clock} {...BOOT.letters} start={letters} sweep={SWEEP} size={36} />
        <Timed clock={clock} look={rise}>
          <FilmText style={styles.tagline}>Kasan cebinde.</FilmText>
        </Timed>
      </View>
    </View>
  );
}

function rise(t: number) {
  'worklet';
  // Over 300 ms the tagline fades in and climbs the last 8 to its place.
  const p = outCubic(seg(t, FILM.s4.tagline, 300));
  return { opacity: p, transform: [{ translateY: 8 * (1 - p) }] };
}

/**
 * The name is 300 wide and centred on the box, whatever BOX is: left turns negative when the box
 * is narrower than that.
 */
const styles = StyleSheet.create({
  line: { position: 'absolute', flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center' },
  punch: { fontSize: 44, lineHeight: 52 },
  glow: {
    color: '#ffffff',
    textShadowColor: 'rgba(216,180,254,1)',
    textShadowRadius: 18,
    textShadowOffset: { width: 0, height: 0 },
  },
  logo: { position: 'absolute', width: BOX, height: BOX },
  name: { position: 'absolute', top: BOX + 16, left: (BOX - 300) / 2, width: 300 },
  tagline: {
    fontSize: 16,
    lineHeight: 21,
    fontWeight: '700',
    letterSpacing: 0.4,
    textAlign: 'center',
    color: '#c4b5fd',
  },
});
