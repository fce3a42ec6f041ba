/*
 * Plays the second scene: three words slide in from alternating sides while three cards fly in
 * over them, and all leave at about the same time. Rows and cards take their starts by position
 * from `FILM.s2`, and each computes its own entrance and exit from the shared clock. In both, one
 * eased value brings the element to its place and a second, `leaving`, takes it away, so the two
 * movements can simply be added.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { inCubic, mix, outBack, seg } from '@/ui/easing';
import { LayoutGrid, type LucideIcon, MessageCircle, Phone } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { FILM } from '../opening';
import { type Clock, Timed } from '../Timed';
import { ChatBubbles, MiniCard } from './filmCards';
import { FilmText } from './filmWords';

const { words, cards, out } = FILM.s2;

/**
 * Window sizes are passed down because the cards' places and flights are fractions of them.
 */
interface SceneProps {
  clock: Clock;
  W: number;
  H: number;
}

interface KineticWord {
  word: string;
  icon: LucideIcon;
  color: string;
  tint: string;
}

/**
 * The order matters: the index picks a word's start in `FILM.s2.words`, its side and its exit
 * delay. A fourth word would need a fourth start there.
 */
const KINETIC_WORDS: readonly KineticWord[] = [
  { word: 'Mesajlar', icon: MessageCircle, color: '#c4b5fd', tint: 'rgba(124,77,255,0.22)' },
  { word: 'Arama', icon: Phone, color: '#34d399', tint: 'rgba(16,185,129,0.2)' },
  { word: 'İşlemler', icon: LayoutGrid, color: '#fbbf24', tint: 'rgba(245,158,11,0.2)' },
];

/** Where a card lies and how it flies, in parts of the window. */
interface Swoop {
  /**
   * `left`, `width`, `fx` and `ox` are multiplied by the window's width, `top`, `fy` and `oy` by
   * its height.
   */
  left: number;
  top: number;
  width: number;
  /** Where it comes from and where it goes, from its place. */
  fx: number;
  fy: number;
  ox: number;
  oy: number;
  /** Degrees as it flies in, and once it has landed. */
  frot: number;
  rest: number;
}

/**
 * Enters from the right and leaves to the left. In a window 400 wide it starts 440 right of its
 * place and ends 500 left of it.
 */
const CALL: Swoop = {
  left: 0.06,
  top: 0.4,
  width: 0.88,
  fx: 1.1,
  fy: -0.06,
  frot: 12,
  ox: -1.25,
  oy: 0.04,
  rest: -1.5,
};
const CHAT: Swoop = {
  left: 0.05,
  top: 0.52,
  width: 0.84,
  fx: -1.05,
  fy: 0.08,
  frot: -12,
  ox: 1.25,
  oy: -0.02,
  rest: 1.2,
};
/**
 * Comes up from below and drops back down, unlike the other two, which cross sideways.
 */
const REVENUE: Swoop = { left: 0.18, top: 0.67, width: 0.76, fx: 0.1, fy: 0.5, frot: 8, ox: 0.1, oy: 0.55, rest: -1 };

/** "Mesajlar · Arama · İşlemler" and a card of each: the second scene. */
export function WordsAndCards(scene: SceneProps) {
  return (
    <>
      <View style={[styles.words, { top: 0.12 * scene.H }]}>
        {KINETIC_WORDS.map((row, index) => (
          <KineticRow key={row.word} clock={scene.clock} row={row} index={index} />
        ))}
      </View>
      <SwoopCard {...scene} start={cards[0]} swoop={CALL}>
        <MiniCard kind="call" />
      </SwoopCard>
      <SwoopCard {...scene} start={cards[1]} swoop={CHAT}>
        <ChatBubbles />
      </SwoopCard>
      <SwoopCard {...scene} start={cards[2]} swoop={REVENUE}>
        <MiniCard kind="revenue" />
      </SwoopCard>
    </>
  );
}

