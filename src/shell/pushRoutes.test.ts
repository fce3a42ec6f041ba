/*
 * Runs a table of payloads through notificationTapHref, once for a business account and once for a
 * personal one, and compares the routes that come back. The rows follow the branches of the route
 * switch: fixed routes, ids that must be plain numbers, links used in their place, and the
 * fallback for types the switch does not name. A null means that the tap opens no screen.
 */
import { notificationTapHref, type PushPayload } from './pushRoutes';

/**
 * A row without a third entry expects the same route for both accounts; z_report has one because a
 * personal account is led from /z/31 to /mesajlar. Ids have at most twelve digits, so the thirteen
 * of 1234567890123 are refused and the invitation ends at /mesajlar.
 */
const cases: [payload: PushPayload, business: string | null, personal?: string | null][] = [
  [{ type: 'call_end', conv: '7' }, '/sohbet/7'],
  [{ type: 'call_end' }, '/mesajlar'],
  [{ type: 'message_deleted', conv: '7' }, null],
  [{ type: 'table_call_ack' }, null],
  [{ type: 'test', link: 'mirelo://destek' }, null],
  [{ type: 'report_update' }, '/bildirimlerim'],
  [{ type: 'badge_earned' }, '/rozetlerim'],

  [{ type: 'community', link: 'https://mirelo.example/@Ayse.K' }, '/topluluk/u/ayse.k'],
  [{ type: 'community', link: 'nowhere', url: 'mirelo://topluluk/p/9', post_id: '3' }, '/topluluk/p/9'],
  [{ type: 'community', post_id: '3' }, '/topluluk/p/3'],
  [{ type: 'community', post_id: '../ayarlar' }, '/topluluk/bildirimler'],
  [{ type: 'community' }, '/topluluk/bildirimler'],

  [{ type: 'watch_invite', conversation_id: '42' }, '/izle/42'],
  [{ type: 'watch_invite', conversation_id: '4a', url: 'mirelo://izle/42?x=1' }, '/izle/42'],
  [{ type: 'watch_invite', url: 'MIRELO:///IZLE/42' }, '/izle/42'],
  [{ type: 'watch_invite', url: 'mirelo://izle/42x' }, '/mesajlar'],
  [{ type: 'watch_invite', conversation_id: '1234567890123' }, '/mesajlar'],
  [{ type: 'space_event', event_id: '8' }, '/alan/bulusma/8'],
  [{ type: 'space_event', event_id: '8.5' }, null],

  [{ type: 'space_bot', link: 'mirelo://alan/5' }, '/alan/5'],
  [{ type: 'space_bot', link: 'https://mirelo.example/alan/5' }, null],
  [{ type: 'news', link: 'mirelo:////elsewhere.example/x' }, '/', '/mesajlar'],
  [{ type: 'news', link: 'mirelo://sunucu?adres=evil.example' }, '/', '/mesajlar'],
  [{ type: 'news', link: 'mirelo://arama/5?cevapla=1' }, '/arama/5'],
  [{ type: 'news', link: 'mirelo://stok/4' }, '/stok/4', '/mesajlar'],
  [{ type: 'message', conv: '12' }, '/sohbet/12'],
  [{ type: 'request' }, '/istekler'],
  [{ type: 'z_report', z: '31' }, '/z/31', '/mesajlar'],
  [{ type: 'table_call' }, '/garson-cagrilari', '/mesajlar'],
  [{ type: 'notification', screen: 'stock', id: '6' }, '/stok?filtre=alert&bildirim=6', '/mesajlar'],
];

// The default replaces undefined alone, so a null in the third place would stay null.
test.each(cases)('%j leads to %s', (payload, business, personal = business) => {
  expect(notificationTapHref(payload, false)).toBe(business);
  expect(notificationTapHref(payload, true)).toBe(personal);
});
