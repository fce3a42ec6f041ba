/*
 * Covers the order of working people, the texts for shifts and hours, and the counting and
 * labelling of attendance states. The records are partial objects with casts and hold just the
 * fields that the rules read.
 */
import type { AttendanceRecord, StaffDay, WorkingPerson } from '@/api/records/operations';
import { attendanceCounts, byShift, hoursText, shiftHours, statusChip } from './staffRules';

const person = (name: string, start: string | null, on_now = false) => ({ name, start, on_now }) as WorkingPerson;

test('who works now comes first, then whoever begins earlier, by name at the same hour', () => {
  // Cem stands before Çağla because Ç is a letter of its own after C in Turkish; sorted as a plain
  // C, Çağla would come first. Ali has no start and comes last in spite of his name.
  const people = [
    person('Deniz', '09:00'),
    person('Ali', null),
    person('Çağla', '09:00'),
    person('Cem', '09:00'),
    person('Zeynep', '08:00', true),
    person('Yusuf', '07:30', true),
  ];
  expect(byShift(people).map(({ name }) => name)).toEqual(['Yusuf', 'Zeynep', 'Cem', 'Çağla', 'Deniz', 'Ali']);
});

// A missing start gives the dash, whatever the end is.
test.each([
  [{ start: '08:00', end: '16:00' }, '08:00–16:00'],
  [{ start: '08:00', end: null }, '08:00'],
  [{ start: null, end: null }, '–'],
])('the hours of %o', (shift, text) => {
  expect(shiftHours(shift)).toBe(text);
});

test('states are counted in one order and under the words of the server', () => {
  // The keys are out of order on purpose of the check: present has to move to the front, errand is
  // unknown and goes last, and overtime drops out with its 0. The empty label of the last item
  // must not hide the one before it.
  const attendance = {
    summary: { errand: 2, absent: 1, overtime: 0, present: 3 },
    items: [
      { status: 'absent', status_label: 'Haber vermedi' },
      { status: 'absent', status_label: '' },
    ],
  } as unknown as NonNullable<StaffDay['attendance']>;
  expect(attendanceCounts(attendance).map(({ label, count, tone }) => [label, count, tone])).toEqual([
    ['Geldi', 3, 'good'],
    ['Haber vermedi', 1, 'bad'],
    ['errand', 2, 'zinc'],
  ]);
  // Every plain object inherits a property called constructor, so a lookup without Object.hasOwn
  // would find a function here instead of nothing.
  expect(statusChip('constructor')).toEqual({ label: 'constructor', tone: 'zinc' });
});

test('only hours that there are get a word', () => {
  // 7.25 is rounded to one decimal and written with a comma, and the overtime of 0 leaves no word
  // behind.
  const hours = { worked_hours: 7.25, overtime_hours: 0, missing_hours: 1 } as AttendanceRecord;
  expect(hoursText(hours)).toBe('Çalışılan 7,3 sa · Eksik 1 sa');
});