function KineticRow({ clock, row, index }: { clock: Clock; row: KineticWord; index: number }) {
  const start = words[index]!;
  // Even rows come from the left, odd ones from the right.
  const from = index % 2 === 0 ? -1 : 1;
  const slide = (t: number) => {
    'worklet';
    const raw = seg(t, start, 380);
    // 1 at the start, 0 at rest and briefly negative in between, when the row swings past its
    // place. The first row begins 90 to the left, skewed by 14 degrees and 1.12 times its size.
    const away = 1 - outBack(raw, 1.4);
    // Rows leave 40 ms apart, at 3260, 3300 and 3340, all to the left.
    const leaving = inCubic(seg(t, out[0] + 40 * index, out[1]));
    return {
      opacity: Math.min(1, 2.5 * raw) * (1 - leaving),
      transform: [
        { translateX: 90 * from * away - 260 * leaving },
        { skewX: `${-14 * from * away}deg` },
        { scale: 1 + 0.12 * away },
      ],
    };
  };
  const { word, icon: Icon, color, tint } = row;
  // The dot separates words, so the last one has none.
  const isLast = index === KINETIC_WORDS.length - 1;
  return (
    <Timed clock={clock} look={slide} style={styles.row} texture>
      <View style={[styles.tile, { backgroundColor: tint }]}>
        <Icon size={20} color={color} />
      </View>
      <FilmText style={styles.word}>
        {word}
        {isLast ? null : <FilmText style={styles.dot}> ·</FilmText>}
      </FilmText>
    </Timed>
  );
}

/** On a wide window a card stays as wide as on a large phone. */
const CARD_W = 420;

interface SwoopCardProps extends SceneProps {
  start: number;
  swoop: Swoop;
  children: ReactNode;
}

function SwoopCard({ clock, W, H, start, swoop, children }: SwoopCardProps) {
  const fly = (t: number) => {
    'worklet';
    const { fx, fy, ox, oy, frot, rest } = swoop;
    const raw = seg(t, start, 560);
    const p = outBack(raw, 1.15);
    // Cubic here and squared again in the opacity, so a card is well on its way before it fades:
    // halfway out it is still about 98% opaque.
    const leaving = inCubic(seg(t, out[0], 340));
    // Bobs by up to 3 either way, about every 1.6 seconds, and calms down as the card leaves.
    const hover = 3 * Math.sin((t - start) / 260) * (1 - leaving);
    // The position may overshoot freely, but the turn is capped at 1.05 and the growth at 1, so a
    // card never gets larger than its final size.
    return {
      opacity: Math.min(1, 3 * raw) * (1 - leaving ** 2),
      transform: [
        { translateX: W * ((1 - p) * fx + leaving * ox) - 10 * seg(t, start + 500, 1200) },
        { translateY: H * ((1 - p) * fy + leaving * oy) + hover },
        { rotate: `${mix(frot, rest, Math.min(p, 1.05)) + 0.6 * frot * leaving}deg` },
        { scale: 0.92 + 0.08 * Math.min(p, 1) },
      ],
    };
  };
  const room = swoop.width * W;
  // A capped card is centred in the room it would have filled. With W = 600 the call card has 528,
  // takes 420 and moves 54 to the right.
  const width = Math.min(room, CARD_W);
  const place = { left: swoop.left * W + (room - width) / 2, top: swoop.top * H, width };
  // On a small window a card is drawn smaller as a whole, so that it keeps its words and clear of the next one.
  const scale = Math.min(1, W / 360, H / 740);
  // The content is laid out at `width / scale` and then shrunk from its top left corner, so it
  // fills the card's width again. At 320 by 568 the scale is about 0.77: 367 wide in layout, 282
  // on screen.
  return (
    <Timed clock={clock} look={fly} style={[styles.card, place]} texture>
      <View style={[styles.content, { width: width / scale, transform: [{ scale }] }]}>{children}</View>
    </Timed>
  );
}

const styles = StyleSheet.create({
  words: { position: 'absolute', left: 26, right: 26, gap: 10 },
  row: { ...layout.row, gap: 12 },
  tile: { ...layout.centred, width: 44, height: 44, borderRadius: 14 },
  word: { fontSize: 36, lineHeight: 44, letterSpacing: -0.5 },
  dot: { color: '#a78bfa' },
  card: { position: 'absolute' },
  content: { transformOrigin: 'top left' },
});
