import type { Branch, TenantCard } from './session';

/** A text whose known values are listed, while a newer server may send others. */
export type Open<Known extends string> = Known | (string & Record<never, never>);

/** A branch as records name it. */
export interface BranchRef {
  id: number;
  name: string;
}

export interface BranchList {
  branches: Branch[];
  current_branch_id: number | null;
  /** Whether this user may look at other branches than their own, and at all of them together. */
  can_switch: boolean;
}

// ---- Dashboard

export interface SalesCount {
  total: number;
  count: number;
}

export interface DashboardSummary {
  business_day: string;
  timezone: string;
  generated_at: string;
  branch: BranchRef | null;
  sales?: {
    today: SalesCount;
    yesterday: SalesCount;
    yesterday_same_time: SalesCount;
    /** Against yesterday at the same time of day; null when nothing was sold by then. */
    change_pct: number | null;
    currency: string;
  };
  shift?: {
    open: boolean;
    open_count: number;
    opened_at?: string | null;
    opened_by?: string | null;
    opening_cash?: number | null;
    receipts?: number;
  };
  top_items: { name: string; qty: number; total: number }[];
  stock?: { low: number; out: number };
  material_requests?: { pending: number; open: number };
  waiter_calls?: { open: number };
  loyalty?: { enabled: boolean; members: number; new_today: number; points_today: number };
  chat: { unread: number; requests: number };
  notifications?: { unread: number };
}

// ---- Notifications

export interface BizNotification {
  id: number;
  type: string;
  title: string;
  message: string;
  /** A path of the server's web panel. */
  url: string | null;
  is_read: boolean;
  created_at: string;
  branch_id: number | null;
}

export type NotificationCursor = string | number;

export interface BizNotificationPage {
  notifications: BizNotification[];
  /** Unread notifications of the account in all, whatever the filter. */
  unread_count: number;
  next_cursor: NotificationCursor | null;
}

// ---- Tenants of the platform

export interface PlatformTenant extends TenantCard {
  sector?: string | null;
  plan: string | null;
  accent_color?: string | null;
  active: boolean;
  branch_count: number;
  user_count: number;
}

export interface PlatformTenantPage {
  tenants: PlatformTenant[];
  /** How many tenants match the search. */
  total: number;
  next_cursor?: string | null;
}

// ---- Inbox

export type InboxKind =
  | 'material_request_approval'
  | 'material_request_receive'
  | 'table_call'
  | 'stock_alert'
  | 'support_unread'
  | 'suspicious';

export interface InboxTarget {
  screen: Open<'material_requests' | 'material_request' | 'table_calls' | 'stock' | 'chat_conversation' | 'web'>;
  params?: Record<string, string | number | null | undefined> | null;
}

export interface InboxItem {
  key: string;
  kind: Open<InboxKind>;
  category: string;
  priority: 'high' | 'normal';
  title: string;
  subtitle?: string | null;
  count: number;
  ids: number[];
  latest_at?: string | null;
  target?: InboxTarget | null;
  /** The same place on the server's web panel: a path or a whole address. */
  web_url?: string | null;
}

export interface Inbox {
  generated_at: string;
  /** The sum of the items' counts. */
  total: number;
  items: InboxItem[];
}

// ---- Today

export interface TurnoverFigures {
  net: number;
  receipts: number;
  avg_ticket: number;
}

export interface TodayHour {
  /** Clock hour, 0 to 23. */
  hour: number;
  /** Null for an hour that has not begun. */
  today: number | null;
  today_receipts: number | null;
  last_week: number;
  last_week_receipts: number;
}

export interface TodayReport {
  business_day: string;
  timezone: string;
  generated_at: string;
  branch: BranchRef | null;
  today: TurnoverFigures;
  last_week: {
    business_day: string;
    same_time: TurnoverFigures;
    full_day: TurnoverFigures;
  };
  /** Null when last week had no turnover by this time. */
  change_pct: number | null;
  /** One row per hour of the business day, in the day's order. */
  hours: TodayHour[];
}

// ---- Sales

export type SalesGroup = 'hour' | 'day';

export interface SalesReportQuery {
  branch?: number | null;
  from: string;
  to: string;
  group?: SalesGroup;
}

export interface CountedAmount {
  count: number;
  amount: number;
}

export interface SalesTotals {
  net: number;
  gross: number;
  /** Receipt and campaign discounts together. */
  discounts: number;
  /** The campaign discounts, a part of `discounts`. */
  promos: number;
  receipts: number;
  avg_ticket: number;
  refunds: CountedAmount;
  voids: CountedAmount;
  tips: { card: number; cash: number; total: number };
}

export type PaymentMethod = Open<'card' | 'cash' | 'meal' | 'fx' | 'online' | 'points' | 'account' | 'other'>;

export interface PaymentShare {
  method: PaymentMethod;
  label: string;
  amount: number;
  receipts: number;
  share_pct: number;
}

export interface FxPayment {
  currency: string;
  /** In that currency. */
  amount: number;
  /** In lira. */
  tl: number;
  receipts: number;
}

export interface SeriesPoint {
  /** Two-digit hour for the group "hour", else a business day. */
  key: string;
  net: number;
  receipts: number;
}

export interface SalesReport {
  from: string;
  to: string;
  group: SalesGroup;
  timezone: string;
  day_starts_at_hour: number;
  branch: BranchRef | null;
  totals: SalesTotals;
  payments: PaymentShare[];
  fx?: FxPayment[];
  series: SeriesPoint[];
}

export type TopItemsSort = 'qty' | 'total';

export interface TopItemsQuery {
  branch?: number | null;
  from: string;
  to: string;
  sort?: TopItemsSort;
  limit?: number;
}

export interface TopItem {
  name: string;
  qty: number;
  total: number;
  share_pct: number;
}

export interface TopItemsReport {
  from: string;
  to: string;
  branch: BranchRef | null;
  sort: TopItemsSort;
  items: TopItem[];
}

// ---- Z reports

export type ZValue = string | number | boolean | null | undefined | ZValue[] | { [member: string]: ZValue };

/**
 * The detail of a closing. Tills of different ages write different members and numbers as texts,
 * so it is read value by value and never trusted to have a shape.
 */
export interface ZSnapshot {
  [member: string]: ZValue;
}

export interface ZReport {
  id: number;
  z_no: number | null;
  branch?: BranchRef | null;
  business_day: string;
  net: number | null;
  receipts: number | null;
  closed_at: string;
  closed_by?: string | null;
  expected_cash?: number | null;
  /** Null when the cash was not counted. */
  counted_cash?: number | null;
  /** Counted minus expected cash. */
  cash_diff: number | null;
  /** Only in the answer for one report. */
  snapshot?: ZSnapshot | null;
}

export interface ZReportsQuery {
  branch?: number | null;
  from?: string;
  to?: string;
  cursor?: string | null;
  limit?: number;
}

export interface ZReportPage {
  z_reports: ZReport[];
  next_cursor?: string | null;
}

// ---- Notification settings

export interface NotificationTopic {
  key: string;
  label: string;
  description: string;
  /** False when the role or the tenant's modules never produce this topic. */
  available: boolean;
  push: boolean;
  inbox: boolean;
  inbox_supported: boolean;
}

export interface NotificationSettings {
  categories: NotificationTopic[];
  /** Null while the server's defaults apply. */
  updated_at: string | null;
}

export type NotificationChannelKey = 'push' | 'inbox';

export interface NotificationSettingsChanges {
  categories: Record<string, Partial<Record<NotificationChannelKey, boolean>>>;
}

// ---- Operations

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
