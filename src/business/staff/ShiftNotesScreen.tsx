/*
 * Lists the shift notes of the team behind an access gate, with tiles and chips to narrow them.
 * The notes arrive in one answer and are filtered on the device, so changing the filter asks the
 * server nothing. The tiles, the chips, the cards and the text of the empty list all follow one
 * filter value held in `Notes`.
 */
import { useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ShiftNote } from '@/api/records/restaurant';
import { List } from '@/platform/list';
import { NotebookPen } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, space } from '@/ui/theme';
import { Chip, EmptyState, Header, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { BranchButton, ChipRow, ModuleGate, QueryError } from '../core/biz';
import { KindTiles } from './notes/KindTiles';
import { NoteCard } from './notes/NoteCard';
import { type NoteFilter, passesFilter } from './notes/noteRules';
import { useShiftNotes } from './notes/useShiftNotes';

/** What the team has told at the end of its shifts. */
export default function ShiftNotesScreen() {
  return (
    <View style={layout.screen}>
      <Header title="Vardiya notları" subtitle="Ekibin sesli notları" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.shiftNotes}>
        <Notes />
      </ModuleGate>
    </View>
  );
}

/**
 * Stands apart from the screen so that its query hook runs only once `ModuleGate` renders it.
 */
function Notes() {
  const { bottom } = useSafeAreaInsets();
  const { data, error, refetch } = useShiftNotes();
  // One value serves chips and tiles alike, so choosing a kind leaves both chips inactive.
  const [filter, setFilter] = useState<NoteFilter>('open');
  const pull = usePullToRefresh(() => [refetch()]);

  // Data is checked before the error: if a later refetch fails, the notes already loaded stay on
  // screen instead of giving way to the error.
  if (!data) {
    if (error) return <QueryError error={error} onRetry={() => void refetch()} />;
    return <ListSkeleton rows={4} avatar={0} />;
  }
  // Only the cards are filtered. The figures on tiles and chips come from the answer itself and
  // stay the same under any filter. The length of this result also keys `TapShield`, which is
  // therefore mounted anew whenever the number of cards changes.
  const shown = data.notes.filter((note) => passesFilter(note, filter));
  return (
    <View style={layout.screen}>
      <List
        data={shown}
        keyExtractor={keyOf}
        // The list reuses a card for other notes: without this key it would take its running change along.
        renderItem={({ item }) => <NoteCard key={item.id} note={item} filter={filter} />}
        ItemSeparatorComponent={Gap}
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ paddingHorizontal: space.lg, paddingBottom: bottom + space.xxl }}
        ListHeaderComponent={
          <View style={styles.head}>
            <KindTiles counts={data.counts} filter={filter} onFilter={setFilter} />
            <ChipRow edge={0}>
              <Chip label="Açık" count={data.open} active={filter === 'open'} onPress={() => setFilter('open')} />
              <Chip label={`Tümü · ${data.days} gün`} active={filter === 'all'} onPress={() => setFilter('all')} />
            </ChipRow>
          </View>
        }
        ListEmptyComponent={
          <EmptyState
            icon={<NotebookPen size={30} color={colors.textMuted} />}
            title={filter === 'all' ? 'Henüz not yok' : 'Açık not yok'}
            text="Garson modunda “Vardiya notu” ile ekip vardiya sonunda sesli not bırakır; burada maddeler hâlinde görünür."
          />
        }
      />
      {/* When a note has been dealt with, the next one moves up under the finger. */}
      <TapShield key={shown.length} />
    </View>
  );
}

/**
 * Defined outside the component, so the list gets the same function on each render. The id is
 * turned into text because list keys are strings.
 */
const keyOf = ({ id }: ShiftNote): string => String(id);
const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  head: { gap: space.md, paddingVertical: space.md },
  gap: { height: space.md },
});
