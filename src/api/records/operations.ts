import type { BranchRef, Inbox, Open } from './business';

// ---- Stock

export type StockStatus = 'ok' | 'low' | 'out';

export interface StockItem {
  id: number;
  name: string;
  category: string | null;
  unit: string | null;
  quantity: number;
  /** Critical level. */
  min: number;
  /** The product has a critical level. */
  tracked: boolean;
  status: StockStatus;
  updated_at: string | null;
  /** Only in the answer for one item. */
  unit_cost?: number | null;
  barcode?: string | null;
}

export interface StockMovement {
  id: number;
  label: string;
  /** Null for a count. */
  direction: 'in' | 'out' | null;
  quantity: number;
  /** The item's quantity after this movement. */
  balance: number;
  note: string | null;
  user: string | null;
  at: string;
}

/** The branch's totals, whatever the search, filter and page. */
export interface StockCounts {
  all: number;
  low: number;
  out: number;
  /** Tracked items that are low or out. */
  alert: number;
}

export type StockFilter = 'all' | 'alert' | 'out' | 'low';

export interface StockQuery {
  branch?: number | null;
  q?: string;
  filter?: StockFilter;
  cursor?: string | null;
  limit?: number;
}

export interface StockPage {
  branch: BranchRef | null;
  counts: StockCounts;
  items: StockItem[];
  next_cursor: string | null;
}

export interface StockItemDetail {
  branch: BranchRef;
  item: StockItem;
  /** Newest first, at most 30. */
  movements: StockMovement[];
  can: { count: boolean; move: boolean };
}

export interface StockCountInput {
  branch: number;
  quantity: number;
}

export interface StockCountAnswer {
  item: StockItem;
  /** Null when the count changed nothing. */
  movement: StockMovement | null;
  changed: boolean;
}

export type StockMoveType = 'in' | 'out' | 'waste';

export interface StockMoveInput {
  branch: number;
  type: StockMoveType;
  quantity: number;
  reason?: string;
}

export interface StockMoveAnswer {
  item: StockItem;
  movement: StockMovement;
}

export interface ProductHit {
  id: number;
  name: string;
  unit: string | null;
  category: string | null;
  barcode?: string | null;
  stock?: { quantity: number; status: StockStatus } | null;
}

// ---- Material requests

export type MaterialRequestStatus =
  'pending' | 'approved' | 'preparing' | 'shipped' | 'received' | 'rejected' | 'cancelled';

export type MaterialRequestFilter = 'open' | 'overdue' | 'all' | MaterialRequestStatus;

export type MaterialRequestPriority = 'normal' | 'urgent';

export type RequestAction = 'approve' | 'reject' | 'prepare' | 'ship' | 'receive' | 'cancel';

export interface MaterialRequestItem {
  id: number;
  product_id: number;
  name: string;
  unit: string;
  quantity: number;
  approved_qty: number | null;
  shipped_qty: number | null;
  received_qty: number | null;
  line_note: string | null;
}

export interface MaterialRequestEvent {
  /** Negative for a comment that is still being sent. */
  id: number;
  type: Open<'created' | 'comment' | MaterialRequestStatus>;
  label: string;
  note: string | null;
  user: string | null;
  at: string;
  meta: unknown;
}

export interface MaterialRequestStamps {
  approved_at: string | null;
  approved_by: string | null;
  prepared_at: string | null;
  prepared_by: string | null;
  shipped_at: string | null;
  shipped_by: string | null;
  received_at: string | null;
  received_by: string | null;
}

interface MaterialRequestHead {
  id: number;
  /** The display number. */
  number: string;
  status: Open<MaterialRequestStatus>;
  status_label: string;
  /** Tone name of the status chip. */
  tone: string;
  priority: MaterialRequestPriority;
  branch: BranchRef;
  requested_by: string | null;
  /** A day, YYYY-MM-DD. */
  needed_by: string | null;
  overdue: boolean;
  /** A received quantity differs from the shipped one. */
  has_discrepancy: boolean;
  created_at: string;
  updated_at: string;
}

export interface MaterialRequestSummary extends MaterialRequestHead {
  item_count: number;
  /** Names the requested products. */
  preview: string;
}

