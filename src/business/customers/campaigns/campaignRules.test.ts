/*
 * Pins down the campaign rules with tables of inputs and expected results: the texts for days,
 * hours, dates and branches, and the status after a switch. The rules are plain functions, and the
 * day is passed in, so no case depends on the clock.
 */
import type { Campaign } from '@/api/records/operations';
import { branchesLabel, daysLabel, scheduleLines, switched } from './campaignRules';

/**
 * The cases below sit right around this day: an end one day earlier gives "ended", a start one day
 * later gives "scheduled".
 */
const TODAY = '2026-03-17';

/**
 * Fills in only the schedule fields, all null, and casts the result. A rule that began to read
 * another field would get undefined here without a type error.
 */
const campaign = (more: Partial<Campaign>) =>
  ({ days: null, time_from: null, time_to: null, starts_on: null, ends_on: null, ...more }) as Campaign;

// Order and duplicates in the input make no difference, and numbers outside 1 to 7 match no day.
// Spans do not wrap around the week: 7, 1, 2 gives "Pzt, Sal, Paz".
test.each([
  [null, 'Her gün'],
  [[7, 6, 5, 4, 3, 2, 1], 'Her gün'],
  [[1, 2, 3, 4, 5], 'Pzt–Cum'],
  [[6, 7], 'Cmt, Paz'],
  [[1, 2, 3, 5, 6, 7], 'Pzt–Çar, Cum–Paz'],
  [[7, 1, 2], 'Pzt, Sal, Paz'],
  [[2, 2, 3], 'Sal, Çar'],
  [[0, 8], 'Gün seçilmemiş'],
])('the days %j', (days, label) => {
  expect(daysLabel(days)).toBe(label);
});

test.each<[Partial<Campaign>, string[]]>([
  [{}, ['Her gün · Tüm gün']],
  [{ time_from: '14:00', time_to: '17:00' }, ['Her gün · 14:00–17:00']],
  [{ time_from: '14:00' }, ['Her gün · Başlangıç saati 14:00']],
  [{ time_to: '17:00', ends_on: '2020-04-01' }, ['Her gün · Bitiş saati 17:00', 'Bitiş 1 Nisan 2020']],
  [{ starts_on: '2020-03-01', ends_on: '2020-04-01' }, ['Her gün · Tüm gün', '1 Mart 2020 – 1 Nisan 2020']],
])('%o applies', (more, lines) => {
  expect(scheduleLines(campaign(more))).toEqual(lines);
});

// Null stands for all branches, while an empty list means that none is chosen.
test.each([
  [null, 'Tüm şubeler'],
  [[], 'Şube seçilmemiş'],
  [[3, 9], 'Moda, Şube 9'],
])('the branches %j', (ids, label) => {
  expect(branchesLabel(ids, new Map([[3, 'Moda']]))).toBe(label);
});

// The first and the last day both count: a campaign that starts and ends today is running.
test.each<[Partial<Campaign>, boolean, string]>([
  [{}, false, 'paused'],
  [{}, true, 'running'],
  [{ starts_on: TODAY, ends_on: TODAY }, true, 'running'],
  [{ ends_on: '2026-03-16' }, true, 'ended'],
  [{ starts_on: '2026-03-18' }, true, 'scheduled'],
])('%o switched %s is %s', (more, active, status) => {
  expect(switched(campaign(more), active, TODAY)).toMatchObject({ active, status });
});
