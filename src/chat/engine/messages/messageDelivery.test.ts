import type { Message } from '@/api/records/chat';
import { deliveryOf, legacyType, previewText } from './messageDelivery';

const previews: [message: Parameters<typeof previewText>[0], text: string][] = [
  [{ type: 'text', body: 'gizli', deleted: true }, 'Silinmiş mesaj'],
  [{ type: 'image', body: 'gizli', view_once: { opened: false, can_open: true } }, '📷 Tek seferlik fotoğraf'],
  [{ type: 'sticker', body: 'merhaba' }, 'Pemmo-san çıkartması'],
  [{ type: 'image', body: null }, '📷 Fotoğraf'],
  [{ type: 'image', body: '*yeni* vitrin' }, '📷 yeni vitrin'],
  [{ type: 'file', body: '', attachment: { name: 'liste.pdf' } }, '📄 liste.pdf'],
  [{ type: 'file', body: null, attachment: { name: null } }, '📄 Belge'],
  [{ type: 'poll', body: null, poll: { question: 'Kaçta?' } }, '📊 Kaçta?'],
  [{ type: 'card', body: '_bak_', card: { title: 'Z raporu' } }, '🗂 Z raporu · bak'],
  [{ type: 'card', body: null }, '🗂 Kart'],
  [{ type: 'text', body: '||sır||' }, '▒▒▒'],
];

test.each(previews)('%j is previewed', (message, text) => {
  expect(previewText(message)).toBe(text);
});

test('polls and cards pass for texts where only the old types are known', () => {
  expect((['poll', 'card', 'voice', 'system'] as const).map(legacyType)).toEqual(['text', 'text', 'voice', 'system']);
});

const deliveries: [Pick<Message, 'id' | 'pending' | 'delivery'>, number | null, number | null, string][] = [
  [{ id: 120 }, 119, 125, 'delivered'],
  [{ id: 120, delivery: 'read' }, 119, 125, 'read'],
  [{ id: 120, delivery: 'sent' }, 120, null, 'read'],
  [{ id: 120 }, null, null, 'sent'],
  [{ id: -3 }, 900, 900, 'sending'],
  [{ id: 120, pending: 'failed' }, 900, 900, 'failed'],
];

test.each(deliveries)('%j read up to %j and received up to %j', (message, peerRead, peerDelivered, state) => {
  expect(deliveryOf(message, { peerRead, peerDelivered })).toBe(state);
});
