/*
 * Plays the logo coming together: the bars fly in with trails, meet in a burst of light and rings,
 * and the letters of the name follow one by one. Every moving piece is a function of the clock's
 * time handed to Timed. Trails keep no history; they ask flightAt for the same path at an earlier
 * time. The instant `hit` is shared by the bars, the thump and the burst, so callers have to pass
 * the same value to FlyingBars and ImpactBurst. Positions are relative to a square of side BOX,
 * which the parent must provide.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useId } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { bell, clamp01, outBack, outCubic, seg, wobble } from '@/ui/easing';
import { BAR_H, BAR_W, BARS, type Bar, BOX, type Flight, flashAmount, flightAt } from './logoMotion';
import { type Clock, Timed } from './Timed';

export { BOX, flashAmount, implodeStyle } from './logoMotion';

/**
 * The letters also serve as React keys in Wordmark, so a name with a repeated letter would need
 * another key.
 */
const NAME = [...'Mirelo'];
const left = { x: 0, y: 0.5 };
const right = { x: 1, y: 0.5 };

const BarPicture = ({ bar }: { bar: Bar }) => (
  <LinearGradient colors={bar.colors} start={left} end={right} style={styles.bar} />
);

/**
 * Draws the bars at their resting places without a box of its own, so the parent must be the
 * positioned BOX square. The tops are the keys and have to differ.
 */
export const StaticBars = () =>
  BARS.map((bar) => (
    <View key={bar.top} style={[styles.place, { left: bar.left, top: bar.top }]}>
      <BarPicture bar={bar} />
    </View>
  ));

interface FlyingBarsProps {
  clock: Clock;
  /** When all three land. */
  hit: number;
  /**
   * Flight times in milliseconds, in the order of BARS and at least as many; a missing one would
   * turn the start into NaN.
   */
  flight: readonly number[];
  /** The window's size. */
  W: number;
  H: number;
}

export function FlyingBars({ clock, hit, flight, W, H }: FlyingBarsProps) {
  // Scales the whole box after the landing, on top of the squash each bar does for itself.
  const thump = (t: number) => {
    'worklet';
    return { transform: [{ scale: 1 + 0.08 * wobble(seg(t, hit, 420), 1.4) }] };
  };
  return (
    <Timed clock={clock} look={thump} style={styles.box}>
      {BARS.map((bar, index) => {
        // Counting back from the hit makes the bars land together whatever their speed: for a hit
        // at 1000, flights of 500 and 600 start at 500 and 400.
        const duration = flight[index]!;
        return (
          <FlyingBar key={bar.top} clock={clock} hit={hit} path={{ bar, start: hit - duration, duration, W, H }} />
        );
      })}
    </Timed>
  );
}

interface FlyingBarProps {
  clock: Clock;
  hit: number;
  path: Flight;
}

/**
 * Copies of the bar, each drawn as it was `lag` milliseconds ago. The older the copy, the fainter
 * it is.
 */
const GHOSTS = [
  { lag: 26, alpha: 0.42 },
  { lag: 54, alpha: 0.26 },
  { lag: 84, alpha: 0.15 },
  { lag: 116, alpha: 0.08 },
] as const;

function FlyingBar({ clock, hit, path }: FlyingBarProps) {
  const { bar } = path;
  const look = (t: number) => {
    'worklet';
    const { x, y, rotate, hasTakenOff } = flightAt(path, t);
    // A positive value narrows the bar and makes it taller, a negative one does the reverse. A
    // squash of 0.1 gives 0.9 across and 1.06 upwards.
    const squash = 0.12 * wobble(seg(t, hit, 320), 1.2);
    return {
      opacity: hasTakenOff ? 1 : 0,
      transform: [
        { translateX: x },
        { translateY: y },
        { rotate },
        { scaleX: 1 - squash },
        { scaleY: 1 + 0.6 * squash },
      ],
    };
  };
  // Later siblings paint over earlier ones, so the streak and the ghosts must come before the bar
  // to stay behind it.
  return (
    <>
      <Streak clock={clock} hit={hit} path={path} />
      {GHOSTS.map((ghost) => (
        <Ghost key={ghost.lag} clock={clock} hit={hit} path={path} {...ghost} />
      ))}
      <Timed clock={clock} look={look} style={[styles.place, { left: bar.left, top: bar.top }]}>
        <BarPicture bar={bar} />
      </Timed>
    </>
  );
}

