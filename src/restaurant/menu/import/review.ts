import { trLower } from '@/api/formatters';
import type { ImportCategory, ImportItem } from '@/api/records/restaurant';
import { moneyInput, parseMoney } from '../../core/amounts';
import { hasPrice } from './importRules';

/** An item while it is looked through. Names can be the same and change, so each has an id of its own. */
export interface ReviewRow {
  id: number;
  item: ImportItem;
  /** What has been typed into the price field. */
  typed: string | null;
}

export interface ReviewCategory {
  id: number;
  category: ImportCategory;
  rows: ReviewRow[];
}

export type Review = readonly ReviewCategory[];

export function openReview(categories: readonly ImportCategory[]): Review {
  let lastId = 0;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };
  return categories.map((category) => ({
    id: nextId(),
    category,
    rows: category.items.map((item) => ({ id: nextId(), item, typed: null })),
  }));
}

export const reviewed = (review: Review): ImportCategory[] =>
  review.map(({ category, rows }) => ({ ...category, items: rows.map(({ item }) => item) }));

const change = (review: Review, id: number, update: (row: ReviewRow) => ReviewRow): Review =>
  review.map((part) =>
    part.rows.some((row) => row.id === id)
      ? { ...part, rows: part.rows.map((row) => (row.id === id ? update(row) : row)) }
      : part,
  );

export const renamed = (review: Review, id: number, name_tr: string): Review =>
  change(review, id, (row) => ({ ...row, item: { ...row.item, name_tr } }));

/** Somebody who types a price has looked at it. */
export const priced = (review: Review, id: number, typed: string): Review =>
  change(review, id, (row) => ({
    ...row,
    typed,
    item: { ...row.item, price: parseMoney(typed) ?? 0, uncertain: false },
  }));

/** A category goes with its last item. */
export const without = (review: Review, id: number): Review =>
  review
    .map((part) => ({ ...part, rows: part.rows.filter((row) => row.id !== id) }))
    .filter(({ rows }) => rows.length > 0);

export const priceField = ({ item, typed }: ReviewRow): string =>
  typed ?? (hasPrice(item) ? moneyInput(item.price ?? 0) : '');

/** What is wrong with a row that needs a look. */
export const doubt = (item: ImportItem): string =>
  hasPrice(item) ? item.note || 'Fiyatı kontrol edin' : 'Fiyatı girin';

/** Whether the menu has the category already. */
export const isKnown = ({ name_tr }: ImportCategory, existing: readonly string[]): boolean =>
  existing.some((name) => trLower(name) === trLower(name_tr.trim()));
