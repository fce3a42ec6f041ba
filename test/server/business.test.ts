/** @jest-environment node */
import type { Api } from '@/api/api';
import { RealApi } from '@/api/realApi';
import type { CardKind } from '@/api/records/chat';
import { TestServer } from './testServer';
import type { Account } from './world';

/**
 * Each test gets a server of its own, because several of them change records: counts, orders and
 * shared cards left by one test must not show up in the numbers that the next one expects.
 */
let server: TestServer;
beforeEach(async () => {
  // The clock stands at 17:00 UTC on one fixed day, so that "today" means the same on each run.
  // The date ranges in `day` end on or before it.
  server = new TestServer({ now: () => Date.parse('2026-01-02T17:00:00Z') });
  await server.listen();
});
afterEach(() => server.close());

/**
 * The client reads token and tenant through functions, but both are fixed here for its whole life.
 * Acting for another tenant therefore takes a second client, as the platform owner's test shows.
 */
function appOf(account: Account, tenant: number | null = null): RealApi {
  const token = server.signIn(account);
  return new RealApi({
    server: server.url,
    appVersion: '2.0.0',
    getToken: () => token,
    getTenantOverride: () => tenant,
  });
}

/**
 * `Parameters` in the table below takes function types only, so keys that hold something else have
 * to be left out. `community`, for one, is an object with operations of its own.
 */
type Operation = Exclude<keyof Api, 'mode' | 'community' | 'spaces'>;

/** Everything that the business screens ask for and do. */
const day: { [Name in Operation]?: Parameters<Api[Name]> } = {
  branches: [],
  summary: [3],
  notifications: [null, true],
  readNotification: [1],
  readAllNotifications: [],
  reportsToday: [null],
  salesReport: [{ from: '2025-12-01', to: '2025-12-31', branch: 4 }],
  topItems: [{ from: '2026-01-01', to: '2026-01-02', limit: 3 }],
  zReports: [{ limit: 5 }],
  zReport: [3399],
  stock: [{ q: 'somon' }],
  stockItem: [100, 3],
  stockCount: [100, { branch: 3, quantity: 4 }],
  stockMove: [100, { branch: 3, type: 'in', quantity: 1 }],
  searchProducts: ['süt', 3],
  materialRequests: [{ status: 'open' }],
  materialRequest: [129],
  createMaterialRequest: [{ priority: 'urgent', items: [{ product_id: 100, quantity: 2 }] }],
  transitionMaterialRequest: [129, { action: 'approve', items: [{ id: 900, qty: 3 }] }],
  commentMaterialRequest: [129, 'Yolda'],
  tableCalls: [null],
  ackTableCall: [90],
  closeTableCall: [91],
  staffToday: [null],
  inbox: [null],
  campaigns: [],
  toggleCampaign: [4, false],
  loyaltyCustomer: ['0532 111 22 38', 3],
  notificationSettings: [],
  updateNotificationSettings: [{ categories: { stock: { push: false } } }],
  waiterTables: [3],
  waiterTable: ['Bahçe 1', null],
  waiterCatalog: [null],
  waiterOrder: ['Bahçe 1', [{ productId: '101', qty: 1 }], 'sipariş', 3],
  waiterServed: [901, 3],
  waiterGuest: ['A1', '0555 111 22 33', 3],
  waiterGuestNote: ['A1', 'Cam kenarı', 3],
  waiterGuestDetach: ['A1', 3],
  shiftNotes: [7, 3],
  shiftNoteResolve: [52, true],
  kitchenTickets: [3],
  kitchenStatus: [904, 'ready'],
  kitchenForecast: [3],
  menu: [],
  menuRunout: [3],
  menuInsights: [],
  setMenuItemActive: [101, false],
  setMenuItemPrice: [101, 99, null],
  menuImportSave: [[{ name_tr: 'Tatlılar', items: [{ name_tr: 'Sufle', price: 165 }] }], 'menü'],
  valueReport: [30, 3],
};

// The calls run one after another in the order of the table, on one server, so later entries work
// on what earlier ones changed. Moving an entry can change the values checked at the end.
test('the owner of the business gets an answer to everything the app asks', async () => {
  const app = appOf(server.people.ayse);
  const failed: string[] = [];
  for (const [name, args] of Object.entries(day)) {
    // Going through the entries loses the link between a name and its parameters, hence the cast.
    // The function is also called without its object, so the client's methods must work detached
    // from `app`.
    const operation = app[name as Operation] as (...args: unknown[]) => Promise<unknown>;
    // A failure becomes a line in `failed` instead of ending the loop, so that one run names each
    // operation that is refused, with its message.
    await operation(...args).catch((error: Error) => failed.push(`${name}: ${error.message}`));
  }
  expect(failed).toEqual([]);
  // `stockCount` set the item to 4 in branch 3, and `stockMove` then brought 1 in: 4 + 1 = 5.
  expect((await app.stockItem(100, 3)).item.quantity).toBe(5);
  // The timeline is newest first: the comment was sent after the approval, so it comes before it.
  expect((await app.materialRequest(129)).timeline.slice(0, 2)).toMatchObject([
    { type: 'comment', user: 'Ayşe Yıldırım' },
    { type: 'approved', user: 'Ayşe Yıldırım' },
  ]);
  // The two answers are compared with each other and not with a fixed amount, so the sales of the
  // test world can change without touching this line.
  expect((await app.summary(null)).sales?.today.total).toBe((await app.reportsToday(null)).today.net);
});

