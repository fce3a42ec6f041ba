/*
 * Supplies the arcade-style pieces around the boot sequence: a string of bulbs, rising sparks, the
 * loading bar and the ring that closes the scene. Each piece hands Timed a worklet that derives
 * its style from the clock alone, so nothing is stored between frames and any instant can be drawn
 * by itself. Variation between bulbs and sparks comes from hash, not from random numbers, which
 * keeps their places stable across renders. The bar, its head and the ring take their timing from
 * BOOT and bootProgress, so they stay in step with the panel around them.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { clamp01, outBack, outCubic, seg } from '@/ui/easing';
import { layout } from '@/ui/theme';
import { BOOT, bootProgress } from './opening';
import { type Clock, Timed } from './Timed';

/** From 0 to 1, the same for a number at every run. */
function hash(n: number): number {
  const value = Math.sin(127.1 * n + 311.7) * 43758.5453;
  // Subtracting the floor also brings negative values into range: -3.2 gives -3.2 + 4 = 0.8.
  return value - Math.floor(value);
}

const BULBS = 11;

/** Light bulbs on a wire across the top. */
export function Garland({ clock, W }: { clock: Clock; W: number }) {
  return (
    <View style={styles.garland}>
      <Svg width={W} height={90} style={StyleSheet.absoluteFill}>
        <Path d={`M-10 14 Q${W / 2} 66 ${W + 10} 14`} stroke="rgba(120,113,108,0.55)" strokeWidth={1.5} fill="none" />
      </Svg>
      {Array.from({ length: BULBS }, (_, i) => {
        // The middle of each of the 11 equal cells, so the first bulb is at about 0.045 of the
        // width and the last at 0.955, none on an edge.
        const u = (i + 0.5) / BULBS;
        // The half sine follows the sag of the wire, whose middle is at y 40, and odd bulbs hang 4
        // lower. For i = 5, u is 0.5 and y is 18 + 26 + 4 = 48.
        return <Bulb key={u} clock={clock} index={i} x={u * W} y={18 + 26 * Math.sin(Math.PI * u) + (i % 2) * 4} />;
      })}
    </View>
  );
}

function Bulb({ clock, index, x, y }: { clock: Clock; index: number; x: number; y: number }) {
  const seed = hash(index + 3);
  const look = (t: number) => {
    'worklet';
    // The bulbs come on from left to right, 45 ms apart: the first at 120 ms, the last at 120 +
    // 450 = 570 ms.
    const on = outCubic(seg(t, 120 + 45 * index, 220));
    // Swings between 0.56 and 1. The seed changes both the speed and the starting point, so
    // neighbours do not pulse together.
    const flicker = 0.78 + 0.22 * Math.sin(t / (140 + 160 * seed) + 10 * seed);
    return { opacity: on * flicker, transform: [{ scale: 0.8 + 0.2 * on }] };
  };
  return (
    <Timed clock={clock} look={look} style={[styles.glow, { left: x - 14, top: y - 4 }]}>
      <View style={styles.bulb} />
    </Timed>
  );
}

const SPARK_COLORS = ['#c4b5fd', '#f0abfc', '#67e8f9', '#fde68a', '#a78bfa'] as const;
/**
 * Built once when the module loads. The different offsets passed to hash keep position, depth and
 * phase from following one another.
 */
const SPARKS = Array.from({ length: 26 }, (_, i) => {
  /** Near sparks are larger, brighter and quicker. */
  const near = 0.35 + 0.65 * hash(i + 90);
  // x and y are fractions of the window, so the same list fits any size. y runs from 0.35 to 1.1,
  // which lets some sparks start below the bottom edge.
  return {
    x: hash(i),
    y: 0.35 + 0.75 * hash(i + 40),
    near,
    phase: hash(i + 7),
    side: Math.round(2 + 4 * near),
    color: SPARK_COLORS[i % 5]!,
  };
});

/** Small squares that rise and twinkle. */
export function PixelSparks({ clock, W, H }: { clock: Clock; W: number; H: number }) {
  return (
    <View style={styles.sparks}>
      {SPARKS.map((spark) => (
        <Spark key={spark.x} clock={clock} W={W} H={H} spark={spark} />
      ))}
    </View>
  );
}

function Spark({ clock, W, H, spark }: { clock: Clock; W: number; H: number; spark: (typeof SPARKS)[number] }) {
  const { x, y, near, phase, side, color } = spark;
  const look = (t: number) => {
    'worklet';
    const s = t / 1000;
    // Pixels climbed so far, at 71 to 130 per second depending on near. The remainder sends a
    // spark back to its start after 0.9 of the height, and phase spreads those returns. With H
    // 800, near 1 and phase 0.5, three seconds give 390 + 400 = 790, which wraps at 720 to 70.
    const rise = (s * (40 + 90 * near) + phase * H) % (0.9 * H);
    return {
      opacity: clamp01(t / 500) * (0.35 + 0.55 * near) * (0.6 + 0.4 * Math.sin(6 * s + 20 * phase)),
      transform: [{ translateX: 10 * near * Math.sin(1.4 * s + 6 * phase) }, { translateY: -rise }],
    };
  };
  const place = { left: x * W, top: y * H, width: side, height: side, backgroundColor: color };
  return <Timed clock={clock} look={look} style={[styles.placed, place]} />;
}

const BAR_SEGMENTS = 20;
const HEAD = 28;
/** The frame's outline and the space inside it, on each side. */
const EDGE = 6;

