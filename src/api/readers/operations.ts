import type {
  AttendanceRecord,
  Campaign,
  CampaignAnswer,
  CampaignList,
  MaterialRequest,
  MaterialRequestEvent,
  MaterialRequestItem,
  MaterialRequestPage,
  MaterialRequestPriority,
  MaterialRequestStamps,
  MaterialRequestSummary,
  OpenTill,
  PlannedPerson,
  ProductHit,
  StaffDay,
  StockCountAnswer,
  StockCounts,
  StockItem,
  StockItemDetail,
  StockMoveAnswer,
  StockMovement,
  StockPage,
  StockStatus,
  TableCall,
  TableCallAnswer,
  TableCallList,
  TransitionAnswer,
  WorkingPerson,
} from '../records/operations';
import { branchRef, ownBranch } from './business';
import {
  asAnything,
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
  oneOf,
  or,
  orAbsent,
  orNull,
  part,
  record,
  table,
  text,
  textOrNull,
} from './core';

// Stock ----------------------------------------------------------------------

const stockStatus = or(oneOf<StockStatus>({ ok: 1, low: 1, out: 1 }), 'ok');

const stockItem = record<StockItem>({
  id,
  name: line,
  category: textOrNull,
  unit: textOrNull,
  quantity: number,
  min: number,
  tracked: flag,
  status: stockStatus,
  updated_at: textOrNull,
  unit_cost: orAbsent(asNumber),
  barcode: orAbsent(asText),
});

const stockMovement = record<StockMovement>({
  id,
  label: line,
  direction: orNull(oneOf<'in' | 'out'>({ in: 1, out: 1 })),
  quantity: number,
  balance: number,
  note: textOrNull,
  user: textOrNull,
  at: text,
});

export const stockPage = record<StockPage>({
  branch: orNull(branchRef),
  counts: part(record<StockCounts>({ all: number, low: number, out: number, alert: number })),
  items: list(stockItem),
  next_cursor: textOrNull,
});

export const stockItemDetail = record<StockItemDetail>({
  branch: ownBranch,
  item: needed(stockItem),
  movements: list(stockMovement),
  can: part(record<StockItemDetail['can']>({ count: flag, move: flag })),
});

export const stockCountAnswer = record<StockCountAnswer>({
  item: needed(stockItem),
  movement: orNull(stockMovement),
  changed: flag,
});

export const stockMoveAnswer = record<StockMoveAnswer>({ item: needed(stockItem), movement: needed(stockMovement) });

export const productHits = record<{ products: ProductHit[] }>({
  products: list(
    record<ProductHit>({
      id,
      name: line,
      unit: textOrNull,
      category: textOrNull,
      barcode: orAbsent(asText),
      stock: orAbsent(record<NonNullable<ProductHit['stock']>>({ quantity: number, status: stockStatus })),
    }),
  ),
});

// Material requests ----------------------------------------------------------

const requestHead = {
  id,
  number: text,
  status: or(asText, 'pending'),
  status_label: text,
  tone: text,
  priority: or(oneOf<MaterialRequestPriority>({ normal: 1, urgent: 1 }), 'normal'),
  branch: ownBranch,
  requested_by: textOrNull,
  needed_by: textOrNull,
  overdue: flag,
  has_discrepancy: flag,
  created_at: text,
  updated_at: text,
};

export const requestEvent = record<MaterialRequestEvent>({
  id,
  type: text,
  label: line,
  note: textOrNull,
  user: textOrNull,
  at: text,
  meta: asAnything,
});

export const materialRequest = record<MaterialRequest>({
  ...requestHead,
  supplier_branch: orNull(branchRef),
  notes: textOrNull,
  status_note: textOrNull,
  stamps: part(
    record<MaterialRequestStamps>({
      approved_at: textOrNull,
      approved_by: textOrNull,
      prepared_at: textOrNull,
      prepared_by: textOrNull,
      shipped_at: textOrNull,
      shipped_by: textOrNull,
      received_at: textOrNull,
      received_by: textOrNull,
    }),
  ),
  items: list(
    record<MaterialRequestItem>({
      id,
      product_id: number,
      name: line,
      unit: text,
      quantity: number,
      approved_qty: numberOrNull,
      shipped_qty: numberOrNull,
      received_qty: numberOrNull,
      line_note: textOrNull,
    }),
  ),
  timeline: list(requestEvent),
  can: table(asFlag),
});

export const materialRequestPage = record<MaterialRequestPage>({
  requests: list(record<MaterialRequestSummary>({ ...requestHead, item_count: number, preview: line })),
  counts: table(asNumber),
  next_cursor: textOrNull,
});

export const transitionAnswer = record<TransitionAnswer>({
  ok: flag,
  message: text,
  warning: textOrNull,
  request: needed(materialRequest),
});

// Table calls ----------------------------------------------------------------

const tableCall = record<TableCall>({
  id,
  label: line,
  type: text,
  payment: textOrNull,
  branch: ownBranch,
  created_at: text,
  waiting_seconds: number,
});

export const tableCallList = record<TableCallList>({ enabled: flag, calls: list(tableCall), now: text });
export const tableCallAnswer = record<TableCallAnswer>({ ok: flag, calls: list(tableCall) });

// Staff ----------------------------------------------------------------------

/** People of the day are listed by name; the branch may have no id. */
const place = orNull(record<{ id?: number; name: string }>({ id: asNumber, name: line }));

const personFields = { employee_id: id, name: line, position: textOrNull, branch: place };

export const staffDay = record<StaffDay>({
  date: text,
  now: text,
  branch: orNull(branchRef),
  till: orAbsent(
    asList(
      record<OpenTill>({
        branch: ownBranch,
        opened_at: textOrNull,
        opened_by: textOrNull,
        opening_cash: number,
        receipts: number,
      }),
    ),
  ),
  plan: orAbsent(
    record<NonNullable<StaffDay['plan']>>({
      working: list(record<WorkingPerson>({ ...personFields, start: textOrNull, end: textOrNull, on_now: flag })),
      off: list(record<PlannedPerson>(personFields)),
      working_count: number,
      on_now_count: number,
      off_count: number,
    }),
  ),
  attendance: orAbsent(
    record<NonNullable<StaffDay['attendance']>>({
      items: list(
        record<AttendanceRecord>({
          employee_id: id,
          name: line,
          branch: place,
          status: text,
          status_label: text,
          worked_hours: number,
          overtime_hours: number,
          missing_hours: number,
          note: textOrNull,
        }),
      ),
      summary: table(asNumber),
      unmarked: number,
    }),
  ),
});

// Campaigns ------------------------------------------------------------------

const campaign = record<Campaign>({
  id,
  name: line,
  label: textOrNull,
  type: asText,
  type_label: text,
  description: textOrNull,
  active: flag,
  status: text,
  starts_on: textOrNull,
  ends_on: textOrNull,
  days: orNull(asList(asNumber)),
  time_from: textOrNull,
  time_to: textOrNull,
  branch_ids: orNull(asList(asNumber)),
  show_on_qr: flag,
});

export const campaignList = record<CampaignList>({
  program: part(record<CampaignList['program']>({ enabled: asFlag })),
  campaigns: list(campaign),
});

export const campaignAnswer = record<CampaignAnswer>({ message: text, campaign: needed(campaign) });
