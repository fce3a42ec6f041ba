import type { FilePart } from '@/platform/fileParts';
import { branchRef, ownBranch } from './business';
import {
  asFlag,
  asList,
  asNumber,
  asText,
  type Field,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  open,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  type Reader,
  record,
  table,
  text,
  textOrNull,
} from './core';

// Menu -----------------------------------------------------------------------

const menuItem = record({
  id,
  category_id: number,
  name: line,
  /** Full portion, in lira, VAT included. */
  price: number,
  /** An item has a half portion exactly when this is not null. */
  price_half: numberOrNull,
  image: orAbsent(asText),
  /** False means sold out. */
  active: flag,
  popular: flag,
  chef: flag,
});
export type MenuItem = Read<typeof menuItem>;

const menuCategory = record({ id, name: line, count: number });
export type MenuCategory = Read<typeof menuCategory>;

export const menu = record({ categories: list(menuCategory), items: list(menuItem) });
export type Menu = Read<typeof menu>;

export const menuItemAnswer = record({ item: needed(menuItem) });

const menuRunoutItem = record({
  id,
  name: line,
  portions_left: number,
  /** Portions sold per hour today. */
  per_hour: orAbsent(asNumber),
  /** Minutes until it runs out; null without sales to go by. */
  eta_min: numberOrNull,
  /** The ingredient that is running short. */
  limiting: textOrNull,
});
export type MenuRunoutItem = Read<typeof menuRunoutItem>;

export const menuRunout = record({
  branch: ownBranch,
  has_recipes: asFlag,
  items: list(menuRunoutItem),
});
export type MenuRunout = Read<typeof menuRunout>;

export const menuInsights = record({
  /** Length of the window looked at. */
  days: number,
  has_sales: flag,
  /** The share of revenue that the stars bring, in percent. */
  stars_share: number,
  items: asList(record({ id, qty: number, revenue: number, last_sold_at: textOrNull })),
  stars: list(record({ id, name: line, qty: number, revenue: number })),
  dead: list(record({ id, name: line })),
  sleepy: list(record({ id, name: line, qty: number })),
});
export type MenuInsights = Read<typeof menuInsights>;

/** Members that the app does not know go back to the server as they came. */
export interface ImportItem {
  name_tr: string;
  price?: number | null;
  price_half?: number | null;
  uncertain?: boolean;
  note?: string;
  [further: string]: unknown;
}

const importItem: Reader<ImportItem> = record({
  name_tr: line,
  price: orAbsent(asNumber),
  price_half: orAbsent(asNumber),
  uncertain: asFlag,
  note: asText,
});

export interface ImportCategory {
  name_tr: string;
  icon?: string | null;
  items: ImportItem[];
  [further: string]: unknown;
}

const importCategory: Reader<ImportCategory> = record({
  name_tr: line,
  icon: orAbsent(asText),
  items: list(importItem),
});

export const menuImportDraft = record({
  /** Names of the categories that the menu already has. */
  existing: list(asText),
  categories: list(importCategory),
});
export type MenuImportDraft = Read<typeof menuImportDraft>;

export const menuImportResult = record({
  added: part(record({ categories: number, items: number })),
});
export type MenuImportResult = Read<typeof menuImportResult>;

// Tables ---------------------------------------------------------------------

/** Null tells that the table has no place; a server may leave out a 0. */
const place = (value: unknown): number | null => (value === null ? null : number(value));

const tableFields = {
  /** The table's identity and label. */
  code: needed(asText),
  status: or(open<TableStatus>(), 'empty'),
  seats: number,
  since_min: numberOrNull,
  /** Count of the items ordered. */
  items: number,
  unsent: asNumber,
  total: number,
  /** Kitchen tickets that are ready and not served. */
  ready: asNumber,
  ready_wait_min: orAbsent(asNumber),
  idle_min: orAbsent(asNumber),
  /** Place on the floor plan; null for a table that nobody has placed. */
  x: place,
  z: place,
};

