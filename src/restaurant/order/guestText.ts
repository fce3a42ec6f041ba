import { daysBefore, formatMoney } from '@/api/formatters';
import type { TableGuest } from '@/api/records/restaurant';

const MONTH_DAYS = 30;
/** From here on, months say more than days. */
const MONTHS_FROM = 45;

export function daysAgo(date: string, now = Date.now()): string {
  const days = daysBefore(new Date(date), new Date(now));
  if (days <= 0) return 'bugün';
  if (days === 1) return 'dün';
  return days < MONTHS_FROM ? `${days} gün önce` : `${Math.round(days / MONTH_DAYS)} ay önce`;
}

/** How often and how recently the guest came, and what they spend. */
export function visitText({ visits, last_visit, avg_spend }: TableGuest, now?: number): string {
  const last = last_visit && !Number.isNaN(Date.parse(last_visit)) ? [`son gelişi ${daysAgo(last_visit, now)}`] : [];
  const spend = avg_spend ? [`ort. ${formatMoney(avg_spend)}`] : [];
  return [`${visits}. ziyaret`, ...last, ...spend].join(' · ');
}

export const birthdayText = (days: number): string =>
  days === 0 ? 'Bugün doğum günü! Tebrik etmeyi unutmayın.' : `${days} gün sonra doğum günü`;
