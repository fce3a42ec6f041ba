import { formatNumber, parseGrouped } from '@/api/formatters';

/** Sums of decimal numbers drift: two decimals are all that money and quantities have. */
export const toCents = (amount: number): number => Math.round(amount * 100) / 100;

/** A quantity as waiter mode writes it: 2 or 1,50. */
export const qtyText = (qty: number): string => formatNumber(qty, Number.isInteger(qty) ? 0 : 2);

/** What a money field is filled with: no points between thousands, because a single point is read as the decimal sign. */
export const moneyInput = (amount: number): string =>
  formatNumber(amount, Number.isInteger(toCents(amount)) ? 0 : 2).replaceAll('.', '');

/** An amount as typed or pasted into a money field. */
export const parseMoney = (typed: string): number | null => parseGrouped(typed.replace(/₺|TL/i, ''));
