import { formatNumber } from '@/api/formatters';

/** Sums of decimal numbers drift: two decimals are all that money and quantities have. */
export const toCents = (amount: number): number => Math.round(amount * 100) / 100;

/** A quantity as waiter mode writes it: 2 or 1,50. */
export const qtyText = (qty: number): string => formatNumber(qty, Number.isInteger(qty) ? 0 : 2);
