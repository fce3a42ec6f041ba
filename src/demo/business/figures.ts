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

/** Where the hour stands in the business day: 0 for five in the morning. */
export const hourPosition = (now: number): number => BUSINESS_HOURS.indexOf(istanbulHour(now));

/** How far the running hour has come, from 0 to 1. */
export const hourElapsed = (now: number): number => new Date(now).getUTCMinutes() / 60;

// A branch's days ------------------------------------------------------------

const averageTicket = (branch: number): number => (branch === FIRST_BRANCH.id ? 148 : 126);

export const meanTicket = (branches: readonly number[]): number => sumOf(branches.map(averageTicket)) / branches.length;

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

const figuresOf = (net: number, branch: number): DayFigures => ({
  net,
  receipts: Math.round(net / averageTicket(branch)),
});

export const wholeDay = (day: string, branch: number): DayFigures => figuresOf(dayNet(day, branch), branch);

/** The day as far as it has come. The hour that runs counts whole. */
export function dayFigures(day: string, branch: number, now: number): DayFigures {
  const today = businessDay(now);
  if (day < today) return wholeDay(day, branch);
  const share = day === today ? sumOf(HOUR_SHARES.slice(0, hourPosition(now) + 1)) : 0;
  return figuresOf(cents(dayNet(day, branch) * share), branch);
}
