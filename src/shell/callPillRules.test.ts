import { type CallView, idleCall } from '@/calls/core/callStore';
import { type GroupCallPeer, type GroupCallView, idleGroupCall } from '@/calls/core/groupCallStore';
import { callPill } from './callPillRules';

const now = 3_800_000;
const call: CallView = {
  ...idleCall,
  phase: 'active',
  id: 7,
  peer: { id: 1, name: 'Ayşe' },
  connectedAt: now - 65_000,
};
const group: GroupCallView = {
  ...idleGroupCall,
  phase: 'active',
  conversationId: -5,
  startedAt: now - 3_725_000,
  peers: [{}, {}] as GroupCallPeer[],
};

test.each<[string, string, Partial<CallView>, Partial<GroupCallView>, string | null, string | null]>([
  ['a call elsewhere', '/', {}, idleGroupCall, 'Ayşe · 1:05', '/arama/7'],
  [
    'a call that connects',
    '/',
    { phase: 'connecting', connectedAt: null },
    idleGroupCall,
    'Ayşe · bağlanıyor',
    '/arama/7',
  ],
  [
    'a shared screen',
    '/',
    { share: { phase: 'live', mode: 'film', error: null } },
    idleGroupCall,
    'Ekranınız paylaşılıyor · 1:05',
    '/arama/7',
  ],
  ['its own screen', '/arama/7', {}, idleGroupCall, null, null],
  [
    'a call that rings there',
    '/',
    { phase: 'ringing', connectedAt: null },
    idleGroupCall,
    'Ayşe · çalıyor',
    '/arama/7',
  ],
  ['a call that rings here', '/', { phase: 'incoming', connectedAt: null }, idleGroupCall, 'Ayşe · arıyor', '/arama/7'],
  ['a call that is being placed', '/', { phase: 'calling', id: null }, idleGroupCall, null, null],
  ['a call that is over', '/', { phase: 'ended' }, idleGroupCall, null, null],
  ['a voice room', '/', idleCall, group, 'Grup araması · 3 kişi · 1:02:05', '/grup-arama/-5'],
  ['the group screen', '/grup-arama/-5', idleCall, group, null, null],
  ['both: the one-to-one call wins', '/arama/7', {}, group, 'Ayşe · 1:05', '/arama/7'],
])('the pill for %s', (_, path, oneToOne, groupCall, text, href) => {
  const pill = callPill(path, { ...call, ...oneToOne }, { ...idleGroupCall, ...groupCall }, now);
  expect([pill && `${pill.name} · ${pill.facts}`, pill?.href ?? null]).toEqual([text, href]);
});
