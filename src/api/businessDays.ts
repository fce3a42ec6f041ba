/**
 * A business closes its day after midnight: its day runs from 05:00 to 05:00, Istanbul time. Dates are texts of the
 * form YYYY-MM-DD. All arithmetic is done in UTC, so the phone's own time zone plays no part.
 */

import { MONTHS, SHORT_MONTHS, WEEKDAYS } from './formatters';

/** Minutes ahead of UTC, the whole year. */
export const IST_OFFSET_MIN = 180;
export const DAY_START_HOUR = 5;
/** Days, both ends counted. */
export const MAX_RANGE_DAYS = 92;
/** The hours of a business day in their order, from 5 to 4. */
export const BUSINESS_HOURS: readonly number[] = Array.from({ length: 24 }, (_, i) => (i + DAY_START_HOUR) % 24);

export const PRESET_LABELS = {
  today: 'Bugün',
  yesterday: 'Dün',
  week: 'Bu hafta',
  month: 'Bu ay',
  custom: 'Özel',
} as const;

export type RangePreset = keyof typeof PRESET_LABELS;

export interface DateRange {
  from: string;
  to: string;
}

const SHORT_WEEKDAYS = ['Paz', 'Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt'] as const;
const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

type Moment = Date | number;

// Reading and writing date texts ---------------------------------------------

function utcDay(year: number, month: number, day: number): Date {
  // Date.UTC would take the years 0 to 99 for those of the 20th century.
  const date = new Date(0);
  date.setUTCFullYear(year, month, day);
  return date;
}

/** Null for a text of another form. A day or month outside its range carries over. */
function readDay(text: string): Date | null {
  const parts = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text);
  return parts && utcDay(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3]));
}

function writeDay(date: Date): string {
  return date.toISOString().slice(0, 10);
}

function two(value: number): string {
  return String(value).padStart(2, '0');
}

function modulo(value: number, divisor: number): number {
  return ((value % divisor) + divisor) % divisor;
}

/** Days since the Monday of the week. */
function sinceMonday(date: Date): number {
  return (date.getUTCDay() + 6) % 7;
}

// Business days and date arithmetic ------------------------------------------

export function businessDay(moment: Moment = Date.now()): string {
  return writeDay(new Date(Number(moment) + (IST_OFFSET_MIN - DAY_START_HOUR * 60) * MINUTE_MS));
}

/** The moment at which the current business day began. */
export function businessDayStart(moment: Moment = Date.now()): number {
  return Date.parse(businessDay(moment)) + (DAY_START_HOUR * 60 - IST_OFFSET_MIN) * MINUTE_MS;
}

export function istanbulHour(moment: Moment = Date.now()): number {
  return new Date(Number(moment) + IST_OFFSET_MIN * MINUTE_MS).getUTCHours();
}

export function addDays(day: string, n: number): string {
  const date = readDay(day);
  return date ? writeDay(new Date(date.getTime() + n * DAY_MS)) : day;
}

/** 0 is Sunday. */
export function weekdayOf(day: string): number {
  return readDay(day)?.getUTCDay() ?? 0;
}

export function rangeDays(from: string, to: string): number {
  const start = readDay(from);
  const end = readDay(to);
  return start && end ? Math.round((end.getTime() - start.getTime()) / DAY_MS) + 1 : 0;
}

export function isValidRange(from: string, to: string): boolean {
  const days = rangeDays(from, to);
  return days >= 1 && days <= MAX_RANGE_DAYS;
}

export function presetRange(preset: Exclude<RangePreset, 'custom'>, moment?: Moment): DateRange;
export function presetRange(preset: string, moment?: Moment): DateRange | undefined;
export function presetRange(preset: string, moment: Moment = Date.now()): DateRange | undefined {
  const today = businessDay(moment);
  switch (preset) {
    case 'today':
      return { from: today, to: today };
    case 'yesterday': {
      const yesterday = addDays(today, -1);
      return { from: yesterday, to: yesterday };
    }
    case 'week':
      return { from: addDays(today, -sinceMonday(readDay(today)!)), to: today };
    case 'month':
      return { from: `${today.slice(0, 8)}01`, to: today };
  }
}

// Labels ---------------------------------------------------------------------

/** The year is shown only when it is not that of the current business day. */
export function formatDay(day: string, moment: Moment = Date.now()): string {
  const date = readDay(day);
  if (!date) return day;
  const year = writeDay(date).slice(0, 4);
  const text = `${date.getUTCDate()} ${MONTHS[date.getUTCMonth()]}`;
  return year === businessDay(moment).slice(0, 4) ? text : `${text} ${year}`;
}

export function formatDayLong(day: string, moment: Moment = Date.now()): string {
  const date = readDay(day);
  return date ? `${formatDay(day, moment)} ${WEEKDAYS[date.getUTCDay()]}` : day;
}

export function formatDayShort(day: string): string {
  const date = readDay(day);
  return date ? `${date.getUTCDate()} ${SHORT_MONTHS[date.getUTCMonth()]}` : day;
}

export function weekdayShort(day: string): string {
  return SHORT_WEEKDAYS[weekdayOf(day)]!;
}

export function weekdayName(weekday: number): string {
  return WEEKDAYS[modulo(weekday, 7)]!;
}

export function rangeLabel(from: string, to: string, moment: Moment = Date.now()): string {
  if (from !== to) return `${formatDayShort(from)} – ${formatDayShort(to)}`;
  const today = businessDay(moment);
  if (from === today) return 'Bugün';
  return from === addDays(today, -1) ? 'Dün' : formatDay(from, moment);
}

export function hourLabel(hour: number): string {
  return two(modulo(hour, 24));
}

// The date picker's month ----------------------------------------------------

/** Weeks from Monday to Sunday; days of other months are null. January is 0. */
export function monthGrid(year: number, month: number): (string | null)[][] {
  const length = utcDay(year, month + 1, 0).getUTCDate();
  const cells: (string | null)[] = Array(sinceMonday(utcDay(year, month, 1))).fill(null);
  for (let day = 1; day <= length; day++) cells.push(`${year}-${two(month + 1)}-${two(day)}`);
  while (cells.length % 7) cells.push(null);
  return Array.from({ length: cells.length / 7 }, (_, week) => cells.slice(week * 7, week * 7 + 7));
}

export function monthTitle(year: number, month: number): string {
  return `${MONTHS[month]} ${year}`;
}
