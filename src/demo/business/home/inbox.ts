/*
 * Builds the inbox shown to one caller: a short list of summary items in which one item stands for
 * a whole group of waiting things. The group builders take requests, calls or shelves and return
 * an empty array or an array with one item, so that businessItems can spread them into one list.
 * Roles and the stored topic settings decide which builders run. At the end inbox adds the support
 * answer, sums the counts and puts high priority first.
 */
import type { BranchRef, Inbox, InboxItem, InboxTarget } from '@/api/records/business';
import type { DemoContext } from '../../demoState';
import { FIRST_BRANCH } from '../../personas';
import { branchesFor, checkBranch, isManager, TILL_ROLES } from '../callers';
import { liveCalls } from '../customers/tableCalls';
import type { MockBiz } from '../MockBiz';
import { branchRef } from '../people';
import { requestsOf } from '../requests/requestOperations';
import type { SeenRequest } from '../requests/requestViews';
import { isAlert, shelfOf } from '../stock/stockOperations';
import { inInbox } from './notificationTopics';

/**
 * Caps the ids only. The item's count still gives the full number, so eight pending requests yield
 * count 8 and five ids.
 */
const MOST_IDS = 5;

const idsOf = (records: readonly { id: number }[]) => records.slice(0, MOST_IDS).map(({ id }) => id);
const at = (record: string, branch: BranchRef) => `${record} · ${branch.name}`;
/**
 * Further texts are dropped without a sign: with three calls waiting, the subtitle names two and
 * the count tells of the third.
 */
const firstTwo = (texts: string[]) => texts.slice(0, 2).join(', ');

const anyUrgent = (requests: SeenRequest[]) => requests.some((request) => request.priority === 'urgent');

/** One request opens itself, several open their list. */
const requestTarget = (requests: SeenRequest[], status: string): InboxTarget =>
  requests.length === 1
    ? { screen: 'material_request', params: { id: requests[0]!.id } }
    : { screen: 'material_requests', params: { status } };

/**
 * The subtitle and the time may come from different requests: the subtitle prefers an urgent one,
 * while latest_at is read from the first pending one, so the order of the incoming list matters.
 * With three pending and the second urgent, the subtitle names the second, then adds " (acil)" and
 * " ve 2 talep daha", and the item becomes high.
 */
function approvals(requests: SeenRequest[]): InboxItem[] {
  const pending = requests.filter((request) => request.status === 'pending');
  const [first] = pending;
  if (!first) return [];
  const shown = pending.find((request) => request.priority === 'urgent') ?? first;
  // This text doubles as the flag for the priority: the empty string is falsy and leaves the item
  // at 'normal'.
  const urgent = shown.priority === 'urgent' ? ' (acil)' : '';
  const others = pending.length > 1 ? ` ve ${pending.length - 1} talep daha` : '';
  return [
    {
      key: 'material_requests.approve',
      kind: 'material_request_approval',
      category: 'material_requests',
      priority: urgent ? 'high' : 'normal',
      title: 'Onay bekleyen malzeme talepleri',
      subtitle: at(shown.number, shown.branch) + urgent + others,
      count: pending.length,
      ids: idsOf(pending),
      latest_at: first.created_at,
      target: requestTarget(pending, 'pending'),
      web_url: '/material-requests?status=pending',
    },
  ];
}

function deliveries(requests: SeenRequest[]): InboxItem[] {
  // The request's own can.receive flag decides here, which is why businessItems asks for no role
  // before calling this, unlike approvals.
  const arriving = requests.filter((request) => request.can.receive);
  const [first] = arriving;
  if (!first) return [];
  return [
    {
      key: 'material_requests.receive',
      kind: 'material_request_receive',
      category: 'material_requests',
      priority: anyUrgent(arriving) ? 'high' : 'normal',
      title: 'Teslim alınacak talepler',
      subtitle: firstTwo(arriving.map((request) => at(request.number, request.branch))),
      count: arriving.length,
      ids: idsOf(arriving),
      latest_at: first.updated_at,
      target: requestTarget(arriving, 'shipped'),
      web_url: '/material-requests?status=shipped',
    },
  ];
}

function callsWaiting(biz: MockBiz, branch: number | null, context: DemoContext): InboxItem[] {
  const calls = liveCalls(biz, context, branch);
  // The last call is taken as the newest, so the list must come oldest first. The subtitle and the
  // ids are cut from the front and therefore name the calls that have waited longest.
  const newest = calls.at(-1);
  if (!newest) return [];
  return [
    {
      key: 'table_calls',
      kind: 'table_call',
      category: 'table_calls',
      priority: 'high',
      title: calls.length > 1 ? `${calls.length} bekleyen garson çağrısı` : 'Bekleyen garson çağrısı',
      subtitle: firstTwo(calls.map((call) => at(call.label, call.branch))),
      count: calls.length,
      ids: idsOf(calls),
      latest_at: newest.created_at,
      target: { screen: 'table_calls', params: {} },
      web_url: '/pos',
    },
  ];
}

