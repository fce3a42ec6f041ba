import { trLower } from '@/api/formatters';
import type { StockCounts, StockItem, StockMoveType, StockStatus } from '@/api/records/operations';

/** What is written of an item: how much lies there, or how much came or went. */
export type StockOp = 'count' | StockMoveType;

/** Quantities nearer to one another than this are the same. */
const SAME = 0.00001;

export const sameQuantity = (a: number, b: number): boolean => Math.abs(a - b) < SAME;

const WHOLE_UNITS = ['adet', 'paket', 'şişe'];

/** How many decimals may be typed of a unit. */
export const qtyDecimals = (unit: string | null): number => (WHOLE_UNITS.includes(trLower(unit ?? '').trim()) ? 0 : 4);

export function stockStatusOf(quantity: number, min: number): StockStatus {
  if (quantity <= 0) return 'out';
  return min > 0 && quantity <= min ? 'low' : 'ok';
}

/** What will lie on the shelf afterwards. */
export function nextQuantity(current: number, op: StockOp, amount: number): number {
  const next = op === 'count' ? amount : op === 'in' ? current + amount : current - amount;
  return Math.round((op === 'in' ? next : Math.max(0, next)) * 10_000) / 10_000;
}

/** The branch's totals after one of its items has changed. */
export function countsAfter(counts: StockCounts, before: StockItem, after: StockItem): StockCounts {
  const moved = (total: number, belongs: (item: StockItem) => boolean) =>
    Math.max(0, total + Number(belongs(after)) - Number(belongs(before)));
  return {
    all: counts.all,
    low: moved(counts.low, (item) => item.status === 'low'),
    out: moved(counts.out, (item) => item.status === 'out'),
    alert: moved(counts.alert, (item) => item.tracked && item.status !== 'ok'),
  };
}
