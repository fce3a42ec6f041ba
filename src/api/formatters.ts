/** Turkish texts for numbers, money, times and sizes. Calendar fields are those of the phone's time zone. */

export const MONTHS = [
  'Ocak',
  'Şubat',
  'Mart',
  'Nisan',
  'Mayıs',
  'Haziran',
  'Temmuz',
  'Ağustos',
  'Eylül',
  'Ekim',
  'Kasım',
  'Aralık',
] as const;

export const SHORT_MONTHS = [
  'Oca',
  'Şub',
  'Mar',
  'Nis',
  'May',
  'Haz',
  'Tem',
  'Ağu',
  'Eyl',
  'Eki',
  'Kas',
  'Ara',
] as const;

/** Sunday first. */
export const WEEKDAYS = ['Pazar', 'Pazartesi', 'Salı', 'Çarşamba', 'Perşembe', 'Cuma', 'Cumartesi'] as const;

const MISSING = '–';
const DAY_MS = 86_400_000;

// Numbers, money and quantities ----------------------------------------------

type MaybeNumber = number | null | undefined;

function isShown(value: MaybeNumber): value is number {
  return value != null && Number.isFinite(value);
}

/** The sign is that of the value before rounding: −0.2 without decimals is "-0". */
export function formatNumber(value: MaybeNumber, decimals = 0): string {
  if (!isShown(value)) return MISSING;
  // toFixed rounds the exact stored value, halves up.
  const [whole, fraction] = Math.abs(value).toFixed(decimals).split('.');
  const grouped = whole!.replace(/\B(?=(?:\d{3})+$)/g, '.');
  return `${value < 0 ? '-' : ''}${grouped}${fraction ? `,${fraction}` : ''}`;
}

export function formatMoney(amount: MaybeNumber): string {
  return isShown(amount) ? `${formatNumber(amount, 2)} ₺` : MISSING;
}

/** The unit is chosen before rounding: 999999 is "1.000 B ₺". */
export function formatMoneyShort(amount: MaybeNumber): string {
  if (!isShown(amount)) return MISSING;
  const magnitude = Math.abs(amount);
  if (magnitude >= 1_000_000) return `${formatNumber(amount / 1_000_000, 2)} Mn ₺`;
  if (magnitude >= 100_000) return `${formatNumber(amount / 1_000)} B ₺`;
  return `${formatNumber(amount, magnitude >= 1_000 ? 0 : 2)} ₺`;
}

/** Unsigned, only the magnitude is shown. The sign, too, is that of the value before rounding. */
export function formatPercent(value: MaybeNumber, signed = false): string {
  if (!isShown(value)) return MISSING;
  const rounded = Math.round(Math.abs(value) * 10) / 10;
  const text = formatNumber(rounded, Number.isInteger(rounded) ? 0 : 1);
  if (!signed || value === 0) return `%${text}`;
  return `${value > 0 ? '+' : '−'}%${text}`;
}

export function formatQty(value: MaybeNumber, unit?: string | null): string {
  if (!isShown(value)) return MISSING;
  const rounded = Math.round(value * 10_000) / 10_000;
  const decimals = String(rounded).split('.')[1]?.length ?? 0;
  return `${formatNumber(rounded, Math.min(decimals, 4))}${unit ? ` ${unit}` : ''}`;
}

export function formatHours(hours: MaybeNumber): string {
  return isShown(hours) ? `${formatQty(Math.round(hours * 10) / 10)} sa` : MISSING;
}

/** A point is read as the decimal sign unless the text also has a comma, so don't prefill fields with "1.000". */
export function parseDecimal(typed: string): number | null {
  const text = typed.replace(/\s/g, '');
  const plain = text.includes(',') ? text.replaceAll('.', '').replace(',', '.') : text;
  if (!/^-?(?:\d+\.?\d*|\.\d+)$/.test(plain)) return null;
  const value = Number(plain);
  return Number.isFinite(value) ? value : null;
}

const GROUPED = /^[1-9]\d{0,2}(?:\.\d{3})+$/;

/** For what never has three decimals, such as lira and pieces: 1.250 is more than a thousand there. */
export function parseGrouped(typed: string): number | null {
  const text = typed.trim();
  return parseDecimal(GROUPED.test(text) ? text.replaceAll('.', '') : text);
}

