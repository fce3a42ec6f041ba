/*
 * Draws a card of things to act on now, one tappable row for each item in the order given. An
 * item's tone picks its icon and colours, and its href says where a tap leads. The card loads
 * nothing and keeps no data of its own: the caller brings the items, the action behind "Tümü" and
 * a note about what could not be loaded.
 */
import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Clock, Hourglass, type LucideIcon, Mic } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import type { AttentionItem } from './homeForecasts';

/**
 * `color` is for the icon itself, `fill` and `ring` for the box around it.
 */
interface Tone {
  icon: LucideIcon;
  color: string;
  fill: string;
  ring: string;
}

/**
 * Keyed by the tone type of the items, so a tone added there does not compile until it has an
 * entry here.
 */
const tones: Record<AttentionItem['tone'], Tone> = {
  danger: { icon: Clock, color: '#fb7185', fill: alpha('#f43f5e', 0.14), ring: alpha('#f43f5e', 0.3) },
  warning: { icon: Hourglass, color: '#fbbf24', fill: alpha('#fbbf24', 0.13), ring: alpha('#fbbf24', 0.28) },
  info: { icon: Mic, color: '#c4b5fd', fill: alpha('#a78bfa', 0.13), ring: alpha('#a78bfa', 0.28) },
};

interface AttentionCardProps {
  items: readonly AttentionItem[];
  /**
   * Without it the head has no "Tümü" link.
   */
  onAll?: () => void;
  /** Says what is missing from the list. */
  note?: ReactNode;
}

/**
 * A note alone is enough to show the card, so a failed load does not look like a quiet day. The
 * caller may pass `false` as the note, which counts as none.
 */
export function AttentionCard({ items, onAll, note }: AttentionCardProps) {
  if (!items.length && !note) return null;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={[type.heading, styles.fill]}>
          Şimdi ilgilenin
        </Text>
        {onAll && (
          <Pressable accessibilityRole="link" hitSlop={8} onPress={onAll}>
            <Text style={styles.all}>Tümü</Text>
          </Pressable>
        )}
      </View>
      {items.map((item, index) => (
        <AttentionRow key={item.key} item={item} first={index === 0} />
      ))}
      {note}
    </View>
  );
}

/**
 * The dividing line is the top border of a row, so the first row goes without one.
 */
function AttentionRow({ item, first }: { item: AttentionItem; first: boolean }) {
  const { title, sub, action, tone, href } = item;
  const { icon: Icon, color, fill, ring } = tones[tone];
  // Danger alone gets the filled button: the text colour as its background and the screen's
  // background colour for its letters.
  const strong = tone === 'danger';
  const large = useLargeLetters();
  const open = () => {
    haptic.light();
    router.push(href as Href);
  };
  // The spoken label adds its own full stops, so one at the end of `sub` is cut off first;
  // otherwise "5 dk kaldı." would be followed by a second one.
  return (
    <PlainButton
      accessibilityLabel={`${title}. ${sub.replace(/\.$/, '')}. ${action}`}
      onPress={open}
      style={[styles.row, large && styles.column, !first && styles.line]}
      fade={0.75}
    >
      <View style={[styles.icon, { backgroundColor: fill, borderColor: ring }]}>
        <Icon size={18} color={color} />
      </View>
      <View style={styles.fill}>
        {/* Never shortened: how many minutes are left stands at its end. */}
        <Text style={styles.title}>{title}</Text>
        <Text style={type.caption}>{sub}</Text>
      </View>
      <View style={[styles.button, strong && styles.strong]}>
        <Text maxFontSizeMultiplier={1.4} style={[styles.action, strong && styles.strongAction]}>
          {action}
        </Text>
      </View>
    </PlainButton>
  );
}

/**
 * `column` has to come after `row` in the style list, because it overrides the direction,
 * alignment and gap set there.
 */
const styles = StyleSheet.create({
  card: { ...layout.card, padding: space.lg, paddingBottom: space.sm, borderRadius: radius.lg },
  fill: { flex: 1, minWidth: 0 },
  title: { ...type.bodyStrong, fontSize: 14.5 },
  head: { ...layout.row, gap: space.sm, paddingBottom: space.xs },
  all: { ...type.small, color: colors.brandText, fontWeight: '600' },
  row: { ...layout.row, gap: space.md, paddingVertical: 10, minHeight: 60 },
  column: { flexDirection: 'column', alignItems: 'flex-start', gap: space.sm },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.borderStrong },
  icon: { ...layout.centred, width: 38, height: 38, borderRadius: 12, borderWidth: 1 },
  button: {
    minHeight: 32,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.08),
  },
  strong: { backgroundColor: colors.text },
  action: { fontSize: 13, fontWeight: '700', color: colors.text },
  strongAction: { color: colors.bg },
});
