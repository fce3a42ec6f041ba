/*
 * Builds the state the demo restaurant opens with: menu, tables, loyalty member, kitchen tickets
 * and shift notes. The records that the operations change in place come from functions, so that
 * each call gives fresh objects with times counted back from that moment. Tables, tickets and the
 * guest are joined by table code, while order lines carry their own name and price instead of
 * reading the menu. Totals and waiting times are worked out later, when a table is shown.
 */
import type {
  DiningTableDetail,
  KitchenTicket,
  MenuItem,
  OptionGroup,
  ShiftNote,
  TableGuest,
  TableLine,
  TableStatus,
} from '@/api/records/restaurant';
import { daysAgo, isoTime, minutesAgo } from '../answering';
import { CASHIER, FIRST_BRANCH, GUEST, OWNER, WAITER } from '../personas';

/**
 * shiftNotes and recordedNote put this one object into their notes, so changing it through one
 * note would change it in the others.
 */
const branch = { id: FIRST_BRANCH.id, name: FIRST_BRANCH.name };

// Menu -----------------------------------------------------------------------

export const menuCategories = () => [
  { id: 1, name: 'Kahveler' },
  { id: 2, name: 'Soğuk içecekler' },
  { id: 3, name: 'Tatlılar' },
  { id: 4, name: 'Kahvaltı' },
];

/** The first digit of an item's id is its category. */
const item = (id: number, name: string, price: number, more: Partial<MenuItem> = {}): MenuItem => ({
  id,
  category_id: Math.floor(id / 100),
  name,
  price,
  price_half: null,
  image: null,
  active: true,
  popular: false,
  chef: false,
  ...more,
});

/**
 * Ids have to keep to three digits: 401 gives category 4, but 1001 would give 10, which
 * menuCategories lacks. Inactive items such as 203 stay in this list, but the waiter's catalog
 * leaves them out and an order for them is refused.
 */
export const menuItems = (): MenuItem[] => [
  item(101, 'Latte', 95, { popular: true }),
  item(102, 'Americano', 85),
  item(103, 'Flat White', 100),
  item(104, 'Türk kahvesi', 70, { chef: true }),
  item(105, 'Filtre kahve', 80),
  item(201, 'Ice Latte', 105, { popular: true }),
  item(202, 'Limonata', 75),
  item(203, 'Soğuk demleme', 110, { active: false }),
  item(301, 'San Sebastian', 160, { chef: true }),
  item(302, 'Brownie', 120),
  item(303, 'Tiramisu', 150),
  item(401, 'Serpme kahvaltı', 650, { price_half: 380 }),
  item(402, 'Menemen', 180),
  item(403, 'Avokadolu tost', 210, { active: false }),
];

/** The coffees are made as the guest likes them. */
export const COFFEE_CATEGORY = 1;

/**
 * Option ids must differ across groups, not just within one, because an order line names options
 * by id alone and the groups are flattened to find them. An option without a price adds nothing.
 */
export const OPTION_GROUPS: OptionGroup[] = [
  {
    id: 1,
    name: 'Süt',
    min: 0,
    max: 1,
    options: [
      { id: 11, name: 'Normal süt', def: true },
      { id: 12, name: 'Yulaf sütü', price: 15 },
      { id: 13, name: 'Laktozsuz', price: 10 },
    ],
  },
  {
    id: 2,
    name: 'Ekstra',
    min: 0,
    max: 3,
    options: [
      { id: 21, name: 'Ekstra shot', price: 20 },
      { id: 22, name: 'Vanilya şurubu', price: 12 },
      { id: 23, name: 'Karamel şurubu', price: 12 },
    ],
  },
];

// Tables ---------------------------------------------------------------------

export type StoredTable = Omit<DiningTableDetail, 'guest' | 'ready_tickets'>;

/**
 * The price is for one piece: quantity 4 at 70 gives a line total of 280.
 */
type SeededLine = [product: number, name: string, qty: number, price: number, options?: string[]];

/**
 * sinceMin counts from when the table was taken, orderedMin from when its lines were ordered, and
 * all lines get the same time. B1 with 18 and 10 has been taken for 18 minutes and idle for 10.
 * Without lines orderedMin has no effect.
 */