export function badgeCount(count: number): string {
  return count > 99 ? '99+' : String(count);
}

// Instants -------------------------------------------------------------------

/** Milliseconds, a date or the server's ISO 8601 text. 0 and "" mean none. */
export type Instant = Date | number | string | null | undefined;

/** The moment that a text is relative to. */
type Reference = Date | number;

export function parseDate(instant: Instant): Date | null {
  if (!instant) return null;
  const date = new Date(instant);
  return Number.isNaN(date.getTime()) ? null : date;
}

export function sameDay(a: Date, b: Date): boolean {
  return a.getFullYear() === b.getFullYear() && a.getMonth() === b.getMonth() && a.getDate() === b.getDate();
}

function two(value: number): string {
  return String(value).padStart(2, '0');
}

function midnight(date: Date): number {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();
}

/** Local calendar days from the date to the reference. Rounded, because some days have 23 or 25 hours. */
export function daysBefore(date: Date, reference: Date): number {
  return Math.round((midnight(reference) - midnight(date)) / DAY_MS);
}

export function formatTime(instant: Instant): string {
  const date = parseDate(instant);
  return date ? `${two(date.getHours())}:${two(date.getMinutes())}` : '';
}

export function formatDate(instant: Instant): string {
  const date = parseDate(instant);
  return date ? `${two(date.getDate())}.${two(date.getMonth() + 1)}.${date.getFullYear()}` : '';
}

export function formatLongDate(instant: Instant, reference: Reference = Date.now()): string {
  const date = parseDate(instant);
  if (!date) return '';
  const year = date.getFullYear();
  const text = `${date.getDate()} ${MONTHS[date.getMonth()]}`;
  return year === new Date(reference).getFullYear() ? text : `${text} ${year}`;
}

export function formatRelative(instant: Instant, reference: Reference = Date.now()): string {
  const date = parseDate(instant);
  if (!date) return '';
  const now = new Date(reference);
  const seconds = Math.round((now.getTime() - date.getTime()) / 1000);
  if (seconds < 60) return 'az önce';
  if (seconds < 3600) return `${Math.floor(seconds / 60)} dk önce`;
  const days = daysBefore(date, now);
  if (days === 0) return `${Math.floor(seconds / 3600)} sa önce`;
  if (days === 1) return `Dün ${formatTime(date)}`;
  if (date.getFullYear() === now.getFullYear()) {
    return `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]} ${formatTime(date)}`;
  }
  return `${formatDate(date)} ${formatTime(date)}`;
}

export function formatListTime(instant: Instant, reference: Reference = Date.now()): string {
  const date = parseDate(instant);
  if (!date) return '';
  const now = new Date(reference);
  const days = daysBefore(date, now);
  if (days <= 0) return formatTime(date);
  if (days === 1) return 'Dün';
  if (days < 7) return WEEKDAYS[date.getDay()]!;
  if (date.getFullYear() === now.getFullYear()) return `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]}`;
  return formatDate(date);
}

export function formatDayDivider(instant: Instant, reference: Reference = Date.now()): string {
  const date = parseDate(instant);
  if (!date) return '';
  const now = new Date(reference);
  const days = daysBefore(date, now);
  if (days <= 0) return 'Bugün';
  if (days === 1) return 'Dün';
  const weekday = WEEKDAYS[date.getDay()]!;
  if (days < 7) return weekday;
  const year = date.getFullYear();
  return `${date.getDate()} ${MONTHS[date.getMonth()]} ${year === now.getFullYear() ? weekday : year}`;
}

export function formatLastSeen(
  presence: { online?: boolean; last_seen?: Instant } | null | undefined,
  reference: Reference = Date.now(),
): string {
  if (presence?.online) return 'çevrimiçi';
  const relative = formatRelative(presence?.last_seen, reference);
  if (!relative) return '';
  return relative === 'az önce' ? 'az önce görüldü' : `son görülme ${relative}`;
}

