import { formatDate, formatNumber, type Instant, parseDate } from '@/api/formatters';

const oneDecimal = (value: number, decimals = 1) => formatNumber(value, decimals).replace(/,0$/, '');

/** Likes, followers and the like: 9.999, 12,3 B, 1,2 Mn. */
export function compactCount(count: number | null | undefined): string {
  const whole = Math.max(0, Math.floor(count ?? 0));
  if (whole < 10_000) return formatNumber(whole);
  if (whole < 1_000_000) return `${oneDecimal(Math.floor(whole / 100) / 10, whole < 100_000 ? 1 : 0)} B`;
  return `${oneDecimal(Math.floor(whole / 100_000) / 10)} Mn`;
}

const HOUR = 3600;
const DAY = 24 * HOUR;

type Reference = Date | number;

/** How long ago, in as few letters as a card's head has room for. */
export function shortAgo(instant: Instant, reference: Reference = Date.now()): string {
  const date = parseDate(instant);
  if (!date) return '';
  const seconds = Math.round((Number(reference) - date.getTime()) / 1000);
  if (seconds < 60) return 'şimdi';
  if (seconds < HOUR) return `${Math.floor(seconds / 60)} dk`;
  if (seconds < DAY) return `${Math.floor(seconds / HOUR)} sa`;
  const days = Math.floor(seconds / DAY);
  if (days < 7) return `${days} g`;
  return days < 35 ? `${Math.floor(days / 7)} hf` : formatDate(date);
}

const SPOKEN: Record<string, string> = { dk: 'dakika', sa: 'saat', g: 'gün', hf: 'hafta' };

/** The same for screen readers. */
export function longAgo(instant: Instant, reference?: Reference): string {
  const short = shortAgo(instant, reference);
  if (short === 'şimdi') return 'az önce';
  const [count, unit = ''] = short.split(' ');
  return SPOKEN[unit] ? `${count} ${SPOKEN[unit]} önce` : short;
}

/** False for a time that is missing or cannot be read. */
export const isFuture = (instant: Instant, reference = Date.now()): boolean =>
  (parseDate(instant)?.getTime() ?? Number.NEGATIVE_INFINITY) > reference;
