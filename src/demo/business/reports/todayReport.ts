import { addDays, BUSINESS_HOURS, businessDay } from '@/api/businessDays';
import type { TodayHour, TodayReport, TurnoverFigures } from '@/api/records/business';
import type { DemoContext } from '../../demoState';
import { branchesFor, checkBranch, needRole, needTenant, TILL_ROLES } from '../callers';
import { cents, dayNet, HOUR_SHARES, hourElapsed, hourPosition, meanTicket, rnd, sumOf } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef } from '../people';

export function turnover(sum: number, receipts: number): TurnoverFigures {
  const net = cents(sum);
  return { net, receipts, avg_ticket: receipts ? cents(net / receipts) : 0 };
}

/** How much more, in percent with one decimal; null when there is nothing to compare with. */
export const changePct = (now: number, before: number): number | null =>
  before > 0 ? Math.round(((now - before) / before) * 1000) / 10 : null;

/** What the hour takes in all, which differs a little from day to day. */
const hourNet = (day: string, position: number, branches: readonly number[]): number =>
  sumOf(
    branches.map((branch) => {
      const mood = 0.85 + rnd(`h:${day}:${branch}:${BUSINESS_HOURS[position]}`) * 0.3;
      return dayNet(day, branch) * HOUR_SHARES[position]! * mood;
    }),
  );

/** The day by the minute, beside the same day of last week. */
export function reportsToday(biz: MockBiz, branch: number | null, context: DemoContext): TodayReport {
  needTenant(context);
  needRole(context, TILL_ROLES);
  checkBranch(branch, context);
  const branches = branchesFor(branch, context);
  const now = biz.now();
  const today = businessDay(now);
  const lastWeek = addDays(today, -7);
  const running = hourPosition(now);
  const elapsed = hourElapsed(now);
  const ticket = meanTicket(branches);
  /** How much of the hour has passed. */
  const passed = (position: number) => (position < running ? 1 : position === running ? elapsed : 0);

  const hours = BUSINESS_HOURS.map((hour, position): TodayHour => {
    const net = cents(hourNet(today, position, branches) * passed(position));
    const before = hourNet(lastWeek, position, branches);
    const begun = position <= running;
    return {
      hour,
      today: begun ? net : null,
      today_receipts: begun ? Math.round(net / ticket) : null,
      last_week: cents(before),
      last_week_receipts: Math.round(before / ticket),
    };
  });

  const soFar = turnover(sumOf(hours.map((row) => row.today ?? 0)), sumOf(hours.map((row) => row.today_receipts ?? 0)));
  const sameTime = turnover(
    sumOf(hours.map((row, position) => row.last_week * passed(position))),
    sumOf(hours.map((row, position) => Math.round(row.last_week_receipts * passed(position)))),
  );
  const fullDay = turnover(sumOf(hours.map((row) => row.last_week)), sumOf(hours.map((row) => row.last_week_receipts)));
  return {
    business_day: today,
    timezone: 'Europe/Istanbul',
    generated_at: new Date(now).toISOString(),
    branch: branches.length === 1 ? branchRef(branches[0]) : null,
    today: soFar,
    last_week: { business_day: lastWeek, same_time: sameTime, full_day: fullDay },
    change_pct: changePct(soFar.net, sameTime.net),
    hours,
  };
}