export function greeting(reference: Reference = Date.now()): string {
  const hour = new Date(reference).getHours();
  if (hour >= 5 && hour < 12) return 'Günaydın';
  if (hour >= 12 && hour < 18) return 'İyi günler';
  if (hour >= 18 && hour < 23) return 'İyi akşamlar';
  return 'İyi geceler';
}

// Durations and sizes --------------------------------------------------------

export function formatClock(seconds: number): string {
  const total = Math.max(0, Math.floor(seconds));
  const hours = Math.floor(total / 3600);
  const minutes = Math.floor((total % 3600) / 60);
  const rest = two(total % 60);
  return hours > 0 ? `${hours}:${two(minutes)}:${rest}` : `${minutes}:${rest}`;
}

export function formatDurationText(seconds: MaybeNumber): string {
  if (seconds == null) return '';
  const total = Math.max(0, Math.round(seconds));
  if (total < 60) return `${total} sn`;
  const hours = Math.floor(total / 3600);
  const minutes = Math.floor((total % 3600) / 60);
  if (hours > 0) return minutes ? `${hours} sa ${minutes} dk` : `${hours} sa`;
  return total % 60 ? `${minutes} dk ${total % 60} sn` : `${minutes} dk`;
}

/** Seconds matter only in the first ten minutes of waiting. */
export function formatWaiting(seconds: MaybeNumber): string {
  if (!isShown(seconds)) return '';
  const total = Math.max(0, Math.round(seconds));
  if (total < 60) return `${total} sn`;
  const minutes = Math.floor(total / 60);
  return total % 60 && minutes < 10 ? `${minutes} dk ${total % 60} sn` : `${minutes} dk`;
}

export function formatBytes(bytes: MaybeNumber): string {
  if (!isShown(bytes) || bytes < 0) return '';
  if (bytes < 1024) return `${bytes} B`;
  if (bytes < 1_048_576) return `${Math.round(bytes / 1024)} KB`;
  return `${formatNumber(bytes / 1_048_576, 1)} MB`;
}

// Text -----------------------------------------------------------------------

/** Replaces the Turkish letters first, because toLowerCase makes two characters of "İ". */
export function trLower(text: string): string {
  return text.replaceAll('I', 'ı').replaceAll('İ', 'i').toLowerCase();
}

export function trUpper(text: string): string {
  return text.replaceAll('i', 'İ').replaceAll('ı', 'I').toUpperCase();
}

let turkishOrder: Intl.Collator | undefined;

/** Whose name comes first. On Android `localeCompare` makes a collator for every pair: a long list takes seconds. */
export function trCompare(a: string, b: string): number {
  turkishOrder ??= new Intl.Collator('tr');
  return turkishOrder.compare(a, b);
}

/** Lower case without accents, to compare a search query with texts. */
export function searchKey(text: string): string {
  // Decomposing separates the accents from all Turkish letters but "ı".
  return trLower(text)
    .replaceAll('ı', 'i')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
}

/** Facts on one line; those that are missing are left out. */
export const inOneLine = (...facts: readonly (string | number | false | null | undefined)[]): string =>
  facts.filter(Boolean).join(' · ');

/** Half a flag is a letter in a box, and an accent may be a character of its own. */
const FIRST_SIGN = /^(?:\p{RI}{2}|.\p{M}*)/su;

/** What one sees as the text's first letter, in upper case. */
export function firstSign(text: string): string {
  return trUpper(FIRST_SIGN.exec(text)?.[0] ?? '');
}

export function initials(name: string | null | undefined): string {
  const text = (name ?? '').trim();
  const words = text.startsWith('@') ? text.replace(/^@+/, '').split(/[\s._]+/) : text.split(/\s+/);
  const pieces = words.filter(Boolean);
  if (!pieces.length) return '?';
  const ends = pieces.length > 1 ? [pieces[0]!, pieces.at(-1)!] : [pieces[0]!];
  return ends.map(firstSign).join('');
}

export function normalizePhone(text: string): string {
  const trimmed = text.trim();
  return `${trimmed.startsWith('+') ? '+' : ''}${trimmed.replace(/\D/g, '')}`;
}

export function isPhoneLike(text: string): boolean {
  const digits = text.replace(/\D/g, '').length;
  return digits >= 10 && digits <= 13;
}
