import type {
  CatalogOption,
  CatalogProduct,
  DiningTable,
  DiningTableDetail,
  GuestAnswer,
  GuestFavorite,
  ImportCategory,
  ImportItem,
  KitchenBoard,
  KitchenForecast,
  KitchenTicket,
  KitchenTicketAnswer,
  LoyaltyAnswer,
  LoyaltyCustomer,
  Menu,
  MenuCategory,
  MenuImportDraft,
  MenuImportResult,
  MenuInsights,
  MenuItem,
  MenuRunout,
  MenuRunoutItem,
  OptionGroup,
  ReadyTicket,
  ServedAnswer,
  ShiftNote,
  ShiftNoteAnswer,
  ShiftNoteItem,
  ShiftNoteList,
  StampCard,
  TableAnswer,
  TableGuest,
  TableLine,
  TableList,
  ValueReport,
  VoiceOrderAnswer,
  WaiterCatalog,
} from '../records/restaurant';
import { branchRef, ownBranch } from './business';
import {
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  or,
  orAbsent,
  orNull,
  part,
  record,
  table,
  text,
  textOrNull,
} from './core';

// Menu -----------------------------------------------------------------------

const menuItem = record<MenuItem>({
  id,
  category_id: number,
  name: line,
  price: number,
  price_half: numberOrNull,
  image: orAbsent(asText),
  active: flag,
  popular: flag,
  chef: flag,
});

export const menu = record<Menu>({
  categories: list(record<MenuCategory>({ id, name: line, count: number })),
  items: list(menuItem),
});

export const menuItemAnswer = record<{ item: MenuItem }>({ item: needed(menuItem) });

export const menuRunout = record<MenuRunout>({
  branch: ownBranch,
  has_recipes: asFlag,
  items: list(
    record<MenuRunoutItem>({
      id,
      name: line,
      portions_left: number,
      per_hour: orAbsent(asNumber),
      eta_min: numberOrNull,
      limiting: textOrNull,
    }),
  ),
});

export const menuInsights = record<MenuInsights>({
  days: number,
  has_sales: flag,
  stars_share: number,
  items: asList(
    record<NonNullable<MenuInsights['items']>[number]>({ id, qty: number, revenue: number, last_sold_at: textOrNull }),
  ),
  stars: list(record<MenuInsights['stars'][number]>({ id, name: line, qty: number, revenue: number })),
  dead: list(record<MenuInsights['dead'][number]>({ id, name: line })),
  sleepy: list(record<MenuInsights['sleepy'][number]>({ id, name: line, qty: number })),
});

const importItem = record<ImportItem>({
  name_tr: line,
  price: orAbsent(asNumber),
  price_half: orAbsent(asNumber),
  uncertain: asFlag,
  note: asText,
});

export const menuImportDraft = record<MenuImportDraft>({
  existing: list(asText),
  categories: list(record<ImportCategory>({ name_tr: line, icon: orAbsent(asText), items: list(importItem) })),
});

export const menuImportResult = record<MenuImportResult>({
  added: part(record<MenuImportResult['added']>({ categories: number, items: number })),
});

// Tables ---------------------------------------------------------------------

/** Null tells that the table has no place; a server may leave out a 0. */
const place = (value: unknown): number | null => (value === null ? null : number(value));

const tableFields = {
  code: needed(asText),
  status: or(asText, 'empty'),
  seats: number,
  since_min: numberOrNull,
  items: number,
  unsent: asNumber,
  total: number,
  ready: asNumber,
  ready_wait_min: orAbsent(asNumber),
  idle_min: orAbsent(asNumber),
  x: place,
  z: place,
};

const guest = record<TableGuest>({
  id,
  name: line,
  phone: orAbsent(asText),
  visits: number,
  last_visit: textOrNull,
  avg_spend: numberOrNull,
  points: asNumber,
  birthday_in: numberOrNull,
  note: textOrNull,
  favorites: list(record<GuestFavorite>({ name: line, times: number, qty: asNumber, usual: list(asText) })),
  last_order: list(asText),
});

const tableLine = record<TableLine>({
  id: needed(asText),
  name: line,
  product_id: asText,
  qty: number,
  unit_price: number,
  total: number,
  note: textOrNull,
  options: list(asText),
  sent: flag,
  by: orAbsent(asText),
  at: orAbsent(asText),
});

const readyTicket = record<ReadyTicket>({
  id,
  number: text,
  ready_at: orAbsent(asText),
  items: list(
    record<ReadyTicket['items'][number]>({
      name: line,
      qty: number,
      note: orAbsent(asText),
      options: asList(asText),
    }),
  ),
});

const tableDetail = record<DiningTableDetail>({
  ...tableFields,
  note: textOrNull,
  lines: list(tableLine),
  ready_tickets: asList(readyTicket),
  guest: orAbsent(guest),
});

export const tableList = record<TableList>({
  branch: ownBranch,
  shift_open: flag,
  tables: list(record<DiningTable>(tableFields)),
});

