/*
 * Holds the sales, day, Z and dashboard reports against one another, with a few pinned figures as
 * an anchor. Each business gets a clock that stands still, so the generated amounts come out the
 * same on every run. Most tests ask two reports for the same day and demand equal sums, which
 * catches a change of rounding or of day limits in just one of them.
 */
import { cashier, istanbul, kitchen, MOMENTS, outside, owner, platform, staff, viewer } from '@test/demoCallers';
import { addDays, businessDay } from '@/api/businessDays';
import { dayNet, HOUR_SHARES, rnd, wholeDay } from '../figures';
import { summary } from '../home/dashboard';
import { MockBiz } from '../MockBiz';
import { salesReport, topItems } from './salesReport';
import { reportsToday } from './todayReport';
import { zReport, zReports } from './zReports';

const businessAt = (moment: string) => new MockBiz(() => istanbul(moment));
/**
 * The clock reads half past midnight on Saturday, yet the business day is still Friday, 2 January,
 * because the day turns at 05:00.
 */
const friday = businessAt('2026-01-03 00:30');
/**
 * Rounds to cents, as adding decimals leaves tiny remainders that toBe would reject. Hours that
 * have not begun are null and count as 0.
 */
const sum = (amounts: (number | null)[]) =>
  Math.round(amounts.reduce<number>((all, one) => all + (one ?? 0), 0) * 100) / 100;

test('the figures are those that belong to the day', () => {
  // Pins the generator itself, so a change to it shows here by name and not just as odd amounts
  // further down.
  expect([rnd('abc'), rnd(''), rnd('2026-01-02:3')]).toEqual([0.58291, 0.97152, 0.68435]);
  expect(dayNet('2026-01-02', 3)).toBe(30951.27);
  expect(wholeDay('2026-01-02', 3).receipts).toBe(209);
  expect(HOUR_SHARES[8]).toBeCloseTo(0.0996, 4);
  expect(HOUR_SHARES[15]).toBeCloseTo(0.1233, 4);
});

test('a day is closed with its Z report on the next', () => {
  const saturday = businessAt('2026-01-03 05:00');
  const { z_reports } = zReports(saturday, { branch: 3 }, owner);
  // The values can be traced through zFor: number 400 - 1 = 399, id 3 * 1000 + 399 = 3399, and
  // 20:47 UTC is 47 minutes after 23:00 in Istanbul.
  expect(z_reports[0]).toEqual({
    id: 3399,
    branch: { id: 3, name: 'Moda' },
    z_no: 399,
    business_day: '2026-01-02',
    closed_at: '2026-01-02T20:47:00.000Z',
    closed_by: 'Elif Tan',
    net: 30951.27,
    receipts: 209,
    expected_cash: 9635.38,
    counted_cash: 9635.38,
    cash_diff: 0,
  });
  // Receipt numbers start at 399 * 100 + 1 and end at 39900 + 209. Cash is 30951.27 * 0.3 =
  // 9285.38, and with 500 at opening and 150 taken out 9635.38 is expected. The kitchen caller
  // gets through because zReport asks for a tenant but not for a till role.
  expect(zReport(saturday, 3399, kitchen).snapshot).toMatchObject({
    receipts: { count: 209, firstNo: 39901, lastNo: 40109 },
    cash: { sales: 9285.38, expected: 9635.38 },
  });
  // Half an hour after midnight the day still runs.
  expect(zReports(friday, {}, owner).z_reports[0]?.business_day).toBe('2026-01-01');
});

test('Z reports come page by page, each once, for the branches that one may see', () => {
  const all: number[] = [];
  let cursor: string | null | undefined = null;
  // The first round asks with a null cursor; the loop ends when a page brings no further one.
  do {
    const page = zReports(friday, { cursor, limit: 50 }, owner);
    all.push(...page.z_reports.map((report) => report.id));
    cursor = page.next_cursor;
  } while (cursor);
  // 60 days for each of the owner's two branches. The set shows that no report repeats, the length
  // below that none was fetched twice.
  expect(new Set(all).size).toBe(120);
  expect(all).toHaveLength(120);

  // Both ends of the range belong to it, and the cashier sees one branch: two rows, newest first,
  // where the owner would get four.
  const ranged = zReports(friday, { from: '2025-12-30', to: '2025-12-31' }, cashier).z_reports;
  expect(ranged.map((report) => [report.business_day, report.branch?.id])).toEqual([
    ['2025-12-31', 3],
    ['2025-12-30', 3],
  ]);
  // This closing exists in branch 4. Outside the caller's branches it gets the same answer as an
  // id that does not exist.
  expect(() => zReport(friday, 4399, cashier)).toThrow('Z raporu bulunamadı.');
});

