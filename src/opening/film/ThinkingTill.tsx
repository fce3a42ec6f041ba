/*
 * Plays the first scene: two words drop in, a third slams down with a ring and stars, and then
 * everything grows and fades at once. The parts move by themselves inside a parent whose `look`
 * handles the exit, so none of them needs to know when the scene ends. The ring and stars come
 * before the words in the tree and are therefore painted behind them.
 */
import { StyleSheet, View } from 'react-native';
import { inCubic, mix, outBack, outCubic, seg } from '@/ui/easing';
import { FILM } from '../opening';
import { type Clock, Timed } from '../Timed';
import { ACCENT, FilmText, lineRoom } from './filmWords';

const { kasan, artik, dusunuyor, out } = FILM.s1;

/**
 * Computed once from the index, without randomness, so the stars stand in the same places in each
 * showing. `x` is also the React key and has to differ from star to star.
 */
const STARS = Array.from({ length: 18 }, (_, i) => {
  // Even steps round the circle, each turned further by 0 to 1 radian so that the ring looks
  // irregular. For i = 1 that is 0.349 + 0.7 = 1.049.
  const angle = (2 * Math.PI * i) / 18 + ((29 * i) % 11) / 10;
  // From 118 to 201. For i = 1 it is 165, which with the angle above gives x ≈ 82 and y ≈ 117.
  const distance = 118 + ((47 * i) % 84);
  return {
    x: distance * Math.cos(angle),
    y: 0.82 * distance * Math.sin(angle),
    size: 2 + (i % 3),
    light: 0.5 + 0.2 * (i % 3),
    start: dusunuyor + 60 + 40 * (i % 6),
  };
});

/** "Kasan artık düşünüyor.": the first scene. It ends as if the camera flew through the words. */
export function ThinkingTill({ clock, W, H }: { clock: Clock; W: number; H: number }) {
  const { place, scale } = lineRoom(W);
  const flyThrough = (t: number) => {
    'worklet';
    // Halfway out, at 1610, q is 0.125: the scene is still 87.5% opaque and 1.3 times its size. It
    // ends at 3.4 times. The factor `scale` stays in the product because a window narrower than
    // 360 needs it at rest too.
    const q = inCubic(seg(t, ...out));
    return { opacity: t < kasan - 10 ? 0 : 1 - q, transform: [{ scale: scale * (1 + 2.4 * q) }] };
  };
  return (
    <Timed clock={clock} look={flyThrough} style={[styles.scene, place, { top: 0.42 * H }]}>
      <View style={styles.origin}>
        <Timed clock={clock} look={shock} style={styles.ring} />
        {STARS.map((star) => (
          <Star key={star.x} clock={clock} star={star} />
        ))}
      </View>
      <View style={styles.line}>
        <DropWord clock={clock} start={kasan} word="Kasan" />
        <DropWord clock={clock} start={artik} word=" artık" />
      </View>
      <Timed clock={clock} look={slam} texture>
        <FilmText style={styles.hero}>düşünüyor.</FilmText>
      </Timed>
    </Timed>
  );
}

function slam(t: number) {
  'worklet';
  // Lands in 300 ms and is opaque after the first 100. The sine adds a small swell midway and is 0
  // at both ends, so the word rests at exactly 1.
  const raw = seg(t, dusunuyor, 300);
  return {
    opacity: Math.min(1, 3 * raw),
    transform: [{ scale: mix(2.5, 1, outCubic(raw)) + 0.05 * Math.sin(Math.PI * raw) }],
  };
}

function shock(t: number) {
  'worklet';
  // The ring spreads from 96 to 672 across. Without the test for p > 0 it would stand there at 0.7
  // before the impact.
  const p = seg(t, dusunuyor + 40, 760);
  return { opacity: p > 0 && p < 1 ? 0.7 * (1 - p) : 0, transform: [{ scale: 0.4 + 2.4 * outCubic(p) }] };
}

function DropWord({ clock, start, word }: { clock: Clock; start: number; word: string }) {
  const drop = (t: number) => {
    'worklet';
    const raw = seg(t, start, 340);
    // Goes a little past 1 before it settles, so the word dips below its line and shrinks slightly
    // under full size.
    const p = outBack(raw, 1.7);
    return { opacity: Math.min(1, 2.4 * raw), transform: [{ translateY: -48 * (1 - p) }, { scale: 1.3 - 0.3 * p }] };
  };
  return (
    <Timed clock={clock} look={drop}>
      <FilmText style={styles.word}>{word}</FilmText>
    </Timed>
  );
}

function Star({ clock, star }: { clock: Clock; star: (typeof STARS)[number] }) {
  const { x, y, size, light, start } = star;
  const drift = (t: number) => {
    'worklet';
    const p = seg(t, start, 420);
    // All stars drift outwards from the impact on, whatever their own start: one at x = 100 ends
    // at 118.
    const away = 1 + 0.18 * seg(t, dusunuyor, 1000);
    return {
      opacity: p * light,
      transform: [{ translateX: x * away }, { translateY: y * away }, { scale: 0.4 + 0.6 * p }],
    };
  };
  // Half the size is taken off so that the star's centre, not its corner, lies on the origin.
  const place = { left: -size / 2, top: -size / 2, width: size, height: size };
  return <Timed clock={clock} look={drift} style={[styles.star, place]} />;
}

/**
 * Halved in the styles to centre the ring on the zero-sized origin. It has to stand above them, as
 * they read it while the module loads.
 */
const RING = 240;

const styles = StyleSheet.create({
  scene: { position: 'absolute', alignItems: 'center' },
  origin: { position: 'absolute', top: 44, left: '50%', width: 0, height: 0 },
  ring: {
    position: 'absolute',
    left: -RING / 2,
    top: -RING / 2,
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: 1.5,
    borderColor: 'rgba(216,180,254,0.9)',
  },
  star: { position: 'absolute', borderRadius: 2, backgroundColor: '#e9d5ff' },
  line: { flexDirection: 'row', alignItems: 'flex-end' },
  word: { fontSize: 40, lineHeight: 48, letterSpacing: -0.6 },
  hero: {
    fontSize: 54,
    lineHeight: 62,
    color: ACCENT,
    textShadowColor: 'rgba(192,132,252,0.75)',
    textShadowRadius: 22,
    textShadowOffset: { width: 0, height: 0 },
  },
});
