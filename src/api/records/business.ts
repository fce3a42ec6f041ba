import {
  asKey,
  asList,
  asNumber,
  asTable,
  asText,
  type Field,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  type Open,
  oneOf,
  open,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  type Reader,
  record,
  text,
  textOrNull,
} from './core';
import { branch } from './session';

/** A branch as records name it. */
export const branchRef = record({ id, name: line });
export type BranchRef = Read<typeof branchRef>;

/** For records that always have a branch: a missing one gets an empty name. */
export const ownBranch = or(branchRef, { id: 0, name: '' });

export const branchList = record({
  branches: list(branch),
  current_branch_id: numberOrNull,
  /** Whether this user may look at other branches than their own, and at all of them together. */
  can_switch: flag,
});
export type BranchList = Read<typeof branchList>;

// Dashboard ------------------------------------------------------------------

const salesCount = part(record({ total: number, count: number }));
export type SalesCount = Read<typeof salesCount>;

export const dashboardSummary = record({
  business_day: text,
  timezone: text,
  generated_at: text,
  branch: orNull(branchRef),
  sales: record({
    today: salesCount,
    yesterday: salesCount,
    yesterday_same_time: salesCount,
    /** Against yesterday at the same time of day; null when nothing was sold by then. */
    change_pct: numberOrNull,
    currency: text,
  }),
  shift: record({
    open: flag,
    open_count: number,
    opened_at: orAbsent(asText),
    opened_by: orAbsent(asText),
    opening_cash: orAbsent(asNumber),
    receipts: asNumber,
  }),
  top_items: list(record({ name: line, qty: number, total: number })),
  stock: record({ low: number, out: number }),
  material_requests: record({ pending: number, open: number }),
  waiter_calls: record({ open: number }),
  loyalty: record({
    enabled: flag,
    members: number,
    new_today: number,
    points_today: number,
  }),
  chat: part(record({ unread: number, requests: number })),
  notifications: record({ unread: number }),
});
export type DashboardSummary = Read<typeof dashboardSummary>;

// Notifications, tenants and the inbox ---------------------------------------

const bizNotification = record({
  id,
  type: text,
  title: line,
  message: text,
  /** A path of the server's web panel. */
  url: textOrNull,
  is_read: flag,
  created_at: text,
  branch_id: numberOrNull,
});
export type BizNotification = Read<typeof bizNotification>;

export const notificationPage = record({
  notifications: list(bizNotification),
  /** Unread notifications of the account in all, whatever the filter. */
  unread_count: number,
  next_cursor: orNull(asKey),
});
export type BizNotificationPage = Read<typeof notificationPage>;

export type NotificationCursor = string | number;

const platformTenant = record({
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
});
export type PlatformTenant = Read<typeof platformTenant>;

export const platformTenantPage = record({
  tenants: list(platformTenant),
  /** How many tenants match the search. */
  total: number,
  next_cursor: orAbsent(asText),
});
export type PlatformTenantPage = Read<typeof platformTenantPage>;

export type InboxKind =
  | 'material_request_approval'
  | 'material_request_receive'
  | 'table_call'
  | 'stock_alert'
  | 'support_unread'
  | 'suspicious';

const inboxTarget = record({
  screen: or(
    open<'material_requests' | 'material_request' | 'table_calls' | 'stock' | 'chat_conversation' | 'web'>(),
    '',
  ),
  params: orAbsent(asTable(asKey)) as Field<Record<string, string | number | null | undefined> | null | undefined>,
});
export type InboxTarget = Read<typeof inboxTarget>;

const inboxItem = record({
  key: needed(asText),
  kind: or(open<InboxKind>(), ''),
  category: text,
  priority: or(oneOf('high', 'normal'), 'normal'),
  title: line,
  subtitle: orAbsent(asText),
  count: number,
  ids: list(asNumber),
  latest_at: orAbsent(asText),
  target: orAbsent(inboxTarget),
  /** The same place on the server's web panel: a path or a whole address. */
  web_url: orAbsent(asText),
});
export type InboxItem = Read<typeof inboxItem>;

export const inbox = record({
  generated_at: text,
  /** The sum of the items' counts. */
  total: number,
  items: list(inboxItem),
});
export type Inbox = Read<typeof inbox>;

// Reports --------------------------------------------------------------------

const turnover = part(record({ net: number, receipts: number, avg_ticket: number }));
export type TurnoverFigures = Read<typeof turnover>;

const todayHour = record({
  /** Clock hour, 0 to 23. */
  hour: number,
  /** Null for an hour that has not begun. */
  today: numberOrNull,
  today_receipts: numberOrNull,
  last_week: number,
  last_week_receipts: number,
});
export type TodayHour = Read<typeof todayHour>;

export const todayReport = record({
  business_day: text,
  timezone: text,
  generated_at: text,
  branch: orNull(branchRef),
  today: turnover,
  last_week: part(record({ business_day: text, same_time: turnover, full_day: turnover })),
  /** Null when last week had no turnover by this time. */
  change_pct: numberOrNull,
  /** One row per hour of the business day, in the day's order. */
  hours: list(todayHour),
});
export type TodayReport = Read<typeof todayReport>;

