/*
 * Builds the dashboard of one branch, or of all the caller may see, from the same sources as the
 * detailed screens. Sales come from the report functions, tills, stock, requests and table calls
 * from their own modules, and the chat and notification counts from the caller of summary. Nothing
 * is stored here, but asking for the table calls counts as a look and can add or drop some.
 */
import { addDays } from '@/api/businessDays';
import type { DashboardSummary, SalesCount } from '@/api/records/business';
import type { DemoContext } from '../../demoState';
import { branchesFor, needTenant } from '../callers';
import { liveCalls } from '../customers/tableCalls';
import { type DayFigures, hoursPassed, sumOf, takenBy, together } from '../figures';
import type { MockBiz } from '../MockBiz';
import { salesReport, topItems } from '../reports/salesReport';
import { changePct, reportsToday } from '../reports/todayReport';
import { requestsOf } from '../requests/requestOperations';
import { isOpen } from '../requests/requestViews';
import { openTills } from '../staff/staffToday';
import { shelfOf } from '../stock/stockOperations';

const sold = ({ net, receipts }: DayFigures): SalesCount => ({ total: net, count: receipts });

/** The day at a glance, put together from what the business's other answers say at this moment. */
export function summary(
  biz: MockBiz,
  branch: number | null,
  context: DemoContext,
  news: Pick<DashboardSummary, 'chat' | 'notifications'>,
): DashboardSummary {
  needTenant(context);
  // Every role has a dashboard, also those that may not open the reports.
  const reader: DemoContext = { ...context, role: 'cashier' };
  const { business_day, timezone, generated_at, branch: only, today } = reportsToday(biz, branch, reader);
  const yesterday = addDays(business_day, -1);
  const branches = branchesFor(branch, context);
  // This is the whole of yesterday, while sameTime below stops at the present hour.
  const { totals: before } = salesReport(biz, { branch, from: yesterday, to: yesterday }, reader);
  // Today is unfinished, so change_pct compares it with yesterday up to the same point; at half
  // past, half of the running hour's share counts.
  const sameTime = sold(together(branches.map((id) => takenBy(yesterday, id, hoursPassed(biz.now())))));
  const tills = openTills(biz, branches);
  // An item that is low in two branches counts twice, as each branch has its own shelf.
  const shelves = branches.flatMap((id) => shelfOf(biz, id));
  const requests = requestsOf(biz, branch, context);
  // With no open till, opened_at and opened_by are undefined and the sums are 0.
  return {
    business_day,
    timezone,
    generated_at,
    branch: only,
    sales: {
      today: sold(today),
      yesterday: sold(before),
      yesterday_same_time: sameTime,
      change_pct: changePct(today.net, sameTime.total),
      currency: 'TRY',
    },
    shift: {
      open: true,
      open_count: tills.length,
      opened_at: tills[0]?.opened_at,
      opened_by: tills[0]?.opened_by,
      opening_cash: sumOf(tills.map((till) => till.opening_cash)),
      receipts: sumOf(tills.map((till) => till.receipts)),
    },
    top_items: topItems(biz, { branch, limit: 5 }, reader).items.map(({ name, qty, total }) => ({ name, qty, total })),
    stock: {
      low: shelves.filter((item) => item.status === 'low').length,
      out: shelves.filter((item) => item.status === 'out').length,
    },
    material_requests: {
      pending: requests.filter((request) => request.status === 'pending').length,
      open: requests.filter(isOpen).length,
    },
    waiter_calls: { open: liveCalls(biz, context, branch).length },
    loyalty: { enabled: true, members: 120, new_today: 3, points_today: 450 },
    ...news,
  };
}
