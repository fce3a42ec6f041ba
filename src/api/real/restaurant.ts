import type { Http } from '../httpClient';
import * as read from '../readers';
import { done, whole } from '../readers/core';
import type { RestaurantOperations } from '../records/restaurant';
import { withBranch } from './requestText';

const tablePath = (code: string) => `/waiter/tables/${encodeURIComponent(code)}`;

export const restaurantOperations = (http: Http): RestaurantOperations => ({
  menu: () => whole(read.menu, http.get('/menu')),
  setMenuItemActive: (id, active) => whole(read.menuItemAnswer, http.post(`/menu/items/${id}/active`, { active })),
  waiterTables: (branch) => whole(read.tableList, http.get('/waiter/tables', { branch })),
  waiterTable: (code, branch) => whole(read.tableAnswer, http.get(tablePath(code), { branch })),
  waiterCatalog: (branch) => whole(read.waiterCatalog, http.get('/waiter/catalog', { branch })),
  waiterOrder: (code, lines, clientUuid, branch) =>
    whole(
      read.tableAnswer,
      http.post(
        withBranch(`${tablePath(code)}/order`, branch),
        { lines, client_uuid: clientUuid },
        { timeoutMs: 30_000 },
      ),
    ),
  waiterServed: (ticket, branch) =>
    whole(read.servedAnswer, http.post(withBranch(`/waiter/tickets/${ticket}/served`, branch))),
  waiterVoice: (audio, branch) =>
    whole(read.voiceOrder, http.upload(withBranch('/waiter/voice', branch), audio, {}, undefined, 'audio')),
  waiterGuest: (code, phone, branch) =>
    whole(read.guestAnswer, http.post(`${tablePath(code)}/guest`, { phone, branch: branch ?? undefined })),
  waiterGuestDetach: (code, branch) => done(http.delete(withBranch(`${tablePath(code)}/guest`, branch))),
  waiterGuestNote: (code, note, branch) =>
    whole(read.guestAnswer, http.post(`${tablePath(code)}/guest/note`, { note, branch: branch ?? undefined })),
  waiterShiftNote: (audio, branch) =>
    whole(read.shiftNoteAnswer, http.upload(withBranch('/waiter/shift-note', branch), audio, {}, undefined, 'audio')),
  shiftNotes: (days = 3, branch) => whole(read.shiftNoteList, http.get('/shift-notes', { days, branch })),
  valueReport: (days = 30, branch) => whole(read.valueReport, http.get('/value-report', { days, branch })),
  menuImportRead: (photos) =>
    whole(
      read.menuImportDraft,
      http.multipart(
        '/menu/import/read',
        photos.map((file) => ({ field: 'files[]', file })),
        {},
      ),
    ),
  menuImportSave: (categories, clientUuid) =>
    whole(
      read.menuImportResult,
      http.post('/menu/import/save', { categories, client_uuid: clientUuid }, { timeoutMs: 60_000 }),
    ),
  shiftNoteResolve: (id, isDone) =>
    whole(read.shiftNoteAnswer, http.post(`/shift-notes/${id}/resolve`, { done: isDone })),
  menuRunout: (branch) => whole(read.menuRunout, http.get('/menu/runout', { branch })),
  menuInsights: () => whole(read.menuInsights, http.get('/menu/insights')),
  kitchenForecast: (branch) => whole(read.kitchenForecast, http.get('/kitchen/forecast', { branch })),
  kitchenTickets: (branch) => whole(read.kitchenBoard, http.get('/kitchen/tickets', { branch })),
  kitchenStatus: (ticket, status) =>
    whole(read.kitchenTicketAnswer, http.post(`/kitchen/tickets/${ticket}/status`, { status })),
  // Null removes the half portion; leaving it out keeps it.
  setMenuItemPrice: (id, price, priceHalf) =>
    whole(read.menuItemAnswer, http.patch(`/menu/items/${id}/price`, { price, price_half: priceHalf })),
  loyaltyCustomer: (phone, branch) =>
    whole(read.loyaltyAnswer, http.get('/loyalty/customers', { phone: phone.replace(/[^0-9+]/g, ''), branch })),
});
