import type {
  BizNotification,
  BizNotificationPage,
  BranchList,
  BranchRef,
  CountedAmount,
  DashboardSummary,
  FxPayment,
  Inbox,
  InboxItem,
  InboxTarget,
  NotificationSettings,
  NotificationTopic,
  PaymentShare,
  PlatformTenant,
  PlatformTenantPage,
  SalesCount,
  SalesGroup,
  SalesReport,
  SalesTotals,
  SeriesPoint,
  TodayHour,
  TodayReport,
  TopItem,
  TopItemsReport,
  TopItemsSort,
  TurnoverFigures,
  ZReport,
  ZReportPage,
  ZSnapshot,
} from '../records/business';
import {
  asKey,
  asList,
  asNumber,
  asTable,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  oneOf,
  or,
  orAbsent,
  orNull,
  part,
  record,
  text,
  textOrNull,
} from './core';
import { branch } from './session';

export const branchRef = record<BranchRef>({ id, name: line });

/** For records that always have a branch: a missing one gets an empty name. */
export const ownBranch = or(branchRef, { id: 0, name: '' });

export const branchList = record<BranchList>({
  branches: list(branch),
  current_branch_id: numberOrNull,
  can_switch: flag,
});

// Dashboard ------------------------------------------------------------------

const salesCount = part(record<SalesCount>({ total: number, count: number }));

export const dashboardSummary = record<DashboardSummary>({
  business_day: text,
  timezone: text,
  generated_at: text,
  branch: orNull(branchRef),
  sales: record<NonNullable<DashboardSummary['sales']>>({
    today: salesCount,
    yesterday: salesCount,
    yesterday_same_time: salesCount,
    change_pct: numberOrNull,
    currency: text,
  }),
  shift: record<NonNullable<DashboardSummary['shift']>>({
    open: flag,
    open_count: number,
    opened_at: orAbsent(asText),
    opened_by: orAbsent(asText),
    opening_cash: orAbsent(asNumber),
    receipts: asNumber,
  }),
  top_items: list(record<DashboardSummary['top_items'][number]>({ name: line, qty: number, total: number })),
  stock: record<NonNullable<DashboardSummary['stock']>>({ low: number, out: number }),
  material_requests: record<NonNullable<DashboardSummary['material_requests']>>({ pending: number, open: number }),
  waiter_calls: record<NonNullable<DashboardSummary['waiter_calls']>>({ open: number }),
  loyalty: record<NonNullable<DashboardSummary['loyalty']>>({
    enabled: flag,
    members: number,
    new_today: number,
    points_today: number,
  }),
  chat: part(record<DashboardSummary['chat']>({ unread: number, requests: number })),
  notifications: record<NonNullable<DashboardSummary['notifications']>>({ unread: number }),
});

// Notifications, tenants and the inbox ---------------------------------------

export const notificationPage = record<BizNotificationPage>({
  notifications: list(
    record<BizNotification>({
      id,
      type: text,
      title: line,
      message: text,
      url: textOrNull,
      is_read: flag,
      created_at: text,
      branch_id: numberOrNull,
    }),
  ),
  unread_count: number,
  next_cursor: orNull(asKey),
});

export const platformTenantPage = record<PlatformTenantPage>({
  tenants: list(
    record<PlatformTenant>({
      id,
      name: line,
      slug: text,
      logo_url: textOrNull,
      initials: text,
      primary_color: textOrNull,
      sector: orAbsent(asText),
      plan: textOrNull,
      accent_color: orAbsent(asText),
      active: flag,
      branch_count: number,
      user_count: number,
    }),
  ),
  total: number,
  next_cursor: orAbsent(asText),
});

export const inbox = record<Inbox>({
  generated_at: text,
  total: number,
  items: list(
    record<InboxItem>({
      key: needed(asText),
      kind: text,
      category: text,
      priority: or(oneOf<InboxItem['priority']>({ high: 1, normal: 1 }), 'normal'),
      title: line,
      subtitle: orAbsent(asText),
      count: number,
      ids: list(asNumber),
      latest_at: orAbsent(asText),
      target: orAbsent(record<InboxTarget>({ screen: text, params: orAbsent(asTable(asKey)) })),
      web_url: orAbsent(asText),
    }),
  ),
});

// Reports --------------------------------------------------------------------

const turnover = part(record<TurnoverFigures>({ net: number, receipts: number, avg_ticket: number }));

export const todayReport = record<TodayReport>({
  business_day: text,
  timezone: text,
  generated_at: text,
  branch: orNull(branchRef),
  today: turnover,
  last_week: part(record<TodayReport['last_week']>({ business_day: text, same_time: turnover, full_day: turnover })),
  change_pct: numberOrNull,
  hours: list(
    record<TodayHour>({
      hour: number,
      today: numberOrNull,
      today_receipts: numberOrNull,
      last_week: number,
      last_week_receipts: number,
    }),
  ),
});

const counted = part(record<CountedAmount>({ count: number, amount: number }));

export const salesReport = record<SalesReport>({
  from: text,
  to: text,
  group: or(oneOf<SalesGroup>({ hour: 1, day: 1 }), 'day'),
  timezone: text,
  day_starts_at_hour: number,
  branch: orNull(branchRef),
  totals: part(
    record<SalesTotals>({
      net: number,
      gross: number,
      discounts: number,
      promos: number,
      receipts: number,
      avg_ticket: number,
      refunds: counted,
      voids: counted,
      tips: part(record<SalesTotals['tips']>({ card: number, cash: number, total: number })),
    }),
  ),
  payments: list(
    record<PaymentShare>({ method: text, label: line, amount: number, receipts: number, share_pct: number }),
  ),
  fx: asList(record<FxPayment>({ currency: text, amount: number, tl: number, receipts: number })),
  series: list(record<SeriesPoint>({ key: needed(asText), net: number, receipts: number })),
});

export const topItemsReport = record<TopItemsReport>({
  from: text,
  to: text,
  branch: orNull(branchRef),
  sort: or(oneOf<TopItemsSort>({ qty: 1, total: 1 }), 'qty'),
  items: list(record<TopItem>({ name: line, qty: number, total: number, share_pct: number })),
});

export const zReport = record<ZReport>({
  id,
  // A figure that is not there must not read as zero: the screens look for it in the detail.
  z_no: numberOrNull,
  branch: orAbsent(branchRef),
  business_day: text,
  net: numberOrNull,
  receipts: numberOrNull,
  closed_at: text,
  closed_by: orAbsent(asText),
  expected_cash: orAbsent(asNumber),
  counted_cash: orAbsent(asNumber),
  cash_diff: numberOrNull,
  // Its screen checks each value.
  snapshot: orAbsent(record<ZSnapshot>({})),
});

export const zReportPage = record<ZReportPage>({ z_reports: list(zReport), next_cursor: orAbsent(asText) });

export const notificationSettings = record<NotificationSettings>({
  categories: list(
    record<NotificationTopic>({
      key: needed(asText),
      label: line,
      description: text,
      available: flag,
      push: flag,
      inbox: flag,
      inbox_supported: flag,
    }),
  ),
  updated_at: textOrNull,
});
