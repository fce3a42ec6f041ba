import { parseDate, searchKey } from '@/api/formatters';
import type { KitchenTicket } from '@/api/records/restaurant';

/** Begins with the word that refreshes everything of the business. */
export const kitchenKey = (tenant: number | null, branch: number | null) => ['biz', 'kitchen', tenant, branch] as const;

// Columns --------------------------------------------------------------------

export type ColumnKey = 'new' | 'cooking' | 'ready';

export interface KitchenColumn {
  key: ColumnKey;
  label: string;
  /** Where the columns stand under tabs. */
  tab: string;
  dot: string;
  /** Shown while the column has no ticket. */
  empty: string;
}

export const KITCHEN_COLUMNS: readonly KitchenColumn[] = [
  { key: 'new', label: 'Yeni', tab: 'Yeni', dot: '#a78bfa', empty: 'Yeni sipariş yok' },
  { key: 'cooking', label: 'Hazırlanıyor', tab: 'Hazırlanıyor', dot: '#fbbf24', empty: 'Hazırlanan yok' },
  { key: 'ready', label: 'Hazır, alınmayı bekliyor', tab: 'Hazır', dot: '#34d399', empty: 'Bekleyen tabak yok' },
];

/** Null for a ticket that the kitchen has no more to do with. */
function columnOf({ status, started_at }: KitchenTicket): ColumnKey | null {
  if (status === 'ready') return 'ready';
  if (status !== 'preparing') return null;
  // Servers that do not know of starting leave the field out.
  return started_at === null ? 'new' : 'cooking';
}

const byText = (a: string | null, b: string | null) => ((a ?? '') < (b ?? '') ? -1 : Number((a ?? '') > (b ?? '')));

export function inColumns(tickets: readonly KitchenTicket[]): Record<ColumnKey, KitchenTicket[]> {
  const of = (key: ColumnKey) => tickets.filter((ticket) => columnOf(ticket) === key);
  return {
    new: of('new').sort((a, b) => byText(b.created_at, a.created_at)),
    cooking: of('cooking').sort((a, b) => byText(a.created_at, b.created_at)),
    ready: of('ready').sort((a, b) => byText(a.ready_at, b.ready_at)),
  };
}

// Times ----------------------------------------------------------------------

const MINUTE_MS = 60_000;
const USUAL_TARGET = 12;
/** The part of the target from which a ticket has to hurry. */
const HURRY_FROM = 0.75;
/** Minutes after which a ready dish has waited too long. */
const OVERDUE = 3;

/** A duration as minutes and seconds. */
export function mmss(duration: number): string {
  const seconds = Math.max(0, Math.floor(duration / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

export const since = (time: string | null | undefined, now: number): number =>
  now - (parseDate(time)?.getTime() ?? now);

export const cookingFor = ({ started_at, created_at }: KitchenTicket, now: number): number =>
  since(started_at ?? created_at, now);

export const targetOf = ({ target_min }: KitchenTicket): number =>
  target_min && target_min > 0 ? target_min : USUAL_TARGET;

export type Pace = 'onTime' | 'hurry' | 'late';

export function paceOf(ticket: KitchenTicket, now: number): Pace {
  const minutes = cookingFor(ticket, now) / MINUTE_MS;
  const target = targetOf(ticket);
  if (minutes > target) return 'late';
  return minutes >= HURRY_FROM * target ? 'hurry' : 'onTime';
}

/** Whole minutes beyond the target. */
export const lateBy = (ticket: KitchenTicket, now: number): number =>
  Math.floor(cookingFor(ticket, now) / MINUTE_MS - targetOf(ticket));

export const waitingMinutes = ({ ready_at }: KitchenTicket, now: number): number =>
  Math.max(0, Math.floor(since(ready_at, now) / MINUTE_MS));

export const isOverdue = (ticket: KitchenTicket, now: number): boolean => waitingMinutes(ticket, now) >= OVERDUE;

// Notes ----------------------------------------------------------------------

/** As `searchKey` folds them, so that a note counts however it was typed. */
const ALLERGY_WORDS = ['alerj', 'gluten', 'fistik', 'laktoz'];

export function isAllergy(note: string): boolean {
  const words = searchKey(note);
  return ALLERGY_WORDS.some((word) => words.includes(word));
}

// News -----------------------------------------------------------------------

/** What to say about tickets that have just arrived. */
export function arrivalText(arrived: readonly Pick<KitchenTicket, 'number' | 'table'>[]): string {
  const [first, ...others] = arrived;
  if (!first) return '';
  if (others.length) return `${arrived.length} yeni sipariş`;
  return `Yeni sipariş ${first.number}${first.table ? ` · Masa ${first.table}` : ''}`;
}
