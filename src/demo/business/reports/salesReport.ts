/*
 * Makes the sales report for a range of business days and, on top of it, the list of best sellers.
 * Turnover per day and branch comes from the shared figures; the totals are summed from those
 * days, and payments, currencies, discounts and tips are then derived from the totals. Because
 * everything flows from the same days, the parts add up to the whole. topItems calls salesReport
 * first and so inherits its checks, its range and its net.
 */
import {
  addDays,
  BUSINESS_HOURS,
  businessDay,
  DAY_START_HOUR,
  hourLabel,
  isValidRange,
  rangeDays,
} from '@/api/businessDays';
import type {
  FxPayment,
  PaymentShare,
  SalesReport,
  SalesReportQuery,
  SeriesPoint,
  TopItemsQuery,
  TopItemsReport,
} from '@/api/records/business';
import { invalid } from '../../answering';
import type { DemoContext } from '../../demoState';
import { branchesFor, checkBranch, needRole, needTenant, TILL_ROLES } from '../callers';
import { cents, type DayFigures, dayFigures, hourFigures, hoursBehind, rnd, together } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef } from '../people';
import { turnover } from './todayReport';

/** By method: its label, its share of the amount and of the receipts. */
const PAYMENTS: [method: string, label: string, amount: number, receipts: number][] = [
  ['card', 'Kart', 0.574, 0.55],
  ['cash', 'Nakit', 0.301, 0.33],
  ['meal', 'Yemek kartı', 0.071, 0.07],
  ['fx', 'Döviz', 0.032, 0.02],
  ['online', 'Online', 0.015, 0.02],
  ['points', 'Puan', 0.007, 0.01],
];

/**
 * The second column is the price of one unit in lira. Of the first row's two shares nothing is
 * read, here as in PAYMENTS, since inParts gives that row the remainder; keep each share column
 * adding up to 1.
 */
const CURRENCIES: [currency: string, lira: number, amount: number, receipts: number][] = [
  ['EUR', 37.4, 0.62, 0.6],
  ['USD', 34.3, 0.38, 0.4],
];

/** Divides what was taken: the first way takes what rounding leaves, and none has an amount without a receipt. */
function inParts(taken: DayFigures, ways: readonly (readonly [unknown, unknown, number, number])[]): DayFigures[] {
  // With 1000 from 10 receipts, cash gets round(3.3) = 3 receipts and 301, meal cards round(0.7) =
  // 1 and 71, and the other three round to none. The card keeps 628 and 6 receipts.
  const others = ways.slice(1).map(([, , amount, receipts]) => {
    const count = Math.round(taken.receipts * receipts);
    // A count of 0 makes the amount 0 as well, and the money stays with the first way.
    return { net: count && cents(taken.net * amount), receipts: count };
  });
  const rest = together(others);
  return [{ net: cents(taken.net - rest.net), receipts: taken.receipts - rest.receipts }, ...others];
}

const paymentsOf = (taken: DayFigures): PaymentShare[] =>
  inParts(taken, PAYMENTS)
    .map(({ net: amount, receipts }, index) => {
      // The index ties the part to its row, so filtering has to wait until after this step. On a
      // day without sales the share is NaN, but its amount is 0 and the filter drops the row.
      const [method, label] = PAYMENTS[index]!;
      return { method, label, amount, receipts, share_pct: Math.round((1000 * amount) / taken.net) / 10 };
    })
    .filter(({ amount }) => amount > 0);

/**
 * Splits the lira amount of the one foreign payment row again: 374 lira in euros become 374 / 37.4
 * = 10.
 */
const currenciesOf = ({ amount: net, receipts: count }: PaymentShare): FxPayment[] =>
  inParts({ net, receipts: count }, CURRENCIES)
    .map(({ net: tl, receipts }, index) => {
      const [currency, lira] = CURRENCIES[index]!;
      return { currency, amount: cents(tl / lira), tl, receipts };
    })
    .filter(({ tl }) => tl > 0);

/** What each hour brought on all these days. */
function byHour(days: readonly SeriesPoint[], branches: readonly number[], now: number): SeriesPoint[] {
  // Cuts each day at the present moment, so that the hours add up to the same totals as the days.
  const hours = days.map(({ key }) => hourFigures(key, branches, hoursBehind(key, now)));
  return BUSINESS_HOURS.map((hour, position) => ({
    key: hourLabel(hour),
    ...together(hours.map((day) => day[position]!)),
  }));
}

