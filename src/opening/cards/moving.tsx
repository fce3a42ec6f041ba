// What moves on the cards. Everything is drawn from the pager's place and one loop, so nothing runs on the script thread.
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, Text, type ViewStyle } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { seg } from '@/ui/easing';
import { alpha, colors, gradients, radius, type } from '@/ui/theme';

const TURN = 2 * Math.PI;
/** How far a piece sinks while its page leaves. */
const SINK = 18;
/** A title is large already; larger still, it would push the text out of sight. */
const TITLE_LETTERS = 1.3;
const DOT = 8;
const WIDE_DOT = 26;

/** What a page's pieces are drawn from. */
export interface OnPage {
  /** How far the pager has been scrolled, in pages. */
  x: SharedValue<number>;
  /** Width of a page. */
  W: number;
  /** Part of the loop in which they float, from 0 to 1. */
  t: SharedValue<number>;
  reduced: boolean;
  /** The page they belong to. */
  index: number;
}

interface LayerProps extends OnPage {
  /** How much it trails its page. */
  speed: number;
  /** How far it floats up and down. */
  float?: number;
  /** Radians by which its floating is ahead. */
  phase?: number;
  place: ViewStyle;
  children: ReactNode;
}

/** One floating piece of a card's picture. */
export function Layer({ x, W, t, reduced, index, speed, float = 0, phase = 0, place, children }: LayerProps) {
  const move = useAnimatedStyle(() => {
    const d = x.get() - index;
    const a = Math.min(1, Math.abs(d));
    if (reduced) return { opacity: 1 - seg(a, 0, 0.8), transform: [] };
    return {
      opacity: 1 - seg(a, 0, 0.6),
      transform: [
        { translateX: d * W * speed },
        { translateY: Math.sin(TURN * t.get() + phase) * float * (1 - a) + a * SINK * speed },
        { scale: 1 - a * (0.08 + 0.16 * speed) },
      ],
    };
  });
  return (
    // Fades as one picture; else what lies beneath its parts would shine through them.
    <Animated.View needsOffscreenAlphaCompositing style={[styles.layer, place, move]}>
      {children}
    </Animated.View>
  );
}

/** What a card says, below its picture. */
export function PageText({ x, W, reduced, index, title, text }: OnPage & { title: string; text: string }) {
  const move = useAnimatedStyle(() => {
    const d = x.get() - index;
    return {
      opacity: 1 - seg(Math.abs(d), 0, 0.45),
      transform: [{ translateX: reduced ? 0 : d * W * 0.25 }],
    };
  });
  return (
    <Animated.View style={[styles.texts, move]}>
      <Text role="heading" textBreakStrategy="balanced" maxFontSizeMultiplier={TITLE_LETTERS} style={styles.title}>
        {title}
      </Text>
      <Text textBreakStrategy="balanced" style={styles.text}>
        {text}
      </Text>
    </Animated.View>
  );
}

/** One page dot. The page in view has a wide, coloured one. */
export function Dot({ x, index }: Pick<OnPage, 'x' | 'index'>) {
  const width = useAnimatedStyle(() => {
    const a = Math.min(1, Math.abs(x.get() - index));
    return { width: WIDE_DOT - a * (WIDE_DOT - DOT) };
  });
  const fill = useAnimatedStyle(() => ({ opacity: 1 - Math.min(1, Math.abs(x.get() - index)) }));
  return (
    <Animated.View style={[styles.dot, width]}>
      <Animated.View style={[StyleSheet.absoluteFill, fill]}>
        <LinearGradient
          colors={gradients.brand}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
    </Animated.View>
  );
}

/** A pulsing dot for what is live. */
export function LiveDot({ t, color = colors.online }: { t: SharedValue<number>; color?: string }) {
  const pulse = useAnimatedStyle(() => ({ opacity: 0.45 + 0.55 * Math.abs(Math.cos(2 * TURN * t.get())) }));
  return <Animated.View style={[styles.liveDot, { backgroundColor: color }, pulse]} />;
}

const styles = StyleSheet.create({
  layer: { position: 'absolute' },
  texts: { alignItems: 'center', gap: 10, paddingHorizontal: 20 },
  title: { ...type.display, fontSize: 26, lineHeight: 32, textAlign: 'center' },
  text: { ...type.body, maxWidth: 360, color: colors.textMuted, textAlign: 'center' },
  dot: { height: DOT, borderRadius: radius.pill, overflow: 'hidden', backgroundColor: alpha(colors.white, 0.18) },
  liveDot: { width: 8, height: 8, borderRadius: 4 },
});
