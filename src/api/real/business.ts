import { done, field, record } from '../answers';
import type { Http } from '../httpClient';
import type { AssistantOperations } from '../records/assistant';
import type { BusinessHomeOperations, NotificationSettingsOperations, ReportsOperations } from '../records/business';
import type { FloorOperations, MaterialRequestOperations, StockOperations } from '../records/operations';
import { searchText } from './requestText';

const NOTIFICATION_PAGE = 30;
const PLATFORM_PAGE = 30;

export const businessHomeOperations = (http: Http): BusinessHomeOperations => ({
  branches: () => record(http.get('/branches')),
  summary: (branch) => record(http.get('/dashboard/summary', { branch })),
  notifications: (cursor, unreadOnly) =>
    record(http.get('/notifications', { cursor, limit: NOTIFICATION_PAGE, unread: unreadOnly ? 1 : undefined })),
  readNotification: (id) => field(http.post(`/notifications/${id}/read`), 'unread_count'),
  readAllNotifications: () => done(http.post('/notifications/read-all')),
  platformTenants: (q, cursor) =>
    record(http.get('/platform/tenants', { q: searchText(q, 80), cursor, limit: PLATFORM_PAGE })),
});

export const reportsOperations = (http: Http): ReportsOperations => ({
  reportsToday: (branch) => record(http.get('/reports/today', { branch })),
  salesReport: ({ branch, from, to, group }) => record(http.get('/reports/sales', { branch, from, to, group })),
  topItems: ({ branch, from, to, sort, limit }) =>
    record(http.get('/reports/top-items', { branch, from, to, sort, limit })),
  zReports: ({ branch, from, to, cursor, limit }) =>
    record(http.get('/reports/z', { branch, from, to, cursor, limit })),
  zReport: (id) => field(http.get(`/reports/z/${id}`), 'z_report'),
});

export const stockOperations = (http: Http): StockOperations => ({
  stock: ({ branch, q, filter, cursor, limit }) =>
    record(
      http.get('/stock', {
        branch,
        q: searchText(q, 60),
        filter: filter === 'all' ? undefined : filter,
        cursor,
        limit,
      }),
    ),
  stockItem: (id, branch) => record(http.get(`/stock/${id}`, { branch })),
  stockCount: (id, input) => record(http.post(`/stock/${id}/count`, input)),
  stockMove: (id, input) => record(http.post(`/stock/${id}/movements`, input)),
  searchProducts: (q, branch, limit = 20) =>
    record(http.get('/products/search', { q: searchText(q, 60), branch, limit })),
});

export const materialRequestOperations = (http: Http): MaterialRequestOperations => ({
  materialRequests: ({ status, branch, q, priority, cursor, limit }) =>
    record(
      http.get('/material-requests', {
        status: status === 'all' ? undefined : status,
        branch,
        q: searchText(q, 80),
        priority,
        cursor,
        limit,
      }),
    ),
  materialRequest: (id) => field(http.get(`/material-requests/${id}`), 'request'),
  createMaterialRequest: (input) => field(http.post('/material-requests', input), 'request'),
  transitionMaterialRequest: (id, input) => record(http.post(`/material-requests/${id}/transition`, input)),
  commentMaterialRequest: (id, note) => field(http.post(`/material-requests/${id}/comments`, { note }), 'event'),
});

export const floorOperations = (http: Http): FloorOperations => ({
  tableCalls: (branch) => record(http.get('/table-calls', { branch }, { timeoutMs: 12_000 })),
  ackTableCall: (id) => record(http.post(`/table-calls/${id}/ack`)),
  closeTableCall: (id) => record(http.post(`/table-calls/${id}/close`)),
  staffToday: (branch) => record(http.get('/staff/today', { branch })),
  inbox: (branch) => record(http.get('/inbox', { branch })),
  campaigns: () => record(http.get('/loyalty/campaigns')),
  toggleCampaign: (id, active) => record(http.post(`/loyalty/campaigns/${id}/toggle`, { active })),
});

export const assistantOperations = (http: Http): AssistantOperations => ({
  kioMessages: (before) => record(http.get('/kio/messages', { before })),
  kioAsk: (message) => record(http.post('/kio/messages', { message }, { timeoutMs: 45_000 })),
  kioClear: () => done(http.delete('/kio/messages')),
});

export const notificationSettingsOperations = (http: Http): NotificationSettingsOperations => ({
  notificationSettings: () => record(http.get('/me/notification-settings')),
  updateNotificationSettings: (changes) => record(http.put('/me/notification-settings', changes)),
});