export interface MaterialRequest extends MaterialRequestHead {
  /** Null is the depot. */
  supplier_branch: BranchRef | null;
  notes: string | null;
  status_note: string | null;
  stamps: MaterialRequestStamps;
  items: MaterialRequestItem[];
  /** Newest first. */
  timeline: MaterialRequestEvent[];
  can: Partial<Record<RequestAction | 'comment', boolean>>;
}

export interface MaterialRequestQuery {
  status?: MaterialRequestFilter;
  branch?: number | null;
  q?: string;
  priority?: MaterialRequestPriority;
  cursor?: string | null;
  limit?: number;
}

export interface MaterialRequestPage {
  requests: MaterialRequestSummary[];
  counts: Partial<Record<MaterialRequestFilter, number>>;
  next_cursor: string | null;
}

export interface MaterialRequestInput {
  priority: MaterialRequestPriority;
  needed_by?: string;
  notes?: string;
  items: { product_id: number; quantity: number; unit?: string; line_note?: string }[];
  branch_id?: number;
}

/** The quantity that the step gives to one line of the request. */
export interface TransitionLine {
  id: number;
  qty: number;
}

export interface TransitionInput {
  action: RequestAction;
  note?: string;
  items?: TransitionLine[];
}

export interface TransitionAnswer {
  ok: boolean;
  message: string;
  warning: string | null;
  request: MaterialRequest;
}

// ---- Table calls

export interface TableCall {
  id: number;
  /** The place of the call as shown. */
  label: string;
  type: Open<'bill' | 'waiter'>;
  /** How the guest wants to pay a bill. */
  payment: Open<'card' | 'cash'> | null;
  branch: BranchRef;
  created_at: string;
  /** At the time of the answer. */
  waiting_seconds: number;
}

export interface TableCallList {
  /** False when calling from the table is switched off for the branch. */
  enabled: boolean;
  /** Oldest first. */
  calls: TableCall[];
  now: string;
}

export interface TableCallAnswer {
  ok: boolean;
  /** The open calls of that call's branch. */
  calls: TableCall[];
}

// ---- Staff

export interface OpenTill {
  branch: BranchRef;
  opened_at: string | null;
  opened_by: string | null;
  opening_cash: number;
  receipts: number;
}

export interface PlannedPerson {
  employee_id: number;
  name: string;
  position: string | null;
  branch: { id?: number; name: string } | null;
}

export interface WorkingPerson extends PlannedPerson {
  /** HH:MM */
  start: string | null;
  end: string | null;
  on_now: boolean;
}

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

export interface AttendanceRecord {
  employee_id: number;
  name: string;
  branch: { id?: number; name: string } | null;
  status: Open<AttendanceStatus>;
  status_label: string;
  worked_hours: number;
  overtime_hours: number;
  missing_hours: number;
  note: string | null;
}

export interface StaffDay {
  date: string;
  /** Time of day, HH:MM. */
  now: string;
  branch: BranchRef | null;
  till?: OpenTill[] | null;
  plan?: {
    working: WorkingPerson[];
    off: PlannedPerson[];
    working_count: number;
    on_now_count: number;
    off_count: number;
  } | null;
  attendance?: {
    items: AttendanceRecord[];
    summary: Record<string, number>;
    /** People with no record yet. */
    unmarked: number;
  } | null;
}

// ---- Campaigns

export interface Campaign {
  id: number;
  name: string;
  label: string | null;
  type?: string;
  type_label: string;
  description: string | null;
  active: boolean;
  status: Open<'running' | 'scheduled' | 'ended' | 'paused'>;
  /** Business days; null is open-ended. */
  starts_on: string | null;
  ends_on: string | null;
  /** 1 is Monday; null is every day. */
  days: number[] | null;
  /** HH:MM; null is open on that side. */
  time_from: string | null;
  time_to: string | null;
  /** Null is every branch, an empty list none. */
  branch_ids: number[] | null;
  show_on_qr: boolean;
}

export interface CampaignList {
  program: { enabled?: boolean };
  campaigns: Campaign[];
}

export interface CampaignAnswer {
  message: string;
  campaign: Campaign;
}

// ---- Operations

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
  createMaterialRequest(input: MaterialRequestInput): Promise<MaterialRequest>;
  transitionMaterialRequest(id: number, input: TransitionInput): Promise<TransitionAnswer>;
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
