import { addDays, businessDay } from '@/api/businessDays';
import type {
  MaterialRequest,
  MaterialRequestEvent,
  MaterialRequestItem,
  MaterialRequestPriority,
  MaterialRequestStamps,
  MaterialRequestStatus,
} from '@/api/records';
import { FIRST_BRANCH } from '../../personas';
import { rnd } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef, PERSONAS, SUPPLIER_BRANCH } from '../people';
import { DEMO_PRODUCTS, type DemoProduct } from '../stock/products';

/** A request as it is kept: what follows from its status and from who asks is added to each answer. */
export type StoredRequest = Omit<MaterialRequest, 'status' | 'status_label' | 'tone' | 'overdue' | 'can'> & {
  status: MaterialRequestStatus;
};

export const EVENT_LABELS: Record<string, string> = {
  created: 'Talep oluşturuldu',
  approved: 'Onaylandı',
  preparing: 'Hazırlanıyor',
  shipped: 'Sevk edildi',
  received: 'Teslim alındı',
  rejected: 'Reddedildi',
  cancelled: 'İptal edildi',
  comment: 'Yorum',
};

export const requestNumber = (id: number): string => `#00${id}`;

export const NO_STAMPS: MaterialRequestStamps = {
  approved_at: null,
  approved_by: null,
  prepared_at: null,
  prepared_by: null,
  shipped_at: null,
  shipped_by: null,
  received_at: null,
  received_by: null,
};

/** By status, the fields in which the request keeps who brought it there, and when. */
const STAMPS: Partial<Record<MaterialRequestStatus, 'approved' | 'prepared' | 'shipped' | 'received'>> = {
  approved: 'approved',
  preparing: 'prepared',
  shipped: 'shipped',
  received: 'received',
};

export const stampOf = (status: MaterialRequestStatus, user: string, at: string): Partial<MaterialRequestStamps> => {
  const step = STAMPS[status];
  return step ? { [`${step}_at`]: at, [`${step}_by`]: user } : {};
};

// What was asked for ---------------------------------------------------------

function usualOrder({ unit, base }: DemoProduct): number {
  if (unit === 'adet' || unit === 'paket') return Math.max(1, Math.round(base * 0.6));
  return Math.round(base * 0.5 * 2) / 2 || 1;
}

function drawnProducts(id: number, count: number): DemoProduct[] {
  const drawn = new Set<DemoProduct>();
  for (let draw = 0; draw < 40 && drawn.size < count; draw += 1) {
    drawn.add(DEMO_PRODUCTS[Math.floor(rnd(`mr:${id}:${draw}`) * DEMO_PRODUCTS.length)]!);
  }
  return [...drawn];
}

/** The statuses that a request on its way to the branch has been through, this one included. */
const WAY: MaterialRequestStatus[] = ['approved', 'preparing', 'shipped', 'received'];
const passed = (status: MaterialRequestStatus) => WAY.slice(0, WAY.indexOf(status) + 1);

function seededLines(biz: MockBiz, id: number, count: number, status: MaterialRequestStatus): MaterialRequestItem[] {
  const steps = passed(status);
  return drawnProducts(id, count).map((product, index) => {
    const quantity = usualOrder(product);
    const reached = (step: MaterialRequestStatus) => (steps.includes(step) ? quantity : null);
    return {
      id: biz.itemSeq++,
      product_id: product.id,
      name: product.name,
      unit: product.unit,
      quantity,
      approved_qty: reached('approved'),
      shipped_qty: reached('shipped'),
      received_qty: reached('received'),
      line_note: index === 0 && id % 10 === 1 ? 'Taze olsun lütfen' : null,
    };
  });
}

// What has happened to it ----------------------------------------------------

type Step = [type: MaterialRequestEvent['type'], minutesLater: number, user: string, note?: string];

const REJECTION = 'Bu ay bütçe dışı';

