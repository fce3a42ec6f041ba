/*
 * Puts the demo business behind HTTP, from tables and kitchen to stock, reports and menu. A
 * request goes through route, which refuses accounts without the right, loads the person's
 * notification topics into the shared biz, builds the operations for that caller and hands them to
 * a short work function together with the parsed query and body. The biz and the restaurant exist
 * once per call of addBusinessRoutes, so a change made by one person is there for the next one.
 * The two notification-settings routes bypass route and have to load the topics themselves.
 */
import type { ImportCategory, MenuImportResult } from '@/api/records/restaurant';
import type { PermissionKey } from '@/api/records/session';
import { type BusinessCaller, businessOperations } from '@/demo/business/businessOperations';
import { businessHomeOperations } from '@/demo/business/home/businessHomeOperations';
import { seedSettings } from '@/demo/business/home/notificationTopics';
import { MockBiz } from '@/demo/business/MockBiz';
import type { DemoContext } from '@/demo/demoState';
import { openRestaurant, type Restaurant, restaurantOperations } from '@/demo/restaurant/restaurantOperations';
import { type Call, type HttpCore, Refusal } from '../core.ts';
import { conversationsOf, meView, openedTenant, summaryView, unreadTotal } from '../views.ts';
import type { Account, World } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

/** The restaurant asks for no role: the first part of an address tells which right it takes. */
const RIGHTS: Record<string, PermissionKey> = {
  menu: 'menu',
  waiter: 'waiter',
  kitchen: 'kitchen',
  'shift-notes': 'shift_notes',
  'value-report': 'value_report',
};

/** The recording that came along. */
function spoken({ files: [part] }: Call): never {
  // Only the first uploaded part is looked at, and a recording of zero bytes counts as missing.
  // The cast to never lets the result fit whatever parameter type the voice operations declare.
  if (part?.field !== 'audio' || !part.file.size) throw new Refusal(422, 'Ses kaydı gelmedi.', 'validation_failed');
  return part.file as never;
}

/** The demo only counts what was read from photos. */
function addToMenu({ categories, items }: Restaurant, read: ImportCategory[]): void {
  // A category is matched by its exact Turkish name, and one that is found takes the new dishes.
  // Dishes are not matched, so reading the same dish twice gives two items.
  for (const { name_tr, items: dishes } of read) {
    const known = categories.find(({ name }) => name === name_tr);
    // A new id is the list length plus one: with 4 categories the next one gets 5. This holds as
    // long as categories are not removed and the existing ids run from 1 without gaps.
    const { id: category_id } = known ?? { id: categories.length + 1 };
    if (!known) categories.push({ id: category_id, name: name_tr });
    for (const { name_tr: name, price = 0 } of dishes) {
      // Taken from the length before the push, so each dish added here gets the next number: with
      // 40 items present the first new dish is 1040, the second 1041.
      const id = 1000 + items.length;
      // The default in the loop head covers a price that is left out, and the ?? covers one that
      // is null; either way the dish costs 0.
      const dish = { id, category_id, name, price: price ?? 0, price_half: null };
      items.push({ ...dish, active: true, popular: false, chef: false });
    }
  }
}

/** What the business knows of somebody who asks. */
export const contextOf = ({ role, branch, tenant, name }: Account, opened: number | null = null): DemoContext => ({
  role,
  branchId: branch,
  tenantMissing: tenant === null && opened === null,
  name,
});

/**
 * A missing or empty value becomes undefined, which lets later defaults apply. The text '0' is not
 * empty and gives the number 0.
 */
const numberOf = (value: string | undefined) => (value ? Number(value) : undefined);

/**
 * What a work function gets out of the request. Both id and code come from the first placeholder
 * of the path: id as a number, code as the text that was sent. Table routes use code, so a table
 * need not have a numeric name.
 */