function rangeOf({ from, to }: Partial<SalesReportQuery>, today: string) {
  // A missing beginning falls back on the end before it falls back on today; a missing end is
  // today in either case.
  const range = { from: from ?? to ?? today, to: to ?? today };
  // Must come before the length is used, as salesReport builds one entry per day from it.
  if (!isValidRange(range.from, range.to)) throw invalid('Tarih aralığı 1–92 gün olmalı.', 'from');
  return { ...range, length: rangeDays(range.from, range.to) };
}

export function salesReport(
  { now: clock }: MockBiz,
  query: Partial<SalesReportQuery>,
  context: DemoContext,
): SalesReport {
  // The order decides which refusal a caller gets: no tenant, then the role, then the branch.
  needTenant(context);
  needRole(context, TILL_ROLES);
  checkBranch(query.branch, context);
  // Called apart from its object, so now has to be a function that does not rely on this.
  const now = clock();
  const { from, to, length } = rangeOf(query, businessDay(now));
  const branches = branchesFor(query.branch, context);

  const days = Array.from({ length }, (_, offset): SeriesPoint => {
    const key = addDays(from, offset);
    return { key, ...together(branches.map((branch) => dayFigures(key, branch, now))) };
  });
  const totals = turnover(together(days));
  const { net } = totals;
  const discounts = cents(net * 0.038);
  // At least one, even for a short range: one day gives round(0.4) = 0 and is raised to 1, 30 days
  // give 12.
  const refunds = Math.max(1, Math.round(length * 0.4));
  const voids = Math.max(1, Math.round(length * 0.7));
  const payments = paymentsOf(totals);
  const group = query.group ?? (length === 1 ? 'hour' : 'day');
  return {
    from,
    to,
    timezone: 'Europe/Istanbul',
    day_starts_at_hour: DAY_START_HOUR,
    group,
    branch: branchRef(query.branch),
    totals: {
      ...totals,
      gross: cents(net + discounts),
      discounts,
      promos: cents(discounts * 0.35),
      refunds: { count: refunds, amount: refunds * 140 },
      voids: { count: voids, amount: voids * 95 },
      tips: { card: cents(net * 0.006), cash: cents(net * 0.003), total: cents(net * 0.009) },
    },
    payments,
    fx: payments.filter(({ method }) => method === 'fx').flatMap(currenciesOf),
    series: group === 'hour' ? byHour(days, branches, now) : days,
  };
}

// Best sellers ---------------------------------------------------------------

const TOP_ITEMS: [name: string, price: number, weight: number][] = [
  ['Latte', 95, 1],
  ['Americano', 80, 0.8],
  ['Somon Nigiri (2 adet)', 140, 0.75],
  ['California Roll', 260, 0.7],
  ['Türk Kahvesi', 70, 0.65],
  ['San Sebastian Cheesecake', 185, 0.6],
  ['Izgara Köfte', 340, 0.5],
  ['Mercimek Çorbası', 120, 0.48],
  ['Sezar Salata', 240, 0.42],
  ['Serpme Kahvaltı (2 kişilik)', 690, 0.35],
  ['Taze Portakal Suyu', 110, 0.33],
  ['Ev Yapımı Limonata', 90, 0.3],
  ['Tavuk Teriyaki', 310, 0.28],
  ['Sufle', 165, 0.25],
  ['Edamame', 130, 0.2],
];

/** The sales of a day on which each item sells as its weight says: together they bring less than that. */
const USUAL_SALES = 60_000;

export function topItems(biz: MockBiz, query: Partial<TopItemsQuery>, context: DemoContext): TopItemsReport {
  const { branch, sort = 'qty', limit = 10 } = query;
  // The group is not passed on, since only the range, the branch and the net are used here.
  const report = salesReport(biz, { branch, from: query.from, to: query.to }, context);
  const { from, to } = report;
  const { net } = report.totals;
  const scale = net / USUAL_SALES;
  const sold = TOP_ITEMS.map(([name, price, weight]) => {
    // The random factor runs from 0.8 to 1.2, so at a net of 60,000 between 27 and 41 lattes are
    // sold. Its seed holds the range and the name, which makes a repeated query give the same
    // list. With every item at 1.2 they would bring about 56,700 before rounding, still below the
    // net.
    const qty = Math.round(weight * 34 * scale * (0.8 + rnd(`top:${from}:${to}:${name}`) * 0.4));
    return { name, qty, total: cents(qty * price) };
  }).filter((item) => item.qty > 0);

  // The share is measured against the whole net, so the shares of the list stay below 100
  // together. With a net of 0 nothing was sold, and no division takes place.
  const items = sold
    .sort((a, b) => (sort === 'qty' ? b.qty - a.qty : b.total - a.total))
    .slice(0, limit)
    .map((item) => ({ ...item, share_pct: Math.round((1000 * item.total) / net) / 10 }));
  return { from, to, branch: report.branch, sort, items };
}
