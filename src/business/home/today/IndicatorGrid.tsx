/*
 * Lays out the figures of the business as a grid of cards. Summary, inbox, chat counts and access
 * go into `indicators`, which decides what cards there are and what they say; the code here draws
 * them and opens their screens. Summary and inbox may still be undefined on the first render and
 * are passed on like that. A skeleton with the same card frame is exported for the time before
 * there are figures.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useChatCounts } from '@/chat/engine/conversations/conversationList';
import { FitText } from '@/platform/fitText';
import { useAccent } from '@/ui/accent';
import {
  ChevronRight,
  ClipboardList,
  Gift,
  HandPlatter,
  type LucideIcon,
  MessageCircle,
  Package,
  Receipt,
  TrendingDown,
  TrendingUp,
  Wallet,
} from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton, Skeleton } from '@/ui/uiKit';
import { useBizAccess, useInbox } from '../../core/bizHooks';
import { useSummary } from './homeQueries';
import { changeText, type Indicator, type IndicatorIcon, type IndicatorTone, indicators, MESSAGES } from './indicators';

const icons: Record<IndicatorIcon, LucideIcon> = {
  wallet: Wallet,
  receipt: Receipt,
  platter: HandPlatter,
  package: Package,
  clipboard: ClipboardList,
  message: MessageCircle,
  gift: Gift,
};

/**
 * The default tone is left out because its colour is the accent, which is known only while
 * rendering.
 */
const tints: Record<Exclude<IndicatorTone, 'default'>, string> = {
  good: colors.success,
  warn: colors.warning,
  bad: colors.danger,
};

export function IndicatorGrid({ withSales }: { withSales: boolean }) {
  const { data: summary } = useSummary();
  const { data: inbox } = useInbox();
  const unread = useChatCounts(({ total }) => total);
  const requests = useChatCounts((counts) => counts.requests);
  const access = useBizAccess();
  const accent = useAccent();
  // The label of a card is also its key, so two cards in one grid must not share a label.
  const cards = indicators({ summary, inbox, chat: { unread, requests }, access, withSales });
  return (
    <View style={styles.grid}>
      {cards.map((card) => (
        <Card key={card.label} {...card} accent={accent} />
      ))}
    </View>
  );
}

/**
 * A pushed screen lies on top of the home screen and going back returns here. Messages are opened
 * with `navigate` instead.
 */
const open = (href: string) => (href === MESSAGES ? router.navigate(href) : router.push(href as Href));

/** One figure. A tap opens the screen from which it comes, where the account may see that. */
function Card({ label, value, icon, tone, iconTone = tone, sub, change, wide, href, accent }: CardProps) {
  const large = useLargeLetters();
  const Icon = icons[icon];
  // The box takes `tone` and the icon takes `iconTone`, which falls back to `tone`. A card with
  // the default tone and a "warn" icon has a warning-coloured icon on an accent-coloured box.
  const tint = (of: IndicatorTone) => (of === 'default' ? accent : tints[of]);
  // Without `href` the card loses its press, its button role and its arrow together. In the last
  // line an undefined `change` means there is no comparison and `sub` is shown; null is a
  // comparison without a percentage and still goes to `Delta`.
  return (
    <PlainButton
      disabled={!href}
      role={href ? 'button' : undefined}
      accessibilityLabel={`${label}: ${value}`}
      onPress={() => href && open(href)}
      style={[styles.card, (wide || large) && styles.wide]}
      lit={colors.surface2}
    >
      <View style={styles.head}>
        <View style={[styles.icon, { backgroundColor: alpha(tint(tone), 0.16) }]}>
          <Icon size={17} color={tint(iconTone)} />
        </View>
        {href && <ChevronRight size={16} color={colors.textFaint} />}
      </View>
      <Text style={type.small} numberOfLines={2}>
        {label}
      </Text>
      <FitText style={[styles.value, wide && styles.wideValue]}>{value}</FitText>
      {change === undefined ? <Text style={type.caption}>{sub}</Text> : <Delta pct={change} against="Dün" />}
    </PlainButton>
  );
}

/**
 * The accent is read once in the grid and handed to each card.
 */
interface CardProps extends Indicator {
  accent: string;
}

function Delta({ pct, against }: { pct: number | null; against: string }) {
  const { figure, text } = changeText(pct, against);
  // Only a figure below zero falls: -3 gives the danger colour and a downward arrow, while 0
  // counts with the rises. Null has to be ruled out first, as it cannot be compared here. The
  // arrow is left out where `changeText` gives no figure.
  const falls = pct !== null && pct < 0;
  const color = falls ? colors.danger : colors.success;
  const Trend = falls ? TrendingDown : TrendingUp;
  return (
    <View style={styles.delta}>
      {figure !== '' && (
        <>
          <Trend size={15} color={color} />
          <Text style={[type.caption, styles.figure, { color }]}>{figure}</Text>
        </>
      )}
      <Text style={type.caption}>{text}</Text>
    </View>
  );
}

/**
 * Four cards make two rows of two, so the screen moves little when the real ones come.
 */
export const GridSkeleton = () => (
  <View style={styles.grid}>
    {[0, 1, 2, 3].map((index) => (
      <View key={index} style={styles.card}>
        <Skeleton width="70%" height={14} />
        <Skeleton width="45%" height={24} />
        <Skeleton width="85%" height={11} />
      </View>
    ))}
  </View>
);

/**
 * A basis of 45% leaves room for the gap between two cards, and growing fills the rest of the
 * line. A card left alone in the last row therefore takes its full width.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  card: { ...layout.card, flexGrow: 1, flexBasis: '45%', minWidth: 0, padding: 14, gap: 4, borderRadius: radius.lg },
  wide: { flexBasis: '100%' },
  head: { ...layout.row, justifyContent: 'space-between', marginBottom: 2 },
  icon: { ...layout.centred, width: 32, height: 32, borderRadius: 10 },
  value: { color: colors.text, fontSize: 22, lineHeight: 28, fontWeight: '700', fontVariant: ['tabular-nums'] },
  wideValue: { fontSize: 30, lineHeight: 37 },
  delta: { ...layout.row, flexWrap: 'wrap', gap: 4 },
  figure: { fontWeight: '700' },
});