function Ghost({ clock, hit, path, lag, alpha }: FlyingBarProps & { lag: number; alpha: number }) {
  const look = (t: number) => {
    'worklet';
    // hasTakenOff is also judged at the delayed time, so a ghost appears `lag` milliseconds after
    // its bar instead of waiting visibly at the start.
    const { x, y, rotate, hasTakenOff } = flightAt(path, t - lag);
    // The fade runs from 10 ms before the hit to 80 ms after it. Without it the ghosts would catch
    // up and pile up on the landed bar.
    return {
      opacity: hasTakenOff ? alpha * (1 - seg(t, hit - 10, 90)) : 0,
      transform: [{ translateX: x }, { translateY: y }, { rotate }, { scaleX: 1.06 }],
    };
  };
  return (
    <Timed clock={clock} look={look} style={[styles.place, { left: path.bar.left, top: path.bar.top }]}>
      <BarPicture bar={path.bar} />
    </Timed>
  );
}

/** A streak spans the way of the last moments. */
const STREAK_LAG = 150;
/**
 * The streak is laid out at this fixed width and stretched with scaleX, so its changing length
 * needs no new layout.
 */
const STREAK_UNIT = 100;
const STREAK_H = 0.64 * BAR_H;

function Streak({ clock, hit, path }: FlyingBarProps) {
  const look = (t: number) => {
    'worklet';
    const now = flightAt(path, t);
    // The two ends of the streak are the bar's place now and STREAK_LAG earlier. The view is moved
    // to their midpoint, turned along the line between them and stretched to cover it.
    const before = flightAt(path, t - STREAK_LAG);
    const dx = now.x - before.x;
    const dy = now.y - before.y;
    const length = Math.hypot(dx, dy);
    // Below 4 pixels the bar is hardly moving and its angle means little, so nothing is drawn. A
    // length of 60 gives half strength, and 120 or more gives full strength until the fade around
    // the hit.
    return {
      opacity: now.hasTakenOff && length > 4 ? Math.min(1, length / 120) * (1 - seg(t, hit - 40, 120)) : 0,
      transform: [
        { translateX: (now.x + before.x) / 2 },
        { translateY: (now.y + before.y) / 2 },
        { rotate: `${Math.atan2(dy, dx)}rad` },
        { scaleX: Math.max(0.01, (length + 0.6 * BAR_W) / STREAK_UNIT) },
      ],
    };
  };
  const { left: x, top: y, colors } = path.bar;
  // Centres the streak on the resting bar. Scaling and turning happen around the view's centre, so
  // the offsets from flightAt then fit both.
  const place = { left: x + (BAR_W - STREAK_UNIT) / 2, top: y + (BAR_H - STREAK_H) / 2 };
  return (
    <Timed clock={clock} look={look} style={[styles.streak, place]}>
      <LinearGradient
        colors={['rgba(255,255,255,0)', `${colors[0]}55`, `${colors[1]}dd`]}
        start={left}
        end={right}
        style={styles.pill}
      />
    </Timed>
  );
}

function GlowDot({ size, inner, outer }: { size: number; inner: string; outer: string }) {
  // The gradient is looked up by id, so two dots on one page need different ones to keep their own
  // colours.
  const id = useId();
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset={0} stopColor={inner} stopOpacity={1} />
          <Stop offset={0.25} stopColor={inner} stopOpacity={0.55} />
          <Stop offset={0.6} stopColor={outer} stopOpacity={0.22} />
          <Stop offset={1} stopColor={outer} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={50} cy={50} r={50} fill={`url(#${id})`} />
    </Svg>
  );
}

const FLASH = 340;
const RING = 140;

