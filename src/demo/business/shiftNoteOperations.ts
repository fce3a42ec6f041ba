import type { NoteKind, RestaurantOperations } from '@/api/records/restaurant';
import { isoTime, notFound } from '../answering';
import type { MockApi } from '../MockApi';
import { recordedNote, shiftNotes } from '../restaurant/restaurantSeeds';

type ShiftNoteGroup = Pick<RestaurantOperations, 'shiftNotes' | 'shiftNoteResolve' | 'waiterShiftNote'>;

const KINDS: NoteKind[] = ['complaint', 'repair', 'stock', 'praise', 'staff', 'other'];

export const shiftNoteOperations = (mock: MockApi): ShiftNoteGroup => {
  let notes = shiftNotes();
  return {
    shiftNotes: (days = 3) =>
      mock.b(() => {
        const open = notes.filter((note) => !note.resolved);
        const items = open.flatMap((note) => note.items);
        return {
          days,
          open: open.length,
          counts: Object.fromEntries(KINDS.map((kind) => [kind, items.filter((item) => item.kind === kind).length])),
          notes,
        };
      }),
    shiftNoteResolve: (id, done) =>
      mock.b(() => {
        const note = notes.find((known) => known.id === id);
        if (!note) throw notFound('Not bulunamadı.');
        return { note: Object.assign(note, { resolved: done, resolved_at: done ? isoTime() : null }) };
      }),
    waiterShiftNote: () =>
      mock.b(() => {
        const note = recordedNote();
        notes = [note, ...notes.filter((known) => known.id !== note.id)];
        return { note };
      }, 1600),
  };
};
