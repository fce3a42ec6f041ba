/*
 * Invents the daily till closings of the last 60 business days and serves them as pages or one by
 * one. Nothing is stored: each request builds the closings anew from the day, the branch and
 * seeded random values, so the same closing looks the same in the list and on its own. Both ways
 * start from allZ, which covers just the caller's branches.
 */
import { addDays, businessDay } from '@/api/businessDays';
import type { ZReport, ZReportPage, ZReportsQuery } from '@/api/records/business';
import { isoTime, notFound } from '../../answering';
import type { DemoContext } from '../../demoState';
import { FIRST_BRANCH } from '../../personas';
import { branchesFor, checkBranch, needRole, needTenant, pageOf, TILL_ROLES } from '../callers';
import { cents, rnd, wholeDay } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef, PERSONAS } from '../people';

/**
 * Together with NEXT_NUMBER this fixes the numbers in use: 399 for yesterday down to 340.
 */
const DAYS = 60;
/** Yesterday's closing has the number before this one. */
const NEXT_NUMBER = 400;

const OPENING_CASH = 500;
const CASH_TAKEN_OUT = 150;

/** Who opens and closes the branch's till. */
export const tillKeeper = (branch: number): string =>
  branch === FIRST_BRANCH.id ? PERSONAS.cashier : PERSONAS.waiterM;

/** Some evenings nobody counts, most tills agree, and the others are a little out. */
function countedCash(expected: number, luck: number): number | null {
  // Below 0.12 there is no count, and up to 0.6 the till agrees. Above that the gap grows with the
  // luck: 0.65 gives 15 too little, 0.9 gives 10 too much.
  if (luck < 0.12) return null;
  return luck < 0.6 ? expected : cents(expected + Math.round((luck - 0.8) * 100));
}

/**
 * The gross already contains the tax, so it is divided out and not added: 110 at 10 percent is a
 * base of 100 and a tax of 10.
 */
const taxOf = (rate: number, gross: number) => {
  const base = gross / (1 + rate / 100);
  return { rate, gross: cents(gross), base: cents(base), tax: cents(gross - base) };
};

/**
 * Seeded by day and branch, so a closing keeps its time and its count between requests.
 */
const luckOf = (day: string, branch: number) => rnd(`zdiff:${day}:${branch}`);

/**
 * Figures and closing time can be handed in, as sharedZ does; otherwise they follow from the day
 * and the branch. The id is the branch times 1000 plus the number, which stays unique while
 * numbers are below 1000.
 */
