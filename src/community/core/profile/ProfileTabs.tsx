/*
 * Draws a row of tabs and reports which one was pressed. It holds no state of its own: `selected`
 * comes from the parent, a press goes up through `onSelect`, and the underline moves only when the
 * parent passes the new value back down.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { sideways } from '@/platform/rowEnds';
import { haptic } from '@/ui/kit/haptic';
import { colors, layout } from '@/ui/theme';

export type ProfileTab = 'posts' | 'places' | 'saved';

/**
 * The Record type makes the compiler ask for a label as soon as ProfileTab gets another member.
 */
const LABELS: Record<ProfileTab, string> = { posts: 'Gönderiler', places: 'Mekânlar', saved: 'Kaydedilenler' };

interface ProfileTabsProps {
  tabs: readonly ProfileTab[];
  selected: ProfileTab;
  onSelect: (tab: ProfileTab) => void;
}

/** What the grid below shows. With large letters the row scrolls sideways. */
export const ProfileTabs = ({ tabs, selected, onSelect }: ProfileTabsProps) => (
  <ScrollView {...sideways} style={styles.row} contentContainerStyle={styles.content}>
    <View role="tablist" style={styles.tabs}>
      {tabs.map((tab) => (
        <Pressable
          key={tab}
          onPress={() => {
            // A press on the tab that is already selected also gets here, so `onSelect` has to
            // cope with the current value.
            haptic.select();
            onSelect(tab);
          }}
          role="tab"
          aria-selected={tab === selected}
          style={[styles.tab, tab === selected && styles.selected]}
        >
          <Text style={[styles.label, tab === selected && styles.selectedLabel]}>{LABELS[tab]}</Text>
        </Pressable>
      ))}
    </View>
  </ScrollView>
);

/**
 * Each tab carries a 2-point bottom border, transparent until selected, so that choosing one
 * changes a colour and not the layout. The growing content and tabs let a short row fill the whole
 * width.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border, marginBottom: 2 },
  content: { flexGrow: 1 },
  tabs: { flexGrow: 1, flexDirection: 'row' },
  tab: {
    ...layout.centred,
    flexGrow: 1,
    minHeight: 46,
    paddingHorizontal: 10,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  selected: { borderBottomColor: colors.text },
  label: { fontSize: 14.5, color: colors.textMuted },
  selectedLabel: { color: colors.text, fontWeight: '700' },
});
