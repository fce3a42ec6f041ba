import type { InboxTarget } from '@/api/records/business';
import { queryClient } from '@/api/serverCache';

export const ROUTES = {
  hub: '/islemler',
  inbox: '/gelen-kutusu',
  reports: '/raporlar',
  zList: '/z-raporlari',
  z: (id: number | string) => `/z/${id}`,
  stock: '/stok',
  stockItem: (id: number | string) => `/stok/${id}`,
  requests: '/talepler',
  request: (id: number | string) => `/talepler/${id}`,
  newRequest: '/yeni-talep',
  tableCalls: '/garson-cagrilari',
  staff: '/vardiya',
  campaigns: '/kampanyalar',
  kio: '/kio',
  menu: '/menu',
  waiter: '/garson',
  kitchen: '/mutfak',
  shiftNotes: '/vardiya-notlari',
  shiftNote: (branchId: number, branchName: string) =>
    `/vardiya-notu?branch=${branchId}&sube=${encodeURIComponent(branchName)}`,
  valueReport: '/kazanc',
  menuImport: '/menu-kur',
  // Without a branch the server chooses one.
  waiterTable: (code: string, branch: number | null) => `/garson/${encodeURIComponent(code)}?sube=${branch ?? ''}`,
  splitBill: (code: string, branch: number | null) => `/hesap-bol/${encodeURIComponent(code)}?sube=${branch ?? ''}`,
  customer: '/musteri',
  notificationSettings: '/bildirim-ayarlari',
} as const;

type QueryValue = string | number | null | undefined;

/** 0 is a valid value. */
const isGiven = (value: QueryValue): value is string | number => value !== undefined && value !== null && value !== '';

/** Appends the pairs whose value is given. */
function withQuery(route: string, ...pairs: [name: string, value: QueryValue][]): string {
  const query = pairs
    .filter(([, value]) => isGiven(value))
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');
  return query ? `${route}?${query}` : route;
}

const conversation = (id: number | string) => `/sohbet/${id}`;

/** Where an inbox item leads in the app, or null when only the server's web panel shows it. */
export function inboxHref(target: InboxTarget | null | undefined): string | null {
  const params = target?.params ?? {};
  switch (target?.screen) {
    case 'material_requests':
      return withQuery(ROUTES.requests, ['durum', params.status]);
    case 'material_request':
      return isGiven(params.id) ? ROUTES.request(params.id) : ROUTES.requests;
    case 'table_calls':
      return ROUTES.tableCalls;
    case 'stock':
      return withQuery(ROUTES.stock, ['filtre', params.filter], ['sube', params.branch]);
    case 'chat_conversation':
      return isGiven(params.id) ? conversation(params.id) : '/mesajlar';
    default:
      return null;
  }
}

/** The part of a push notice that says where it leads; push data are texts. */
export interface PushTarget {
  type?: string;
  z?: string;
  id?: string;
  screen?: string;
  target?: string;
  conv?: string;
}

/** Push data are untrusted: only a plain number may become part of a route. */
const recordId = (text: string | undefined) => (text && /^\d+$/.test(text) ? text : null);

/** The in-app route of a push notice, or null for a type that has none. */
export function pushHref(payload: PushTarget): string | null {
  switch (payload.type) {
    case 'table_call':
      return ROUTES.tableCalls;
    case 'z_report': {
      const z = recordId(payload.z);
      return z ? ROUTES.z(z) : ROUTES.zList;
    }
    case 'notification':
      return notificationHref(payload);
    case 'message': {
      const id = recordId(payload.conv);
      return id ? conversation(id) : '/mesajlar';
    }
    case 'request':
      return '/istekler';
    default:
      return null;
  }
}

/** Adds the notification's id, so that the screen marks it as read. */
function notificationHref({ screen, target, id }: PushTarget): string {
  const record = recordId(target);
  const read: [string, QueryValue] = ['bildirim', id];
  if (screen === 'material_request') return withQuery(record ? ROUTES.request(record) : ROUTES.requests, read);
  if (screen === 'stock') {
    return record ? withQuery(ROUTES.stockItem(record), read) : withQuery(ROUTES.stock, ['filtre', 'alert'], read);
  }
  return withQuery(ROUTES.inbox, read);
}

/** Marks cached data stale by the first word of their keys; what is on screen loads again at once. */
export function invalidateBiz(...names: string[]): void {
  void queryClient.invalidateQueries({ predicate: (query) => names.includes(String(query.queryKey[0])) });
}
