import { formatNumber, formatPercent } from '@/api/formatters';
import type { LoyaltyCustomer } from '@/api/records/restaurant';

type Points = Pick<LoyaltyCustomer, 'canRedeem' | 'points' | 'minRedeem' | 'maxPct'>;

/** Whether the points can be spent now, and if not, why. */
export function redeemText({ canRedeem, points, minRedeem, maxPct }: Points): string {
  const least = formatNumber(minRedeem);
  if (canRedeem) return `En az ${least} puan · hesapta en çok ${formatPercent(maxPct)}`;
  return points < minRedeem ? `Kullanmak için en az ${least} puan gerekir` : 'Puan şu an kullanılamıyor';
}
