/*
 * Draws the live reward bursts from the store and removes them when they have run out. A burst
 * view makes its particles once and runs one clock that counts milliseconds; the particles, the
 * flash and the title card derive their styles from that clock in worklets, without React renders.
 * When the clock reaches its end, the UI thread asks the RN thread to dismiss the burst by id.
 * With reduced motion a short flash takes the place of the particles.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { preloadSfx } from '../chatSounds';
import { bell, clamp01, outBack, seg } from '../easing';
import { PixelPicture } from '../pixel/PixelPicture';
import { type PixelRect, pat, pathsFromRects } from '../pixel/pixelArt';
import { PixelText } from '../pixel/pixelFont';
import { reduceMotionNow } from '../reduceMotion';
import { layout } from '../theme';
import { type BurstKind, burstDuration, FLASH_MS, makeParticles, type Particle, particleAt } from './burst';
import { type Burst, dismissBurst, useBursts } from './rewardBursts';

/** A burst with a title lasts at least this long. */
const TITLE_MS = 1900;
/**
 * The title leaves during the last 320 ms of its 1900, so from 1580 ms on.
 */
const TITLE_OUT_MS = 320;
const FLASH_RADIUS: Record<BurstKind, number> = { confetti: 140, sparkle: 60, hearts: 28 };
const GOLD = '#fde68a';

/** The reward bursts, over the whole app. */
export function RewardBurst() {
  const list = useBursts((state) => state.list);
  useEffect(() => {
    preloadSfx(['reward']);
    // Read the reduce-motion setting early: the system answers with a delay.
    reduceMotionNow();
  }, []);
  if (!list.length) return null;
  return (
    <View style={styles.layer}>
      {list.map((burst) => (
        <BurstView key={burst.id} burst={burst} />
      ))}
    </View>
  );
}

/**
 * Keyed by burst id in the list, so dismissing one burst leaves the clocks of the others running.
 */
function BurstView({ burst }: { burst: Burst }) {
  const { id, kind, x, y, reduced, title, subtitle, tint } = burst;
  // State keeps the particles from being made again on a later render. A reduced burst has none,
  // so its length rests on the flash and the title.
  const [particles] = useState(() => (reduced ? [] : makeParticles(kind, burst.count, burst.seed)));
  const clock = useSharedValue(0);

  useEffect(() => {
    // Five hearts end after 1139 ms at the latest, so a title stretches that burst to 1900 ms. A
    // reduced burst lasts 320 ms without a title.
    const duration = Math.max(reduced ? FLASH_MS : burstDuration(particles), title ? TITLE_MS : 0);
    // Going linearly from 0 to duration in duration milliseconds makes the value equal to the time
    // elapsed.
    clock.set(
      // The clock also runs with reduced motion, because it times the flash and the title card.
      withTiming(duration, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never }, (finished) => {
        'worklet';
        // A clock cancelled by unmounting reports false here and dismisses nothing. The callback
        // runs on the UI thread, so the store has to be reached through the RN thread.
        if (finished) scheduleOnRN(dismissBurst, id);
      }),
    );
    return () => cancelAnimation(clock);
  }, []);

  return (
    <>
      {reduced && <Flash clock={clock} x={x} y={y} radius={FLASH_RADIUS[kind]} color={tint || GOLD} />}
      {title ? <Title clock={clock} title={title} subtitle={subtitle} tint={tint} reduced={reduced} /> : null}
      {particles.map((particle, i) => (
        <Bit key={i} clock={clock} particle={particle} x={x} y={y} />
      ))}
    </>
  );
}

type Clock = SharedValue<number>;

function Bit({ clock, particle, x, y }: { clock: Clock; particle: Particle; x: number; y: number }) {
  const { size, color, shape } = particle;
  const moved = useAnimatedStyle(() => {
    const frame = particleAt(particle, clock.get());
    return { opacity: frame.o, transform: [{ translateX: frame.x }, { translateY: frame.y }, { scale: frame.s }] };
  });
  // Centres the bit on the burst's origin. This layout stays put; movement is left to the
  // transform.
  const place = { left: x - size / 2, top: y - size / 2, width: size, height: size };
  return (
    <Animated.View style={[styles.bit, place, shape === 'square' && { backgroundColor: color }, moved]}>
      {shape === 'heart' && <PixelHeart size={size} color={color} />}
      {shape === 'spark' && <PixelSpark size={size} color={color} />}
    </Animated.View>
  );
}

