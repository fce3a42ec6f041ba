import { formatDayShort } from '@/api/businessDays';
import { formatMoney, formatQty, formatTime } from '@/api/formatters';
import type { CardKind, CardSearchItem, MessageCard } from '@/api/records/chat';
import { foldTurkish as fold } from '@/chat/engine/messages/turkishFold';
import { cardOf, cardsOf } from '../chat/demoCards';
import type { DemoContext } from '../demoState';
import { branchesFor, TILL_ROLES } from './callers';
import { liveCalls } from './customers/tableCalls';
import type { MockBiz } from './MockBiz';
import { branchRef } from './people';
import { zReports } from './reports/zReports';
import { requestsOf } from './requests/requestOperations';
import { shelfOf } from './stock/stockOperations';

type Card = MessageCard & { subtitle: string };
type Status = NonNullable<MessageCard['status']>;

const fields = (values: Record<string, string | null>) =>
  Object.entries(values).flatMap(([label, value]) => (value ? [{ label, value }] : []));

const REQUEST_TONES: Record<string, Status['tone']> = { pending: 'warn', received: 'ok', rejected: 'danger' };

const STOCK_STATES: Record<string, Status> = {
  ok: { key: 'ok', label: 'Yeterli', tone: 'ok' },
  low: { key: 'low', label: 'Kritik seviye', tone: 'warn' },
  out: { key: 'out', label: 'Tükendi', tone: 'danger' },
};

/** The same product lies on the shelf of each branch, and each shelf has a card of its own. */
const shelfCardId = (branch: number, product: number) => branch * 100_000 + product;

const requestCards = (biz: MockBiz, me: DemoContext): Card[] =>
  requestsOf(biz, null, me).map(({ id, branch, item_count, status, status_label, priority, needed_by }) => ({
    kind: 'material_request',
    ref_id: id,
    available: true,
    title: `Malzeme talebi #${id}`,
    subtitle: `${branch.name} · ${item_count} kalem`,
    status: { key: status, label: status_label, tone: REQUEST_TONES[status] ?? 'info' },
    fields: fields({
      Öncelik: priority === 'urgent' ? 'Acil' : 'Normal',
      Gerekli: needed_by && formatDayShort(needed_by),
    }),
    screen: 'material_request',
  }));

const stockCards = (biz: MockBiz, me: DemoContext): Card[] =>
  branchesFor(null, me).flatMap((branch) =>
    shelfOf(biz, branch).map(({ id, name, quantity, unit, min, status }) => ({
      kind: 'stock',
      ref_id: shelfCardId(branch, id),
      available: true,
      title: name,
      subtitle: `Stok · ${branchRef(branch)?.name}`,
      status: STOCK_STATES[status],
      fields: fields({ Mevcut: formatQty(quantity, unit), 'En az': formatQty(min, unit) }),
      screen: 'stock',
    })),
  );

const zCards = (biz: MockBiz, me: DemoContext): Card[] =>
  zReports(biz, { limit: 200 }, me).z_reports.map(({ id, z_no, branch, business_day, closed_at, net, receipts }) => ({
    kind: 'z_report',
    ref_id: id,
    available: true,
    title: `Z raporu #${z_no}`,
    subtitle: `${branch?.name} · ${formatDayShort(business_day)} ${formatTime(closed_at)}`,
    status: { key: 'closed', label: 'Gün kapandı', tone: 'info' },
    fields: fields({ Net: formatMoney(net), Fiş: String(receipts) }),
    screen: 'z_report',
  }));

const callCards = (biz: MockBiz, me: DemoContext): Card[] =>
  liveCalls(biz, me, null).map(({ id, label, branch, created_at }) => ({
    kind: 'table_call',
    ref_id: id,
    available: true,
    title: `Masa çağrısı · ${label}`,
    subtitle: `${branch.name} · ${formatTime(created_at)}`,
    status: { key: 'open', label: 'Bekliyor', tone: 'warn' },
    fields: [],
    screen: 'table_calls',
  }));

const TILL_KINDS = ['z_report', 'table_call'];

/** The records of one kind as cards, as far as the caller may see them. Receipts and guests are kept nowhere. */
function recordCards(biz: MockBiz, kind: string, me: DemoContext): Card[] {
  if (me.tenantMissing || (TILL_KINDS.includes(kind) && !TILL_ROLES.includes(me.role))) return [];
  switch (kind as CardKind) {
    case 'material_request':
      return requestCards(biz, me);
    case 'stock':
      return stockCards(biz, me);
    case 'z_report':
      return zCards(biz, me);
    case 'table_call':
      return callCards(biz, me);
    default:
      return [];
  }
}

/** Customers are found by their whole phone number only. */
const PHONE_DIGITS = 10;
const MOST_FOUND = 30;

/** What the picker finds: the day's examples, or else what the business's own lists hold. */
export function findCards(biz: MockBiz, kind: CardKind, text: string, me: DemoContext): CardSearchItem[] {
  const wanted = fold(text.trim());
  const isWholeNumber = text.replace(/[^0-9]/g, '').length >= PHONE_DIGITS;
  const fits = ({ title, subtitle, ref_id }: Omit<CardSearchItem, 'kind'>) =>
    kind === 'loyalty_customer' ? isWholeNumber : fold(`${title} ${subtitle} ${ref_id}`).includes(wanted);
  const examples = cardsOf(kind).filter(fits);
  const found = examples.length ? examples : recordCards(biz, kind, me).filter(fits).slice(0, MOST_FOUND);
  return found.map(({ ref_id, title, subtitle }) => ({ kind, ref_id, title, subtitle }));
}

/** The card as the caller sees it now. */
export const seenCard = (biz: MockBiz, kind: string, refId: number, me: DemoContext): MessageCard =>
  recordCards(biz, kind, me).find(({ ref_id }) => ref_id === refId) ?? cardOf(kind, refId);
