import { BUSINESS_HOURS, businessDay, istanbulHour, weekdayOf } from '@/api/businessDays';
import { FIRST_BRANCH } from '../personas';

/**
 * The demo's figures come out of texts such as "2026-01-02:3": the same day shows the same numbers on every visit and
 * on every phone.
 */

export const cents = (amount: number): number => Math.round(amount * 100) / 100;

export const sumOf = (amounts: readonly number[]): number => amounts.reduce((sum, amount) => sum + amount, 0);

/** A number from 0 to below 1, with five decimals, that looks random and always belongs to this text. */
export function rnd(key: string): number {
  let hash = 2166136261;
  for (let i = 0; i < key.length; i += 1) hash = Math.imul(hash ^ key.charCodeAt(i), 16777619);
  const mixed = Math.imul(hash ^ (hash >>> 13), 1540483477);
  return (((mixed ^ (mixed >>> 15)) >>> 0) % 100_000) / 100_000;
}

// The shape of a day ---------------------------------------------------------

/** A small peak at lunch, a higher one in the evening, and closed from two to seven in the morning. */
function hourWeight(hour: number): number {
  if (hour >= 2 && hour < 7) return 0;
  const lunch = Math.exp(-((hour - 13) ** 2) / 4.5);
  const evening = 1.25 * Math.exp(-((hour - 20) ** 2) / 5);
  const breakfast = hour >= 8 && hour <= 11 ? 0.25 : 0;
  return lunch + evening + breakfast + (hour >= 7 ? 0.05 : 0.02);
}

const weights = BUSINESS_HOURS.map(hourWeight);

/** The share of a day's sales that each hour brings, in the order of the business day. */
export const HOUR_SHARES: readonly number[] = weights.map((weight) => weight / sumOf(weights));

/** How many hours of the business day have passed; the running one counts by the minute. */
export const hoursPassed = (now: number): number =>
  BUSINESS_HOURS.indexOf(istanbulHour(now)) + new Date(now).getUTCMinutes() / 60;

// A branch's days ------------------------------------------------------------

const averageTicket = (branch: number): number => (branch === FIRST_BRANCH.id ? 148 : 126);

function weekdayFactor(day: string): number {
  const weekday = weekdayOf(day);
  if (weekday === 5 || weekday === 6) return 1.35;
  return weekday === 0 ? 1.2 : 1;
}

/** What the branch takes on a whole business day. */
export function dayNet(day: string, branch: number): number {
  const base = branch === FIRST_BRANCH.id ? 21_500 : 15_800;
  return cents(base * weekdayFactor(day) * (0.82 + rnd(`${day}:${branch}`) * 0.36));
}

export interface DayFigures {
  net: number;
  receipts: number;
}

/** What the branch has taken when so many hours of the day have passed. Its hours differ a little from day to day. */
export function takenBy(day: string, branch: number, hours: number): DayFigures {
  const shares = HOUR_SHARES.map(
    (share, position) => share * (0.85 + rnd(`h:${day}:${branch}:${BUSINESS_HOURS[position]}`) * 0.3),
  );
  const begun = shares.map((share, position) => share * Math.min(1, Math.max(0, hours - position)));
  const net = cents((dayNet(day, branch) * sumOf(begun)) / sumOf(shares));
  return { net, receipts: Math.max(net > 0 ? 1 : 0, Math.round(net / averageTicket(branch))) };
}

export const wholeDay = (day: string, branch: number): DayFigures => takenBy(day, branch, BUSINESS_HOURS.length);

/** How much of a day lies behind the clock, in hours. */
export function hoursBehind(day: string, now: number): number {
  const today = businessDay(now);
  if (day === today) return hoursPassed(now);
  return day < today ? BUSINESS_HOURS.length : 0;
}

/** What the branch has taken on a day so far. */
export const dayFigures = (day: string, branch: number, now: number): DayFigures =>
  takenBy(day, branch, hoursBehind(day, now));

/** Several branches, or days. */
export const together = (figures: readonly DayFigures[]): DayFigures => ({
  net: cents(sumOf(figures.map(({ net }) => net))),
  receipts: sumOf(figures.map(({ receipts }) => receipts)),
});

/** What each hour of the day brings as far as it has passed: all of them together are what has been taken by then. */
export function hourFigures(day: string, branches: readonly number[], hours: number): DayFigures[] {
  const taken = Array.from({ length: BUSINESS_HOURS.length + 1 }, (_, end) =>
    together(branches.map((branch) => takenBy(day, branch, Math.min(end, hours)))),
  );
  return taken.slice(1).map(({ net, receipts }, position) => ({
    net: cents(net - taken[position]!.net),
    receipts: receipts - taken[position]!.receipts,
  }));
}
