import type { TopItemsSort } from '@/api/records/business';
import type { MaterialRequestFilter, StockFilter } from '@/api/records/operations';

type Id = number | null;

/**
 * The query keys of business data. Always build them here, so that all screens share the same cache entries.
 * `invalidateBiz` takes the first word of a key.
 */
export const bizKeys = {
  branches: (tenant: Id) => ['branches', tenant] as const,
  inbox: (branch: Id, tenant: Id) => ['inbox', branch, tenant] as const,
  notificationsUnread: () => ['notifications-unread'] as const,
  summary: (branch: Id, tenant: Id) => ['summary', branch, tenant] as const,
  reportsToday: (branch: Id, tenant: Id) => ['reports-today', branch, tenant] as const,
  salesReport: (branch: Id, from: string, to: string, tenant: Id) =>
    ['sales-report', branch, from, to, tenant] as const,
  topItems: (branch: Id, from: string, to: string, sort: TopItemsSort, tenant: Id) =>
    ['top-items', branch, from, to, sort, tenant] as const,
  zReports: (branch: Id, tenant: Id) => ['z-reports', branch, tenant] as const,
  zReport: (id: number, tenant: Id) => ['z-report', id, tenant] as const,
  /** The platform's own list, the same whichever tenant is open. */
  platformTenants: (term: string) => ['platform-tenants', term] as const,
  tableCalls: (branch: Id, tenant: Id) => ['table-calls', branch, tenant] as const,
  staffToday: (branch: Id, tenant: Id) => ['staff-today', branch, tenant] as const,
  stock: (branch: Id, q: string, filter: StockFilter, tenant: Id) => ['stock', branch, q, filter, tenant] as const,
  /** The id is a text, as the screen finds it in its address. */
  stockItem: (id: string, branch: Id, tenant: Id) => ['stock-item', id, branch, tenant] as const,
  materialRequests: (filter: MaterialRequestFilter, branch: Id, q: string, urgent: boolean, tenant: Id) =>
    ['material-requests', filter, branch, q, urgent, tenant] as const,
  materialRequest: (id: number, tenant: Id) => ['material-request', id, tenant] as const,
  products: (q: string, branch: Id, tenant: Id) => ['products', q, branch, tenant] as const,
  campaigns: (tenant: Id) => ['campaigns', tenant] as const,
  shiftNotes: (tenant: Id, branch: Id) => ['biz', 'shift-notes', tenant, branch] as const,
  valueReport: (tenant: Id, branch: Id, days: number) => ['biz', 'value-report', tenant, branch, days] as const,
  menuRunout: (tenant: Id, branch: Id) => ['menu-runout', tenant, branch] as const,
  kitchenForecast: (tenant: Id, branch: Id) => ['kitchen-forecast', tenant, branch] as const,
};
