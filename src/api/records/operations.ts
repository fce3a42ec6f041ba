/*
 * Describes how the server's answers about stock, material requests, table calls, staff and
 * campaigns are read, and which calls exist for them. Small records are nested into the page,
 * detail and answer readers, and each answer type is derived from its reader with `Read`, so a
 * shape is changed in the reader and the type follows. Inputs and queries are written by hand
 * because they travel the other way and no reader here checks them. The operation interfaces at
 * the end tie both sides together; they hold signatures only and send nothing themselves.
 */
import { branchRef, type Inbox, ownBranch } from './business';
import {
  asAnything,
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
  oneOf,
  open,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  record,
  table,
  text,
  textOrNull,
} from './core';

// Stock ----------------------------------------------------------------------

const stockStatus = or(oneOf('ok', 'low', 'out'), 'ok');
/**
 * Derived from the reader that both `stockItem` and the `stock` of `productHit` use, so a status
 * added there reaches both.
 */
export type StockStatus = Read<typeof stockStatus>;

/**
 * One record serves list rows and the detail, which is why the fields that only the detail carries
 * may be absent. `min` is a plain number for untracked products too, so test `tracked` before
 * comparing `quantity` with it.
 */
const stockItem = record({
  id,
  name: line,
  category: textOrNull,
  unit: textOrNull,
  quantity: number,
  /** Critical level. */
  min: number,
  /** The product has a critical level. */
  tracked: flag,
  status: stockStatus,
  updated_at: textOrNull,
  /** Only in the answer for one item. */
  unit_cost: orAbsent(asNumber),
  barcode: orAbsent(asText),
});
export type StockItem = Read<typeof stockItem>;

/**
 * A count has no direction, so its effect has to be taken from `balance`. For an "in" movement
 * with quantity 5 and balance 12, the item stood at 7 before.
 */
const stockMovement = record({
  id,
  label: line,
  /** Null for a count. */
  direction: orNull(oneOf('in', 'out')),
  quantity: number,
  /** The item's quantity after this movement. */
  balance: number,
  note: textOrNull,
  user: textOrNull,
  at: text,
});
export type StockMovement = Read<typeof stockMovement>;

/** The branch's totals, whatever the search, filter and page. */
const stockCounts = record({
  all: number,
  low: number,
  out: number,
  /** Tracked items that are low or out. */
  alert: number,
});
export type StockCounts = Read<typeof stockCounts>;

/**
 * `counts` must not be derived from `items`: with the filter "out" a page may hold 2 rows while
 * `counts.all` is 340.
 */
export const stockPage = record({
  branch: orNull(branchRef),
  counts: part(stockCounts),
  items: list(stockItem),
  next_cursor: textOrNull,
});
export type StockPage = Read<typeof stockPage>;

/**
 * The four names are exactly the keys of `StockCounts`, so a filter can index the counts directly.
 * Keep the two in step when adding one.
 */
export type StockFilter = 'all' | 'alert' | 'out' | 'low';

export interface StockQuery {
  branch?: number | null;
  q?: string;
  filter?: StockFilter;
  cursor?: string | null;
  limit?: number;
}

/**
 * `can` tells which of the two writes, count and move, the user may make on this item.
 */
export const stockItemDetail = record({
  branch: ownBranch,
  item: needed(stockItem),
  /** Newest first, at most 30. */
  movements: list(stockMovement),
  can: part(record({ count: flag, move: flag })),
});
export type StockItemDetail = Read<typeof stockItemDetail>;

export interface StockCountInput {
  /**
   * Required here, though optional or null when reading: a caller that shows stock without a
   * chosen branch has to settle on one before it can write.
   */
  branch: number;
  quantity: number;
}

/**
 * The item comes back in either case, but `movement` must be checked for null before it is put in
 * front of the movements already shown.
 */
export const stockCountAnswer = record({
  item: needed(stockItem),
  /** Null when the count changed nothing. */
  movement: orNull(stockMovement),
  changed: flag,
});
export type StockCountAnswer = Read<typeof stockCountAnswer>;

/**
 * Wider than the `direction` of a movement, which knows no "waste"; the two types cannot be used
 * for each other.
 */
export type StockMoveType = 'in' | 'out' | 'waste';

export interface StockMoveInput {
  branch: number;
  type: StockMoveType;
  quantity: number;
  reason?: string;
}

