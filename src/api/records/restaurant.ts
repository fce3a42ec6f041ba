import type { FilePart } from '@/platform/fileParts';
import type { BranchRef, Open } from './business';

// ---- Menu

export interface MenuItem {
  id: number;
  category_id: number;
  name: string;
  /** Full portion, in lira, VAT included. */
  price: number;
  /** An item has a half portion exactly when this is not null. */
  price_half: number | null;
  image?: string | null;
  /** False means sold out. */
  active: boolean;
  popular: boolean;
  chef: boolean;
}

export interface MenuCategory {
  id: number;
  name: string;
  count: number;
}

export interface Menu {
  categories: MenuCategory[];
  items: MenuItem[];
}

export interface MenuRunoutItem {
  id: number;
  name: string;
  portions_left: number;
  /** Portions sold per hour today. */
  per_hour?: number | null;
  /** Minutes until it runs out; null without sales to go by. */
  eta_min: number | null;
  /** The ingredient that is running short. */
  limiting: string | null;
}

export interface MenuRunout {
  branch: BranchRef;
  has_recipes?: boolean;
  items: MenuRunoutItem[];
}

export interface MenuInsights {
  /** Length of the window looked at. */
  days: number;
  has_sales: boolean;
  /** The share of revenue that the stars bring, in percent. */
  stars_share: number;
  items?: { id: number; qty: number; revenue: number; last_sold_at: string | null }[];
  stars: { id: number; name: string; qty: number; revenue: number }[];
  dead: { id: number; name: string }[];
  sleepy: { id: number; name: string; qty: number }[];
}

// ---- Menu import

/** Members that the app does not know go back to the server as they came. */
export interface ImportItem {
  name_tr: string;
  price?: number | null;
  price_half?: number | null;
  uncertain?: boolean;
  note?: string;
  [further: string]: unknown;
}

export interface ImportCategory {
  name_tr: string;
  icon?: string | null;
  items: ImportItem[];
  [further: string]: unknown;
}

export interface MenuImportDraft {
  /** Names of the categories that the menu already has. */
  existing: string[];
  categories: ImportCategory[];
}

export interface MenuImportResult {
  added: { categories: number; items: number };
}

// ---- Tables

export type TableStatus = 'empty' | 'occupied' | 'bill' | 'reserved';

export interface TableLine {
  id: string;
  name: string;
  product_id?: string;
  /** May have a fraction. */
  qty: number;
  unit_price: number;
  total: number;
  note: string | null;
  options: string[];
  /** The line has gone to the kitchen. */
  sent: boolean;
  by?: string | null;
  at?: string | null;
}

export interface GuestFavorite {
  name: string;
  times: number;
  qty?: number;
  /** Each text holds one or more choices joined by " · " or ", ". */
  usual: string[];
}

export interface TableGuest {
  id: number;
  name: string;
  /** Masked. */
  phone?: string | null;
  visits: number;
  last_visit: string | null;
  avg_spend: number | null;
  points?: number;
  /** Days until the birthday, 0 on the day. */
  birthday_in: number | null;
  note: string | null;
  favorites: GuestFavorite[];
  last_order: string[];
}

export interface ReadyTicket {
  id: number;
  number: string;
  ready_at?: string | null;
  items: { name: string; qty: number; note?: string | null; options?: string[] }[];
}

export interface DiningTable {
  /** The table's identity and label. */
  code: string;
  status: Open<TableStatus>;
  seats: number;
  since_min: number | null;
  /** Count of the items ordered. */
  items: number;
  unsent?: number;
  total: number;
  /** Kitchen tickets that are ready and not served. */
  ready?: number;
  ready_wait_min?: number | null;
  idle_min?: number | null;
  /** Place on the floor plan; null for a table that nobody has placed. */
  x: number | null;
  z: number | null;
}

export interface DiningTableDetail extends DiningTable {
  note: string | null;
  lines: TableLine[];
  ready_tickets?: ReadyTicket[];
  /** Absent when the server does not send guests at all, null when nobody is attached. */
  guest?: TableGuest | null;
}

export interface TableList {
  branch: BranchRef;
  shift_open: boolean;
  tables: DiningTable[];
}

export interface TableAnswer {
  table: DiningTableDetail;
}

export interface ServedAnswer {
  table: DiningTableDetail | null;
}

export interface GuestAnswer {
  guest: TableGuest;
}

// ---- Waiter catalog and orders: these records use camel case on the wire

export interface CatalogProduct {
  id: string;
  name: string;
  price: number;
  categoryId: string;
  imageUrl?: string | null;
  /** Option group ids in display order. */
  groups?: number[];
  /** A set menu. */
  combo?: boolean;
  /** Product id under which a half portion is ordered. */
  halfId?: string;
  halfPrice?: number;
}

export interface CatalogOption {
  /** Unique across all groups of the catalog. */
  id: number;
  name: string;
  price?: number;
  /** Chosen by default. */
  def?: boolean;
}