function zFor(
  day: string,
  branch: number,
  z_no: number,
  { net, receipts } = wholeDay(day, branch),
  minutesAfter23 = Math.round(luckOf(day, branch) * 90),
): ZReport {
  const part = (share: number) => ({ count: Math.round(receipts * share) });
  const cash = cents(net * 0.3);
  const card = cents(net * 0.574);
  // What should lie in the till: with cash sales of 1000 that is 500 + 1000 - 150 = 1350.
  const expected_cash = cents(OPENING_CASH + cash - CASH_TAKEN_OUT);
  const counted_cash = countedCash(expected_cash, luckOf(day, branch));
  // 20:00 UTC is 23:00 in Istanbul. Up to 90 minutes are added, so a closing may fall after
  // midnight and still belong to the day before.
  const closed_at = isoTime(Date.parse(`${day}T20:00:00Z`) + minutesAfter23 * 60_000);
  const closed_by = tillKeeper(branch);
  return {
    id: branch * 1000 + z_no,
    branch: branchRef(branch),
    z_no,
    closed_at,
    business_day: day,
    closed_by,
    net,
    receipts,
    expected_cash,
    counted_cash,
    cash_diff: counted_cash === null ? null : cents(counted_cash - expected_cash),
    snapshot: {
      from: `${day}T05:00:00+03:00`,
      to: closed_at,
      receipts: {
        count: receipts,
        firstNo: z_no * 100 + 1,
        lastNo: z_no * 100 + receipts,
        gross: cents(net * 1.04),
        discounts: cents(net * 0.04),
        promos: cents(net * 0.012),
        net,
        refunds: { count: 1, amount: 140 },
        voids: { count: 2, amount: 190 },
      },
      payments: [
        { method: 'card', provider: 'Kredi kartı', ...part(0.55), amount: card },
        { method: 'cash', provider: null, ...part(0.35), amount: cash },
        { method: 'meal', provider: 'Multinet', ...part(0.1), amount: cents(net - card - cash) },
      ],
      taxes: [taxOf(10, net * 0.82), taxOf(20, net * 0.18)],
      orderTypes: [
        { type: 'Masa', ...part(0.68), amount: cents(net * 0.71) },
        { type: 'Paket', ...part(0.22), amount: cents(net * 0.2) },
        { type: 'Gel al', ...part(0.1), amount: cents(net * 0.09) },
      ],
      cashiers: [
        { name: closed_by, ...part(0.7), amount: cents(net * 0.7) },
        { name: PERSONAS.me, ...part(0.3), amount: cents(net * 0.3) },
      ],
      cash: {
        opening: OPENING_CASH,
        sales: cash,
        in: 0,
        out: CASH_TAKEN_OUT,
        drops: 0,
        expected: expected_cash,
        counted: counted_cash,
        refunds: 140,
      },
      tips: { card: cents(net * 0.006), cash: cents(net * 0.003), total: cents(net * 0.009), ...part(0.12) },
      accounts: { open: 1, amount: 420 },
      itemVoids: { count: 2, amount: 190 },
      waste: { count: 1, amount: 85 },
      tableOps: { moves: 3, merges: 1, splits: 2 },
      zNo: z_no,
      closedBy: closed_by,
      closedAt: closed_at,
    },
  };
}

/** Not in the list, but a card in the conversations leads to it. */
function sharedZ({ now }: MockBiz, context: DemoContext): ZReport[] {
  // A caller who can't see this branch gets an empty list, and zReport then answers as for an
  // unknown id.
  if (!branchesFor(null, context).includes(FIRST_BRANCH.id)) return [];
  const yesterday = addDays(businessDay(now()), -1);
  // Replaces the computed id by 3, which can't meet a listed one, as those are the branch times
  // 1000 and more. It closes at 23:41 with fixed sales, while the counted cash still follows the
  // day's luck.
  return [{ ...zFor(yesterday, FIRST_BRANCH.id, 212, { net: 11_020, receipts: 80 }, 41), id: 3 }];
}

/** The closings that the caller may see, newest first. */
function allZ({ now }: MockBiz, context: DemoContext): ZReport[] {
  const today = businessDay(now());
  // Counting starts at 1 because the running day has no closing yet.
  return Array.from({ length: DAYS }, (_, index) => index + 1)
    .flatMap((ago) => branchesFor(null, context).map((branch) => zFor(addDays(today, -ago), branch, NEXT_NUMBER - ago)))
    .sort((a, b) => b.closed_at.localeCompare(a.closed_at));
}

export function zReports(biz: MockBiz, query: ZReportsQuery, context: DemoContext): ZReportPage {
  needTenant(context);
  needRole(context, TILL_ROLES);
  checkBranch(query.branch, context);
  const { branch, from, to } = query;
  // Days are compared as text, which works because year, month and day stand in that order with
  // leading zeros. An empty limit leaves that side open.
  const found = allZ(biz, context).filter(
    (report) =>
      (branch == null || report.branch?.id === branch) &&
      (!from || report.business_day >= from) &&
      (!to || report.business_day <= to),
  );
  const { page, next_cursor } = pageOf(found, query, 20);
  // The list goes out without the snapshots; zReport delivers the one that is opened.
  return { z_reports: page.map(({ snapshot: _, ...report }) => report), next_cursor };
}

export function zReport(biz: MockBiz, id: number, context: DemoContext): ZReport {
  needTenant(context);
  // Searches what the caller may see, so a closing of another branch is simply not found.
  const report = [...allZ(biz, context), ...sharedZ(biz, context)].find((known) => known.id === id);
  if (!report) throw notFound('Z raporu bulunamadı.');
  return report;
}
