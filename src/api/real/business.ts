import type { Http } from '../httpClient';
import * as read from '../readers';
import { done, field, number, whole } from '../readers/core';
import type { AssistantOperations } from '../records/assistant';
import type { BusinessHomeOperations, NotificationSettingsOperations, ReportsOperations } from '../records/business';
import type { FloorOperations, MaterialRequestOperations, StockOperations } from '../records/operations';
import { searchText } from './requestText';

const NOTIFICATION_PAGE = 30;
const PLATFORM_PAGE = 30;

export const businessHomeOperations = (http: Http): BusinessHomeOperations => ({
  branches: () => whole(read.branchList, http.get('/branches')),
  summary: (branch) => whole(read.dashboardSummary, http.get('/dashboard/summary', { branch })),
  notifications: (cursor, unreadOnly) =>
    whole(
      read.notificationPage,
      http.get('/notifications', { cursor, limit: NOTIFICATION_PAGE, unread: unreadOnly ? 1 : undefined }),
    ),
  readNotification: (id) => field(number, http.post(`/notifications/${id}/read`), 'unread_count'),
  readAllNotifications: () => done(http.post('/notifications/read-all')),
  platformTenants: (q, cursor) =>
    whole(
      read.platformTenantPage,
      http.get('/platform/tenants', { q: searchText(q, 80), cursor, limit: PLATFORM_PAGE }),
    ),
});

export const reportsOperations = (http: Http): ReportsOperations => ({
  reportsToday: (branch) => whole(read.todayReport, http.get('/reports/today', { branch })),
  salesReport: ({ branch, from, to, group }) =>
    whole(read.salesReport, http.get('/reports/sales', { branch, from, to, group })),
  topItems: ({ branch, from, to, sort, limit }) =>
    whole(read.topItemsReport, http.get('/reports/top-items', { branch, from, to, sort, limit })),
  zReports: ({ branch, from, to, cursor, limit }) =>
    whole(read.zReportPage, http.get('/reports/z', { branch, from, to, cursor, limit })),
  zReport: (id) => field(read.zReport, http.get(`/reports/z/${id}`), 'z_report'),
});

export const stockOperations = (http: Http): StockOperations => ({
  stock: ({ branch, q, filter, cursor, limit }) =>
    whole(
      read.stockPage,
      http.get('/stock', {
        branch,
        q: searchText(q, 60),
        filter: filter === 'all' ? undefined : filter,
        cursor,
        limit,
      }),
    ),
  stockItem: (id, branch) => whole(read.stockItemDetail, http.get(`/stock/${id}`, { branch })),
  stockCount: (id, input) => whole(read.stockCountAnswer, http.post(`/stock/${id}/count`, input)),
  stockMove: (id, input) => whole(read.stockMoveAnswer, http.post(`/stock/${id}/movements`, input)),
  searchProducts: (q, branch, limit = 20) =>
    whole(read.productHits, http.get('/products/search', { q: searchText(q, 60), branch, limit })),
});

export const materialRequestOperations = (http: Http): MaterialRequestOperations => ({
  materialRequests: ({ status, branch, q, priority, cursor, limit }) =>
    whole(
      read.materialRequestPage,
      http.get('/material-requests', {
        status: status === 'all' ? undefined : status,
        branch,
        q: searchText(q, 80),
        priority,
        cursor,
        limit,
      }),
    ),
  materialRequest: (id) => field(read.materialRequest, http.get(`/material-requests/${id}`), 'request'),
  createMaterialRequest: (input) => field(read.materialRequest, http.post('/material-requests', input), 'request'),
  transitionMaterialRequest: (id, input) =>
    whole(read.transitionAnswer, http.post(`/material-requests/${id}/transition`, input)),
  commentMaterialRequest: (id, note) =>
    field(read.requestEvent, http.post(`/material-requests/${id}/comments`, { note }), 'event'),
});

export const floorOperations = (http: Http): FloorOperations => ({
  tableCalls: (branch) => whole(read.tableCallList, http.get('/table-calls', { branch }, { timeoutMs: 12_000 })),
  ackTableCall: (id) => whole(read.tableCallAnswer, http.post(`/table-calls/${id}/ack`)),
  closeTableCall: (id) => whole(read.tableCallAnswer, http.post(`/table-calls/${id}/close`)),
  staffToday: (branch) => whole(read.staffDay, http.get('/staff/today', { branch })),
  inbox: (branch) => whole(read.inbox, http.get('/inbox', { branch })),
  campaigns: () => whole(read.campaignList, http.get('/loyalty/campaigns')),
  toggleCampaign: (id, active) => whole(read.campaignAnswer, http.post(`/loyalty/campaigns/${id}/toggle`, { active })),
});

export const assistantOperations = (http: Http): AssistantOperations => ({
  kioMessages: (before) => whole(read.kioChat, http.get('/kio/messages', { before })),
  kioAsk: (message) => whole(read.kioReply, http.post('/kio/messages', { message }, { timeoutMs: 45_000 })),
  kioClear: () => done(http.delete('/kio/messages')),
});

export const notificationSettingsOperations = (http: Http): NotificationSettingsOperations => ({
  notificationSettings: () => whole(read.notificationSettings, http.get('/me/notification-settings')),
  updateNotificationSettings: (changes) =>
    whole(read.notificationSettings, http.put('/me/notification-settings', changes)),
});
