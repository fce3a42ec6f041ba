/*
 * Pins down where inbox items and push notices lead, how route values are encoded, which cache
 * entries a refresh reaches and which modules an access record opens. The two route tables pair an
 * input with the expected path, where null means that the app has no screen for it. The refresh
 * test works on the shared query client and empties it afterwards.
 */
import type { InboxTarget } from '@/api/records/business';
import { queryClient } from '@/api/serverCache';
import { NO_ACCESS } from './bizAccessRules';
import { visibleModules } from './bizModules';
import { inboxHref, invalidateBiz, type PushTarget, pushHref, ROUTES } from './bizRoutes';

/**
 * Covers the gaps in the parameters as well. An empty status adds no query, while branch 0 does,
 * because only undefined, null and '' count as not given. A record screen without an id falls back
 * to its list.
 */
const targets: [InboxTarget | null, string | null][] = [
  [{ screen: 'material_requests', params: { status: 'pending' } }, '/talepler?durum=pending'],
  [{ screen: 'material_requests', params: { status: '' } }, '/talepler'],
  [{ screen: 'material_request', params: { id: 12 } }, '/talepler/12'],
  [{ screen: 'material_request' }, '/talepler'],
  [{ screen: 'table_calls' }, '/garson-cagrilari'],
  [{ screen: 'stock', params: { branch: 3, filter: 'alert' } }, '/stok?filtre=alert&sube=3'],
  [{ screen: 'stock', params: { branch: 0 } }, '/stok?sube=0'],
  [{ screen: 'stock', params: null }, '/stok'],
  [{ screen: 'chat_conversation', params: { id: 8 } }, '/sohbet/8'],
  [{ screen: 'chat_conversation', params: {} }, '/mesajlar'],
  [{ screen: 'web' }, null],
  [null, null],
];

test.each(targets)('inbox target %j', (target, href) => {
  expect(inboxHref(target)).toBe(href);
});

/**
 * Push values are texts and take two ways into a route. `z`, `target` and `conv` must consist of
 * digits, or the list opens instead: '7/../8' leads to the stock list. The notification's `id`
 * goes into the query in encoded form, so 'a&b=c' stays one value, 'a%26b%3Dc'.
 */
const pushes: [PushTarget, string | null][] = [
  [{ type: 'table_call' }, '/garson-cagrilari'],
  [{ type: 'z_report', z: '31' }, '/z/31'],
  [{ type: 'z_report' }, '/z-raporlari'],
  [{ type: 'notification', screen: 'material_request', target: '5', id: '9' }, '/talepler/5?bildirim=9'],
  [{ type: 'notification', screen: 'material_request' }, '/talepler'],
  [{ type: 'notification', screen: 'stock', id: '42' }, '/stok?filtre=alert&bildirim=42'],
  [{ type: 'notification', screen: 'stock', id: '42', target: '7' }, '/stok/7?bildirim=42'],
  [{ type: 'notification', screen: 'stock' }, '/stok?filtre=alert'],
  [{ type: 'notification', screen: 'campaign', id: '9' }, '/gelen-kutusu?bildirim=9'],
  [{ type: 'notification' }, '/gelen-kutusu'],
  [{ type: 'message', conv: '77' }, '/sohbet/77'],
  [{ type: 'message' }, '/mesajlar'],
  [{ type: 'request' }, '/istekler'],
  [{ type: 'badge_earned' }, null],
  // A notice cannot lead anywhere but to a record.
  [{ type: 'z_report', z: '../ayarlar' }, '/z-raporlari'],
  [{ type: 'message', conv: '7?x=1' }, '/mesajlar'],
  [{ type: 'notification', screen: 'stock', target: '7/../8', id: 'a&b=c' }, '/stok?filtre=alert&bildirim=a%26b%3Dc'],
];

test.each(pushes)('push %j', (payload, href) => {
  expect(pushHref(payload)).toBe(href);
});

test('names and codes are encoded in routes', () => {
  expect(ROUTES.shiftNote(2, 'Bahçe & Bar')).toBe('/vardiya-notu?branch=2&sube=Bah%C3%A7e%20%26%20Bar');
  // The slash in 'A/1' has to become %2F, or the code would split into two path segments. A null
  // branch keeps an empty `sube=` here, unlike the routes that leave out missing values.
  expect([null, 3].map((branch) => ROUTES.waiterTable('A/1', branch))).toEqual([
    '/garson/A%2F1?sube=',
    '/garson/A%2F1?sube=3',
  ]);
});

test('a refresh reaches every key that begins with the word, and no other', () => {
  // 'z-report' is here because it is the beginning of 'z-reports': the first word must match as a
  // whole, so refreshing the list leaves the single report alone.
  const keys = [
    ['biz', 'value-report', null],
    ['biz', 'shift-notes', 4],
    ['inbox', null, null],
    ['z-report', 3],
  ];
  for (const key of keys) queryClient.setQueryData(key, {});
  invalidateBiz('biz', 'z-reports');
  expect(keys.map((key) => queryClient.getQueryState(key)?.isInvalidated)).toEqual([true, true, false, false]);
  queryClient.clear();
});

test('the modules follow the access record', () => {
  // Starts from a record without any access, so each case names just the flags it turns on.
  const shown = (flags: object) => visibleModules({ ...NO_ACCESS, ...flags }).map((module) => module.key);
  expect(shown({})).toEqual([]);
  expect(shown({ reports: true, staff: true })).toEqual(['reports', 'z', 'staff']);
});