const guestFavorite = record({
  name: line,
  times: number,
  qty: asNumber,
  /** Each text holds one or more choices joined by " · " or ", ". */
  usual: list(asText),
});
export type GuestFavorite = Read<typeof guestFavorite>;

const guest = record({
  id,
  name: line,
  /** Masked. */
  phone: orAbsent(asText),
  visits: number,
  last_visit: textOrNull,
  avg_spend: numberOrNull,
  points: asNumber,
  /** Days until the birthday, 0 on the day. */
  birthday_in: numberOrNull,
  note: textOrNull,
  favorites: list(guestFavorite),
  last_order: list(asText),
});
export type TableGuest = Read<typeof guest>;

export type TableStatus = 'empty' | 'occupied' | 'bill' | 'reserved';

const tableLine = record({
  id: needed(asText),
  name: line,
  product_id: asText,
  /** May have a fraction. */
  qty: number,
  unit_price: number,
  total: number,
  note: textOrNull,
  options: list(asText),
  /** The line has gone to the kitchen. */
  sent: flag,
  by: orAbsent(asText),
  at: orAbsent(asText),
});
export type TableLine = Read<typeof tableLine>;

const readyTicket = record({
  id,
  number: text,
  ready_at: orAbsent(asText),
  items: list(
    record({
      name: line,
      qty: number,
      note: orAbsent(asText),
      options: asList(asText),
    }),
  ),
});
export type ReadyTicket = Read<typeof readyTicket>;

const tableDetail = record({
  ...tableFields,
  note: textOrNull,
  lines: list(tableLine),
  ready_tickets: asList(readyTicket),
  /** Absent when the server does not send guests at all, null when nobody is attached. */
  guest: orAbsent(guest),
});
export type DiningTableDetail = Read<typeof tableDetail>;

const diningTable = record(tableFields);
export type DiningTable = Read<typeof diningTable>;

export const tableList = record({
  branch: ownBranch,
  shift_open: flag,
  tables: list(diningTable),
});
export type TableList = Read<typeof tableList>;

export const tableAnswer = record({ table: needed(tableDetail) });
export type TableAnswer = Read<typeof tableAnswer>;

export const servedAnswer = record({ table: orNull(tableDetail) });
export type ServedAnswer = Read<typeof servedAnswer>;

export const guestAnswer = record({ guest: needed(guest) });
export type GuestAnswer = Read<typeof guestAnswer>;

// Catalog and orders ---------------------------------------------------------

const catalogOption = record({
  /** Unique across all groups of the catalog. */
  id,
  name: line,
  price: asNumber,
  /** Chosen by default. */
  def: asFlag,
});
export type CatalogOption = Read<typeof catalogOption>;

const optionGroup = record({
  id,
  name: line,
  /** 0 makes the group optional. */
  min: number,
  /** 0 means no upper limit. */
  max: number,
  options: list(catalogOption),
});
export type OptionGroup = Read<typeof optionGroup>;

const catalogProduct = record({
  id: needed(asText),
  name: line,
  price: number,
  categoryId: text,
  imageUrl: orAbsent(asText),
  /** Option group ids in display order. */
  groups: asList(asNumber),
  /** A set menu. */
  combo: asFlag,
  /** Product id under which a half portion is ordered. */
  halfId: asText,
  halfPrice: asNumber,
});
export type CatalogProduct = Read<typeof catalogProduct>;

export const waiterCatalog = record({
  categories: list(record({ id: needed(asText), name: line })),
  products: list(catalogProduct),
  option_groups: list(optionGroup),
});
export type WaiterCatalog = Read<typeof waiterCatalog>;

/** Without names and prices: the server prices the order. */
export interface OrderLine {
  productId: string;
  qty: number;
  note?: string;
  sel?: { o: number[] };
}