export const tableAnswer = record<TableAnswer>({ table: needed(tableDetail) });
export const servedAnswer = record<ServedAnswer>({ table: orNull(tableDetail) });
export const guestAnswer = record<GuestAnswer>({ guest: needed(guest) });

// Catalog and orders ---------------------------------------------------------

export const waiterCatalog = record<WaiterCatalog>({
  categories: list(record<WaiterCatalog['categories'][number]>({ id: needed(asText), name: line })),
  products: list(
    record<CatalogProduct>({
      id: needed(asText),
      name: line,
      price: number,
      categoryId: text,
      imageUrl: orAbsent(asText),
      groups: asList(asNumber),
      combo: asFlag,
      halfId: asText,
      halfPrice: asNumber,
    }),
  ),
  option_groups: list(
    record<OptionGroup>({
      id,
      name: line,
      min: number,
      max: number,
      options: list(record<CatalogOption>({ id, name: line, price: asNumber, def: asFlag })),
    }),
  ),
});

export const voiceOrder = record<VoiceOrderAnswer>({
  heard: text,
  lines: list(
    record<VoiceOrderAnswer['lines'][number]>({
      productId: needed(asText),
      qty: or(asNumber, 1),
      note: text,
      options: list(asNumber),
    }),
  ),
  unknown: list(asText),
});

// Shift notes and the value report -------------------------------------------

const shiftNote = record<ShiftNote>({
  id,
  created_at: text,
  user: textOrNull,
  branch: orNull(branchRef),
  summary: text,
  heard: text,
  items: list(record<ShiftNoteItem>({ kind: or(asText, 'other'), text, table: textOrNull })),
  resolved: flag,
  resolved_at: orAbsent(asText),
});

export const shiftNoteList = record<ShiftNoteList>({
  days: number,
  open: number,
  counts: table(asNumber),
  notes: list(shiftNote),
});

export const shiftNoteAnswer = record<ShiftNoteAnswer>({ note: needed(shiftNote) });

type Brought = ValueReport['brought'];

export const valueReport = record<ValueReport>({
  days: number,
  branch: orAbsent(branchRef),
  sales: orAbsent(asNumber),
  fee: orAbsent(asNumber),
  plan: orAbsent(asText),
  multiple: orAbsent(asNumber),
  brought: part(
    record<Brought>({
      total: number,
      receipts: number,
      share: number,
      loyalty: part(record<Brought['loyalty']>({ amount: number, receipts: number, members: number })),
      promo: part(record<Brought['promo']>({ amount: number, receipts: number, discount: asNumber })),
      qr: part(record<Brought['qr']>({ amount: number, receipts: number })),
    }),
  ),
  caught: part(
    record<ValueReport['caught']>({
      cash_short: number,
      cash_diffs: number,
      cash_dates: asList(asText),
      findings: number,
      finding_title: orAbsent(asText),
    }),
  ),
  service: record<NonNullable<ValueReport['service']>>({
    tickets: number,
    avg_prep_min: numberOrNull,
    on_time_pct: numberOrNull,
    rating: numberOrNull,
    ratings: number,
    notes: number,
    notes_done: number,
  }),
});

// Kitchen --------------------------------------------------------------------

const kitchenTicket = record<KitchenTicket>({
  id,
  number: text,
  table: textOrNull,
  branch: text,
  status: or(asText, 'preparing'),
  created_at: text,
  started_at: orAbsent(asText),
  ready_at: textOrNull,
  served_at: orAbsent(asText),
  target_min: orAbsent(asNumber),
  items: list(
    record<KitchenTicket['items'][number]>({ name: line, qty: number, options: list(asText), note: textOrNull }),
  ),
});

export const kitchenBoard = record<KitchenBoard>({
  multi_branch: asFlag,
  server_time: asText,
  tickets: list(kitchenTicket),
  today: part(record<KitchenBoard['today']>({ done: asNumber, avg_prep_min: numberOrNull, on_time_pct: numberOrNull })),
});

export const kitchenTicketAnswer = record<KitchenTicketAnswer>({ ticket: needed(kitchenTicket) });

export const kitchenForecast = record<KitchenForecast>({
  ready: flag,
  level: or(asText, 'calm'),
  open: asNumber,
  weeks: number,
  expected: number,
  normal: orAbsent(asNumber),
  prep: list(record<KitchenForecast['prep'][number]>({ name: line, qty: number })),
});

// Loyalty member -------------------------------------------------------------

export const loyaltyAnswer = record<LoyaltyAnswer>({
  phone_masked: text,
  customer: orNull(
    record<LoyaltyCustomer>({
      name: line,
      masked: text,
      verified: flag,
      points: number,
      pointValue: number,
      canRedeem: flag,
      minRedeem: number,
      maxPct: number,
      expiringSoon: number,
      cards: list(record<StampCard>({ id, name: line, have: number, req: number, rewards: number, reward: text })),
      visits: number,
      lastVisit: text,
      birthday: text,
      birthdayOffer: orNull(record<{ label: string }>({ label: line })),
      consentMarketing: flag,
    }),
  ),
});
