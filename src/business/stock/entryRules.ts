/*
 * Judges what is typed into a stock sheet: a parsed number goes in, and a number that may be saved
 * comes out with a caption, or null with a caption that says what is wrong. Comparing and
 * projecting go through `sameQuantity` and `nextQuantity`, which the saving code uses too, so a
 * previewed balance follows the same rounding and the same floor at zero.
 */
import { formatQty, parseDecimal } from '@/api/formatters';
import type { StockItem, StockMoveType } from '@/api/records/operations';
import { nextQuantity, sameQuantity } from './stockRules';

const COUNT_MAX = 99_999_999;
const MOVE_MAX = 1_000_000;

const REASON_MIN = 2;
export const REASON_MAX = 200;

/** What a sheet says of the number that has been typed. `value` is null while it cannot be saved. */
export interface Entry {
  value: number | null;
  caption: string;
}

export function countEntry(typed: string, { quantity, unit }: StockItem): Entry {
  const value = parseDecimal(typed);
  if (value === null || value < 0) return { value: null, caption: 'Sayılan miktarı girin' };
  if (value > COUNT_MAX) return { value: null, caption: 'Miktar çok büyük' };
  // Has to come before the sign is chosen: a difference below the tolerance would otherwise read
  // as a plus or minus of nothing. The value stays savable, as a count may confirm the old
  // quantity.
  if (sameQuantity(value, quantity)) return { value, caption: 'Fark yok' };
  const size = formatQty(Math.abs(value - quantity), unit);
  return { value, caption: `Fark: ${value > quantity ? '+' : '−'}${size}` };
}

export function moveEntry(typed: string, type: StockMoveType, { quantity, unit }: StockItem): Entry {
  const value = parseDecimal(typed);
  if (value !== null && value > MOVE_MAX) return { value: null, caption: 'Miktar en fazla 1.000.000 olabilir' };
  // Zero is refused here but accepted by `countEntry`: a shelf can be counted as empty, but a
  // movement has to move something.
  if (value === null || value <= 0) {
    return { value: null, caption: type === 'in' ? 'Eklenecek miktarı girin' : 'Düşülecek miktarı girin' };
  }
  const next = formatQty(nextQuantity(quantity, type, value), unit);
  // Taking 5 from 2 previews 0, not −3, and this suffix explains why.
  const stops = type !== 'in' && value > quantity ? ' (0’ın altına inmez)' : '';
  return { value, caption: `Yeni bakiye: ${formatQty(quantity)} → ${next}${stops}` };
}

/** Ready-made reasons, to be tapped. */
export const REASONS: Record<StockMoveType, readonly string[]> = {
  waste: ['Bozuldu', 'Yere düştü', 'Son kullanma tarihi geçti', 'Hatalı hazırlık'],
  out: ['Şubeye transfer', 'Personel yemeği', 'İkram', 'Numune'],
  in: ['Tedarikçi teslimatı', 'Sayım farkı'],
};

/** The reason after a change of type: what was typed stays, a ready-made reason of the old type goes. */
export const reasonAfterSwitch = (reason: string, from: StockMoveType): string =>
  REASONS[from].includes(reason.trim()) ? '' : reason;

export function reasonFault(type: StockMoveType, reason: string): string | null {
  const { length } = reason.trim();
  // Incoming goods may go without a reason, yet the upper limit below holds for them too.
  if (type !== 'in' && length < REASON_MIN) return 'Bir neden seçin ya da yazın (en az 2 karakter).';
  return length > REASON_MAX ? 'Neden en fazla 200 karakter olabilir.' : null;
}
