import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import type { BadgeRarity } from '@/api/records/people';
import { RARITY_TINT } from '@/ui/badges/badgePalette';
import { useReduceMotion } from '@/ui/reduceMotion';
import { alpha, colors, layout } from '@/ui/theme';

// The frame itself asks whether the user wants less motion.
const reduceMotion = ReduceMotion.Never;
const soft = Easing.inOut(Easing.quad);

const PULSE = { run: 1800, rest: 600 };
const SHEEN = { run: 1100, rest: 2200 };
const TURN_MS = 4200;

interface RarityFrameProps {
  rarity: BadgeRarity;
  /** Diameter of the glyph's circle. */
  size: number;
  animated?: boolean;
  /** Not earned yet: dimmed and still. */
  locked?: boolean;
  /** What the frame lies on. */
  bg?: string;
  /** The glyph, drawn at `size`. */
  children?: ReactNode;
}

/** Tells a badge's rarity at a glance: a glow, a sheen or a turning ring around its glyph. */
export function RarityFrame({
  rarity,
  size,
  animated = true,
  locked = false,
  bg = colors.surface,
  children,
}: RarityFrameProps) {
  const reduced = useReduceMotion();
  const moving = animated && !locked && !reduced;
  const side = size + 2 * Math.round(0.22 * size);
  return (
    <View style={[layout.centred, { width: side, height: side }, locked && styles.locked]}>
      {rarity !== 'common' && !locked && (
        <Glow color={RARITY_TINT[rarity].glow} side={side} pulsing={moving && rarity === 'rare'} />
      )}
      {rarity === 'legendary' && !locked && <Ring side={side} bg={bg} turning={moving} />}
      <View style={[layout.centred, disc(size)]}>{children}</View>
      {rarity === 'epic' && moving && <Sheen size={size} />}
    </View>
  );
}

/** Runs from 0 to 1, rests there and begins anew, for as long as it is wanted; 0 otherwise. */
function useLaps({ run, rest }: { run: number; rest: number }, wanted: boolean) {
  const lap = useSharedValue(0);
  useEffect(() => {
    if (!wanted) return;
    const once = withSequence(
      reduceMotion,
      withTiming(1, { duration: run, easing: soft, reduceMotion }),
      withDelay(rest, withTiming(0, { duration: 0, reduceMotion }), reduceMotion),
    );
    lap.set(withRepeat(once, -1, false, undefined, reduceMotion));
    return () => {
      cancelAnimation(lap);
      lap.set(0);
    };
  }, [wanted]);
  return lap;
}

const disc = (diameter: number) => ({ width: diameter, height: diameter, borderRadius: diameter / 2 });

function Glow({ color, side, pulsing }: { color: string; side: number; pulsing: boolean }) {
  const lap = useLaps(PULSE, pulsing);
  const light = useAnimatedStyle(() => ({
    opacity: pulsing ? interpolate(lap.get(), [0, 0.5, 1], [0.45, 0.9, 0.45]) : 0.7,
  }));
  return <Animated.View style={[styles.behind, disc(0.92 * side), { backgroundColor: color }, light]} />;
}

function Ring({ side, bg, turning }: { side: number; bg: string; turning: boolean }) {
  const turns = useSharedValue(0);
  useEffect(() => {
    if (!turning) return;
    const once = withTiming(turns.get() + 1, { duration: TURN_MS, easing: Easing.linear, reduceMotion });
    turns.set(withRepeat(once, -1, false, undefined, reduceMotion));
    // The ring stops where it stands, and turns on from there.
    return () => cancelAnimation(turns);
  }, [turning]);
  const angle = useAnimatedStyle(() => ({ transform: [{ rotate: `${360 * turns.get()}deg` }] }));
  const [first, second, third] = RARITY_TINT.legendary.ring;
  return (
    <>
      <View style={[styles.behind, layout.centred, styles.clipped, disc(side - 4)]}>
        <Animated.View style={[{ width: 1.5 * side, height: 1.5 * side }, angle]}>
          <LinearGradient
            colors={[first, second, third, first]}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 1 }}
            style={layout.fill}
          />
        </Animated.View>
      </View>
      <View style={[styles.behind, disc(side - 10), { backgroundColor: bg }]} />
    </>
  );
}

const CLEAR = alpha(colors.white, 0);

/** A band of light that crosses the glyph. Only the light is cut to the circle: a level may stand out of it. */
function Sheen({ size }: { size: number }) {
  const lap = useLaps(SHEEN, true);
  const place = useAnimatedStyle(() => ({
    transform: [{ translateX: size * interpolate(lap.get(), [0, 1], [-0.6, 1.2]) }, { rotate: '20deg' }],
  }));
  return (
    <View style={[styles.behind, styles.clipped, disc(size)]}>
      <Animated.View
        style={[{ position: 'absolute', top: -0.25 * size, width: 0.45 * size, height: 1.5 * size }, place]}
      >
        <LinearGradient
          colors={[CLEAR, alpha(colors.white, 0.55), CLEAR]}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={layout.fill}
        />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  locked: { opacity: 0.45 },
  // In the middle though it takes no room. Every touch is the glyph's.
  behind: { position: 'absolute', pointerEvents: 'none' },
  clipped: { overflow: 'hidden' },
});
