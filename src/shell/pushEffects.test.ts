import { callIn, deletedIds, type PushEffect, pushEffects } from './pushEffects';
import type { PushPayload } from './pushRoutes';

const resync: PushEffect = { do: 'resync' };
const refresh = (...names: string[]): PushEffect => ({ do: 'refreshBusiness', names });
const tell = (title: string, duration: number, label: string, route: string | null, more = {}): PushEffect => ({
  do: 'toast',
  toast: { title, duration, label, route, ...more },
});

// What always happens, and what happens only while the app is in front.
const cases: [payload: PushPayload, always: PushEffect[], inFront?: PushEffect[]][] = [
  [{ type: 'message', conv: '4' }, [resync]],
  [{ type: 'request' }, [resync]],
  [{ type: 'test', title: 'Deneme' }, [resync]],
  [{}, [resync]],
  [
    { type: 'message_deleted', conv: '4', ids: '5,7' },
    [{ do: 'forgetMessages', conversation: 4, ids: [5, 7] }, { do: 'clearNotices', conversation: 4 }, resync],
  ],
  [{ type: 'message_deleted', conv: '4', ids: 'x' }, [{ do: 'clearNotices', conversation: 4 }, resync]],
  [{ type: 'message_deleted', ids: '5' }, [resync]],
  [
    { type: 'call', call: '9', conv: '4', kind: 'video', body: 'Ayşe arıyor' },
    [{ do: 'openCall', call: { id: 9, conversationId: 4, kind: 'video', name: 'Ayşe', navigate: true } }],
  ],
  [{ type: 'call', call: 'x' }, []],
  [{ type: 'call_end', call: '9' }, [{ do: 'endCall', id: 9 }, resync]],
  [{ type: 'call_end', call: '0' }, [resync]],
  [
    { type: 'table_call', title: 'Masa 4', body: 'Hesap' },
    [refresh('table-calls', 'inbox', 'summary')],
    [{ do: 'vibrate' }, tell('Masa 4', 5000, 'Görüntüle', '/garson-cagrilari', { body: 'Hesap' })],
  ],
  [{ type: 'table_call_ack', title: 'x' }, [refresh('table-calls', 'inbox', 'summary')]],
  [
    { type: 'notification', category: 'stock', screen: 'stock', target: '3' },
    [refresh('notifications', 'notifications-unread', 'inbox', 'summary', 'stock', 'stock-item')],
    [tell('Mirelo', 5000, 'Aç', '/stok/3')],
  ],
  [
    { type: 'notification', category: 'material_requests', id: '8' },
    [refresh('notifications', 'notifications-unread', 'inbox', 'summary', 'material-requests', 'material-request')],
    [tell('Mirelo', 5000, 'Aç', '/gelen-kutusu?bildirim=8')],
  ],
  [
    { type: 'z_report', z: '31' },
    [refresh('z-reports', 'summary', 'reports-today')],
    [tell('Mirelo', 5000, 'Raporu aç', '/z/31')],
  ],
  [{ type: 'report_update', status: 'open' }, [refresh('my-reports')]],
  [
    { type: 'report_update', status: 'resolved' },
    [
      refresh('my-reports'),
      { do: 'countReport' },
      tell('Bildiriminiz sonuçlandı', 5000, 'Gör', '/bildirimlerim', {
        body: 'Sonucu Bildirimlerim bölümünde görebilirsiniz.',
      }),
    ],
  ],
  [{ type: 'community' }, [{ do: 'refreshCommunity' }], [tell('Topluluk', 4000, 'Aç', '/topluluk/bildirimler')]],
  [{ type: 'badge_earned', badge: 'veteran' }, [], [{ do: 'celebrate', subtitle: 'Yeni rozet', badge: 'veteran' }]],
  [{ type: 'space_bot', link: 'https://mirelo.example' }, [], [tell('Topluluk', 6000, 'Aç', null)]],
  [{ type: 'space_event', event_id: '8' }, [], [tell('Buluşma', 6000, 'Aç', '/alan/bulusma/8')]],
];

test.each(cases)('%j', (payload, always, inFront = []) => {
  expect(pushEffects(payload, false)).toEqual(always);
  expect(pushEffects({ ...payload, foreground: '1' }, false)).toEqual(always);
  expect(pushEffects({ ...payload, foreground: 'true' }, false)).toEqual([...always, ...inFront]);
});

test('an invitation to watch is told before the chats are asked, and returns to an open watch screen', () => {
  const invite = { type: 'watch_invite', conversation_id: '42' };
  expect(pushEffects(invite, false)).toEqual([resync]);
  const told = tell('Birlikte izlemeye davet', 6000, 'Katıl', '/izle/42', { reuse: true });
  expect(pushEffects({ ...invite, foreground: 'true' }, false)).toEqual([told, resync]);
});

test('only whole message ids above 0 are deleted, a hundred at most', () => {
  expect(deletedIds({ ids: '5, 7,a,-2,0,3.5,' })).toEqual([5, 7]);
  expect(deletedIds({ ids: '', id: '6' })).toEqual([6]);
  expect(deletedIds({})).toEqual([]);
  expect(deletedIds({ ids: Array.from({ length: 150 }, (_, i) => i + 1).join(',') })).toHaveLength(100);
});

test('a call without a conversation or a name still rings', () => {
  expect(callIn({ call: '9', conv: 'x' }, undefined)).toEqual({ id: 9, kind: 'audio', name: '', navigate: true });
});