interface ImpactBurstProps {
  clock: Clock;
  hit: number;
  /** Start and duration of a glow that builds up before the impact. */
  charge?: readonly [number, number];
}

export function ImpactBurst({ clock, hit, charge }: ImpactBurstProps) {
  const flash = (t: number) => {
    'worklet';
    const light = flashAmount(t, hit);
    // The charge climbs to 0.75 and is taken away within 60 ms, from 30 before the hit to 30
    // after. Without a charge it is 0 and only the flash shows.
    const glow = charge ? 0.75 * seg(t, charge[0], charge[1]) * (1 - seg(t, hit - 30, 60)) : 0;
    // The brighter of the two lights sets the size. A full charge ends at 0.35 + 0.25 * 0.75 =
    // 0.54, close to the 0.55 where the flash begins, so the handover hardly jumps.
    const scale = light >= glow ? 0.55 + 0.75 * outCubic(seg(t, hit - 20, 420)) : 0.35 + 0.25 * glow;
    return { opacity: Math.max(light, glow), transform: [{ scale }] };
  };
  return (
    <View style={styles.box}>
      <Timed clock={clock} look={flash} style={centred(FLASH)} texture>
        <GlowDot size={FLASH} inner="#ffffff" outer="#a78bfa" />
      </Timed>
      <Ring clock={clock} start={hit} duration={560} color="#e9d5ff" width={2} fade={[0.9, 1.5]} grow={[0.25, 3.2]} />
      <Ring
        clock={clock}
        start={hit + 80}
        duration={620}
        color="#f0abfc"
        width={1.5}
        fade={[0.6, 1.6]}
        grow={[0.3, 2.5]}
      />
      {SPARKS.map((spark) => (
        <Spark key={spark.angle} clock={clock} hit={hit} spark={spark} />
      ))}
    </View>
  );
}

interface RingProps {
  clock: Clock;
  start: number;
  duration: number;
  color: string;
  width: number;
  /** Opacity at the start, and how quickly it goes. */
  fade: readonly [number, number];
  /** Scale at the start, and how much it gains. */
  grow: readonly [number, number];
}

function Ring({ clock, start, duration, color, width, fade, grow }: RingProps) {
  const look = (t: number) => {
    'worklet';
    const p = seg(t, start, duration);
    // The ring is absent before its start and after its end. With fade [0.9, 1.5] and grow [0.25,
    // 3.2], p = 0.5 gives opacity 0.9 * 0.5 ** 1.5 = 0.32 and scale 0.25 + 3.2 * 0.875 = 3.05.
    return {
      opacity: p > 0 && p < 1 ? fade[0] * (1 - p) ** fade[1] : 0,
      transform: [{ scale: grow[0] + grow[1] * outCubic(p) }],
    };
  };
  return (
    <Timed clock={clock} look={look} style={[centred(RING), styles.ring, { borderColor: color, borderWidth: width }]} />
  );
}

interface SparkLine {
  /** Radians. */
  angle: number;
  /**
   * How far from the centre of the box the spark ends.
   */
  distance: number;
  duration: number;
  color: string;
  length: number;
}

const SPARK_COLORS = ['#ffffff', '#e9d5ff', '#f0abfc', '#c4b5fd'] as const;

/**
 * Remainders scatter the sparks the same way on each run. The jitter is at most 0.4 radians, less
 * than the 0.449 between neighbours, so the angles stay distinct and can serve as keys. For i = 1:
 * angle 0.449 + 2 / 40 = 0.499, distance 121, duration 610, length 11.
 */
const SPARKS: readonly SparkLine[] = Array.from({ length: 14 }, (_, i) => ({
  angle: (2 * Math.PI * i) / 14 + ((53 * i) % 17) / 40,
  distance: 84 + ((37 * i) % 76),
  duration: 520 + (i % 3) * 90,
  color: SPARK_COLORS[i % 4]!,
  length: 8 + (i % 4) * 3,
}));

