import { daysBefore, formatTime, type Instant, parseDate, SHORT_MONTHS, WEEKDAYS } from '@/api/formatters';
import type { ConversationSummary, Message, MuteDuration } from '@/api/records/chat';

type Moment = Date | number;

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

/** How long messages of a conversation live, in seconds. */
export const DISAPPEAR_OPTIONS: readonly { value: number; label: string }[] = [
  { value: 0, label: 'Kapalı' },
  { value: 86_400, label: '24 saat' },
  { value: 604_800, label: '7 gün' },
  { value: 7_776_000, label: '90 gün' },
];

export const MUTE_OPTIONS: readonly { value: MuteDuration; label: string }[] = [
  { value: '1h', label: '1 saat' },
  { value: '8h', label: '8 saat' },
  { value: '1w', label: '1 hafta' },
  { value: 'forever', label: 'Ben açana kadar' },
];

export interface SchedulePreset {
  key: '1h' | 'today18' | 'tom09' | 'tom13' | 'mon09';
  label: string;
  date: Date;
}

/** Times that a message is often scheduled for. */
export function schedulePresets(now: Moment = Date.now()): SchedulePreset[] {
  const start = new Date(now);
  const at = (daysAhead: number, hour: number) =>
    new Date(start.getFullYear(), start.getMonth(), start.getDate() + daysAhead, hour);
  const inAnHour = new Date(start.getTime() + HOUR_MS);
  const thisEvening = at(0, 18);
  const toMonday = (8 - start.getDay()) % 7 || 7;
  const presets: (SchedulePreset | false)[] = [
    { key: '1h', label: `1 saat sonra · ${formatTime(inAnHour)}`, date: inAnHour },
    thisEvening.getTime() - start.getTime() > 30 * MINUTE_MS && {
      key: 'today18',
      label: 'Bugün 18:00',
      date: thisEvening,
    },
    { key: 'tom09', label: 'Yarın 09:00', date: at(1, 9) },
    { key: 'tom13', label: 'Yarın 13:00', date: at(1, 13) },
    // On a Sunday, Monday is the "tomorrow" above.
    toMonday > 1 && { key: 'mon09', label: 'Pazartesi 09:00', date: at(toMonday, 9) },
  ];
  return presets.filter((preset) => preset !== false);
}

/** Why a message cannot be scheduled for this time, or null. */
export function validateSendAt(
  date: Date,
  now: Moment = Date.now(),
  { min_seconds = 60, max_days = 365 }: { min_seconds?: number; max_days?: number } = {},
): string | null {
  const ahead = date.getTime() - Number(now);
  if (Number.isNaN(ahead)) return 'Geçerli bir zaman seçin.';
  if (ahead < min_seconds * 1000) {
    return `En az ${min_seconds >= 120 ? Math.round(min_seconds / 60) : 1} dakika sonrası seçilmeli.`;
  }
  return ahead > max_days * DAY_MS ? `En fazla ${max_days} gün sonrası seçilebilir.` : null;
}

/** A time as seen from today, such as "Yarın 09:00". */
export function formatWhen(when: Instant, now: Moment = Date.now()): string {
  const date = parseDate(when);
  if (!date) return '';
  const today = new Date(now);
  const days = daysBefore(today, date);
  const time = formatTime(date);
  if (days === 0) return `Bugün ${time}`;
  if (days === 1) return `Yarın ${time}`;
  if (days > 1 && days < 7) return `${WEEKDAYS[date.getDay()]} ${time}`;
  const year = date.getFullYear() === today.getFullYear() ? '' : ` ${date.getFullYear()}`;
  return `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]}${year} ${time}`;
}

export function disappearLabel(seconds: number | null | undefined): string {
  const option = DISAPPEAR_OPTIONS.find(({ value }) => value === (seconds ?? 0));
  return option?.label ?? `${Math.round(seconds! / 3600)} saat`;
}

/** How long a disappearing message still stays, or null for one that does not disappear. */
export function expiresIn(expiresAt: string | null | undefined, now: Moment = Date.now()): string | null {
  const end = parseDate(expiresAt);
  if (!end) return null;
  const left = end.getTime() - Number(now);
  if (left <= MINUTE_MS) return 'az kaldı';
  if (left < HOUR_MS) return `${Math.ceil(left / MINUTE_MS)} dk`;
  if (left < 2 * DAY_MS) return `${Math.ceil(left / HOUR_MS)} sa`;
  return `${Math.ceil(left / DAY_MS)} g`;
}

type Muted = Pick<ConversationSummary, 'muted' | 'muted_until'>;

/** The row keeps its flag after the mute has run out. */
export function isMutedNow({ muted, muted_until }: Muted, now: Moment = Date.now()): boolean {
  if (!muted || !muted_until) return muted;
  const end = parseDate(muted_until);
  return end !== null && end.getTime() > Number(now);
}

export function mutedText(conversation: Muted, now: Moment = Date.now()): string | null {
  if (!isMutedNow(conversation, now)) return null;
  return conversation.muted_until ? `Sessiz (${formatWhen(conversation.muted_until, now)})` : 'Sessiz';
}

export function canEditNow(
  { deleted, type, editable_until }: Pick<Message, 'deleted' | 'type' | 'editable_until'>,
  now: Moment = Date.now(),
): boolean {
  const end = parseDate(editable_until);
  return !deleted && type === 'text' && end !== null && end.getTime() > Number(now);
}