/**
 * Unlike a count, a move has to yield a movement, so both members are needed.
 */
export const stockMoveAnswer = record({ item: needed(stockItem), movement: needed(stockMovement) });
export type StockMoveAnswer = Read<typeof stockMoveAnswer>;

/**
 * An absent `stock` means the quantity is not known here, which is not the same as a quantity of
 * 0.
 */
const productHit = record({
  id,
  name: line,
  unit: textOrNull,
  category: textOrNull,
  barcode: orAbsent(asText),
  stock: orAbsent(record({ quantity: number, status: stockStatus })),
});
export type ProductHit = Read<typeof productHit>;

export const productHits = record({ products: list(productHit) });

// Material requests ----------------------------------------------------------

const requestPriority = oneOf('normal', 'urgent');
export type MaterialRequestPriority = Read<typeof requestPriority>;

/**
 * A plain object of fields rather than a record, so that it can be spread into both the full
 * request and its summary; a field added here appears in both. An unknown `status` is kept as it
 * came because its reader is open, while an unknown `priority` falls back to "normal".
 */
const requestHead = {
  id,
  /** The display number. */
  number: text,
  status: or(open<MaterialRequestStatus>(), 'pending'),
  status_label: text,
  /** Tone name of the status chip. */
  tone: text,
  priority: or(requestPriority, 'normal'),
  branch: ownBranch,
  requested_by: textOrNull,
  /** A day, YYYY-MM-DD. */
  needed_by: textOrNull,
  overdue: flag,
  /** A received quantity differs from the shipped one. */
  has_discrepancy: flag,
  created_at: text,
  updated_at: text,
};

/**
 * Read on its own as well, since adding a comment answers with a single event. `meta` is passed on
 * without a known shape, so check it before use.
 */
export const requestEvent = record({
  /** Negative for a comment that is still being sent. */
  id,
  type: or(open<'created' | 'comment' | MaterialRequestStatus>(), ''),
  label: line,
  note: textOrNull,
  user: textOrNull,
  at: text,
  meta: asAnything,
});
export type MaterialRequestEvent = Read<typeof requestEvent>;

/**
 * Written by hand because the readers that use it are open: adding a status here changes the
 * types, not what is accepted from the server.
 */
export type MaterialRequestStatus =
  'pending' | 'approved' | 'preparing' | 'shipped' | 'received' | 'rejected' | 'cancelled';

/**
 * "open", "overdue" and "all" are groupings, not statuses. One request can fall under several
 * filters, so the counts by filter must not be added up.
 */
export type MaterialRequestFilter = 'open' | 'overdue' | 'all' | MaterialRequestStatus;

/**
 * These names are also keys of `can` on a request. "comment" is a key there too but no action, as
 * it goes through `commentMaterialRequest`.
 */
export type RequestAction = 'approve' | 'reject' | 'prepare' | 'ship' | 'receive' | 'cancel';

/**
 * Null keeps a quantity that was never given apart from a given 0. With 10 requested, 8 approved,
 * 8 shipped and 7 received, the difference between 8 and 7 is what `has_discrepancy` reports.
 */
const materialRequestItem = record({
  id,
  product_id: number,
  name: line,
  unit: text,
  quantity: number,
  approved_qty: numberOrNull,
  shipped_qty: numberOrNull,
  received_qty: numberOrNull,
  line_note: textOrNull,
});
export type MaterialRequestItem = Read<typeof materialRequestItem>;

/**
 * Rejection and cancellation have no stamp here; look for them in the request's `status` and
 * `timeline`.
 */
const materialRequestStamps = record({
  approved_at: textOrNull,
  approved_by: textOrNull,
  prepared_at: textOrNull,
  prepared_by: textOrNull,
  shipped_at: textOrNull,
  shipped_by: textOrNull,
  received_at: textOrNull,
  received_by: textOrNull,
});
export type MaterialRequestStamps = Read<typeof materialRequestStamps>;

/**
 * The cast on `can` narrows the keys for the compiler only, and nothing filters them at run time.
 * A missing key gives undefined, so test for a true value instead of comparing with false.
 */
