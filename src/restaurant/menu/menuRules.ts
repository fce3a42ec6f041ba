import { parseDecimal } from '@/api/formatters';
import type { MenuInsights, MenuItem } from '@/api/records/restaurant';

/** All items, those sold out, those that nobody buys, or one category by its id. */
export type MenuFilter = 'all' | 'off' | 'dead' | number;

/** What the sales of the last days say about an item. */
export interface InsightTag {
  kind: 'star' | 'dead' | 'sleepy';
  text: string;
}

const NO_TAGS: ReadonlyMap<number, InsightTag> = new Map();

const withComma = (value: number): string => String(value).replace('.', ',');

export function insightTags(insights: MenuInsights | undefined): ReadonlyMap<number, InsightTag> {
  if (!insights?.has_sales) return NO_TAGS;
  const { days, stars, dead, sleepy } = insights;
  return new Map<number, InsightTag>([
    ...stars.map(({ id }, index) => [id, { kind: 'star', text: `Ciroda #${index + 1}` }] as const),
    ...dead.map(({ id }) => [id, { kind: 'dead', text: `${days} gündür satış yok` }] as const),
    ...sleepy.map(({ id, qty }) => [id, { kind: 'sleepy', text: `${days} günde ${withComma(qty)} adet` }] as const),
  ]);
}

export function passesFilter(item: MenuItem, filter: MenuFilter, tag: InsightTag | undefined): boolean {
  if (filter === 'all') return true;
  if (filter === 'off') return !item.active;
  return filter === 'dead' ? tag?.kind === 'dead' : item.category_id === filter;
}

/** How long an item lasts at today's rate, and how urgent that is. */
export function timeLeft(minutes: number | null): { text: string; urgency: 'none' | 'soon' | 'now' } {
  if (minutes === null) return { text: 'satış yok', urgency: 'none' };
  if (minutes < 60) return { text: `~${minutes} dk`, urgency: 'now' };
  const hours = Math.round(minutes / 6) / 10;
  return { text: `~${withComma(hours)} sa`, urgency: minutes === 60 ? 'now' : 'soon' };
}

// Prices ---------------------------------------------------------------------

const HIGHEST_PRICE = 999_999;

/** A price as the keypad edits it. */
export const priceText = (price: number | null): string => (price === null ? '' : withComma(price));

/** The typed price, or null when it cannot be one. An item may cost nothing. */
export function typedPrice(text: string): number | null {
  const price = parseDecimal(text);
  return price !== null && price >= 0 && price <= HIGHEST_PRICE ? price : null;
}
