import { LinearGradient } from 'expo-linear-gradient';
import { useId } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg';
import type { ConversationSummary } from '@/api/records/chat';
import type { WatchLiveItem } from '@/api/records/watch';
import { looksUnread } from '@/chat/engine/conversations/conversationRules';
import { FitText } from '@/platform/fitText';
import { sideways } from '@/platform/rowEnds';
import { Plus, Search, SquarePen, Tv } from '@/ui/icons';
import { alpha, colors, gradients, layout, radius, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { Face } from './faces';
import { faceName, INBOX_BG, MONO } from './inboxRules';

const TITLE = 'Mesajlar';
const diagonal = { start: { x: 0, y: 0 }, end: { x: 1, y: 1 } };

/** The glow behind the top of the inbox. */
export function InboxGlow({ height }: { height: number }) {
  // Gradient ids must be unique on a web page.
  const own = useId();
  const [violet, sky] = [`violet-${own}`, `sky-${own}`];
  return (
    <View style={[styles.glow, { height }]}>
      <Svg width="100%" height="100%">
        <Defs>
          <RadialGradient id={violet} cx="88%" cy="4%" r="75%">
            <Stop offset="0" stopColor={colors.brand} stopOpacity={0.42} />
            <Stop offset="1" stopColor={colors.brand} stopOpacity={0} />
          </RadialGradient>
          <RadialGradient id={sky} cx="0%" cy="30%" r="62%">
            <Stop offset="0" stopColor={colors.info} stopOpacity={0.17} />
            <Stop offset="1" stopColor={colors.info} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${violet})`} />
        <Rect width="100%" height="100%" fill={`url(#${sky})`} />
      </Svg>
      <LinearGradient colors={[alpha(INBOX_BG, 0), INBOX_BG]} style={styles.fade} />
    </View>
  );
}

interface InboxHeaderProps {
  /** The inset of the status bar. */
  top: number;
  onSearch: () => void;
  onNew: () => void;
}

export function InboxHeader({ top, onSearch, onNew }: InboxHeaderProps) {
  return (
    <View style={[styles.header, { paddingTop: top + 12 }]}>
      <FitText role="heading" style={styles.title}>
        {TITLE}
      </FitText>
      <IconButton label="Ara" size={44} tint={alpha(colors.white, 0.08)} onPress={onSearch}>
        <Search size={20} color={colors.text} />
      </IconButton>
      <Pressable
        onPress={onNew}
        role="button"
        aria-label="Yeni sohbet"
        style={({ pressed }) => pressed && styles.pressed}
      >
        <LinearGradient {...diagonal} colors={gradients.brand} style={styles.new}>
          <SquarePen size={20} color={colors.white} />
        </LinearGradient>
      </Pressable>
    </View>
  );
}

interface PeopleStripProps {
  people: readonly ConversationSummary[];
  onOpen(c: ConversationSummary): void;
  onAdd: () => void;
}

/** The latest contacts; a ring marks unread messages. */
export function PeopleStrip({ people, onOpen, onAdd }: PeopleStripProps) {
  return (
    <ScrollView keyboardShouldPersistTaps="handled" {...sideways} contentContainerStyle={styles.people}>
      {people.map((c) => {
        const unread = looksUnread(c);
        return (
          <PlainButton
            key={c.id}
            onPress={() => onOpen(c)}
            aria-label={unread ? `${c.title}, yeni mesaj` : c.title}
            style={styles.person}
            fade={0.7}
          >
            {unread ? (
              <LinearGradient {...diagonal} colors={['#8b5cf6', '#ec4899', '#f59e0b']} style={styles.ring}>
                <View style={styles.gap}>
                  <Face c={c} size={48} />
                </View>
              </LinearGradient>
            ) : (
              <Face c={c} size={58} />
            )}
            <Text numberOfLines={1} style={[styles.name, unread && styles.unreadName]}>
              {faceName(c.title)}
            </Text>
          </PlainButton>
        );
      })}
      <PlainButton onPress={onAdd} aria-label="Kişi ekle" style={styles.person} fade={0.7}>
        <View style={styles.add}>
          <Plus size={22} color={colors.textMuted} />
        </View>
        <Text numberOfLines={1} style={styles.name}>
          Ekle
        </Text>
      </PlainButton>
    </ScrollView>
  );
}

interface LiveCardProps {
  conv: ConversationSummary;
  item: WatchLiveItem;
  onPress: () => void;
}

/** Shows that members of a conversation are watching something together. */
export function LiveCard({ conv, item, onPress }: LiveCardProps) {
  return (
    <PlainButton
      onPress={onPress}
      aria-label={`${conv.title} birlikte izliyor, ${item.viewers} kişi, ${item.title}, canlı`}
      style={styles.live}
      fade={0.7}
    >
      <View style={styles.screenIcon}>
        <Tv size={20} color={colors.brandText} />
      </View>
      <View style={styles.liveTexts}>
        <Text numberOfLines={2} style={styles.liveTitle}>
          {conv.title} birlikte izliyor
        </Text>
        <Text numberOfLines={1} style={type.caption}>
          {item.viewers} kişi · {item.title}
        </Text>
      </View>
      <View style={styles.tag}>
        <Text allowFontScaling={false} style={styles.tagText}>
          CANLI
        </Text>
      </View>
    </PlainButton>
  );
}

interface InboxChipProps {
  label: string;
  active: boolean;
  count?: number;
  onPress: () => void;
}

export function InboxChip({ label, active, count = 0, onPress }: InboxChipProps) {
  return (
    <PlainButton
      onPress={onPress}
      hitSlop={6}
      role="tab"
      aria-selected={active}
      style={[styles.chip, active && styles.activeChip]}
      fade={0.7}
    >
      <Text style={[styles.chipText, active && styles.activeText]}>{label}</Text>
      {count > 0 && <Text style={[styles.chipCount, active && styles.activeText]}>{count}</Text>}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  glow: { position: 'absolute', left: 0, right: 0, top: 0, pointerEvents: 'none' },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: '35%' },
  pressed: { opacity: 0.7 },

  header: { ...layout.row, gap: 10, paddingHorizontal: 20, paddingBottom: 12 },
  title: { ...type.display, flex: 1, fontSize: 32, lineHeight: 40 },
  new: { ...layout.centred, width: 44, height: 44, borderRadius: 22 },

  people: { gap: 14, paddingHorizontal: 20, paddingTop: 4, paddingBottom: 6 },
  person: { width: 64, alignItems: 'center', gap: 7, userSelect: 'none' },
  ring: { ...layout.centred, width: 58, height: 58, borderRadius: 29 },
  gap: { ...layout.centred, width: 53, height: 53, borderRadius: 27, backgroundColor: INBOX_BG },
  name: { ...type.caption, color: colors.textSubtle, maxWidth: 64 },
  unreadName: { color: colors.text, fontWeight: '700' },
  add: {
    ...layout.centred,
    width: 58,
    height: 58,
    borderRadius: 29,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
  },

  live: {
    ...layout.row,
    gap: 12,
    marginHorizontal: 20,
    padding: 12,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: alpha(colors.brand, 0.32),
    backgroundColor: alpha(colors.brand, 0.13),
  },
  screenIcon: {
    ...layout.centred,
    width: 40,
    height: 40,
    borderRadius: 12,
    backgroundColor: alpha(colors.brand, 0.24),
  },
  liveTexts: { flex: 1, gap: 2 },
  liveTitle: { ...type.small, color: colors.text, fontWeight: '700' },
  tag: { paddingHorizontal: 7, paddingVertical: 3, borderRadius: radius.xs, backgroundColor: '#dc2626' },
  tagText: { fontFamily: MONO, color: colors.white, fontSize: 10.5, fontWeight: '700', letterSpacing: 0.5 },

  chip: {
    ...layout.row,
    gap: 7,
    minHeight: 36,
    paddingHorizontal: 15,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.07),
  },
  activeChip: { backgroundColor: colors.text },
  chipText: { color: colors.textMuted, fontSize: 14, fontWeight: '600' },
  chipCount: { fontFamily: MONO, color: colors.textSubtle, fontSize: 12.5, fontWeight: '700' },
  activeText: { color: '#18181b' },
});