function stepsOf(id: number, status: MaterialRequestStatus, requester: string): Step[] {
  const { me, depot, chef } = PERSONAS;
  const way: Partial<Record<MaterialRequestStatus, Step>> = {
    approved: ['approved', 30, me],
    preparing: ['preparing', 90, depot],
    shipped: ['shipped', 180, depot],
    received: ['received', 300, requester],
  };
  const steps: Step[] = [['created', 0, requester], ...passed(status).map((step) => way[step]!)];
  if (status === 'rejected') steps.push(['rejected', 45, me, REJECTION]);
  if (status === 'cancelled') steps.push(['cancelled', 10, requester]);
  if (id === 129) steps.push(['comment', 5, chef, 'Akşam 6’ya kadar gelirse yetişir']);
  return steps;
}

type Row = [
  id: number,
  status: MaterialRequestStatus,
  branch: number,
  priority: MaterialRequestPriority,
  lines: number,
  minutesAgo: number,
  notes: string | null,
];

/** Newest first. */
const ROWS: Row[] = [
  [129, 'pending', 3, 'urgent', 4, 25, 'Akşam servisine somon yetişmiyor'],
  [128, 'pending', 4, 'normal', 6, 70, null],
  [127, 'pending', 3, 'normal', 3, 300, 'Hafta sonu için'],
  [126, 'approved', 4, 'normal', 5, 480, null],
  [125, 'preparing', 3, 'normal', 4, 1200, null],
  [124, 'shipped', 3, 'urgent', 3, 1560, 'Kahve çekirdeği bitmek üzere'],
  [123, 'shipped', 4, 'normal', 2, 1800, null],
  [122, 'received', 3, 'normal', 5, 3000, null],
  [121, 'received', 4, 'normal', 4, 4440, null],
  [120, 'rejected', 4, 'normal', 2, 5760, 'Yeni fritöz yağı'],
  [119, 'received', 3, 'normal', 6, 7200, null],
  [118, 'cancelled', 3, 'normal', 1, 8400, null],
  [117, 'received', 4, 'urgent', 3, 10_200, null],
];

/** Not in the list, but cards in the conversations lead to them. */
const SHARED_ROWS: Row[] = [
  [51, 'approved', 3, 'urgent', 6, 1500, null],
  [48, 'pending', 4, 'normal', 3, 2900, null],
];
const SHARED_NEEDED_BY = new Map([[51, '2026-10-08']]);

/** The request that is late. */
const LATE = 126;
const WITH_DISCREPANCY = 121;

function neededIn(id: number, status: MaterialRequestStatus, index: number): number {
  if (status === 'received' || status === 'cancelled') return -(index % 4) - 2;
  return id === LATE ? -1 : (index % 3) + 1;
}

function seededRequest(biz: MockBiz, row: Row, index: number): StoredRequest {
  const [id, status, branch, priority, lines, minutesAgo, notes] = row;
  const requester = branch === FIRST_BRANCH.id ? PERSONAS.chef : PERSONAS.chefM;
  const items = seededLines(biz, id, lines, status);
  const timeline = stepsOf(id, status, requester).map(
    ([type, later, user, note = null]): MaterialRequestEvent => ({
      id: biz.eventSeq++,
      type,
      label: EVENT_LABELS[type]!,
      note,
      user,
      at: biz.timestamp(minutesAgo - later),
      meta: type === 'created' ? { items: items.length } : null,
    }),
  );
  const stamps = timeline.map(({ type, user, at }) => stampOf(type as MaterialRequestStatus, user!, at));
  return {
    id,
    number: requestNumber(id),
    status,
    priority,
    branch: branchRef(branch)!,
    requested_by: requester,
    needed_by: addDays(businessDay(biz.now()), neededIn(id, status, index)),
    has_discrepancy: id === WITH_DISCREPANCY,
    created_at: biz.timestamp(minutesAgo),
    updated_at: timeline.at(-1)!.at,
    notes,
    status_note: status === 'rejected' ? REJECTION : null,
    supplier_branch: SUPPLIER_BRANCH,
    items,
    stamps: Object.assign({ ...NO_STAMPS }, ...stamps),
    timeline: timeline.reverse(),
  };
}

export function seedRequests(biz: MockBiz): void {
  biz.requests = ROWS.map((row, index) => seededRequest(biz, row, index));
  biz.sharedRequests = SHARED_ROWS.map((row, index) => ({
    ...seededRequest(biz, row, index),
    needed_by: SHARED_NEEDED_BY.get(row[0]) ?? null,
  }));
}