export const voiceOrder = record({
  heard: text,
  lines: list(
    record({
      productId: needed(asText),
      qty: or(asNumber, 1),
      note: text,
      options: list(asNumber),
    }),
  ),
  /** Things said that are not on the menu. */
  unknown: list(asText),
});
export type VoiceOrderAnswer = Read<typeof voiceOrder>;

// Shift notes and the value report -------------------------------------------

export type NoteKind = 'complaint' | 'repair' | 'stock' | 'praise' | 'staff' | 'other';

const shiftNoteItem = record({
  kind: or(open<NoteKind>(), 'other'),
  text,
  /** The table it concerns. */
  table: textOrNull,
});
export type ShiftNoteItem = Read<typeof shiftNoteItem>;

const shiftNote = record({
  id,
  created_at: text,
  user: textOrNull,
  branch: orNull(branchRef),
  summary: text,
  heard: text,
  items: list(shiftNoteItem),
  resolved: flag,
  resolved_at: orAbsent(asText),
});
export type ShiftNote = Read<typeof shiftNote>;

export const shiftNoteList = record({
  days: number,
  /** Notes not yet resolved. */
  open: number,
  /** Items of open notes by kind; a missing kind counts 0. */
  counts: table(asNumber) as Field<Partial<Record<NoteKind, number>>>,
  notes: list(shiftNote),
});
export type ShiftNoteList = Read<typeof shiftNoteList>;

export const shiftNoteAnswer = record({ note: needed(shiftNote) });
export type ShiftNoteAnswer = Read<typeof shiftNoteAnswer>;

export const valueReport = record({
  days: number,
  branch: orAbsent(branchRef),
  /** All sales of the period. */
  sales: orAbsent(asNumber),
  /** What the business paid for the product in the period. */
  fee: orAbsent(asNumber),
  plan: orAbsent(asText),
  /** How many times the fee the brought sales amount to. */
  multiple: orAbsent(asNumber),
  brought: part(
    record({
      total: number,
      receipts: number,
      share: number,
      loyalty: part(record({ amount: number, receipts: number, members: number })),
      promo: part(record({ amount: number, receipts: number, discount: asNumber })),
      qr: part(record({ amount: number, receipts: number })),
    }),
  ),
  caught: part(
    record({
      cash_short: number,
      cash_diffs: number,
      cash_dates: asList(asText),
      findings: number,
      finding_title: orAbsent(asText),
    }),
  ),
  service: record({
    tickets: number,
    avg_prep_min: numberOrNull,
    on_time_pct: numberOrNull,
    rating: numberOrNull,
    ratings: number,
    notes: number,
    notes_done: number,
  }),
});
export type ValueReport = Read<typeof valueReport>;

// Kitchen --------------------------------------------------------------------

export type TicketStatus = 'preparing' | 'ready' | 'served';

/** What a status change asks for; "started" leaves the ticket in preparation. */
export type TicketStep = 'started' | 'ready' | 'served';

const kitchenTicket = record({
  id,
  /** As shown, such as "#104". */
  number: text,
  /** Null for a takeaway order. */
  table: textOrNull,
  branch: text,
  status: or(open<TicketStatus>(), 'preparing'),
  created_at: text,
  /** Null while the ticket waits to be started; absent on servers that do not know the step. */
  started_at: orAbsent(asText),
  ready_at: textOrNull,
  served_at: orAbsent(asText),
  target_min: orAbsent(asNumber),
  items: list(record({ name: line, qty: number, options: list(asText), note: textOrNull })),
});
export type KitchenTicket = Read<typeof kitchenTicket>;

export const kitchenBoard = record({
  multi_branch: asFlag,
  server_time: asText,
  /** Served ones included. */
  tickets: list(kitchenTicket),
  today: part(record({ done: asNumber, avg_prep_min: numberOrNull, on_time_pct: numberOrNull })),
});
export type KitchenBoard = Read<typeof kitchenBoard>;

export const kitchenTicketAnswer = record({ ticket: needed(kitchenTicket) });
export type KitchenTicketAnswer = Read<typeof kitchenTicketAnswer>;

