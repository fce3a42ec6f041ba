import { formatNumber, trLower } from '@/api/formatters';
import type { ImportCategory, ImportItem } from '@/api/records/restaurant';

/** Photos that one import takes. */
export const MOST_PAGES = 4;

const nameKey = ({ name_tr }: { name_tr: string }): string => trLower(name_tr.trim());

/** Adds what another page holds. What is known already stays as it is, price and all. */
export function mergeCats(base: readonly ImportCategory[], incoming: readonly ImportCategory[]): ImportCategory[] {
  const merged = base.map((category) => ({ ...category, items: [...category.items] }));
  for (const category of incoming) {
    const known = merged.find((one) => nameKey(one) === nameKey(category));
    if (!known) {
      merged.push({ ...category, items: [...category.items] });
      continue;
    }
    const names = new Set(known.items.map(nameKey));
    for (const item of category.items) {
      if (names.has(nameKey(item))) continue;
      names.add(nameKey(item));
      known.items.push(item);
    }
  }
  return merged;
}

export const hasPrice = ({ price }: ImportItem): boolean => (price ?? 0) > 0;

export const needsCheck = (item: ImportItem): boolean => !hasPrice(item) || item.uncertain === true;

const itemsOf = (categories: readonly ImportCategory[]) => categories.flatMap(({ items }) => items);

export const missingPrices = (categories: readonly ImportCategory[]): number =>
  itemsOf(categories).filter((item) => !hasPrice(item)).length;

/** What has been read so far, with the first `n` items. */
export function scanSummary(categories: readonly ImportCategory[], n = 3) {
  const items = itemsOf(categories);
  return {
    total: items.length,
    check: items.filter(needsCheck).length,
    chips: items.slice(0, n).map((item) => ({
      name: item.name_tr,
      /** Null when somebody has to look at it. */
      price: needsCheck(item) ? null : (item.price ?? null),
    })),
    more: Math.max(0, items.length - n),
  };
}

/** 95 or 1.250,50. */
export const priceLabel = (price: number): string => formatNumber(price, Number.isInteger(price) ? 0 : 2);

/** What the menu takes: everything that the reader has found, but not its doubts. */
export const toSave = (categories: readonly ImportCategory[]): ImportCategory[] =>
  categories.map((category) => ({
    ...category,
    items: category.items.map(({ uncertain: _, note: __, ...item }) => ({ ...item, name_tr: item.name_tr.trim() })),
  }));

/** By it the server knows an import that it has saved before. */
export const importKey = (): string => `mi-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}`;
