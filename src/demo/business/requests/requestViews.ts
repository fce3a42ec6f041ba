import { businessDay } from '@/api/businessDays';
import type { MaterialRequest, MaterialRequestStatus, MaterialRequestSummary, RequestAction } from '@/api/records';
import { notFound } from '../../answering';
import type { DemoContext } from '../../demoState';
import { isManager, needTenant } from '../callers';
import type { MockBiz } from '../MockBiz';
import type { StoredRequest } from './requestSeeds';

const LOOKS: Record<MaterialRequestStatus, [label: string, tone: string]> = {
  pending: ['Bekliyor', 'amber'],
  approved: ['Onaylandı', 'sky'],
  preparing: ['Hazırlanıyor', 'violet'],
  shipped: ['Sevk edildi', 'indigo'],
  received: ['Teslim alındı', 'emerald'],
  rejected: ['Reddedildi', 'rose'],
  cancelled: ['İptal edildi', 'zinc'],
};

const OPEN: readonly MaterialRequestStatus[] = ['pending', 'approved', 'preparing', 'shipped'];

export const isOpen = ({ status }: { status: MaterialRequestStatus }): boolean => OPEN.includes(status);

type Rights = Record<RequestAction | 'edit' | 'comment' | 'duplicate', boolean>;

function rightsOn({ status, branch }: StoredRequest, context: DemoContext): Rights {
  const manager = isManager(context);
  const viewer = context.role === 'viewer';
  /** Whoever runs the business, or works in the branch that asks. */
  const concerned = !viewer && (manager || context.branchId === branch.id);
  const is = (...statuses: MaterialRequestStatus[]) => statuses.includes(status);
  return {
    edit: concerned && is('pending'),
    cancel: concerned && is('pending'),
    approve: manager && is('pending'),
    reject: manager && is('pending', 'approved', 'preparing'),
    prepare: manager && is('approved'),
    ship: manager && is('approved', 'preparing'),
    receive: concerned && is('shipped'),
    comment: true,
    duplicate: !viewer,
  };
}

function previewOf({ items }: StoredRequest): string {
  const named = items
    .slice(0, 2)
    .map((item) => item.name)
    .join(', ');
  return items.length > 2 ? `${named} +${items.length - 2}` : named;
}

export type SeenRequest = MaterialRequest &
  Pick<MaterialRequestSummary, 'item_count' | 'preview'> & { status: MaterialRequestStatus; can: Rights };

/** The request as the caller gets it. */
export function finish(biz: MockBiz, request: StoredRequest, context: DemoContext): SeenRequest {
  const [status_label, tone] = LOOKS[request.status];
  const { needed_by } = request;
  return {
    ...request,
    status_label,
    tone,
    item_count: request.items.length,
    preview: previewOf(request),
    overdue: isOpen(request) && needed_by !== null && needed_by < businessDay(biz.now()),
    can: rightsOn(request, context),
  };
}

/** Managers see the requests of every branch, the others those of their own. */
const isVisible = ({ branch }: StoredRequest, context: DemoContext): boolean =>
  isManager(context) || branch.id === context.branchId;

export const visibleRequests = (biz: MockBiz, context: DemoContext): StoredRequest[] =>
  biz.requests.filter((request) => isVisible(request, context));

export function findRequest(biz: MockBiz, id: number, context: DemoContext): StoredRequest {
  needTenant(context);
  const request = [...biz.requests, ...biz.sharedRequests].find((known) => known.id === id);
  if (!request || !isVisible(request, context)) throw notFound('Talep bulunamadı.');
  return request;
}
