import { record } from '../answers';
import type { Http } from '../httpClient';
import type { RestaurantOperations } from '../records/restaurant';
import { withBranch } from './requestText';

const tablePath = (code: string) => `/waiter/tables/${encodeURIComponent(code)}`;

export const restaurantOperations = (http: Http): RestaurantOperations => ({
  menu: () => record(http.get('/menu')),
  setMenuItemActive: (id, active) => record(http.post(`/menu/items/${id}/active`, { active })),
  waiterTables: (branch) => record(http.get('/waiter/tables', { branch })),
  waiterTable: (code, branch) => record(http.get(tablePath(code), { branch })),
  waiterCatalog: (branch) => record(http.get('/waiter/catalog', { branch })),
  waiterOrder: (code, lines, clientUuid, branch) =>
    record(
      http.post(
        withBranch(`${tablePath(code)}/order`, branch),
        { lines, client_uuid: clientUuid },
        { timeoutMs: 30_000 },
      ),
    ),
  waiterServed: (ticket, branch) => record(http.post(withBranch(`/waiter/tickets/${ticket}/served`, branch))),
  waiterVoice: (audio, branch) =>
    record(http.upload(withBranch('/waiter/voice', branch), audio, {}, undefined, 'audio')),
  waiterGuest: (code, phone, branch) =>
    record(http.post(`${tablePath(code)}/guest`, { phone, branch: branch ?? undefined })),
  waiterGuestDetach: (code, branch) => record(http.delete(withBranch(`${tablePath(code)}/guest`, branch))),
  waiterGuestNote: (code, note, branch) =>
    record(http.post(`${tablePath(code)}/guest/note`, { note, branch: branch ?? undefined })),
  waiterShiftNote: (audio, branch) =>
    record(http.upload(withBranch('/waiter/shift-note', branch), audio, {}, undefined, 'audio')),
  shiftNotes: (days = 3, branch) => record(http.get('/shift-notes', { days, branch })),
  valueReport: (days = 30, branch) => record(http.get('/value-report', { days, branch })),
  menuImportRead: (photos) =>
    record(
      http.multipart(
        '/menu/import/read',
        photos.map((file) => ({ field: 'files[]', file })),
        {},
      ),
    ),
  menuImportSave: (categories, clientUuid) =>
    record(http.post('/menu/import/save', { categories, client_uuid: clientUuid }, { timeoutMs: 60_000 })),
  shiftNoteResolve: (id, isDone) => record(http.post(`/shift-notes/${id}/resolve`, { done: isDone })),
  menuRunout: (branch) => record(http.get('/menu/runout', { branch })),
  menuInsights: () => record(http.get('/menu/insights')),
  kitchenForecast: (branch) => record(http.get('/kitchen/forecast', { branch })),
  kitchenTickets: (branch) => record(http.get('/kitchen/tickets', { branch })),
  kitchenStatus: (ticket, status) => record(http.post(`/kitchen/tickets/${ticket}/status`, { status })),
  // Null removes the half portion; leaving it out keeps it.
  setMenuItemPrice: (id, price, priceHalf) =>
    record(http.patch(`/menu/items/${id}/price`, { price, price_half: priceHalf })),
  loyaltyCustomer: (phone, branch) =>
    record(http.get('/loyalty/customers', { phone: phone.replace(/[^0-9+]/g, ''), branch })),
});
