/*
 * Turns calls about the menu, waiter tables, kitchen, shift notes and loyalty into HTTP requests
 * over the client it is given, which is its one shared dependency. An operation starts its request
 * and passes it with an answer record to `whole`; detaching a guest, which yields no record, goes
 * through `done` instead. Reads with a branch put it in the query, while writes with one carry it
 * in the path through `withBranch` or in the JSON body.
 */
import type { Http } from '../httpClient';
import { done, whole } from '../records/core';
import {
  guestAnswer,
  kitchenBoard,
  kitchenForecast,
  kitchenTicketAnswer,
  loyaltyAnswer,
  menu,
  menuImportDraft,
  menuImportResult,
  menuInsights,
  menuItemAnswer,
  menuRunout,
  type RestaurantOperations,
  servedAnswer,
  shiftNoteAnswer,
  shiftNoteList,
  tableAnswer,
  tableList,
  valueReport,
  voiceOrder,
  waiterCatalog,
} from '../records/restaurant';
import { withBranch } from './requestText';

/**
 * Encoding keeps the code within one path segment: 'A/1' becomes 'A%2F1', where a bare slash would
 * address another path.
 */
const tablePath = (code: string) => `/waiter/tables/${encodeURIComponent(code)}`;

export const restaurantOperations = (http: Http): RestaurantOperations => ({
  menu: () => whole(menu, http.get('/menu')),
  setMenuItemActive: (id, active) => whole(menuItemAnswer, http.post(`/menu/items/${id}/active`, { active })),
  waiterTables: (branch) => whole(tableList, http.get('/waiter/tables', { branch })),
  waiterTable: (code, branch) => whole(tableAnswer, http.get(tablePath(code), { branch })),
  waiterCatalog: (branch) => whole(waiterCatalog, http.get('/waiter/catalog', { branch })),
  // A null branch leaves the path without a query, and the timeout is set to 30 seconds for this
  // call.
  waiterOrder: (code, lines, clientUuid, branch) =>
    whole(
      tableAnswer,
      http.post(
        withBranch(`${tablePath(code)}/order`, branch),
        { lines, client_uuid: clientUuid },
        { timeoutMs: 30_000 },
      ),
    ),
  waiterServed: (ticket, branch) =>
    whole(servedAnswer, http.post(withBranch(`/waiter/tickets/${ticket}/served`, branch))),
  waiterVoice: (audio, branch) =>
    whole(voiceOrder, http.upload(withBranch('/waiter/voice', branch), audio, {}, undefined, 'audio')),
  // Turning a null branch into undefined makes JSON leave the key out, so the body is just the
  // phone.
  waiterGuest: (code, phone, branch) =>
    whole(guestAnswer, http.post(`${tablePath(code)}/guest`, { phone, branch: branch ?? undefined })),
  waiterGuestDetach: (code, branch) => done(http.delete(withBranch(`${tablePath(code)}/guest`, branch))),
  waiterGuestNote: (code, note, branch) =>
    whole(guestAnswer, http.post(`${tablePath(code)}/guest/note`, { note, branch: branch ?? undefined })),
  waiterShiftNote: (audio, branch) =>
    whole(shiftNoteAnswer, http.upload(withBranch('/waiter/shift-note', branch), audio, {}, undefined, 'audio')),
  // The default of 3 days applies when `days` is undefined, so a caller may pass undefined to
  // reach `branch`.
  shiftNotes: (days = 3, branch) => whole(shiftNoteList, http.get('/shift-notes', { days, branch })),
  valueReport: (days = 30, branch) => whole(valueReport, http.get('/value-report', { days, branch })),
  // The photos share the field 'files[]' and keep the order of the array.
  menuImportRead: (photos) =>
    whole(
      menuImportDraft,
      http.multipart(
        '/menu/import/read',
        photos.map((file) => ({ field: 'files[]', file })),
        {},
      ),
    ),
  menuImportSave: (categories, clientUuid) =>
    whole(
      menuImportResult,
      http.post('/menu/import/save', { categories, client_uuid: clientUuid }, { timeoutMs: 60_000 }),
    ),
  shiftNoteResolve: (id, isDone) => whole(shiftNoteAnswer, http.post(`/shift-notes/${id}/resolve`, { done: isDone })),
  menuRunout: (branch) => whole(menuRunout, http.get('/menu/runout', { branch })),
  menuInsights: () => whole(menuInsights, http.get('/menu/insights')),
  kitchenForecast: (branch) => whole(kitchenForecast, http.get('/kitchen/forecast', { branch })),
  kitchenTickets: (branch) => whole(kitchenBoard, http.get('/kitchen/tickets', { branch })),
  kitchenStatus: (ticket, status) =>
    whole(kitchenTicketAnswer, http.post(`/kitchen/tickets/${ticket}/status`, { status })),
  // Null removes the half portion; leaving it out keeps it.
  setMenuItemPrice: (id, price, priceHalf) =>
    whole(menuItemAnswer, http.patch(`/menu/items/${id}/price`, { price, price_half: priceHalf })),
  // Keeps digits and plus signs: '+90 (532) 1-2' is sent as '+9053212'.
  loyaltyCustomer: (phone, branch) =>
    whole(loyaltyAnswer, http.get('/loyalty/customers', { phone: phone.replace(/[^0-9+]/g, ''), branch })),
});
