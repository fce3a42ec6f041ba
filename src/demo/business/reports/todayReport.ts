/*
 * Reports the running business day next to the same weekday a week before. One number, the hours
 * passed since the day began, cuts both days, so the comparison is between equal stretches of
 * time. Hourly rows and totals come from separate calls on the shared figures and are expected to
 * agree.
 */
import { addDays, BUSINESS_HOURS, businessDay } from '@/api/businessDays';
import type { TodayHour, TodayReport, TurnoverFigures } from '@/api/records/business';
import type { DemoContext } from '../../demoState';
import { branchesFor, checkBranch, needRole, needTenant, TILL_ROLES } from '../callers';
import { cents, type DayFigures, hourFigures, hoursPassed, takenBy, together } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef } from '../people';

/**
 * Without receipts the average is 0, not NaN.
 */
export const turnover = ({ net, receipts }: DayFigures): TurnoverFigures => ({
  net,
  receipts,
  avg_ticket: receipts ? cents(net / receipts) : 0,
});

/** How much more, in percent with one decimal; null when there is nothing to compare with. */
export const changePct = (now: number, before: number): number | null =>
  before > 0 ? Math.round(((now - before) / before) * 1000) / 10 : null;

/** The day by the minute, beside the same day of last week. */
export function reportsToday(biz: MockBiz, branch: number | null, context: DemoContext): TodayReport {
  needTenant(context);
  needRole(context, TILL_ROLES);
  checkBranch(branch, context);
  const branches = branchesFor(branch, context);
  const now = biz.now();
  const today = businessDay(now);
  const lastWeek = addDays(today, -7);
  const hours = hoursPassed(now);
  const all = BUSINESS_HOURS.length;
  const todays = hourFigures(today, branches, hours);
  const before = hourFigures(lastWeek, branches, all);
  // Adds the branches first and takes the average afterwards, so a branch with more receipts
  // weighs more.
  const taken = (day: string, by: number) => turnover(together(branches.map((id) => takenBy(day, id, by))));
  const soFar = taken(today, hours);
  // Last week is cut at today's hours; against its full day, a morning would look like a collapse.
  const sameTime = taken(lastWeek, hours);
  return {
    business_day: today,
    timezone: 'Europe/Istanbul',
    generated_at: new Date(now).toISOString(),
    branch: branches.length === 1 ? branchRef(branches[0]) : null,
    today: soFar,
    last_week: { business_day: lastWeek, same_time: sameTime, full_day: taken(lastWeek, all) },
    change_pct: changePct(soFar.net, sameTime.net),
    hours: BUSINESS_HOURS.map((hour, position): TodayHour => {
      // With 3.5 hours passed, positions 0 to 3 have begun. Later ones give null, which tells "not
      // yet" from an hour that sold nothing.
      const begun = position <= hours;
      return {
        hour,
        today: begun ? todays[position]!.net : null,
        today_receipts: begun ? todays[position]!.receipts : null,
        last_week: before[position]!.net,
        last_week_receipts: before[position]!.receipts,
      };
    }),
  };
}
