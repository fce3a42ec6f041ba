import { PRODUCT_SITE } from '@/api/appConfig';
import { formatMoney, formatNumber, SHORT_MONTHS } from '@/api/formatters';
import type { ValueReport } from '@/api/records/restaurant';

/** In days. */
export const VALUE_PERIODS = [7, 30, 90] as const;

/** One colour for a source in the ring and in the table. */
export const SOURCE_COLORS = { loyalty: '#a78bfa', promo: '#fb923c', qr: '#38bdf8' } as const;

export type ValueSource = keyof typeof SOURCE_COLORS;

/** A business day as "5 Kas"; any other text as it is. */
export function shortDay(day: string): string {
  const [, month, date] = /^\d{4}-(\d{2})-(\d{2})$/.exec(day) ?? [];
  const name = SHORT_MONTHS[Number(month) - 1];
  return name ? `${Number(date)} ${name}` : day;
}

/** Endings of the spoken numbers 0 to 9, and of the tens. */
const ONES = ['ı', 'i', 'si', 'ü', 'ü', 'i', 'sı', 'si', 'i', 'u'];
const TENS = ['ü', 'u', 'si', 'u', 'ı', 'si', 'ı', 'i', 'i', 'ı'];

/** "%22'si", "%30'u": the ending follows the sound of the number. */
export function percentOf(share: number): string {
  const [ones, tens] = [share % 10, Math.floor(share / 10) % 10];
  return `%${share}'${share === 0 || ones ? (ONES[ones] ?? 'si') : TENS[tens]}`;
}

/** Length of the fee's bar, in percent of the full bar of the sales that the product has brought. */
export function feeWidth(fee: number, total: number): number {
  return total > 0 ? Math.min(100, Math.max(2, (fee / total) * 100)) : 0;
}

const GAP = 4;

/** The strokes of a ring: where each begins and how long it is. One that is shorter than the gap has no length. */
export function ringArcs(amounts: readonly number[], circumference: number): { start: number; length: number }[] {
  const total = amounts.reduce((sum, amount) => sum + amount, 0) || 1;
  let end = 0;
  return amounts.map((amount) => {
    const start = end;
    const arc = (amount / total) * circumference;
    end += arc;
    return { start, length: Math.max(0, arc - GAP) };
  });
}

const SITE_NAME = PRODUCT_SITE.replace(/^https?:\/\//, '').replace(/\/.*$/, '');

/** The report in a few sentences, for others to read. */
export function shareText({ days, multiple, brought, caught }: ValueReport): string {
  const times = multiple && multiple >= 1 ? ` (ücretinin ${formatNumber(multiple, 1)} katı)` : '';
  return [
    `Mirelo son ${days} günde işletmeme ${formatMoney(brought.total)} satış getirdi${times}.`,
    brought.loyalty.members ? `${brought.loyalty.members} müşterim sadakat kartıyla tekrar geldi.` : '',
    caught.cash_short > 0 ? `Kasada ${formatMoney(caught.cash_short)} eksik fark yakalandı.` : '',
    SITE_NAME,
  ]
    .filter(Boolean)
    .join(' ');
}
