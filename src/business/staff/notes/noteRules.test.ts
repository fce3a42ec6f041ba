/*
 * Pins down which notes each filter lets through and when a table is named before an item's text.
 */
import type { ShiftNote } from '@/api/records/restaurant';
import { type NoteFilter, passesFilter, tableBefore } from './noteRules';

/**
 * The cast lets a note carry only the fields that passesFilter reads.
 */
const note = (resolved: boolean, ...kinds: string[]) =>
  ({ resolved, items: kinds.map((kind) => ({ kind, text: '', table: null })) }) as ShiftNote;

test.each<[NoteFilter, string]>([
  ['open', 'open repair, open praise'],
  ['all', 'open repair, open praise, done repair'],
  ['repair', 'open repair'],
  ['staff', ''],
])('the filter %s', (filter, shown) => {
  // The repair stands second in its note, so a filter that looked only at the first item would
  // fail here.
  const notes = {
    'open repair': note(false, 'stock', 'repair'),
    'open praise': note(false, 'praise'),
    'done repair': note(true, 'repair'),
  };
  const names = Object.entries(notes).filter(([, one]) => passesFilter(one, filter));
  expect(names.map(([name]) => name).join(', ')).toBe(shown);
});

test.each([
  ['Servis çok beğenildi.', 'Bahçe 2', 'Bahçe 2'],
  ['BAHÇE 2 servisi çok beğendi.', 'Bahçe 2', null],
  ['IĞDIR masası üşüdü.', 'Iğdır', null],
  ['Limon bitti.', null, null],
])('"%s" at table %s', (text, table, before) => {
  expect(tableBefore({ kind: 'other', text, table })).toBe(before);
});