export interface SalesReportQuery {
  branch?: number | null;
  from: string;
  to: string;
  group?: SalesGroup;
}

const counted = part(record({ count: number, amount: number }));

const seriesPoint = record({
  /** Two-digit hour for the group "hour", else a business day. */
  key: needed(asText),
  net: number,
  receipts: number,
});
export type SeriesPoint = Read<typeof seriesPoint>;

const fxPayment = record({
  currency: text,
  /** In that currency. */
  amount: number,
  /** In lira. */
  tl: number,
  receipts: number,
});
export type FxPayment = Read<typeof fxPayment>;

const paymentShare = record({
  method: or(open<PaymentMethod>(), ''),
  label: line,
  amount: number,
  receipts: number,
  share_pct: number,
});
export type PaymentShare = Read<typeof paymentShare>;

const salesTotals = record({
  net: number,
  gross: number,
  /** Receipt and campaign discounts together. */
  discounts: number,
  /** The campaign discounts, a part of `discounts`. */
  promos: number,
  receipts: number,
  avg_ticket: number,
  refunds: counted,
  voids: counted,
  tips: part(record({ card: number, cash: number, total: number })),
});
export type SalesTotals = Read<typeof salesTotals>;

const salesGroup = oneOf('hour', 'day');
export type SalesGroup = Read<typeof salesGroup>;

export const salesReport = record({
  from: text,
  to: text,
  group: or(salesGroup, 'day'),
  timezone: text,
  day_starts_at_hour: number,
  branch: orNull(branchRef),
  totals: part(salesTotals),
  payments: list(paymentShare),
  fx: asList(fxPayment),
  series: list(seriesPoint),
});
export type SalesReport = Read<typeof salesReport>;

export interface TopItemsQuery {
  branch?: number | null;
  from: string;
  to: string;
  sort?: TopItemsSort;
  limit?: number;
}

export type PaymentMethod = Open<'card' | 'cash' | 'meal' | 'fx' | 'online' | 'points' | 'account' | 'other'>;

const topItem = record({ name: line, qty: number, total: number, share_pct: number });
export type TopItem = Read<typeof topItem>;

const topItemsSort = oneOf('qty', 'total');
export type TopItemsSort = Read<typeof topItemsSort>;

export const topItemsReport = record({
  from: text,
  to: text,
  branch: orNull(branchRef),
  sort: or(topItemsSort, 'qty'),
  items: list(topItem),
});
export type TopItemsReport = Read<typeof topItemsReport>;

export type ZValue = string | number | boolean | null | undefined | ZValue[] | { [member: string]: ZValue };

/**
 * The detail of a closing. Tills of different ages write different members and numbers as texts,
 * so it is read value by value and never trusted to have a shape.
 */
export interface ZSnapshot {
  [member: string]: ZValue;
}

export const zReport = record({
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
  /** Null when the cash was not counted. */
  counted_cash: orAbsent(asNumber),
  /** Counted minus expected cash. */
  cash_diff: numberOrNull,
  /** Only in the answer for one report. */
  snapshot: orAbsent(record({}) as Reader<ZSnapshot>),
});
export type ZReport = Read<typeof zReport>;

export interface ZReportsQuery {
  branch?: number | null;
  from?: string;
  to?: string;
  cursor?: string | null;
  limit?: number;
}

export const zReportPage = record({ z_reports: list(zReport), next_cursor: orAbsent(asText) });
export type ZReportPage = Read<typeof zReportPage>;

const notificationTopic = record({
  key: needed(asText),
  label: line,
  description: text,
  /** False when the role or the tenant's modules never produce this topic. */
  available: flag,
  push: flag,
  inbox: flag,
  inbox_supported: flag,
});
export type NotificationTopic = Read<typeof notificationTopic>;

export const notificationSettings = record({
  categories: list(notificationTopic),
  /** Null while the server's defaults apply. */
  updated_at: textOrNull,
});
export type NotificationSettings = Read<typeof notificationSettings>;

export type NotificationChannelKey = 'push' | 'inbox';

export interface NotificationSettingsChanges {
  categories: Record<string, Partial<Record<NotificationChannelKey, boolean>>>;
}

// Operations ------------------------------------------------------------------

export interface BusinessHomeOperations {
  branches(): Promise<BranchList>;
  summary(branch: number | null): Promise<DashboardSummary>;
  notifications(cursor: NotificationCursor | null, unreadOnly: boolean): Promise<BizNotificationPage>;
  /** Gives the account's unread count after the call. */
  readNotification(id: number): Promise<number>;
  readAllNotifications(): Promise<void>;
  platformTenants(q: string, cursor: string | null): Promise<PlatformTenantPage>;
}

export interface ReportsOperations {
  reportsToday(branch: number | null): Promise<TodayReport>;
  salesReport(query: SalesReportQuery): Promise<SalesReport>;
  topItems(query: TopItemsQuery): Promise<TopItemsReport>;
  zReports(query: ZReportsQuery): Promise<ZReportPage>;
  zReport(id: number): Promise<ZReport>;
}

export interface NotificationSettingsOperations {
  notificationSettings(): Promise<NotificationSettings>;
  updateNotificationSettings(changes: NotificationSettingsChanges): Promise<NotificationSettings>;
}
