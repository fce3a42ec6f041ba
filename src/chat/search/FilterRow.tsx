/*
 * Draws the chips that narrow a message search and hands choices to the parent as partial changes,
 * keeping no filter itself. The parent merges a change into its filters and passes them back, and
 * only then does a chip look chosen. The one local state is whether the sheet for choosing a
 * person is open: the person chip opens it while nobody is chosen, and otherwise clears the
 * person.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { SearchType } from '@/api/records/chat';
import { RANGE_FILTERS, TYPE_FILTERS } from '@/chat/engine/messages/messageSearch';
import { sideways } from '@/platform/rowEnds';
import { FileText, Globe, Image, type LucideIcon, Mic, User } from '@/ui/icons';
import { FilterChip } from './FilterChip';
import { PeoplePicker } from './PeoplePicker';
import type { Filters } from './useFilters';

/**
 * Partial, because a type may lack an icon: the lookup then gives undefined.
 */
const TYPE_ICONS: Partial<Record<SearchType, LucideIcon>> = { photo: Image, file: FileText, link: Globe, voice: Mic };

interface FilterRowProps {
  filters: Filters;
  /**
   * Takes only the fields that change; the caller keeps the rest.
   */
  change(changes: Partial<Filters>): void;
  accent: string;
}

/** The filters of a search. */
export function FilterRow({ filters, change, accent }: FilterRowProps) {
  // A second tap undoes a choice: a chosen type goes back to null, a chosen range to 'any'. 'any'
  // has no chip of its own, so no range chip being lit is how it shows.
  const { conversation, from, type, range } = filters;
  const [picking, setPicking] = useState(false);
  return (
    <>
      <ScrollView
        {...sideways}
        keyboardShouldPersistTaps="handled"
        style={styles.row}
        contentContainerStyle={styles.chips}
      >
        {conversation && (
          <FilterChip
            label={conversation.title}
            on
            removable
            accent={accent}
            onPress={() => change({ conversation: null })}
          />
        )}
        <FilterChip
          label={from?.name ?? 'Kişi'}
          icon={User}
          on={from !== null}
          removable
          accent={accent}
          onPress={() => (from ? change({ from: null }) : setPicking(true))}
        />
        {TYPE_FILTERS.map(({ key, label }) => (
          <FilterChip
            key={key}
            label={label}
            icon={TYPE_ICONS[key]}
            on={type === key}
            accent={accent}
            onPress={() => change({ type: type === key ? null : key })}
          />
        ))}
        {RANGE_FILTERS.filter(({ key }) => key !== 'any').map(({ key, label }) => (
          <FilterChip
            key={key}
            label={label}
            on={range === key}
            accent={accent}
            onPress={() => change({ range: range === key ? 'any' : key })}
          />
        ))}
      </ScrollView>
      <PeoplePicker open={picking} onClose={() => setPicking(false)} onPick={(person) => change({ from: person })} />
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  chips: { gap: 8, paddingHorizontal: 16, paddingVertical: 10 },
});