function shapePath(grid: number, rows: readonly string[]): string {
  const rects: PixelRect[] = [];
  pat(rects, 0, 0, rows);
  return pathsFromRects(rects, grid)[0]!.d;
}

/**
 * The empty first row moves the heart down by one cell; '...#' marks the fourth of seven columns,
 * its middle.
 */
const HEART = shapePath(7, ['', '.##.##', '#######', '#######', '.#####', '..###', '...#']);
const SPARK = shapePath(5, ['..#', '..#', '#####', '..#', '..#']);

function PixelHeart({ size, color }: { size: number; color: string }) {
  return <PixelPicture paths={[{ fill: color, d: HEART }]} grid={7} size={size} />;
}

function PixelSpark({ size, color }: { size: number; color: string }) {
  return <PixelPicture paths={[{ fill: color, d: SPARK }]} grid={5} size={size} />;
}

interface FlashProps {
  clock: Clock;
  x: number;
  y: number;
  radius: number;
  color: string;
}

function Flash({ clock, x, y, radius, color }: FlashProps) {
  // The clamp holds the input at 1 once 320 ms have passed, as the clock runs on to 1900 when
  // there is a title.
  const lit = useAnimatedStyle(() => ({ opacity: 0.45 * bell(clamp01(clock.get() / FLASH_MS)) }));
  const disc = {
    left: x - radius,
    top: y - radius,
    width: 2 * radius,
    height: 2 * radius,
    borderRadius: radius,
    backgroundColor: color,
  };
  return <Animated.View style={[styles.bit, disc, lit]} />;
}

type TitleProps = { clock: Clock } & Pick<Burst, 'title' | 'subtitle' | 'tint' | 'reduced'>;

function Title({ clock, title = '', subtitle, tint, reduced }: TitleProps) {
  const dim = useAnimatedStyle(() => ({
    opacity: 0.55 * seg(clock.get(), 0, 220) * (1 - seg(clock.get(), TITLE_MS - TITLE_OUT_MS, TITLE_OUT_MS)),
  }));
  // With reduced motion the card only fades, in 160 ms rather than 300, without rising or growing.
  const card = useAnimatedStyle(() => {
    const shown = seg(clock.get(), 0, reduced ? 160 : 300);
    const gone = seg(clock.get(), TITLE_MS - TITLE_OUT_MS, TITLE_OUT_MS);
    return {
      opacity: shown * (1 - gone),
      transform: [{ translateY: reduced ? 0 : -14 * gone }, { scale: reduced ? 1 : 0.6 + 0.4 * outBack(shown, 2.2) }],
    };
  });
  // Grouped as one accessible element, so a screen reader gets title and subtitle as a single
  // announcement.
  return (
    <View
      style={styles.centre}
      accessible
      accessibilityLiveRegion="polite"
      aria-label={subtitle ? `${title} ${subtitle}` : title}
    >
      <Animated.View style={[styles.dim, dim]} />
      <Animated.View style={[styles.card, card]}>
        <PixelText text={title} px={4} color={tint || GOLD} shadow="rgba(76,29,149,0.95)" />
        {subtitle ? (
          <Text style={styles.subtitle} numberOfLines={2}>
            {subtitle}
          </Text>
        ) : null}
      </Animated.View>
    </View>
  );
}

/**
 * pointerEvents 'none' on the layer lets touches reach the app beneath the bursts.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  bit: { position: 'absolute' },
  centre: { ...StyleSheet.absoluteFill, ...layout.centred },
  dim: { ...StyleSheet.absoluteFill, backgroundColor: '#05030c' },
  card: {
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    paddingTop: 18,
    paddingBottom: 20,
    borderRadius: 12,
    backgroundColor: '#140d2c',
    borderWidth: 2,
    borderColor: '#7c4dff',
    borderBottomWidth: 5,
    borderBottomColor: '#4c1d95',
    boxShadow: '0 0 18px rgba(168,85,247,0.7)',
    elevation: 12,
  },
  subtitle: { color: '#ffffff', fontSize: 16, fontWeight: '800', textAlign: 'center', maxWidth: 260 },
});