/** The loading bar, `width` wide over all. */
export function LoadingBar({ clock, width, height = 26 }: { clock: Clock; width: number; height?: number }) {
  // The frame's height has EDGE added twice and its width has it taken off here, so `width` is the
  // outer measure: 340 leaves 328 to fill.
  const inner = width - 2 * EDGE;
  const popIn = (t: number) => {
    'worklet';
    const q = seg(t, BOOT.panel[0], BOOT.panel[1]);
    return { opacity: clamp01(2 * q), transform: [{ scaleX: 0.6 + 0.4 * outBack(q, 1.3) }] };
  };
  // Only the clipping view grows. The gradient inside keeps the full inner width, so progress
  // uncovers its colours instead of squeezing them.
  const fill = (t: number) => {
    'worklet';
    return { width: inner * bootProgress(t) };
  };
  // A pulsing light centred on the front of the fill. It is hidden at exactly 0 and 1, where
  // nothing is moving.
  const head = (t: number) => {
    'worklet';
    const p = bootProgress(t);
    return {
      opacity: p > 0 && p < 1 ? 0.65 + 0.35 * Math.sin(t / 70) : 0,
      transform: [{ translateX: inner * p - HEAD / 2 }],
    };
  };
  const flash = (t: number) => {
    'worklet';
    const k = seg(t, BOOT.ready, 280);
    // The strip is half as wide as the inside. It travels from -inner to +inner, starting and
    // ending outside the track, whose hidden overflow cuts it off.
    return { opacity: k > 0 && k < 1 ? 1 : 0, transform: [{ translateX: inner * (2 * k - 1) }] };
  };
  return (
    <Timed clock={clock} look={popIn} style={[styles.frame, { width, height: height + 2 * EDGE }]}>
      <View style={[styles.track, { height }]}>
        <Timed clock={clock} look={fill} style={styles.fill}>
          <LinearGradient
            colors={['#7c4dff', '#c026d3', '#22d3ee']}
            start={{ x: 0, y: 0.5 }}
            end={{ x: 1, y: 0.5 }}
            style={{ width: inner, height }}
          />
          <View style={[styles.shine, { height: Math.round(0.32 * height) }]} />
        </Timed>
        {Array.from({ length: BAR_SEGMENTS - 1 }, (_, i) => {
          // Twenty segments need 19 dividers. Taking off 1.5 centres the 3 wide divider on its
          // boundary: with 328 inside, the first is at 16.4 - 1.5 = 14.9.
          const x = ((i + 1) * inner) / BAR_SEGMENTS - 1.5;
          return <View key={x} style={[styles.gap, { left: x }]} />;
        })}
        <Timed clock={clock} look={head} style={[styles.head, { height }]} />
        <Timed clock={clock} look={flash} style={[styles.flash, { width: inner / 2, height }]} />
      </View>
    </Timed>
  );
}

/** A ring that grows until it has swept the whole screen. */
export function ExitRing({ clock, cx, cy, R }: { clock: Clock; cx: number; cy: number; R: number }) {
  const look = (t: number) => {
    'worklet';
    // Starting 60 ms early and lasting 60 ms longer makes the ring end at the same instant as
    // BOOT.exit.
    const p = seg(t, BOOT.exit[0] - 60, BOOT.exit[1] + 60);
    return {
      opacity: p > 0 ? 0.95 * (1 - p * p) + 0.05 : 0,
      transform: [{ scale: 0.02 + 1.02 * outCubic(p) }],
    };
  };
  // The circle is laid out at full size and scaled from 0.02 to 1.04, so R has to reach the
  // farthest corner from the centre for the sweep to cover the screen.
  const place = { left: cx - R, top: cy - R, width: 2 * R, height: 2 * R, borderRadius: R };
  return <Timed clock={clock} look={look} style={[styles.ring, place]} />;
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  garland: { position: 'absolute', top: 0, left: 0, right: 0, height: 90, pointerEvents: 'none' },
  glow: {
    ...layout.centred,
    position: 'absolute',
    width: 28,
    height: 28,
    borderRadius: 14,
    backgroundColor: 'rgba(251,191,36,0.28)',
  },
  bulb: { width: 8, height: 10, borderRadius: 4, backgroundColor: '#fde68a' },
  sparks: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  frame: {
    padding: 3,
    borderWidth: 3,
    borderRadius: 6,
    borderColor: '#ede9fe',
    backgroundColor: '#140d2c',
    boxShadow: '0 0 16px rgba(168,85,247,0.7)',
  },
  track: { overflow: 'hidden', borderRadius: 2, backgroundColor: '#0b0718' },
  fill: { position: 'absolute', left: 0, top: 0, bottom: 0, overflow: 'hidden' },
  shine: { position: 'absolute', left: 0, right: 0, top: 0, backgroundColor: 'rgba(255,255,255,0.32)' },
  gap: { position: 'absolute', top: 0, bottom: 0, width: 3, backgroundColor: '#0b0718' },
  head: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: HEAD,
    borderRadius: 2,
    backgroundColor: 'rgba(255,255,255,0.75)',
  },
  flash: { position: 'absolute', left: 0, top: 0, backgroundColor: 'rgba(255,255,255,0.85)' },
  ring: {
    position: 'absolute',
    borderWidth: 3,
    borderColor: '#f5f3ff',
    backgroundColor: 'rgba(237,233,254,0.55)',
    pointerEvents: 'none',
  },
});
