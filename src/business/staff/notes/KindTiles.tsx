/*
 * Draws a row of tiles, one for each kind of note item except `other`, with its count. The tiles
 * hold no state: the selected one follows from the `filter` passed in, and a tap reports the next
 * filter to the parent. The number of columns depends on window width and text size together.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { ShiftNoteList } from '@/api/records/restaurant';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { NOTE_KIND, NOTE_KIND_ORDER } from './noteKinds';
import type { NoteFilter } from './noteRules';

/**
 * Items of the kind `other` get no tile, so they cannot be singled out here. The order is that of
 * `NOTE_KIND_ORDER`.
 */
const KINDS = NOTE_KIND_ORDER.filter((kind) => kind !== 'other');

/** How many tiles stand side by side, so that no label breaks inside its word. */
function columnsFor(width: number): number {
  if (width >= 350) return 5;
  return width >= 240 ? 3 : 2;
}

interface KindTilesProps {
  counts: ShiftNoteList['counts'];
  filter: NoteFilter;
  onFilter(filter: NoteFilter): void;
}

/** How much of each kind the open notes tell. A tap leaves only the notes of one kind. */
export function KindTiles({ counts, filter, onFilter }: KindTilesProps) {
  const { width, fontScale } = useWindowDimensions();
  // Dividing by the font scale treats large text like a narrow window: 390 points give 5 columns
  // at scale 1, but at scale 1.3 they count as 300 and give 3. The 4 percent taken off leaves room
  // for the gaps, so 5 columns start at 16% each and `flexGrow` fills the rest.
  const flexBasis = `${100 / columnsFor(width / fontScale) - 4}%` as const;
  return (
    <View role="tablist" style={styles.tiles}>
      {KINDS.map((kind) => {
        const { label, color, icon: Icon } = NOTE_KIND[kind];
        // A kind missing from the counts shows 0. Its tile turns grey but can still be tapped.
        const count = counts[kind] ?? 0;
        const selected = filter === kind;
        const shade = count > 0 ? color : colors.textSubtle;
        return (
          <PlainButton
            key={kind}
            role="tab"
            aria-label={`${label}: ${count} açık madde`}
            aria-selected={selected}
            onPress={() => {
              haptic.select();
              // Tapping the selected tile again returns to the open notes, not to the full list.
              onFilter(selected ? 'open' : kind);
            }}
            style={[
              styles.tile,
              { flexBasis },
              count > 0 && { backgroundColor: alpha(color, 0.1) },
              selected && { borderColor: color },
            ]}
            fade={0.7}
          >
            <Icon size={18} color={shade} />
            <Text style={[styles.count, { color: shade }]}>{count}</Text>
            <Text style={styles.label}>{label}</Text>
          </PlainButton>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tile: {
    ...layout.card,
    flexGrow: 1,
    alignItems: 'center',
    gap: 2,
    paddingVertical: space.sm,
    borderRadius: radius.md,
  },
  count: { ...type.number, fontSize: 18, lineHeight: 24, fontWeight: '700' },
  label: type.caption,
});
