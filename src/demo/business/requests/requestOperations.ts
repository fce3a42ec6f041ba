import { businessDay } from '@/api/businessDays';
import { searchKey } from '@/api/formatters';
import type {
  MaterialRequestEvent,
  MaterialRequestFilter,
  MaterialRequestInput,
  MaterialRequestItem,
  MaterialRequestPage,
  MaterialRequestQuery,
  MaterialRequestSummary,
} from '@/api/records';
import { invalid } from '../../answering';
import type { DemoContext } from '../../demoState';
import { actorOf, checkBranch, forbidden, needTenant, pageOf, singleBranch } from '../callers';
import type { MockBiz } from '../MockBiz';
import { SUPPLIER_BRANCH } from '../people';
import { findProduct } from '../stock/stockOperations';
import { EVENT_LABELS, NO_STAMPS, requestNumber, type StoredRequest } from './requestSeeds';
import { findRequest, finish, isOpen, type SeenRequest, visibleRequests } from './requestViews';

// Reading --------------------------------------------------------------------

const FILTERS: MaterialRequestFilter[] = [
  'all',
  'open',
  'overdue',
  'pending',
  'approved',
  'preparing',
  'shipped',
  'received',
  'rejected',
  'cancelled',
];

function passes(request: SeenRequest, filter: MaterialRequestFilter): boolean {
  if (filter === 'all') return true;
  if (filter === 'open') return isOpen(request);
  return filter === 'overdue' ? request.overdue : request.status === filter;
}

/** By number, with or without "#" and zeros, or by branch, person or product. */
function matches({ id, branch, requested_by, items }: SeenRequest, typed: string): boolean {
  const query = searchKey(typed.trim().replace(/^#/, ''));
  if (!query) return true;
  if (String(id).includes(query.replace(/^0+/, ''))) return true;
  return [branch.name, requested_by ?? '', ...items.map((item) => item.name)].some((text) =>
    searchKey(text).includes(query),
  );
}

const listItem = (request: SeenRequest): MaterialRequestSummary => ({
  id: request.id,
  number: request.number,
  status: request.status,
  status_label: request.status_label,
  tone: request.tone,
  priority: request.priority,
  branch: request.branch,
  requested_by: request.requested_by,
  item_count: request.item_count,
  preview: request.preview,
  needed_by: request.needed_by,
  overdue: request.overdue,
  has_discrepancy: request.has_discrepancy,
  created_at: request.created_at,
  updated_at: request.updated_at,
});

/** What the caller sees of the requests of one branch, or of all. */
export const requestsOf = (biz: MockBiz, branch: number | null | undefined, context: DemoContext): SeenRequest[] =>
  visibleRequests(biz, context)
    .filter((request) => branch == null || request.branch.id === branch)
    .map((request) => finish(biz, request, context));

export function materialRequests(biz: MockBiz, query: MaterialRequestQuery, context: DemoContext): MaterialRequestPage {
  needTenant(context);
  checkBranch(query.branch, context);
  const { status = 'all', priority, q = '' } = query;
  const requests = requestsOf(biz, query.branch, context);
  const found = requests
    .filter((request) => passes(request, status))
    .filter((request) => priority !== 'urgent' || request.priority === 'urgent')
    .filter((request) => matches(request, q))
    .sort((a, b) => b.created_at.localeCompare(a.created_at));
  const { page, next_cursor } = pageOf(found, query, 20);
  const count = (filter: MaterialRequestFilter) => requests.filter((request) => passes(request, filter)).length;
  return {
    requests: page.map(listItem),
    counts: Object.fromEntries(FILTERS.map((filter) => [filter, count(filter)])),
    next_cursor,
  };
}

export const materialRequest = (biz: MockBiz, id: number, context: DemoContext): SeenRequest =>
  finish(biz, findRequest(biz, id, context), context);

// Writing --------------------------------------------------------------------

/** Puts what the caller does on top of the history. */
export function addEvent(
  biz: MockBiz,
  request: Pick<StoredRequest, 'timeline' | 'updated_at'>,
  context: DemoContext,
  type: MaterialRequestEvent['type'],
  note: string | null,
  meta: unknown = null,
): MaterialRequestEvent {
  const event = {
    id: biz.eventSeq++,
    type,
    label: EVENT_LABELS[type]!,
    note,
    user: actorOf(context),
    at: biz.timestamp(),
    meta,
  };
  request.timeline.unshift(event);
  request.updated_at = event.at;
  return event;
}

function orderedLine(biz: MockBiz, { product_id, quantity, unit, line_note }: MaterialRequestInput['items'][number]) {
  const product = findProduct(biz, product_id);
  if (!product) throw invalid('Ürün bulunamadı.', 'items');
  if (!(Number.isFinite(quantity) && quantity > 0)) throw invalid('Miktar 0’dan büyük olmalı.', 'items');
  return {
    product_id,
    name: product.name,
    unit: unit ?? product.unit,
    quantity,
    approved_qty: null,
    shipped_qty: null,
    received_qty: null,
    line_note: line_note ?? null,
  };
}

export function createMaterialRequest(biz: MockBiz, input: MaterialRequestInput, context: DemoContext): SeenRequest {
  needTenant(context);
  if (context.role === 'viewer') throw forbidden();
  if (!input.items?.length) throw invalid('En az bir ürün ekleyin.', 'items');
  if (input.needed_by && input.needed_by < businessDay(biz.now())) {
    throw invalid('İhtiyaç tarihi bugün ya da sonrası olmalı.', 'needed_by');
  }
  // Whoever is bound to a branch asks for that one, whatever the form says.
  const bound = context.role === 'super-admin' ? null : context.branchId;
  const branch = singleBranch(bound ?? input.branch_id, context);
  const lines = input.items.map((line) => orderedLine(biz, line));

  const id = biz.reqSeq++;
  const now = biz.timestamp();
  const request: StoredRequest = {
    id,
    number: requestNumber(id),
    status: 'pending',
    priority: input.priority ?? 'normal',
    branch,
    requested_by: actorOf(context),
    needed_by: input.needed_by ?? null,
    has_discrepancy: false,
    created_at: now,
    updated_at: now,
    notes: input.notes ?? null,
    status_note: null,
    supplier_branch: SUPPLIER_BRANCH,
    items: lines.map((line): MaterialRequestItem => ({ id: biz.itemSeq++, ...line })),
    stamps: { ...NO_STAMPS },
    timeline: [],
  };
  addEvent(biz, request, context, 'created', null, { items: lines.length });
  biz.requests.unshift(request);
  return finish(biz, request, context);
}

export function comment(biz: MockBiz, id: number, typed: string, context: DemoContext): MaterialRequestEvent {
  const request = findRequest(biz, id, context);
  const note = (typed ?? '').trim();
  if (!note || note.length > 1000) throw invalid('Yorum 1–1000 karakter olmalı.', 'note');
  return addEvent(biz, request, context, 'comment', note);
}