interface Asked {
  id: number;
  code: string;
  // Both may hold anything: whoever takes a value looks at it, as on the server.
  // biome-ignore lint/suspicious/noExplicitAny: see above
  query: any;
  // biome-ignore lint/suspicious/noExplicitAny: see above
  body: any;
}

function read({ params, query, body }: Call): Asked {
  // The three numeric parameters are taken out by name, and everything else stays text. A
  // parameter given twice keeps its last value, because fromEntries overwrites.
  const { limit, branch, days, ...texts } = Object.fromEntries(query);
  // A missing branch becomes null, while a missing limit or days stays undefined, so the
  // notifications route can fall back to its own page size with ??.
  const numbers = { limit: numberOf(limit), branch: numberOf(branch) ?? null, days: numberOf(days) };
  // On a path without a placeholder id is NaN and code is undefined at run time, despite their
  // types; work functions for such paths must not use them.
  return { id: Number(params[0]), code: params[0]!, query: { ...texts, ...numbers }, body };
}

/** One business day for everybody who works here: the demo's, over HTTP and in each person's own name. */
export function addBusinessRoutes(core: HttpCore, world: World, signed: Signed, now?: () => number) {
  const biz = new MockBiz(now);
  const restaurant = openRestaurant();
  // Notification topics by account id, filled when a person first makes a request that needs them.
  const topics = new Map<number, Pick<MockBiz, 'settings' | 'settingsUpdated'>>();

  /** The topics of notifications belong to a person, and steer what their inbox holds. */
  const openTopics = ({ id }: Account) => {
    // A person without an entry gets a freshly seeded one, so no two people share a settings
    // object.
    const own = topics.get(id) ?? { settings: seedSettings(), settingsUpdated: null };
    topics.set(id, own);
    // Puts this person's topics onto the biz that all share. It has to run before the operations
    // of every request, or they would work with the topics of whoever asked last.
    Object.assign(biz, own);
    return own;
  };

  // Gives the operations the caller they expect, filled from this world. Conversations and
  // requests are worked out when the caller is built, once per request.
  const callerOf = (account: Account, call: Call): BusinessCaller => ({
    biz,
    // A tenant opened in the call counts like one of the account's own, so tenantMissing is true
    // only when both are null.
    ctx: () => contextOf(account, openedTenant(call)),
    b: async (work) => work(),
    s: {
      convs: conversationsOf(world, account.id).map((one) => summaryView(world, one, account.id)),
      requests: { incoming: world.requests.filter((one) => one.to === account.id && one.status === 'pending') },
      notifications: account.notices,
      // A function, so the total is counted when an operation asks and includes what that
      // operation has changed before.
      unread: () => unreadTotal(world, account.id),
    },
  });
  // Three sets of operations become one object. Where two sets have the same name, the one spread
  // later wins, so the order matters.
  const businessOf = (caller: BusinessCaller) => ({
    ...businessHomeOperations(caller),
    ...businessOperations(caller),
    ...restaurantOperations(caller, restaurant),
  });

  type Work = (business: ReturnType<typeof businessOf>, asked: Asked, call: Call) => unknown;
  const route = (method: string, path: string, work: Work) => {
    // The path begins with a slash, so part 1 is its first word: '/menu/items/{}/price' gives
    // 'menu', while '/stock/{}' finds no right and is open to every account that is not personal.
    const right = RIGHTS[path.split('/')[1]!];
    const handler = signed((call, account) => {
      // Permissions are read on each request, so a right that changes takes effect with the next
      // call.
      const { permissions } = meView(world, account);
      if (account.role === 'personal' || (right && !permissions[right])) {
        throw new Refusal(403, 'Bu işlem için yetkiniz yok.', 'forbidden');
      }
      // Comes after the refusal, so a refused request neither seeds topics nor touches the shared
      // biz.
      openTopics(account);
      return work(businessOf(callerOf(account, call)), read(call), call);
    });
    core.route(method, path, handler);
  };
  const get = (path: string, work: Work) => route('GET', path, work);
  const post = (path: string, work: Work) => route('POST', path, work);

  // The business at a glance ---------------------------------------------------

  get('/branches', (business) => business.branches());
  get('/dashboard/summary', (business, { query }) => business.summary(query.branch));
  get('/notifications', async (business, { query }) => {
    const { notifications, unread_count } = await business.notifications(null, query.unread === '1');
    // The cursor is a position in the list, not an id. With 65 notifications and no limit, the
    // first page is 0 to 30 with cursor 30, the second ends at 60, and the third ends past the
    // list and gives null.
    const start = numberOf(query.cursor) ?? 0;
    const end = start + (query.limit ?? 30);
    const next_cursor = end < notifications.length ? end : null;
    return { notifications: notifications.slice(start, end), unread_count, next_cursor };
  });
  post('/notifications/read-all', (business) => business.readAllNotifications());
  // The operation answers with the bare number of unread notifications, and the route wraps it in
  // the object that is sent.
  post('/notifications/{}/read', async (business, { id }) => ({ unread_count: await business.readNotification(id) }));
  get('/platform/tenants', (business, { query }) => business.platformTenants(query.q ?? '', query.cursor ?? null));
  get('/inbox', (business, { query }) => business.inbox(query.branch));

  get('/reports/today', (business, { query }) => business.reportsToday(query.branch));
  get('/reports/sales', (business, { query }) => business.salesReport(query));
  get('/reports/top-items', (business, { query }) => business.topItems(query));
  get('/reports/z', (business, { query }) => business.zReports(query));
  get('/reports/z/{}', async (business, { id }) => ({ z_report: await business.zReport(id) }));

  // Stock and material requests ------------------------------------------------

  get('/stock', (business, { query }) => business.stock(query));
  get('/stock/{}', (business, { id, query }) => business.stockItem(id, query.branch));
  post('/stock/{}/count', (business, { id, body }) => business.stockCount(id, body));
  post('/stock/{}/movements', (business, { id, body }) => business.stockMove(id, body));
  get('/products/search', (business, { query }) => business.searchProducts(query.q ?? '', query.branch, query.limit));

  get('/material-requests', (business, { query }) => business.materialRequests(query));
  post('/material-requests', async (business, { body }) => ({
    request: await business.createMaterialRequest(body),
  }));
  get('/material-requests/{}', async (business, { id }) => ({ request: await business.materialRequest(id) }));
  post('/material-requests/{}/transition', (business, { id, body }) => business.transitionMaterialRequest(id, body));
  post('/material-requests/{}/comments', async (business, { id, body }) => ({
    event: await business.commentMaterialRequest(id, body.note),
  }));

  // People and guests ----------------------------------------------------------

  get('/table-calls', (business, { query }) => business.tableCalls(query.branch));
  post('/table-calls/{}/ack', (business, { id }) => business.ackTableCall(id));
  post('/table-calls/{}/close', (business, { id }) => business.closeTableCall(id));
  get('/staff/today', (business, { query }) => business.staffToday(query.branch));
  get('/loyalty/campaigns', (business) => business.campaigns());
  post('/loyalty/campaigns/{}/toggle', (business, { id, body }) => business.toggleCampaign(id, body.active));
  get('/loyalty/customers', (business, { query }) => business.loyaltyCustomer(query.phone ?? '', query.branch));
  // Private people have topics, too.
  core.route(
    'GET',
    '/me/notification-settings',
    signed((call, account) => {
      // Needed here because this route does not go through route, which would have done it. For
      // the same reason no role or right is checked.
      openTopics(account);
      return businessOf(callerOf(account, call)).notificationSettings();
    }),
  );
  core.route(
    'PUT',
    '/me/notification-settings',
    signed((call, account) => {
      const own = openTopics(account);
      const answer = businessOf(callerOf(account, call)).updateNotificationSettings(call.body as never);
      // openTopics copied the field onto biz, so a new value assigned there does not reach own.
      // Without copying it back, the person's next request would overwrite it with the old one.
      own.settingsUpdated = biz.settingsUpdated;
      return answer;
    }),
  );

  // Tables ---------------------------------------------------------------------

  get('/waiter/tables', (business, { query }) => business.waiterTables(query.branch));
  get('/waiter/tables/{}', (business, { code, query }) => business.waiterTable(code, query.branch));
  get('/waiter/catalog', (business, { query }) => business.waiterCatalog(query.branch));
  post('/waiter/tables/{}/order', (business, { code, query, body }) => {
    // The key is passed on to the order, so an order without one is refused before the operation
    // runs.
    if (!body.client_uuid) throw new Refusal(422, 'Sipariş anahtarı gerekli.', 'validation_failed');
    return business.waiterOrder(code, body.lines, body.client_uuid, query.branch);
  });
  post('/waiter/tickets/{}/served', (business, { id, query }) => business.waiterServed(id, query.branch));
  // The two guest routes that send a body take the branch from it; the DELETE below takes it from
  // the query.
  post('/waiter/tables/{}/guest', (business, { code, body }) => business.waiterGuest(code, body.phone, body.branch));
  route('DELETE', '/waiter/tables/{}/guest', (business, { code, query }) =>
    business.waiterGuestDetach(code, query.branch),
  );
  post('/waiter/tables/{}/guest/note', (business, { code, body }) =>
    business.waiterGuestNote(code, body.note, body.branch),
  );
  // Whatever is said, the same is heard.
  post('/waiter/voice', (business, { query }, call) => business.waiterVoice(spoken(call), query.branch));
  post('/waiter/shift-note', (business, { query }, call) => business.waiterShiftNote(spoken(call), query.branch));
  get('/shift-notes', (business, { query }) => business.shiftNotes(query.days, query.branch));
  post('/shift-notes/{}/resolve', (business, { id, body }) => business.shiftNoteResolve(id, body.done));

  // Kitchen and menu -----------------------------------------------------------

  get('/kitchen/tickets', (business, { query }) => business.kitchenTickets(query.branch));
  post('/kitchen/tickets/{}/status', (business, { id, body }) => business.kitchenStatus(id, body.status));
  get('/kitchen/forecast', (business, { query }) => business.kitchenForecast(query.branch));
  get('/menu', (business) => business.menu());
  get('/menu/runout', (business, { query }) => business.menuRunout(query.branch));
  get('/menu/insights', (business) => business.menuInsights());
  post('/menu/items/{}/active', (business, { id, body }) => business.setMenuItemActive(id, body.active));
  route('PATCH', '/menu/items/{}/price', (business, { id, body }) =>
    business.setMenuItemPrice(id, body.price, body.price_half),
  );
  post('/menu/import/read', (business, _asked, { files }) => {
    // Pages come as several parts under the field name 'files[]'. Empty parts and other fields are
    // dropped, so the operation may get an empty list.
    const pages = files.filter(({ field, file }) => field === 'files[]' && file.size);
    return business.menuImportRead(pages as never);
  });
  // Answers of finished imports by the client's key, so an import sent again does not add its
  // dishes a second time.
  const imports = new Map<string, MenuImportResult>();
  post('/menu/import/save', async (business, { body: { categories, client_uuid } }) => {
    const answer = imports.get(client_uuid) ?? (await business.menuImportSave(categories, client_uuid));
    // Must stand before the set below, which would make it false for a new import. No await lies
    // between the two, so of two requests with the same key that overlap, just the first adds
    // dishes. If saving throws, nothing is remembered and the client can try again.
    if (!imports.has(client_uuid)) addToMenu(restaurant, categories);
    imports.set(client_uuid, answer);
    return answer;
  });
  get('/value-report', (business, { query }) => business.valueReport(query.days, query.branch));
  // Handed out so that other routes can work on the same state; the card routes, for one, take a
  // MockBiz.
  return { biz, restaurant };
}