export const kitchenForecast = record({
  /** Nothing is shown unless a forecast exists. */
  ready: flag,
  level: or(open<'calm' | 'busy' | 'rush'>(), 'calm'),
  open: asNumber,
  /** How many past weeks the estimate compares. */
  weeks: number,
  /** Orders expected in the next 60 minutes. */
  expected: number,
  /** The usual number for this hour. */
  normal: orAbsent(asNumber),
  prep: list(record({ name: line, qty: number })),
});
export type KitchenForecast = Read<typeof kitchenForecast>;

// Loyalty member -------------------------------------------------------------

const stampCard = record({
  id,
  name: line,
  have: number,
  req: number,
  /** Rewards ready to be given. */
  rewards: number,
  reward: text,
});
export type StampCard = Read<typeof stampCard>;

const loyaltyCustomer = record({
  name: line,
  masked: text,
  verified: flag,
  points: number,
  /** Lira for one point. */
  pointValue: number,
  canRedeem: flag,
  minRedeem: number,
  /** The largest share of a bill that points may pay, in percent. */
  maxPct: number,
  expiringSoon: number,
  cards: list(stampCard),
  visits: number,
  lastVisit: text,
  birthday: text,
  birthdayOffer: orNull(record({ label: line })),
  consentMarketing: flag,
});
export type LoyaltyCustomer = Read<typeof loyaltyCustomer>;

export const loyaltyAnswer = record({
  phone_masked: text,
  /** Null when the number belongs to no member. */
  customer: orNull(loyaltyCustomer),
});
export type LoyaltyAnswer = Read<typeof loyaltyAnswer>;

// Operations ------------------------------------------------------------------

export interface RestaurantOperations {
  menu(): Promise<Menu>;
  setMenuItemActive(id: number, active: boolean): Promise<{ item: MenuItem }>;
  waiterTables(branch: number | null): Promise<TableList>;
  waiterTable(code: string, branch: number | null): Promise<TableAnswer>;
  waiterCatalog(branch: number | null): Promise<WaiterCatalog>;
  waiterOrder(code: string, lines: OrderLine[], clientUuid: string, branch: number | null): Promise<TableAnswer>;
  waiterServed(ticket: number, branch: number | null): Promise<ServedAnswer>;
  waiterVoice(audio: FilePart, branch: number | null): Promise<VoiceOrderAnswer>;
  waiterGuest(code: string, phone: string, branch: number | null): Promise<GuestAnswer>;
  waiterGuestDetach(code: string, branch: number | null): Promise<void>;
  waiterGuestNote(code: string, note: string, branch: number | null): Promise<GuestAnswer>;
  waiterShiftNote(audio: FilePart, branch: number | null): Promise<ShiftNoteAnswer>;
  shiftNotes(days?: number, branch?: number | null): Promise<ShiftNoteList>;
  valueReport(days?: number, branch?: number | null): Promise<ValueReport>;
  menuImportRead(photos: FilePart[]): Promise<MenuImportDraft>;
  menuImportSave(categories: ImportCategory[], clientUuid: string): Promise<MenuImportResult>;
  shiftNoteResolve(id: number, done: boolean): Promise<ShiftNoteAnswer>;
  menuRunout(branch: number | null): Promise<MenuRunout>;
  menuInsights(): Promise<MenuInsights>;
  kitchenForecast(branch: number | null): Promise<KitchenForecast>;
  kitchenTickets(branch: number | null): Promise<KitchenBoard>;
  kitchenStatus(ticket: number, status: TicketStep): Promise<KitchenTicketAnswer>;
  /** The half-portion price is sent whenever it is passed, null included. */
  setMenuItemPrice(id: number, price: number, priceHalf?: number | null): Promise<{ item: MenuItem }>;
  loyaltyCustomer(phone: string, branch: number | null): Promise<LoyaltyAnswer>;
}