export const materialRequest = record({
  ...requestHead,
  /** Null is the depot. */
  supplier_branch: orNull(branchRef),
  notes: textOrNull,
  status_note: textOrNull,
  stamps: part(materialRequestStamps),
  items: list(materialRequestItem),
  /** Newest first. */
  timeline: list(requestEvent),
  can: table(asFlag) as Field<Partial<Record<RequestAction | 'comment', boolean>>>,
});
export type MaterialRequest = Read<typeof materialRequest>;

export interface MaterialRequestQuery {
  status?: MaterialRequestFilter;
  branch?: number | null;
  q?: string;
  priority?: MaterialRequestPriority;
  cursor?: string | null;
  limit?: number;
}

/**
 * Carries no lines; `materialRequest` has to be called with the id to get them.
 */
const materialRequestSummary = record({
  ...requestHead,
  item_count: number,
  /** Names the requested products. */
  preview: line,
});
export type MaterialRequestSummary = Read<typeof materialRequestSummary>;

/**
 * A filter missing from `counts` gives undefined, not 0.
 */
export const materialRequestPage = record({
  requests: list(materialRequestSummary),
  counts: table(asNumber) as Field<Partial<Record<MaterialRequestFilter, number>>>,
  next_cursor: textOrNull,
});
export type MaterialRequestPage = Read<typeof materialRequestPage>;

export interface MaterialRequestInput {
  priority: MaterialRequestPriority;
  needed_by?: string;
  notes?: string;
  items: { product_id: number; quantity: number; unit?: string; line_note?: string }[];
  /**
   * Named differently from the `branch` of the query and of the stock inputs.
   */
  branch_id?: number;
}

/** The quantity that the step gives to one line of the request. */
export interface TransitionLine {
  /**
   * The id of the request's line, not its `product_id`.
   */
  id: number;
  qty: number;
}

export interface TransitionInput {
  action: RequestAction;
  note?: string;
  items?: TransitionLine[];
}

/**
 * `warning` is separate from `ok`, so a step that succeeded can still bring one. The whole request
 * comes back, with its new `can` and `timeline`, and can replace the one held.
 */
export const transitionAnswer = record({
  ok: flag,
  message: text,
  warning: textOrNull,
  request: needed(materialRequest),
});
export type TransitionAnswer = Read<typeof transitionAnswer>;

// Table calls ----------------------------------------------------------------

const tableCall = record({
  id,
  /** The place of the call as shown. */
  label: line,
  type: or(open<'bill' | 'waiter'>(), ''),
  /** How the guest wants to pay a bill. */
  payment: orNull(open<'card' | 'cash'>()),
  branch: ownBranch,
  created_at: text,
  /** At the time of the answer. */
  waiting_seconds: number,
});
/**
 * `waiting_seconds` does not grow by itself: a call that came with 90 and is shown 30 seconds
 * later has waited 120.
 */
export type TableCall = Read<typeof tableCall>;

export const tableCallList = record({
  /** False when calling from the table is switched off for the branch. */
  enabled: flag,
  /** Oldest first. */
  calls: list(tableCall),
  now: text,
});
export type TableCallList = Read<typeof tableCallList>;

/**
 * Holds neither `enabled` nor `now`, so keep those from the last `TableCallList`. If the list on
 * screen covers several branches, replace only the calls of this one.
 */
export const tableCallAnswer = record({
  ok: flag,
  /** The open calls of that call's branch. */
  calls: list(tableCall),
});
export type TableCallAnswer = Read<typeof tableCallAnswer>;

// Staff ----------------------------------------------------------------------

/** People of the day are listed by name; the branch may have no id. */
const place = orNull(record({ id: asNumber, name: line }));

/**
 * Plain fields for the two plan records. Attendance uses the same `employee_id`, by which a
 * planned person can be matched to a record.
 */
const personFields = { employee_id: id, name: line, position: textOrNull, branch: place };

const attendanceRecord = record({
  employee_id: id,
  name: line,
  branch: place,
  status: or(open<AttendanceStatus>(), ''),
  status_label: text,
  worked_hours: number,
  overtime_hours: number,
  missing_hours: number,
  note: textOrNull,
});
export type AttendanceRecord = Read<typeof attendanceRecord>;

const plannedPerson = record(personFields);
export type PlannedPerson = Read<typeof plannedPerson>;

const workingPerson = record({
  ...personFields,
  /** HH:MM */
  start: textOrNull,
  end: textOrNull,
  on_now: flag,
});
export type WorkingPerson = Read<typeof workingPerson>;

