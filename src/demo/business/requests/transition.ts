import type { MaterialRequestItem, RequestAction, TransitionAnswer, TransitionInput } from '@/api/records';
import { invalid } from '../../answering';
import type { DemoContext } from '../../demoState';
import { actorOf, forbidden } from '../callers';
import type { MockBiz } from '../MockBiz';
import { quantity4, stockKey } from '../stock/stockSeeds';
import { addEvent } from './requestOperations';
import { type StoredRequest, stampOf } from './requestSeeds';
import { findRequest, finish } from './requestViews';

interface StepRule {
  to: StoredRequest['status'];
  done: string;
  refused: string;
  /** The quantity that the step sets on each line, and where it comes from when the caller gives none. */
  sets?: 'approved_qty' | 'shipped_qty' | 'received_qty';
  from?: 'approved_qty' | 'shipped_qty';
}

const STEPS: Record<RequestAction, StepRule> = {
  approve: {
    to: 'approved',
    done: 'Talep onaylandı.',
    refused: 'Bu talep artık onay beklemiyor.',
    sets: 'approved_qty',
  },
  reject: { to: 'rejected', done: 'Talep reddedildi.', refused: 'Bu talep reddedilemez.' },
  prepare: {
    to: 'preparing',
    done: 'Talep hazırlanıyor olarak işaretlendi.',
    refused: 'Bu talep hazırlanamaz.',
  },
  ship: {
    to: 'shipped',
    done: 'Talep sevk edildi.',
    refused: 'Bu talep sevk edilemez.',
    sets: 'shipped_qty',
    from: 'approved_qty',
  },
  receive: {
    to: 'received',
    done: 'Talep teslim alındı, stoğa eklendi.',
    refused: 'Bu talep teslim alınamaz.',
    sets: 'received_qty',
    from: 'shipped_qty',
  },
  cancel: { to: 'cancelled', done: 'Talep iptal edildi.', refused: 'Bu talep iptal edilemez.' },
};

/** Each line with the quantity of this step. Nothing is stored before every line has a sound one. */
function withQuantities(items: MaterialRequestItem[], { sets, from }: StepRule, given: TransitionInput['items'] = []) {
  if (!sets) return items;
  return items.map((item) => {
    const qty = given.find((line) => line.id === item.id)?.qty ?? (from && item[from]) ?? item.quantity;
    if (!(Number.isFinite(qty) && qty >= 0)) throw invalid('Miktar 0 ya da daha büyük olmalı.', 'items');
    return { ...item, [sets]: qty };
  });
}

function putOnShelf(biz: MockBiz, { branch, items }: StoredRequest): void {
  for (const { product_id, received_qty } of items) {
    const row = biz.stockRows.get(stockKey(branch.id, product_id));
    if (row) row.qty = quantity4(row.qty + (received_qty ?? 0));
  }
}

export function transition(
  biz: MockBiz,
  id: number,
  { action, note: typed, items }: TransitionInput,
  context: DemoContext,
): TransitionAnswer {
  const request = findRequest(biz, id, context);
  const step = Object.hasOwn(STEPS, action) ? STEPS[action] : undefined;
  if (!step) throw invalid('Bilinmeyen işlem.');
  if (!finish(biz, request, context).can[action]) {
    if (action === 'approve' && request.status === 'pending') throw forbidden();
    throw invalid(step.refused, undefined, 'invalid_request');
  }
  const note = (typed ?? '').trim();
  if (action === 'reject' && !note) throw invalid('Ret nedeni yazın.', undefined, 'invalid_request');

  request.items = withQuantities(request.items, step, items);
  request.status = step.to;
  if (action === 'reject') request.status_note = note;
  if (action === 'receive') {
    request.has_discrepancy = request.items.some((line) => line.received_qty !== (line.shipped_qty ?? 0));
    putOnShelf(biz, request);
  }
  const event = addEvent(biz, request, context, step.to, note || null);
  Object.assign(request.stamps, stampOf(step.to, actorOf(context), event.at));

  const differs = action === 'receive' && request.has_discrepancy;
  const short = action === 'ship' && request.items.some((line) => line.name.startsWith('Somon'));
  return {
    ok: true,
    message: differs ? 'Teslim alındı; farklar işaretlendi.' : step.done,
    warning: short ? 'Merkez Depo’da somon stoğu yetmedi; eksik sevk edildi.' : null,
    request: finish(biz, request, context),
  };
}
