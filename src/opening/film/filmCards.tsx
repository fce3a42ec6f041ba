/*
 * Draws the cards of the film's second scene from fixed sample content. Nothing here knows the
 * clock: the caller wraps each card in a moving view. Two kinds share the framed `MiniCard`, while
 * the chat stands as loose bubbles without a frame. Text goes through `FilmText`, so the system's
 * letter size can't push it out of the small fixed layouts.
 */
import { StyleSheet, View } from 'react-native';
import { BellRing, CheckCheck, TrendingUp } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { FilmText } from './filmWords';

// Sample cards that the film throws across the screen. They are drawn once.

const AMBER = { color: '#fbbf24', fill: 'rgba(245,158,11,0.16)' };
/**
 * The plain colour is for letters and icons, the same hue at 16% for the surface behind them. The
 * styles read both pairs while the module loads, so these have to stay above them.
 */
const GREEN = { color: '#34d399', fill: 'rgba(16,185,129,0.16)' };

/**
 * The contents are declared further down, which works because they are looked up at render time,
 * after the module has loaded. Any kind other than `call` falls to the revenue card.
 */
export const MiniCard = ({ kind }: { kind: 'call' | 'revenue' }) => (
  <View style={styles.card}>{kind === 'call' ? <TableCall /> : <Revenue />}</View>
);

/**
 * Title and place are held to one line each, so a narrow card cuts them short instead of growing
 * taller.
 */
const TableCall = () => (
  <View style={styles.call}>
    <View style={styles.tile}>
      <BellRing size={18} color={AMBER.color} />
    </View>
    <View style={layout.fill}>
      <FilmText numberOfLines={1} style={styles.title}>
        Masa 7 garson çağırıyor
      </FilmText>
      <FilmText numberOfLines={1} style={styles.place}>
        Bahçe · şimdi
      </FilmText>
    </View>
    <View style={styles.pill}>
      <FilmText style={styles.pillText}>Geldim</FilmText>
    </View>
  </View>
);

/**
 * Heights in layout units. The chart is 30 high, as much as the tallest bar, so a larger value
 * would stick out. They also serve as React keys and have to differ from each other.
 */
const BARS = [12, 18, 14, 24, 20, 30, 26];

/**
 * The highlight is tied to index 5, the bar of 30, and not worked out from the heights: change
 * both together. Its style comes after `bar` in the list so that its colour wins.
 */
const Revenue = () => (
  <>
    <View style={styles.kickerRow}>
      <FilmText style={styles.kicker}>GÜNÜN CİROSU</FilmText>
      <TrendingUp size={13} color={GREEN.color} />
      <FilmText style={styles.trend}>%12</FilmText>
    </View>
    <View style={styles.amountRow}>
      <FilmText style={styles.amount}>11.020 ₺</FilmText>
      <View style={styles.chart}>
        {BARS.map((height, index) => (
          <View key={height} style={[styles.bar, { height }, index === 5 && styles.best]} />
        ))}
      </View>
    </View>
  </>
);

/**
 * The side of a bubble comes from `alignSelf`, and its one tight corner, 5 instead of 18, sits at
 * the bottom on that same side. Only the outgoing bubble carries the check marks and a lighter
 * time.
 */
export const ChatBubbles = () => (
  <View style={styles.chat}>
    <View style={[styles.bubble, styles.incoming]}>
      <FilmText style={styles.message}>Akşam vardiyası kimde?</FilmText>
      <View style={styles.foot}>
        <FilmText style={styles.time}>18:02</FilmText>
      </View>
    </View>
    <View style={[styles.bubble, styles.outgoing]}>
      <FilmText style={styles.message}>Bende, 17:00’de buradayım</FilmText>
      <View style={styles.foot}>
        <FilmText style={[styles.time, styles.ownTime]}>18:03</FilmText>
        <CheckCheck size={14} color="#7dd3fc" />
      </View>
    </View>
  </View>
);

/**
 * `flex: 1` on `kicker` and `amount` takes up the free width and so pushes the trend and the chart
 * to the right edge. Sizes written after a spread replace those of the theme, so their order
 * matters.
 */
const styles = StyleSheet.create({
  card: {
    padding: 12,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: 'rgba(255,255,255,0.09)',
    backgroundColor: colors.surface2,
    boxShadow: '0 8px 18px rgba(124,77,255,0.35)',
  },
  call: { ...layout.row, gap: 10 },
  tile: { ...layout.centred, width: 36, height: 36, borderRadius: 11, backgroundColor: AMBER.fill },
  title: { ...type.bodyStrong, fontSize: 14, lineHeight: 19 },
  place: { ...type.caption, color: colors.textMuted },
  pill: { paddingVertical: 6, paddingHorizontal: 11, borderRadius: radius.pill, backgroundColor: GREEN.fill },
  pillText: { fontSize: 11.5, lineHeight: 15, fontWeight: '700', color: GREEN.color },
  kickerRow: { ...layout.row, gap: 4 },
  kicker: { ...type.label, flex: 1, fontSize: 10.5, lineHeight: 14, color: '#c4b5fd' },
  trend: { fontSize: 11.5, lineHeight: 15, fontWeight: '700', color: GREEN.color },
  amountRow: { flexDirection: 'row', alignItems: 'flex-end', marginTop: 6 },
  amount: { ...type.title, flex: 1, fontSize: 24, lineHeight: 28, fontWeight: '800' },
  chart: { flexDirection: 'row', alignItems: 'flex-end', gap: 4, height: 30 },
  bar: { width: 7, borderRadius: 2, backgroundColor: colors.brand },
  best: { backgroundColor: colors.brand2 },
  chat: { gap: 6 },
  bubble: { maxWidth: '92%', paddingVertical: 8, paddingHorizontal: 12, borderRadius: 18 },
  incoming: { alignSelf: 'flex-start', borderBottomLeftRadius: 5, backgroundColor: '#24242c' },
  outgoing: { alignSelf: 'flex-end', borderBottomRightRadius: 5, backgroundColor: colors.bubbleOut },
  message: { ...type.body, fontSize: 14.5, lineHeight: 19 },
  foot: { ...layout.row, justifyContent: 'flex-end', gap: 4 },
  time: { ...type.caption, fontSize: 10.5, lineHeight: 14, color: colors.textSubtle },
  ownTime: { color: 'rgba(255,255,255,0.75)' },
});