test('cash is counted on most evenings, and agrees on most of those', () => {
  const differences = zReports(friday, { limit: 120 }, owner).z_reports.map((report) => report.cash_diff);
  expect(differences).toContain(null);
  expect(differences.filter((difference) => difference === 0).length).toBeGreaterThan(30);
  // An uncounted evening has a null difference and passes as 0. The bound of 20 follows from
  // countedCash, which strays by at most 20 either way.
  for (const difference of differences) expect(Math.abs(difference ?? 0)).toBeLessThanOrEqual(20);
});

describe.each(MOMENTS)('at %s', (moment) => {
  const biz = businessAt(moment);
  const today = businessDay(biz.now());

  test('the day is the sum of its hours, and the branches make the whole', () => {
    const report = reportsToday(biz, null, owner);
    expect(report.business_day).toBe(today);
    expect(report.hours.map((row) => row.hour).slice(0, 1)).toEqual([5]);
    // Holds to the cent while the day is running, so the hour in progress must count in part in
    // both places.
    expect(report.today.net).toBe(sum(report.hours.map((row) => row.today)));
    expect(report.last_week.full_day.net).toBe(sum(report.hours.map((row) => row.last_week)));
    expect(report.last_week.same_time.net).toBeLessThanOrEqual(report.last_week.full_day.net);

    const [moda, karakoy] = [3, 4].map((branch) => reportsToday(biz, branch, owner).today.net);
    // Precision 0 allows a gap of less than 0.5, which leaves room for branches that are rounded
    // separately.
    expect(moda! + karakoy!).toBeCloseTo(report.today.net, 0);
  });

  test('the sales of a month are those of its days, and yesterday those of its Z reports', () => {
    const yesterday = addDays(today, -1);
    // Both ends count, so going back 29 days gives 30.
    const month = salesReport(biz, { from: addDays(today, -29), to: today }, owner);
    expect(month.series).toHaveLength(30);
    expect(month.totals.net).toBe(sum(month.series.map((day) => day.net)));
    expect(month.series.at(-1)?.key).toBe(today);
    const closed = zReports(biz, { from: yesterday, to: yesterday }, owner).z_reports;
    // The two sides take different ways, dayFigures here and wholeDay in the Z report, and must
    // still agree once a day is over.
    expect(month.series.at(-2)?.net).toBe(sum(closed.map((report) => report.net)));

    // One single day is grouped by hour by default, so the series holds hours here.
    const hours = salesReport(biz, { from: today, to: today }, owner);
    expect(sum(hours.series.map((hour) => hour.net))).toBe(hours.totals.net);
    // Exact despite the rounded shares, because inParts gives the first payment method whatever
    // the others leave.
    expect(sum(hours.payments.map((payment) => payment.amount))).toBe(hours.totals.net);
    expect(sum(hours.payments.map((payment) => payment.receipts))).toBe(hours.totals.receipts);
  });

  test('the dashboard says what the reports say, whoever looks', () => {
    const news = { chat: { unread: 2, requests: 1 }, notifications: { unread: 1 } };
    const salesOf = (day: string, branch: number | null) =>
      salesReport(biz, { branch, from: day, to: day }, owner).totals;
    for (const branch of [null, 3, 4]) {
      const board = summary(biz, branch, owner, news);
      const report = reportsToday(biz, branch, owner);
      // Matched loosely because the sales totals carry more fields, such as gross and tips.
      expect(salesOf(today, branch)).toMatchObject(report.today);
      expect(salesOf(addDays(today, -7), branch)).toMatchObject(report.last_week.full_day);
      expect(board.shift?.receipts).toBe(report.today.receipts);
      // With only an end given, the range is that one day, so this is yesterday alone.
      const before = salesReport(biz, { branch, to: addDays(today, -1) }, owner).totals;
      expect(board.sales?.today).toEqual({ total: report.today.net, count: report.today.receipts });
      expect(board.sales?.yesterday).toEqual({ total: before.net, count: before.receipts });
      expect(board.sales!.yesterday_same_time.total).toBeLessThanOrEqual(before.net);
      expect(board.top_items.map((item) => item.name)).toEqual(
        topItems(biz, { branch, limit: 5 }, owner).items.map((item) => item.name),
      );
      expect(board).toMatchObject({ business_day: today, branch: report.branch, ...news });
    }
    const inModa = summary(biz, 3, owner, news);
    // For the kitchen caller a null branch comes out as Moda, so its board equals the owner's
    // board of branch 3. Just waiter_calls may differ, and it must not be null or undefined.
    expect(summary(biz, null, kitchen, news)).toEqual({ ...inModa, waiter_calls: expect.anything() });
  });
});