function Spark({ clock, hit, spark }: { clock: Clock; hit: number; spark: SparkLine }) {
  const { angle, distance, duration, color, length } = spark;
  const look = (t: number) => {
    'worklet';
    const p = seg(t, hit, duration);
    const r = distance * outCubic(p);
    // The moves come before the rotation, so they follow the screen's axes, and the turn then
    // lines the spark up with its own path. It shrinks from twice its length to 0.4 of it.
    return {
      opacity: p > 0 && p < 1 ? (1 - p) ** 1.3 : 0,
      transform: [
        { translateX: r * Math.cos(angle) },
        { translateY: r * Math.sin(angle) },
        { rotate: `${angle}rad` },
        { scaleX: 0.4 + 1.6 * (1 - p) },
      ],
    };
  };
  const place = { left: (BOX - length) / 2, width: length, backgroundColor: color };
  return <Timed clock={clock} look={look} style={[styles.spark, place]} />;
}

interface WordmarkProps {
  clock: Clock;
  /** When the first letter enters, how long each takes, and how much later the next one follows. */
  start: number;
  each: number;
  stagger: number;
  /** The same for the glow that crosses the letters. */
  sweep?: { start: number; each: number; stagger: number };
  size?: number;
  /** The letters only fade in. */
  reduced?: boolean;
}

export function Wordmark({ clock, start, each, stagger, sweep, size = 34, reduced = false }: WordmarkProps) {
  const text = [styles.letter, { fontSize: size, lineHeight: 1.2 * size }];
  return (
    <View style={styles.word} accessible role="img" aria-label="Mirelo">
      {NAME.map((letter, i) => {
        // Letter i waits for i staggers: with a start of 100 and a stagger of 50, the third enters
        // at 200.
        const enters = start + i * stagger;
        const look = (t: number) => {
          'worklet';
          const raw = seg(t, enters, each);
          // Returning before the transform keeps the letters in place for people who want less
          // motion.
          if (reduced) return { opacity: raw };
          // outBack passes 1 before it settles, so a letter rises slightly above its line and
          // returns. Opacity uses raw, which has no overshoot, and is full at about 0.56.
          const p = outBack(raw, 1.6);
          return {
            opacity: clamp01(1.8 * raw),
            transform: [{ translateY: 18 * (1 - p) }, { scale: 0.82 + 0.18 * p }],
          };
        };
        // Lights a second, glowing copy of the letter laid exactly over the first, which is why
        // both share the same text style.
        const glow = (t: number) => {
          'worklet';
          return { opacity: sweep ? bell(seg(t, sweep.start + i * sweep.stagger, sweep.each)) : 0 };
        };
        return (
          <Timed key={letter} clock={clock} look={look}>
            <Text allowFontScaling={false} style={text}>
              {letter}
            </Text>
            {sweep && !reduced ? (
              <Timed clock={clock} look={glow} style={StyleSheet.absoluteFill} texture>
                <Text allowFontScaling={false} style={[text, styles.glow]}>
                  {letter}
                </Text>
              </Timed>
            ) : null}
          </Timed>
        );
      })}
    </View>
  );
}

const centred = (size: number) => {
  // A size larger than BOX gives a negative start, so the piece spills over evenly on both sides:
  // 340 in a box of 200 would start at -70.
  const start = (BOX - size) / 2;
  return { position: 'absolute', left: start, top: start, width: size, height: size } as const;
};

const styles = StyleSheet.create({
  box: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  place: { position: 'absolute' },
  bar: { width: BAR_W, height: BAR_H, borderRadius: BAR_H / 2 },
  streak: { position: 'absolute', width: STREAK_UNIT, height: STREAK_H },
  pill: { flex: 1, borderRadius: STREAK_H / 2 },
  ring: { borderRadius: RING / 2 },
  spark: { position: 'absolute', top: (BOX - 2.5) / 2, height: 2.5, borderRadius: 1.25 },
  word: { flexDirection: 'row', justifyContent: 'center' },
  letter: { fontWeight: '800', letterSpacing: 0.4, color: '#f5f3ff' },
  glow: {
    color: '#ffffff',
    textShadowColor: 'rgba(216,180,254,0.95)',
    textShadowRadius: 14,
    textShadowOffset: { width: 0, height: 0 },
  },
});
