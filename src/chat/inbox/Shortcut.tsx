import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { badgeCount } from '@/api/formatters';
import type { ConversationSummary } from '@/api/records/chat';
import { AtSign, Bookmark, type LucideIcon } from '@/ui/icons';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

interface ShortcutProps {
  icon: LucideIcon;
  label: string;
  count?: number;
  accent: string;
  onPress: () => void;
}

/** A button that opens another list. */
export function Shortcut({ icon: Icon, label, count = 0, accent, onPress }: ShortcutProps) {
  const shown = count > 0 ? badgeCount(count) : null;
  return (
    <PlainButton
      onPress={() => {
        haptic.select();
        onPress();
      }}
      aria-label={shown ? `${label}, ${count} yeni` : label}
      style={styles.pill}
      lit={colors.surface3}
    >
      <Icon size={16} color={colors.textMuted} />
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      {shown && (
        <View style={[styles.count, { backgroundColor: accent }]}>
          <Text allowFontScaling={false} style={[styles.number, { color: textOn(accent) }]}>
            {shown}
          </Text>
        </View>
      )}
    </PlainButton>
  );
}

/** Shortcuts to saved messages and to mentions. */
export function MessageShortcuts({ list, accent }: { list: readonly ConversationSummary[]; accent: string }) {
  const mentions = list.reduce((sum, { unread_mentions = 0 }) => sum + unread_mentions, 0);
  return (
    <>
      <Shortcut icon={Bookmark} label="Kaydedilenler" accent={accent} onPress={() => router.push('/kaydedilenler')} />
      <Shortcut
        icon={AtSign}
        label="Bahsetmeler"
        count={mentions}
        accent={accent}
        onPress={() => router.push('/bahsetmeler')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  pill: {
    ...layout.row,
    gap: 7,
    minHeight: 38,
    paddingHorizontal: 13,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  label: { color: colors.textMuted, fontSize: 13.5, fontWeight: '600' },
  count: { ...layout.centred, minWidth: 19, height: 19, borderRadius: 10, paddingHorizontal: 5 },
  number: { ...type.count, fontSize: 11.5, fontWeight: '800' },
});