function table(
  code: string,
  status: TableStatus,
  seats: number,
  [x, z]: [number, number],
  sinceMin: number | null = null,
  lines: SeededLine[] = [],
  orderedMin = 25,
): StoredTable {
  // items and total stay 0 in the stored table, since summaryOf counts them anew from the lines
  // for each answer. Line ids such as 'A1-2' are unique as long as the codes are.
  return {
    code,
    status,
    seats,
    since_min: sinceMin,
    items: 0,
    unsent: 0,
    total: 0,
    note: null,
    lines: lines.map(
      ([product, name, qty, price, options = []], index): TableLine => ({
        id: `${code}-${index + 1}`,
        product_id: String(product),
        name,
        qty,
        unit_price: price,
        total: price * qty,
        note: null,
        options,
        sent: true,
        by: CASHIER.name,
        at: minutesAgo(orderedMin),
      }),
    ),
    x,
    z,
  };
}

/**
 * Codes must be unique, because a table is found by its first match, and tickets and GUEST_TABLE
 * refer to them. As an example of what the lines add up to, A1 shows 9 items and 640 + 125 + 190 +
 * 165 + 120 = 1240.
 */
export const diningTables = (): StoredTable[] => [
  table(
    'A1',
    'occupied',
    4,
    [-4.2, -2.4],
    42,
    [
      [401, 'Serpme kahvaltı', 1, 640],
      [301, 'San Sebastian', 1, 125],
      [101, 'Latte', 2, 95],
      [402, 'Menemen', 1, 165],
      [205, 'Türk çayı', 4, 30],
    ],
    42,
  ),
  table('A2', 'empty', 4, [-4.2, 0.6]),
  table('A3', 'bill', 4, [-4.2, 3.6], 72, [
    [401, 'Serpme kahvaltı', 2, 650],
    [104, 'Türk kahvesi', 4, 70],
  ]),
  table('B1', 'occupied', 2, [-0.2, -1.4], 18, [[201, 'Ice Latte', 1, 105, ['Yulaf sütü']]], 10),
  table('B2', 'reserved', 2, [-0.2, 1.6]),
  table('B3', 'occupied', 2, [-0.2, 4.6], 25),
  table(
    'C1',
    'occupied',
    6,
    [4, -1.2],
    65,
    [
      [402, 'Menemen', 3, 180],
      [202, 'Limonata', 3, 75],
    ],
    30,
  ),
  table('C2', 'empty', 6, [4, 2]),
  table('D1', 'occupied', 2, [3.1, 4.8], 14, [[104, 'Türk kahvesi', 2, 70]], 12),
  table('D2', 'empty', 2, [5, 4.8]),
  table(
    'Bahçe 1',
    'occupied',
    6,
    [-2, 0],
    41,
    [
      [402, 'Menemen', 2, 180],
      [202, 'Limonata', 2, 75],
    ],
    39,
  ),
  table('Bahçe 2', 'empty', 4, [2.5, 0]),
];

/** The table at which the loyalty member sits when the day begins. */
export const GUEST_TABLE = 'A1';

/**
 * openRestaurant calls this once and uses the same object for its guest and for the guest at
 * GUEST_TABLE. With a second call for the table, a note saved by the waiter would not show there.
 */
export const loyaltyGuest = (): TableGuest => ({
  id: 7,
  name: GUEST.name,
  phone: GUEST.maskedPhone,
  visits: 14,
  last_visit: daysAgo(9),
  avg_spend: 312,
  points: 240,
  favorites: [
    { name: 'Latte', times: 11, qty: 15, usual: ['Yulaf sütü', 'az şekerli'] },
    { name: 'San Sebastian', times: 6, qty: 6, usual: [] },
    { name: 'Menemen', times: 4, qty: 4, usual: ['soğansız'] },
  ],
  last_order: ['2× Latte', 'San Sebastian', 'Su'],
  birthday_in: 2,
  note: 'Fındık alerjisi var. Pencere kenarını seviyor.',
});

// Kitchen --------------------------------------------------------------------

type TicketItem = KitchenTicket['items'][number];

/**
 * The note comes before the options, so a dish with options but no note has to pass null.
 */
const dish = (name: string, qty: number, note: string | null = null, options: string[] = []): TicketItem => ({
  name,
  qty,
  note,
  options,
});

/**
 * Compares with undefined rather than testing for truth, so that 0 minutes still gives a time; a
 * step left out becomes null.
 */
const before = (minutes: number | undefined) => (minutes === undefined ? null : minutesAgo(minutes));

/** Times in minutes before now. */
function ticket(
  id: number,
  number: string,
  status: KitchenTicket['status'],
  tableCode: string | null,
  targetMin: number,
  times: { created: number; started?: number; ready?: number; served?: number },
  items: TicketItem[],
): KitchenTicket {
  return {
    id,
    number,
    status,
    table: tableCode,
    branch: branch.name,
    created_at: minutesAgo(times.created),
    started_at: before(times.started),
    ready_at: before(times.ready),
    served_at: before(times.served),
    target_min: targetMin,
    items,
  };
}