export interface OptionGroup {
  id: number;
  name: string;
  /** 0 makes the group optional. */
  min: number;
  /** 0 means no upper limit. */
  max: number;
  options: CatalogOption[];
}

export interface WaiterCatalog {
  categories: { id: string; name: string }[];
  products: CatalogProduct[];
  option_groups: OptionGroup[];
}

/** Without names and prices: the server prices the order. */
export interface OrderLine {
  productId: string;
  qty: number;
  note?: string;
  sel?: { o: number[] };
}

export interface VoiceOrderAnswer {
  heard: string;
  lines: { productId: string; qty: number; note: string; options: number[] }[];
  /** Things said that are not on the menu. */
  unknown: string[];
}

// ---- Shift notes

export type NoteKind = 'complaint' | 'repair' | 'stock' | 'praise' | 'staff' | 'other';

export interface ShiftNoteItem {
  kind: Open<NoteKind>;
  text: string;
  /** The table it concerns. */
  table: string | null;
}

export interface ShiftNote {
  id: number;
  created_at: string;
  user: string | null;
  branch: BranchRef | null;
  summary: string;
  heard: string;
  items: ShiftNoteItem[];
  resolved: boolean;
  resolved_at?: string | null;
}

export interface ShiftNoteList {
  days: number;
  /** Notes not yet resolved. */
  open: number;
  /** Items of open notes by kind; a missing kind counts 0. */
  counts: Partial<Record<NoteKind, number>>;
  notes: ShiftNote[];
}

export interface ShiftNoteAnswer {
  note: ShiftNote;
}

// ---- Value report

export interface ValueReport {
  days: number;
  branch?: BranchRef | null;
  /** All sales of the period. */
  sales?: number | null;
  /** What the business paid for the product in the period. */
  fee?: number | null;
  plan?: string | null;
  /** How many times the fee the brought sales amount to. */
  multiple?: number | null;
  brought: {
    total: number;
    receipts: number;
    /** In whole percent of all sales. */
    share: number;
    loyalty: { amount: number; receipts: number; members: number };
    promo: { amount: number; receipts: number; discount?: number };
    qr: { amount: number; receipts: number };
  };
  caught: {
    cash_short: number;
    cash_diffs: number;
    cash_dates?: string[];
    findings: number;
    finding_title?: string | null;
  };
  service?: {
    tickets: number;
    avg_prep_min: number | null;
    on_time_pct: number | null;
    rating: number | null;
    ratings: number;
    notes: number;
    notes_done: number;
  };
}

// ---- Kitchen

export type TicketStatus = 'preparing' | 'ready' | 'served';

/** What a status change asks for; "started" leaves the ticket in preparation. */
export type TicketStep = 'started' | 'ready' | 'served';

export interface KitchenTicket {
  id: number;
  /** As shown, such as "#104". */
  number: string;
  /** Null for a takeaway order. */
  table: string | null;
  branch: string;
  status: Open<TicketStatus>;
  created_at: string;
  /** Null while the ticket waits to be started; absent on servers that do not know the step. */
  started_at?: string | null;
  ready_at: string | null;
  served_at?: string | null;
  target_min?: number | null;
  items: { name: string; qty: number; options: string[]; note: string | null }[];
}

export interface KitchenBoard {
  multi_branch?: boolean;
  server_time?: string;
  /** Served ones included. */
  tickets: KitchenTicket[];
  today: { done?: number; avg_prep_min: number | null; on_time_pct: number | null };
}

export interface KitchenTicketAnswer {
  ticket: KitchenTicket;
}

export interface KitchenForecast {
  /** Nothing is shown unless a forecast exists. */
  ready: boolean;
  level: Open<'calm' | 'busy' | 'rush'>;
  open?: number;
  /** How many past weeks the estimate compares. */
  weeks: number;
  /** Orders expected in the next 60 minutes. */
  expected: number;
  /** The usual number for this hour. */
  normal?: number | null;
  prep: { name: string; qty: number }[];
}

// ---- Loyalty member: camel case on the wire

export interface StampCard {
  id: number;
  name: string;
  have: number;
  req: number;
  /** Rewards ready to be given. */
  rewards: number;
  reward: string;
}

export interface LoyaltyCustomer {
  name: string;
  masked: string;
  verified: boolean;
  points: number;
  /** Lira for one point. */
  pointValue: number;
  canRedeem: boolean;
  minRedeem: number;
  /** The largest share of a bill that points may pay, in percent. */
  maxPct: number;
  expiringSoon: number;
  cards: StampCard[];
  visits: number;
  lastVisit: string;
  birthday: string;
  birthdayOffer: { label: string } | null;
  consentMarketing: boolean;
}

export interface LoyaltyAnswer {
  phone_masked: string;
  /** Null when the number belongs to no member. */
  customer: LoyaltyCustomer | null;
}

// ---- Operations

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