function stockAlerts(biz: MockBiz, branch: number | null, context: DemoContext): InboxItem[] {
  // Pairs every alert with its branch, since the subtitle needs the branch name. The assertion
  // holds as long as branchesFor yields ids that DEMO_BRANCHES knows.
  const alerts = branchesFor(branch, context).flatMap((id) =>
    shelfOf(biz, id)
      .filter(isAlert)
      .map((item) => ({ item, branch: branchRef(id)! })),
  );
  const [first] = alerts;
  if (!first) return [];
  // One sold-out item is enough to raise the priority. Three alerts with one of them out read "…
  // ve 2 ürün daha · 1 tükendi"; with none out, the last part is left off and the item stays
  // normal.
  const out = alerts.filter(({ item }) => item.status === 'out').length;
  const others = alerts.length > 1 ? ` ve ${alerts.length - 1} ürün daha` : '';
  return [
    {
      key: 'stock_alert',
      kind: 'stock_alert',
      category: 'stock',
      priority: out ? 'high' : 'normal',
      title: 'Kritik stok',
      subtitle: at(first.item.name, first.branch) + others + (out ? ` · ${out} tükendi` : ''),
      count: alerts.length,
      ids: [],
      latest_at: biz.timestamp(12),
      target: { screen: 'stock', params: { filter: 'alert', ...(branch !== null && { branch }) } },
      web_url: '/stocks?filter=alert',
    },
  ];
}

/**
 * Fixed content apart from the time. It has no empty case, so the conditions in businessItems
 * alone decide whether it shows.
 */
const suspicion = (biz: MockBiz): InboxItem => ({
  key: 'suspicious',
  kind: 'suspicious',
  category: 'suspicious',
  priority: 'normal',
  title: 'Şüpheli işlem bulgusu',
  subtitle: `${FIRST_BRANCH.name} · art arda 3 iptal (kasa)`,
  count: 1,
  ids: [17],
  latest_at: biz.timestamp(95),
  target: { screen: 'web', params: {} },
  web_url: '/reports/suspicious',
});

const supportAnswer = (biz: MockBiz, unread: number): InboxItem => ({
  key: 'support_unread',
  kind: 'support_unread',
  category: 'messages',
  priority: 'normal',
  title: 'Mirelo Destek’ten yanıt',
  subtitle: 'Okunmamış destek mesajı',
  count: unread,
  ids: [1],
  latest_at: biz.timestamp(30),
  target: { screen: 'chat_conversation', params: { id: 1 } },
  web_url: '/mesajlar?c=1',
});

/** What waits in the business that the caller has open. */
function businessItems(biz: MockBiz, branch: number | null, context: DemoContext): InboxItem[] {
  // Comes first so that a branch outside the caller's reach is refused even when the topics are
  // switched off and nothing below would read it.
  checkBranch(branch, context);
  const on = (topic: string) => inInbox(biz, topic);
  // Switching the topic off empties the list, which removes both the approvals and the deliveries
  // with one test.
  const requests = on('material_requests') ? requestsOf(biz, branch, context) : [];
  return [
    ...(isManager(context) ? approvals(requests) : []),
    ...deliveries(requests),
    ...(TILL_ROLES.includes(context.role) && on('table_calls') ? callsWaiting(biz, branch, context) : []),
    ...(on('stock') ? stockAlerts(biz, branch, context) : []),
    ...(isManager(context) && on('suspicious') ? [suspicion(biz)] : []),
  ];
}

export function inbox(biz: MockBiz, branch: number | null, context: DemoContext, unreadSupport: number): Inbox {
  // Without a tenant there is no business to read, so the branch check is skipped too and the
  // support answer can still appear.
  const items = context.tenantMissing ? [] : businessItems(biz, branch, context);
  if (unreadSupport > 0 && inInbox(biz, 'messages')) items.push(supportAnswer(biz, unreadSupport));
  // Filtering once per priority keeps the builders' order within each group. A further priority
  // value would need its own spread below, or its items would count in the total without being
  // listed.
  const withPriority = (priority: InboxItem['priority']) => items.filter((item) => item.priority === priority);
  // The total adds up counts, not items: two items with counts 3 and 2 give 5.
  return {
    generated_at: biz.timestamp(),
    total: items.reduce((sum, item) => sum + item.count, 0),
    items: [...withPriority('high'), ...withPriority('normal')],
  };
}