/**
 * An order adds 1000 to its number to make the ticket's id, so new ids start at 1108, clear of the
 * seeded 900 to 906.
 */
export const FIRST_TICKET_NUMBER = 108;

/**
 * B1 has two ready tickets, so one is left after the other is served. 906 belongs to no table, so
 * serving it answers with a null table.
 */
export const kitchenTickets = (): KitchenTicket[] => [
  ticket(901, '#104', 'ready', 'B1', 12, { created: 14, ready: 3 }, [
    dish('Latte', 2, null, ['Yulaf sütü']),
    dish('San Sebastian', 1),
  ]),
  ticket(902, '#105', 'ready', 'B1', 12, { created: 16, ready: 2 }, [
    dish('Serpme kahvaltı', 2, 'Yumurtalar rafadan'),
    dish('Türk kahvesi', 2, null, ['Orta']),
  ]),
  ticket(903, '#104', 'preparing', 'C1', 12, { created: 15, started: 14 }, [
    dish('Serpme kahvaltı', 2),
    dish('Menemen', 1, 'Süt alerjisi: tereyağı kullanmayın'),
  ]),
  ticket(905, '#106', 'preparing', 'D1', 8, { created: 7, started: 6 }, [dish('Flat white', 2), dish('Brownie', 1)]),
  ticket(904, '#108', 'preparing', 'A2', 10, { created: 1 }, [
    dish('Latte', 2, 'Biri az köpüklü', ['Yulaf sütü']),
    dish('Limonlu cheesecake', 1),
  ]),
  ticket(906, '#109', 'preparing', null, 8, { created: 0.2 }, [dish('Kaşarlı tost', 3), dish('Ayran', 3)]),
  ticket(900, '#103', 'served', 'A3', 12, { created: 40, ready: 29, served: 27 }, [dish('Avokadolu tost', 2)]),
];

// Shift notes ----------------------------------------------------------------

export const shiftNotes = (): ShiftNote[] => [
  {
    id: 52,
    created_at: minutesAgo(25),
    user: WAITER.name,
    branch,
    summary: 'A3 geç gelen kahvaltıdan şikâyetçi, buz makinesi su kaçırıyor.',
    heard:
      'A3 kahvaltısını çok bekledi, biraz sinirlendiler. Buz makinesinin altı yine su dolu. Yulaf sütü son iki kutu. Bahçe 2 San Sebastian’a bayıldı, teşekkür ettiler.',
    items: [
      { kind: 'complaint', text: 'Kahvaltı geç geldi, misafir bekletildi.', table: 'A3' },
      { kind: 'repair', text: 'Buz makinesi su kaçırıyor.', table: null },
      { kind: 'stock', text: 'Yulaf sütünden iki kutu kaldı.', table: null },
      { kind: 'praise', text: 'San Sebastian çok beğenildi.', table: 'Bahçe 2' },
    ],
    resolved: false,
    resolved_at: null,
  },
  {
    id: 51,
    created_at: minutesAgo(26 * 60),
    user: CASHIER.name,
    branch,
    summary: 'Akşam bir kişi eksikti, arka kapının kilidi zor kapanıyor.',
    heard: 'Akşam vardiyasında bir kişi eksiktik, servis yavaşladı. Arka kapının kilidi de zor kapanıyor.',
    items: [
      { kind: 'staff', text: 'Akşam vardiyasında bir kişi eksikti.', table: null },
      { kind: 'repair', text: 'Arka kapının kilidi zor kapanıyor.', table: null },
    ],
    resolved: true,
    resolved_at: minutesAgo(20 * 60),
  },
];

/** The note that comes of every recording. */
export const recordedNote = (): ShiftNote => ({
  id: 53,
  created_at: isoTime(),
  user: OWNER.name,
  branch,
  summary: 'Klima ses yapıyor, B2 hesabı bekledi; A3 servisten memnun.',
  heard:
    'Salondaki klima yine ses yapıyor. Peçete bitmek üzere. A3 servisten çok memnun kaldı ama B2 hesabı on dakika bekledi.',
  items: [
    { kind: 'repair', text: 'Salondaki klima ses yapıyor.', table: null },
    { kind: 'stock', text: 'Peçete bitmek üzere.', table: null },
    { kind: 'praise', text: 'Servisten çok memnun kaldılar.', table: 'A3' },
    { kind: 'complaint', text: 'Hesap on dakika bekletildi.', table: 'B2' },
  ],
  resolved: false,
  resolved_at: null,
});
