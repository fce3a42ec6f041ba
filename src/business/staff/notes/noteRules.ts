import { trLower } from '@/api/formatters';
import type { NoteKind, ShiftNote, ShiftNoteItem } from '@/api/records/restaurant';

/** Open notes, every note, or open notes that tell of one kind of thing. */
export type NoteFilter = 'open' | 'all' | NoteKind;

export function passesFilter({ resolved, items }: ShiftNote, filter: NoteFilter): boolean {
  if (filter === 'all') return true;
  return !resolved && (filter === 'open' || items.some(({ kind }) => kind === filter));
}

/** The table to name before an item's text, unless the text names it itself. */
export const tableBefore = ({ table, text }: ShiftNoteItem): string | null =>
  table && !trLower(text).includes(trLower(table)) ? table : null;
