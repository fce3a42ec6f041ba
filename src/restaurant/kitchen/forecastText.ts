import { formatNumber, formatQty } from '@/api/formatters';
import type { KitchenForecast } from '@/api/records/restaurant';

/** Sunday first: "göre" asks for this form. */
const WEEKDAY_DATIVE = ['pazara', 'pazartesiye', 'salıya', 'çarşambaya', 'perşembeye', 'cumaya', 'cumartesiye'];

export const isBusyHour = ({ level }: KitchenForecast): boolean => level === 'busy' || level === 'rush';

export function expectation({ weeks, expected, normal }: KitchenForecast, today = new Date()): string {
  const usual = normal ? ` (normal ${formatNumber(normal)})` : '';
  return `Geçen ${weeks} ${WEEKDAY_DATIVE[today.getDay()]} göre ~${formatQty(expected)} sipariş bekleniyor${usual}`;
}
