import type { NoteKind, RestaurantOperations } from '@/api/records/restaurant';
import { isoTime, notFound } from '../../answering';
import type { Restaurant, RestaurantCaller } from '../../restaurant/restaurantOperations';
import { recordedNote } from '../../restaurant/restaurantSeeds';
import { actorOf } from '../callers';

type ShiftNoteGroup = Pick<RestaurantOperations, 'shiftNotes' | 'shiftNoteResolve' | 'waiterShiftNote'>;

const KINDS: NoteKind[] = ['complaint', 'repair', 'stock', 'praise', 'staff', 'other'];

export const shiftNoteOperations = (mock: RestaurantCaller, restaurant: Restaurant): ShiftNoteGroup => ({
  shiftNotes: (days = 3) =>
    mock.b(() => {
      const { notes } = restaurant;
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
      const note = restaurant.notes.find((known) => known.id === id);
      if (!note) throw notFound('Not bulunamadı.');
      return { note: Object.assign(note, { resolved: done, resolved_at: done ? isoTime() : null }) };
    }),
  waiterShiftNote: () =>
    mock.b(() => {
      const note = { ...recordedNote(), user: actorOf(mock.ctx()) };
      restaurant.notes = [note, ...restaurant.notes.filter((known) => known.id !== note.id)];
      return { note };
    }, 1600),
});