// The early times matter most: with few receipts, small shares round to zero receipts and must
// then vanish together with their amount.
test.each(['07:05', '09:17', '13:00', '20:30'])(
  'at %s each part of the turnover has receipts, and none is larger',
  (time) => {
    const biz = businessAt(`2026-03-09 ${time}`);
    for (const branch of [null, 3, 4]) {
      const { totals, payments, fx = [] } = salesReport(biz, { branch }, owner);
      const paid = payments.find(({ method }) => method === 'fx');
      expect(payments.every(({ receipts }) => receipts > 0)).toBe(true);
      // When no foreign money was taken there is no such payment row, and both sides are 0.
      expect(sum(fx.map(({ tl }) => tl))).toBe(paid?.amount ?? 0);
      expect(sum(fx.map(({ receipts }) => receipts))).toBe(paid?.receipts ?? 0);
      const { items } = topItems(biz, { branch, limit: 50 }, owner);
      expect(sum(items.map(({ total }) => total))).toBeLessThanOrEqual(totals.net);
    }
  },
);

test('before the first guest the day is empty, and nothing is divided by nothing', () => {
  // The day has begun at 05:00 but nothing is sold yet, so averages, shares and the change against
  // last week would all divide by zero if unguarded.
  const dawn = businessAt('2026-01-02 05:30');
  expect(reportsToday(dawn, null, owner)).toMatchObject({
    today: { net: 0, receipts: 0, avg_ticket: 0 },
    change_pct: null,
  });
  const { totals, payments, fx, series } = salesReport(dawn, {}, owner);
  expect([totals.net, payments, fx]).toEqual([0, [], []]);
  expect(series.every((hour) => hour.net === 0)).toBe(true);
  expect(topItems(dawn, {}, owner).items).toEqual([]);
});

// The expected triple is from, to and group. A lone end gives one day, a lone beginning runs up to
// the business day of the clock, and a group that is asked for wins over the one chosen by length.
test.each([
  ['nothing', {}, ['2026-01-02', '2026-01-02', 'hour']],
  ['only an end', { to: '2025-12-24' }, ['2025-12-24', '2025-12-24', 'hour']],
  ['only a beginning', { from: '2025-12-24' }, ['2025-12-24', '2026-01-02', 'day']],
  ['days by the hour', { from: '2025-12-24', group: 'hour' as const }, ['2025-12-24', '2026-01-02', 'hour']],
])('a sales report asked for with %s', (_what, query, expected) => {
  const { from, to, group } = salesReport(friday, query, owner);
  expect([from, to, group]).toEqual(expected);
});

// In turn: an end before its beginning, 31 + 30 + 31 + 1 = 93 days and so one too many, and a text
// that is no date.
test.each([
  { from: '2026-01-02', to: '2026-01-01' },
  { from: '2025-10-01', to: '2026-01-01' },
  { from: 'dün', to: '2026-01-01' },
])('a range of %o is refused', (query) => {
  const fields = { from: ['Tarih aralığı 1–92 gün olmalı.'] };
  expect(() => salesReport(friday, query, owner)).toThrow(expect.objectContaining({ status: 422, fields }));
});

test('payments and best sellers tell their shares', () => {
  const report = salesReport(friday, { from: '2026-01-01', to: '2026-01-01', branch: 3 }, platform);
  const { net } = report.totals;
  // Precision 1 allows a gap of under 0.05. Five shares rounded to cents can move the card's
  // remainder by 0.025 at most.
  expect(report.payments.map(({ method, amount }) => [method, amount])).toEqual([
    ['card', expect.closeTo(net * 0.574, 1)],
    ['cash', expect.closeTo(net * 0.301, 1)],
    ['meal', expect.closeTo(net * 0.071, 1)],
    ['fx', expect.closeTo(net * 0.032, 1)],
    ['online', expect.closeTo(net * 0.015, 1)],
    ['points', expect.closeTo(net * 0.007, 1)],
  ]);
  const three = topItems(friday, { from: '2026-01-01', to: '2026-01-01', sort: 'total', limit: 3 }, owner).items;
  expect(three).toHaveLength(3);
  expect(three[0]!.total).toBeGreaterThanOrEqual(three[1]!.total);
  expect(sum(three.map((item) => item.share_pct))).toBeLessThan(100);
});

test('who may read what', () => {
  // The day report names the branch when the caller reaches just one, while the sales report names
  // the one asked for, hence null on the next line.
  expect(reportsToday(friday, null, cashier).branch?.id).toBe(3);
  expect(salesReport(friday, {}, cashier).branch).toBeNull();
  expect(() => reportsToday(friday, 4, cashier)).toThrow('Aradığınız kayıt bulunamadı.');
  expect(() => reportsToday(friday, 5, platform)).toThrow('Aradığınız kayıt bulunamadı.');
  // Binding everything but the context lets both reports run through the same callers.
  for (const read of [reportsToday.bind(null, friday, null), salesReport.bind(null, friday, {})]) {
    // A caller without a tenant hears about that first; the role is examined afterwards.
    expect(() => read(outside)).toThrow('Önce bir işletme seçin.');
    for (const caller of [kitchen, staff, viewer]) expect(() => read(caller)).toThrow('Bu işlem için yetkiniz yok.');
  }
});
