/*
 * Answers the waiter's calls from the shared restaurant state. Stored tables hold raw lines;
 * summaryOf and detailOf work out totals, waits and the guest from them for each answer, so
 * nothing derived has to be kept up to date. An order runs from the product lookup through priced
 * lines to the table and a new kitchen ticket, and its answer is remembered by the client's key.
 * Serving changes the same ticket objects that the table's ready count is read from.
 */
import { ApiError } from '@/api/errors';
import type {
  DiningTable,
  DiningTableDetail,
  MenuItem,
  OrderLine,
  RestaurantOperations,
  TableLine,
  VoiceOrderAnswer,
  WaiterCatalog,
} from '@/api/records/restaurant';
import { copied, invalid, isoTime, notFound } from '../answering';
import { actorOf } from '../business/callers';
import { FIRST_BRANCH } from '../personas';
import type { Restaurant, RestaurantCaller } from './restaurantOperations';
import { COFFEE_CATEGORY, OPTION_GROUPS, type StoredTable } from './restaurantSeeds';

/**
 * Binary fractions drift when summed, so 0.1 + 0.2 is brought back to 0.3.
 */
const cents = (amount: number) => Math.round(amount * 100) / 100;
/**
 * Full minutes only: 3 minutes 59 seconds count as 3. A missing time counts as 0.
 */
const minutesSince = (time: string | null | undefined) =>
  time ? Math.floor((Date.now() - Date.parse(time)) / 60_000) : 0;

/** A half portion is ordered under the item's id with this letter behind it. */
const HALF = 'h';

// What a table shows ---------------------------------------------------------

const readyTickets = ({ tickets }: Restaurant, code: string) =>
  tickets.filter((ticket) => ticket.status === 'ready' && ticket.table === code);

function idleMinutes({ status, since_min, lines }: StoredTable): number | null {
  if (status === 'empty') return null;
  // Lines without a time drop out through the empty list. Sorting the times as text puts the
  // newest last only while they share one ISO format and time zone.
  const newest = lines
    .flatMap((line) => line.at ?? [])
    .sort()
    .at(-1);
  return newest ? minutesSince(newest) : since_min;
}

function summaryOf(restaurant: Restaurant, table: StoredTable): DiningTable {
  const { lines, ...fields } = table;
  const ready = readyTickets(restaurant, table.code);
  // The computed fields must come after the spread, as they replace the stored zeros. Math.max of
  // no tickets would be -Infinity, hence the null. Half portions count towards items and the sum
  // is rounded, so 1 + 0.5 shows as 2.
  return {
    ...fields,
    ready: ready.length,
    ready_wait_min: ready.length ? Math.max(...ready.map((ticket) => minutesSince(ticket.ready_at))) : null,
    idle_min: idleMinutes(table),
    items: Math.round(lines.reduce((sum, line) => sum + line.qty, 0)),
    total: cents(lines.reduce((sum, line) => sum + line.total, 0)),
  };
}

/**
 * An empty table hides its guest even if one is already set for its code. lines is the stored
 * array itself, not a copy.
 */
const detailOf = (restaurant: Restaurant, table: StoredTable): DiningTableDetail => ({
  ...summaryOf(restaurant, table),
  note: table.note,
  lines: table.lines,
  ready_tickets: readyTickets(restaurant, table.code).map(({ id, number, ready_at, items }) => ({
    id,
    number,
    ready_at,
    items,
  })),
  guest: table.status === 'empty' ? null : (restaurant.guests.get(table.code) ?? null),
});

// Ordering -------------------------------------------------------------------

const catalogOf = ({ categories, items }: Restaurant): WaiterCatalog => ({
  categories: categories.map(({ id, name }) => ({ id: String(id), name })),
  products: items
    .filter((item) => item.active)
    .flatMap(({ id, name, price, price_half, category_id }) => {
      const product = { id: String(id), name, price, categoryId: String(category_id) };
      const groups = OPTION_GROUPS.map((group) => group.id);
      const whole = category_id === COFFEE_CATEGORY ? { ...product, groups } : product;
      // Built for each item but listed just for those with a half price: 401 appears as '401' at
      // 650 and '401h' at 380.
      const half = { ...product, id: `${id}${HALF}`, name: `${name} (yarım)`, price: price_half ?? price };
      return price_half === null ? [whole] : [whole, half];
    }),
  option_groups: OPTION_GROUPS,
});

/**
 * Takes off the half letter before the search, so '401h' and '401' find the same item. An unknown
 * id and an inactive item are refused alike.
 */
function orderedItem(items: MenuItem[], productId: string): MenuItem {
  const id = productId.endsWith(HALF) ? productId.slice(0, -HALF.length) : productId;
  const item = items.find((known) => known.active && String(known.id) === id);
  if (item) return item;
  const message = 'Ürün satışta değil ya da menüden kaldırılmış. Menüyü yenileyin.';
  throw invalid(message, undefined, 'invalid_product');
}

function tableLine(item: MenuItem, { productId, qty, note, sel }: OrderLine, waiter: string): TableLine {
  const half = productId.endsWith(HALF);
  // Options come out in the order of the groups, not of the guest's choice, and ids that match no
  // option are dropped.
  const options = OPTION_GROUPS.flatMap((group) => group.options).filter((option) => sel?.o.includes(option.id));
  // An item without a half price is charged in full here, and the quantity does the halving:
  // '402h' with 0.5 gives 180 * 0.5 = 90.
  const base = half ? (item.price_half ?? item.price) : item.price;
  const unitPrice = options.reduce((sum, option) => sum + (option.price ?? 0), base);
  return {
    id: Array.from({ length: 10 }, () => Math.floor(Math.random() * 36).toString(36)).join(''),
    product_id: productId,
    name: half ? `${item.name} (yarım)` : item.name,
    qty,
    unit_price: unitPrice,
    total: cents(unitPrice * qty),
    note: note || null,
    options: options.map((option) => option.name),
    sent: true,
    by: waiter,
    at: isoTime(),
  };
}

