/*
 * Draws the menu's categories as a sideways row of tabs. The row keeps no selection itself: it
 * compares each id with the selected category, hands the product count to the matching chip alone,
 * and reports a tapped id to its parent.
 */
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import type { WaiterCatalog } from '@/api/records/restaurant';
import { sideways } from '@/platform/rowEnds';
import { useAccent } from '@/ui/accent';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';

/**
 * Taken from the catalog's own list, so it follows the record when that changes.
 */
type Category = WaiterCatalog['categories'][number];

interface CategoryChipsProps {
  categories: Category[];
  /**
   * With undefined no id matches, and no chip is highlighted.
   */
  selected: Category | undefined;
  /** How many products the selected one has. */
  count: number;
  onSelect(id: string): void;
}

/** Stays in place while the products beneath scroll. */
export const CategoryChips = ({ categories, selected, count, onSelect }: CategoryChipsProps) => (
  <ScrollView {...sideways} role="tablist" style={styles.row} contentContainerStyle={styles.chips}>
    {categories.map(({ id, name }) => (
      <Chip key={id} name={name} count={id === selected?.id ? count : null} onPress={() => onSelect(id)} />
    ))}
  </ScrollView>
);

/**
 * The count doubles as the selection: null means not selected. It is compared with null and not
 * tested for truth, so a selected category with 0 products is still highlighted and shows its 0.
 */
function Chip({ name, count, onPress }: { name: string; count: number | null; onPress(): void }) {
  const accent = useAccent();
  const selected = count !== null;
  return (
    <Pressable
      onPress={onPress}
      role="tab"
      aria-selected={selected}
      style={[styles.chip, selected && { backgroundColor: alpha(accent, 0.22), borderColor: alpha(accent, 0.65) }]}
    >
      <Text style={[styles.name, selected && styles.selected]}>
        {name}
        {selected && <Text style={styles.count}> {count}</Text>}
      </Text>
    </Pressable>
  );
}

/**
 * A ScrollView grows and shrinks with its parent by default. Zero for both keeps the row as high
 * as its chips.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: space.sm, paddingHorizontal: space.md, paddingVertical: space.sm },
  chip: { ...layout.card, minHeight: 44, justifyContent: 'center', paddingHorizontal: 16, borderRadius: radius.pill },
  name: { ...type.bodyStrong, color: colors.textMuted },
  selected: { color: colors.text },
  count: { color: colors.textSubtle, fontWeight: '400' },
});
