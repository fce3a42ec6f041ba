import {
  badgeCount,
  daysBefore,
  formatNumber,
  formatTime,
  type Instant,
  parseDate,
  SHORT_MONTHS,
  trUpper,
  WEEKDAYS,
} from '@/api/formatters';
import type { Room, RoomFormat, RoomSort } from '@/api/records/spaces';

/** The formats of rooms, in the order in which they are offered. */
export const FORMAT_LABEL: Record<RoomFormat, string> = {
  chat: 'Sohbet',
  topics: 'Konular',
  gallery: 'Galeri',
  board: 'Pano',
  voice: 'Sesli',
};

/** A format that only a newer version knows is shown as a chat. */
export const formatLabel = (format: Room['format']): string =>
  Object.hasOwn(FORMAT_LABEL, format) ? FORMAT_LABEL[format as RoomFormat] : FORMAT_LABEL.chat;

/** Whether two records hold the same. */
export const isSame = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

/**
 * Keys in the cache of server data. `list` begins all of them: marking it stale marks everything about spaces.
 * A room's key without `parent` and `tag` is that of one view; `roomViews` begins those of all its views.
 */
export const SK = {
  list: ['spaces'],
  home: (id: number) => ['spaces', 'home', id],
  rooms: (id: number) => ['spaces', 'rooms', id],
  /** `tag` is a gallery's order, and "top" for every other room. */
  room: (id: number, parent?: number | null, tag?: RoomSort | '') => ['spaces', 'room', id, parent ?? 0, tag ?? ''],
  roomViews: (id: number) => ['spaces', 'room', id],
  event: (id: number) => ['spaces', 'event', id],
  invite: (code: string) => ['spaces', 'invite', code],
  peek: (code: string) => ['spaces', 'invite', code, 'peek'],
  bots: (id: number) => ['spaces', 'bots', id],
  bot: (botId: number) => ['spaces', 'bot', botId],
} as const;

const MINUTE_MS = 60_000;

/** The time left, as "2g 5s", "3s 20dk" or "7dk"; null when it has come or there is none. */
export function countdown(at: Instant, now: number = Date.now()): string | null {
  const left = (parseDate(at)?.getTime() ?? 0) - now;
  if (left <= 0) return null;
  const minutes = Math.floor(left / MINUTE_MS);
  const days = Math.floor(minutes / 1440);
  const hours = Math.floor((minutes % 1440) / 60);
  if (days > 0) return `${days}g ${hours}s`;
  return hours > 0 ? `${hours}s ${minutes % 60}dk` : `${Math.max(1, minutes)}dk`;
}

/** A clock time. */
export const hm = (time: Instant): string => formatTime(time);

/** "Bugün · 21:00–23:30". Other days than today and tomorrow are named by their weekday. */
export function eventWhen(start: Instant, end: Instant, now: Date = new Date()): string {
  const date = parseDate(start);
  if (!date) return '';
  const day = ['Bugün', 'Yarın'][daysBefore(now, date)] ?? WEEKDAYS[date.getDay()]!;
  return `${day} · ${hm(date)}${end ? `–${hm(end)}` : ''}`;
}

/** A typed time so many days from now, or null: "9.05" and "21:00" are times, "9:5" is none. */
export function typedMoment(day: number, typed: string, now = new Date()): Date | null {
  const [, hour, minute] = /^(\d{1,2})[:.](\d{2})$/.exec(typed.trim())?.map(Number) ?? [];
  if (hour === undefined || minute === undefined || hour > 23 || minute > 59) return null;
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, hour, minute);
}

export function ago(time: Instant, now: number = Date.now()): string {
  const date = parseDate(time);
  if (!date) return '';
  const passed = (now - date.getTime()) / MINUTE_MS;
  // Half a minute is still now; every other half is rounded up.
  const minutes = passed <= 0.5 ? 0 : Math.round(passed);
  if (minutes < 1) return 'şimdi';
  if (minutes < 60) return `${minutes} dk`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `${hours} sa`;
  return hours < 48 ? 'Dün' : `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]}`;
}

/** A clip's or recording's length, to the nearest second. */
export function clipTime(ms: number): string {
  const seconds = Math.max(0, Math.round(ms / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

/** 12480 is "12.480". */
export const num = (n: number): string => formatNumber(n);

/** What a counter of new messages shows. */
export const newLabel = (n: number | null | undefined): string => (n ? badgeCount(n) : '');

/** "Selin Aksoy" is "Selin". */
export const firstName = (name: string): string => name.split(' ')[0]!;

/** Rooms under their headings. The headings keep the order of their first room. */
export function groupRooms<R extends Pick<Room, 'section'>>(rooms: readonly R[]): { section: string; rooms: R[] }[] {
  const groups = new Map<string, R[]>();
  for (const room of rooms) {
    const section = trUpper(room.section || 'Odalar');
    groups.set(section, [...(groups.get(section) ?? []), room]);
  }
  return [...groups].map(([section, members]) => ({ section, rooms: members }));
}