function order(restaurant: Restaurant, table: StoredTable, ordered: OrderLine[], waiter: string): void {
  // All of the order is looked at before any of it is taken.
  const items = ordered.map((line) => orderedItem(restaurant.items, line.productId));
  const lines = ordered.map((line, index) => tableLine(items[index]!, line, waiter));
  table.lines.push(...lines);
  // Only an empty table changes status and starts its clock; further orders leave since_min alone.
  if (table.status === 'empty') Object.assign(table, { status: 'occupied', since_min: 0 });

  // One order makes one ticket, however many lines it has. The number is taken before the counter
  // moves on, so the first is '#108' with id 1108.
  const number = restaurant.nextTicket;
  restaurant.nextTicket += 1;
  restaurant.tickets.push({
    id: 1000 + number,
    number: `#${number}`,
    status: 'preparing',
    table: table.code,
    branch: FIRST_BRANCH.name,
    created_at: isoTime(),
    ready_at: null,
    served_at: null,
    target_min: 10,
    items: lines.map(({ name, qty, note, options }) => ({ name, qty, note, options })),
  });
}

/**
 * The same answer for every recording. The two lattes are separate lines because just one has
 * option 12, and what is not on the menu goes into unknown.
 */
const heardOrder: VoiceOrderAnswer = {
  heard: 'İki latte biri yulaf sütlü, bir menemen soğansız, bir de pizza',
  lines: [
    { productId: '101', qty: 1, note: '', options: [12] },
    { productId: '101', qty: 1, note: '', options: [] },
    { productId: '402', qty: 1, note: 'soğansız', options: [] },
  ],
  unknown: ['pizza'],
};

// The operations -------------------------------------------------------------

export const waiterOperations = (mock: RestaurantCaller, restaurant: Restaurant) => {
  // These names point to the restaurant's own arrays and map, so those must be changed in place; a
  // replaced array would not be seen here. nextTicket and orders are read through restaurant
  // instead, as the counter is reassigned.
  const { tables, tickets, guest, guests } = restaurant;
  const findTable = (code: string) => {
    const table = tables.find((known) => known.code === code);
    if (!table) throw notFound('Masa bulunamadı.');
    return table;
  };

  return {
    waiterTables: () =>
      mock.b(() => ({
        branch: { id: FIRST_BRANCH.id, name: FIRST_BRANCH.name },
        shift_open: true,
        tables: tables.map((table) => summaryOf(restaurant, table)),
      })),
    waiterTable: (code) => mock.b(() => ({ table: detailOf(restaurant, findTable(code)) })),
    waiterCatalog: () => mock.b(() => catalogOf(restaurant)),
    waiterOrder: (code, lines, clientUuid) =>
      mock.b(() => {
        // Checked before anything else, so a repeated key adds no second ticket. An order that
        // throws is not stored, and its key can be used again.
        const known = restaurant.orders.get(clientUuid);
        if (known) return known;
        const table = findTable(code);
        order(restaurant, table, lines, actorOf(mock.ctx()));
        // detailOf hands out the stored lines, so without the copy a later order would also grow
        // the remembered answer.
        const answer = copied({ table: detailOf(restaurant, table) });
        restaurant.orders.set(clientUuid, answer);
        return answer;
      }, 600),
    waiterServed: (ticketId) =>
      mock.b(() => {
        const ticket = tickets.find((known) => known.id === ticketId);
        if (!ticket) throw notFound('Sipariş bulunamadı.');
        // Serving a ticket twice keeps the first served time. One that was never marked ready gets
        // the same time for both steps.
        if (ticket.status !== 'served') {
          const now = isoTime();
          Object.assign(ticket, { status: 'served', ready_at: ticket.ready_at ?? now, served_at: now });
        }
        const table = tables.find((known) => known.code === ticket.table);
        return { table: table ? detailOf(restaurant, table) : null };
      }, 300),
    waiterVoice: () => mock.b(() => heardOrder, 1400),

    waiterGuest: (code, phone) =>
      mock.b(() => {
        // Counts digits alone, so '0555 111 2' is too short with 8. The ending 0000 stands for a
        // number without a member; other numbers find the one guest.
        const digits = phone.replace(/\D/g, '');
        if (digits.length < 10) throw invalid('Telefon numarası geçersiz. Örnek: 0555 111 22 33');
        if (digits.endsWith('0000')) {
          const message = 'Bu numarayla kayıtlı üye yok. Kasada sadakat kartı açılabilir.';
          throw new ApiError(message, 404, 'guest_not_found');
        }
        guests.set(code, guest);
        return { guest };
      }, 700),
    waiterGuestDetach: (code) =>
      mock.b(() => {
        guests.delete(code);
      }),
    waiterGuestNote: (_code, note) =>
      mock.b(() => {
        // The table code is not needed, as there is one guest object, and the note shows wherever
        // that guest sits. A blank note becomes null.
        guest.note = note.trim() || null;
        return { guest };
      }),
  } satisfies Partial<RestaurantOperations>;
};
