import { daysBefore, formatTime, type Instant, parseDate } from '@/api/formatters';
import { type SchedulePreset, schedulePresets } from '@/chat/engine/conversations/chatOptions';

/** Half hours from 06:00 to 23:30. */
export const SLOTS: readonly string[] = Array.from({ length: 36 }, (_, i) => {
  const hour = String(6 + Math.floor(i / 2)).padStart(2, '0');
  return `${hour}:${i % 2 ? '30' : '00'}`;
});

const WEEKDAYS = ['Paz', 'Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt'];
const DAYS = 7;

/** The chosen moment. A preset wins over day and time; the moment that a message had wins over both. */
export interface ScheduleChoice {
  /** Days from the opening moment's date. */
  day: number;
  /** HH:MM */
  time: string | null;
  preset: SchedulePreset['key'] | null;
  kept: Date | null;
}

export const NO_CHOICE: ScheduleChoice = { day: 0, time: null, preset: null, kept: null };

/** The choice for a message that is scheduled already, also for a time without a chip. */
export function choiceFor(at: Instant, opened: number): ScheduleChoice {
  const kept = parseDate(at);
  return kept ? { day: daysBefore(new Date(opened), kept), time: formatTime(kept), preset: null, kept } : NO_CHOICE;
}

export function sendTime({ day, time, preset, kept }: ScheduleChoice, opened: number): Date | null {
  if (kept) return kept;
  if (preset) return schedulePresets(opened).find(({ key }) => key === preset)?.date ?? null;
  if (!time) return null;
  const [hour, minute] = time.split(':').map(Number);
  const date = new Date(opened);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + day, hour, minute);
}

/** Index of the day's first half hour that can still be chosen. */
export function firstSlot({ day, kept }: ScheduleChoice, opened: number): number {
  if (day > 0 && !kept) return 0;
  const wanted = formatTime(kept ?? opened);
  return Math.max(
    0,
    SLOTS.findIndex((slot) => slot >= wanted),
  );
}

export function dayLabels(opened: number): string[] {
  const date = new Date(opened);
  return Array.from({ length: DAYS }, (_, offset) => {
    if (offset === 0) return 'Bugün';
    if (offset === 1) return 'Yarın';
    const day = new Date(date.getFullYear(), date.getMonth(), date.getDate() + offset);
    return `${WEEKDAYS[day.getDay()]} ${day.getDate()}`;
  });
}