test.each([
  ['/waiter/voice?branch=3', 'audio', { heard: expect.any(String) }],
  ['/waiter/shift-note?branch=3', 'audio', { note: { id: 53, user: 'Ayşe Yıldırım' } }],
  ['/menu/import/read', 'files[]', { existing: ['Kahveler'] }],
])('a file sent to %s is answered', async (path, field, answer) => {
  const body = new FormData();
  body.append(field, new Blob(['içerik']), 'dosya');
  // Only the token is set by hand. `fetch` writes the content type of a form itself, because it
  // has to name the boundary between the parts.
  const headers = { Authorization: `Bearer ${server.signIn(server.people.ayse)}` };
  const response = await fetch(`${server.url}/api/mobile/v1${path}`, { method: 'POST', headers, body });
  expect(await response.json()).toMatchObject(answer);
});

test('the others see their branch, and hear why the rest is closed', async () => {
  const kitchen = appOf(server.people.zeynep);
  expect((await kitchen.materialRequests({})).counts.all).toBe(7);
  await expect(kitchen.reportsToday(null)).rejects.toMatchObject({ status: 403, code: 'forbidden' });
  await expect(kitchen.waiterTables(null)).rejects.toMatchObject({ status: 403 });
  // A function closed to the role gives 403, but a branch outside the account's reach gives 404,
  // as if it did not exist. The owner's sales report above names the same branch 4.
  await expect(kitchen.stock({ branch: 4 })).rejects.toMatchObject({ status: 404, code: 'not_found' });
  // -1 lies just below the lowest quantity allowed, 0. The refusal carries one message for the
  // whole request and one for the field, and both are checked.
  await expect(kitchen.stockCount(100, { branch: 3, quantity: -1 })).rejects.toMatchObject({
    message: 'Miktar geçersiz.',
    fields: { quantity: ['Miktar 0 ile 99.999.999 arasında olmalı.'] },
  });
  await expect(appOf(server.people.ece).inbox(null)).rejects.toMatchObject({ status: 403 });
});

test('a record shared into a conversation shows each colleague what they may see of it', async () => {
  const owner = appOf(server.people.ayse);
  const waiter = appOf(server.people.mert);
  // The kind doubles as `client_uuid`. The two shares need different keys, since a message sent
  // again with a known key gives back the first one instead of making another.
  const share = async (kind: CardKind, typed: string) => {
    const [found] = await owner.cardSearch(kind, typed);
    return owner.shareCard(server.team, { kind, ref_id: found!.ref_id, client_uuid: kind });
  };
  await share('stock', 'avo');
  await share('z_report', '399');
  // The count comes after the sharing on purpose: the card has to show 7, which proves that it is
  // read when someone looks and not when it is sent.
  await owner.stockCount(109, { branch: 3, quantity: 7 });

  // Messages come oldest first, so the last two are the cards, in the order in which they were
  // shared.
  const shown = async (app: RealApi) => (await app.messages(server.team)).messages.slice(-2).map(({ card }) => card);
  expect(await shown(owner)).toMatchObject([{ title: 'Avokado' }, { title: 'Z raporu #399' }]);
  expect(await shown(waiter)).toMatchObject([
    { title: 'Avokado', fields: [{ value: '7 adet' }, { value: '20 adet' }] },
    { available: false },
  ]);
  expect((await waiter.conversations()).conversations[0]!.preview?.text).toBe('🗂 Z raporu #399');
  await expect(appOf(server.people.ece).cardSearch('stock', '')).rejects.toMatchObject({ status: 403 });
});

test('an order whose answer got lost is cooked once', async () => {
  const waiter = appOf(server.people.mert);
  const kitchen = appOf(server.people.zeynep);
  const { length: before } = (await kitchen.kitchenTickets(null)).tickets;
  // Each call sends the same key, "anahtar", which is how the server can recognise the repeat.
  const order = () => waiter.waiterOrder('A2', [{ productId: '101', qty: 2 }], 'anahtar', 3);
  server.script({ path: /\/order$/, fault: 'lose', times: 1 });
  // Status 0 stands for a request without any HTTP answer. The order itself has reached the
  // kitchen by then, as the ticket count below shows.
  await expect(order()).rejects.toMatchObject({ status: 0 });

  const { table } = await order();
  expect(table).toMatchObject({ status: 'occupied', lines: [{ name: 'Latte', qty: 2, by: 'Mert Çağlar' }] });
  // With n tickets before, the lost order makes n + 1, and the repeat leaves it at n + 1.
  expect((await kitchen.kitchenTickets(null)).tickets).toHaveLength(before + 1);
  await waiter.waiterOrder('A2', [{ productId: '104', qty: 1 }], 'yeni', 3);
  // Another order has changed the table in the meantime, yet the old key still gives the old
  // answer, with its single line. The answer is the one from then, not a fresh look at the table.
  expect(await order()).toEqual({ table });
});

test('a platform owner opens a business before asking for its day', async () => {
  const owner = server.hire('super-admin', 'Yönetim');
  const outside = appOf(owner);
  expect((await outside.me()).tenant).toBeNull();
  await expect(outside.summary(null)).rejects.toMatchObject({ code: 'tenant_required' });
  const { tenants } = await outside.platformTenants('yakamoz', null);
  // The same account, now with a tenant chosen: what was refused with `tenant_required` above is
  // answered from here on.
  const inside = appOf(owner, tenants[0]!.id);
  expect((await inside.me()).tenant?.name).toBe('Yakamoz Kahve');
  expect((await inside.summary(null)).branch).toBeNull();
  await expect(appOf(owner, 5).me()).rejects.toMatchObject({ status: 404 });
  // For the owner of a business the list of the platform is not found, rather than forbidden.
  await expect(appOf(server.people.ayse).platformTenants('', null)).rejects.toMatchObject({ status: 404 });
});
