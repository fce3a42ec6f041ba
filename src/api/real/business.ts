/*
 * Maps the business screens' actions to HTTP requests: dashboard, reports, stock, material
 * requests, floor work, the assistant and notification settings. Each factory closes over the http
 * client it is given and keeps no state of its own. An answer is read as a whole body with
 * `whole`, from one named property with `field`, or just awaited for completion with `done`, so
 * the choice of helper must match the shape that the endpoint returns.
 */
import type { Http } from '../httpClient';
import { type AssistantOperations, kioChat, kioReply } from '../records/assistant';
import {
  type BusinessHomeOperations,
  branchList,
  dashboardSummary,
  inbox,
  type NotificationSettingsOperations,
  notificationPage,
  notificationSettings,
  platformTenantPage,
  type ReportsOperations,
  salesReport,
  todayReport,
  topItemsReport,
  zReport,
  zReportPage,
} from '../records/business';
import { done, field, number, whole } from '../records/core';
import {
  campaignAnswer,
  campaignList,
  type FloorOperations,
  type MaterialRequestOperations,
  materialRequest,
  materialRequestPage,
  productHits,
  requestEvent,
  type StockOperations,
  staffDay,
  stockCountAnswer,
  stockItemDetail,
  stockMoveAnswer,
  stockPage,
  tableCallAnswer,
  tableCallList,
  transitionAnswer,
} from '../records/operations';
import { searchText } from './requestText';

const NOTIFICATION_PAGE = 30;
const PLATFORM_PAGE = 30;

/**
 * The cursors for notifications and tenants come from the caller, while the page sizes are fixed
 * by the constants above. The caller therefore cannot ask for a larger page.
 */
export const businessHomeOperations = (http: Http): BusinessHomeOperations => ({
  branches: () => whole(branchList, http.get('/branches')),
  summary: (branch) => whole(dashboardSummary, http.get('/dashboard/summary', { branch })),
  // The unread parameter is 1 or undefined, not 0, when the caller wants read notifications too.
  notifications: (cursor, unreadOnly) =>
    whole(
      notificationPage,
      http.get('/notifications', { cursor, limit: NOTIFICATION_PAGE, unread: unreadOnly ? 1 : undefined }),
    ),
  // Resolves to the unread_count of the answer, so the caller can update its counter without
  // another request. readAllNotifications returns no such number.
  readNotification: (id) => field(number, http.post(`/notifications/${id}/read`), 'unread_count'),
  readAllNotifications: () => done(http.post('/notifications/read-all')),
  platformTenants: (q, cursor) =>
    whole(platformTenantPage, http.get('/platform/tenants', { q: searchText(q, 80), cursor, limit: PLATFORM_PAGE })),
});

/**
 * The reports pick their parameters out of the argument by name, so a new filter must be added
 * both to the destructuring and to the query object or it will not be sent.
 */
export const reportsOperations = (http: Http): ReportsOperations => ({
  reportsToday: (branch) => whole(todayReport, http.get('/reports/today', { branch })),
  salesReport: ({ branch, from, to, group }) =>
    whole(salesReport, http.get('/reports/sales', { branch, from, to, group })),
  topItems: ({ branch, from, to, sort, limit }) =>
    whole(topItemsReport, http.get('/reports/top-items', { branch, from, to, sort, limit })),
  zReports: ({ branch, from, to, cursor, limit }) =>
    whole(zReportPage, http.get('/reports/z', { branch, from, to, cursor, limit })),
  // A single report sits under 'z_report' in the answer, unlike the paged list, which is read from
  // the whole body.
  zReport: (id) => field(zReport, http.get(`/reports/z/${id}`), 'z_report'),
});

export const stockOperations = (http: Http): StockOperations => ({
  // 'all' is a choice on the caller's side and is not sent: filter becomes undefined, and other
  // values go through unchanged. materialRequests treats its status the same way.
  stock: ({ branch, q, filter, cursor, limit }) =>
    whole(
      stockPage,
      http.get('/stock', {
        branch,
        q: searchText(q, 60),
        filter: filter === 'all' ? undefined : filter,
        cursor,
        limit,
      }),
    ),
  // The branch goes along with the item id here, whereas stockCount and stockMove have no branch
  // argument, and their input is the complete request body.
  stockItem: (id, branch) => whole(stockItemDetail, http.get(`/stock/${id}`, { branch })),
  stockCount: (id, input) => whole(stockCountAnswer, http.post(`/stock/${id}/count`, input)),
  stockMove: (id, input) => whole(stockMoveAnswer, http.post(`/stock/${id}/movements`, input)),
  // With no limit given, 20 is sent. The search text goes through searchText with 60, as in the
  // stock list, while material requests and tenants use 80.
  searchProducts: (q, branch, limit = 20) =>
    whole(productHits, http.get('/products/search', { q: searchText(q, 60), branch, limit })),
});

/**
 * Reading or creating a request takes the record from 'request', a comment yields just the new
 * event, and a transition has its own answer reader. A caller holding the full record must merge
 * the last two accordingly.
 */
export const materialRequestOperations = (http: Http): MaterialRequestOperations => ({
  materialRequests: ({ status, branch, q, priority, cursor, limit }) =>
    whole(
      materialRequestPage,
      http.get('/material-requests', {
        status: status === 'all' ? undefined : status,
        branch,
        q: searchText(q, 80),
        priority,
        cursor,
        limit,
      }),
    ),
  materialRequest: (id) => field(materialRequest, http.get(`/material-requests/${id}`), 'request'),
  createMaterialRequest: (input) => field(materialRequest, http.post('/material-requests', input), 'request'),
  transitionMaterialRequest: (id, input) =>
    whole(transitionAnswer, http.post(`/material-requests/${id}/transition`, input)),
  commentMaterialRequest: (id, note) =>
    field(requestEvent, http.post(`/material-requests/${id}/comments`, { note }), 'event'),
});

export const floorOperations = (http: Http): FloorOperations => ({
  // Has its own limit of 12 seconds, while the other floor requests use the client's default.
  tableCalls: (branch) => whole(tableCallList, http.get('/table-calls', { branch }, { timeoutMs: 12_000 })),
  ackTableCall: (id) => whole(tableCallAnswer, http.post(`/table-calls/${id}/ack`)),
  closeTableCall: (id) => whole(tableCallAnswer, http.post(`/table-calls/${id}/close`)),
  staffToday: (branch) => whole(staffDay, http.get('/staff/today', { branch })),
  inbox: (branch) => whole(inbox, http.get('/inbox', { branch })),
  campaigns: () => whole(campaignList, http.get('/loyalty/campaigns')),
  // Sends the wanted state instead of a bare flip, so repeating the call with the same value asks
  // for the same result.
  toggleCampaign: (id, active) => whole(campaignAnswer, http.post(`/loyalty/campaigns/${id}/toggle`, { active })),
});

export const assistantOperations = (http: Http): AssistantOperations => ({
  kioMessages: (before) => whole(kioChat, http.get('/kio/messages', { before })),
  // Allowed 45 seconds, against the client's default for reading or clearing the messages.
  kioAsk: (message) => whole(kioReply, http.post('/kio/messages', { message }, { timeoutMs: 45_000 })),
  kioClear: () => done(http.delete('/kio/messages')),
});

export const notificationSettingsOperations = (http: Http): NotificationSettingsOperations => ({
  notificationSettings: () => whole(notificationSettings, http.get('/me/notification-settings')),
  // Uses the same reader as the getter, so the answer can replace the settings that the caller
  // holds.
  updateNotificationSettings: (changes) => whole(notificationSettings, http.put('/me/notification-settings', changes)),
});