const openTill = record({
  branch: ownBranch,
  opened_at: textOrNull,
  opened_by: textOrNull,
  opening_cash: number,
  receipts: number,
});
export type OpenTill = Read<typeof openTill>;

/**
 * An absent `till`, `plan` or `attendance` means the section was not sent; an empty list inside
 * one means there is nobody or nothing to list. Treat the two differently on screen.
 */
export const staffDay = record({
  date: text,
  /** Time of day, HH:MM. */
  now: text,
  branch: orNull(branchRef),
  till: orAbsent(asList(openTill)),
  plan: orAbsent(
    record({
      working: list(workingPerson),
      off: list(plannedPerson),
      working_count: number,
      on_now_count: number,
      off_count: number,
    }),
  ),
  attendance: orAbsent(
    record({
      items: list(attendanceRecord),
      summary: table(asNumber),
      /** People with no record yet. */
      unmarked: number,
    }),
  ),
});
export type StaffDay = Read<typeof staffDay>;

export type AttendanceStatus =
  | 'present'
  | 'overtime'
  | 'partial'
  | 'off'
  | 'worked_off_day'
  | 'unpaid_leave'
  | 'medical_leave'
  | 'absent'
  | 'public_holiday';

// Campaigns ------------------------------------------------------------------

const campaign = record({
  id,
  name: line,
  label: textOrNull,
  type: asText,
  type_label: text,
  description: textOrNull,
  active: flag,
  status: or(open<'running' | 'scheduled' | 'ended' | 'paused'>(), ''),
  /** Business days; null is open-ended. */
  starts_on: textOrNull,
  ends_on: textOrNull,
  /** 1 is Monday; null is every day. */
  days: orNull(asList(asNumber)),
  /** HH:MM; null is open on that side. */
  time_from: textOrNull,
  time_to: textOrNull,
  /** Null is every branch, an empty list none. */
  branch_ids: orNull(asList(asNumber)),
  show_on_qr: flag,
});
/**
 * Null and an empty list are opposites in `branch_ids`, so a check on length alone would confuse
 * every branch with none. `days` of [1, 2] limits the campaign to Monday and Tuesday.
 */
export type Campaign = Read<typeof campaign>;

/**
 * The program has its own switch, so an active campaign does not by itself show that the program
 * is on.
 */
export const campaignList = record({
  program: part(record({ enabled: asFlag })),
  campaigns: list(campaign),
});
export type CampaignList = Read<typeof campaignList>;

export const campaignAnswer = record({ message: text, campaign: needed(campaign) });
export type CampaignAnswer = Read<typeof campaignAnswer>;

// Operations ------------------------------------------------------------------

export interface StockOperations {
  stock(query: StockQuery): Promise<StockPage>;
  stockItem(id: number, branch: number | null): Promise<StockItemDetail>;
  stockCount(id: number, input: StockCountInput): Promise<StockCountAnswer>;
  stockMove(id: number, input: StockMoveInput): Promise<StockMoveAnswer>;
  searchProducts(q: string, branch: number | null, limit?: number): Promise<{ products: ProductHit[] }>;
}

export interface MaterialRequestOperations {
  materialRequests(query: MaterialRequestQuery): Promise<MaterialRequestPage>;
  materialRequest(id: number): Promise<MaterialRequest>;
  /**
   * Gives the bare request, whereas a transition wraps it together with a message and a warning.
   */
  createMaterialRequest(input: MaterialRequestInput): Promise<MaterialRequest>;
  transitionMaterialRequest(id: number, input: TransitionInput): Promise<TransitionAnswer>;
  /**
   * Gives only the new event. It belongs at the front of `timeline`, in place of the unsent
   * comment with the negative id.
   */
  commentMaterialRequest(id: number, note: string): Promise<MaterialRequestEvent>;
}

export interface FloorOperations {
  tableCalls(branch: number | null): Promise<TableCallList>;
  ackTableCall(id: number): Promise<TableCallAnswer>;
  closeTableCall(id: number): Promise<TableCallAnswer>;
  staffToday(branch: number | null): Promise<StaffDay>;
  inbox(branch: number | null): Promise<Inbox>;
  campaigns(): Promise<CampaignList>;
  /** Without a wanted state the server turns the switch over. */
  toggleCampaign(id: number, active?: boolean): Promise<CampaignAnswer>;
}
