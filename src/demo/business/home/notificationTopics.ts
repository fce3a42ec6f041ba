/*
 * Holds the notification topics, tells a caller which of them apply, and takes changes to them.
 * The state lives in biz.settings: updates write into those objects in place, and inInbox reads
 * the same objects when the inbox is built.
 */
import type { NotificationSettings, NotificationSettingsChanges, NotificationTopic } from '@/api/records/business';
import { invalid } from '../../answering';
import type { DemoContext } from '../../demoState';
import { isManager } from '../callers';
import type { MockBiz } from '../MockBiz';

/**
 * Availability depends on who asks, so it is worked out on reading and not stored.
 */
export type StoredTopic = Omit<NotificationTopic, 'available'>;

/**
 * The starting inbox value also becomes inbox_supported, so a topic seeded with inbox: false can't
 * be switched on later. Push has no such lock.
 */
const topic = (
  key: string,
  label: string,
  description: string,
  { push = true, inbox = true }: Partial<Record<'push' | 'inbox', boolean>> = {},
): StoredTopic => ({ key, label, description, push, inbox, inbox_supported: inbox });

/**
 * Makes new objects at each call, which matters because updates change the topics in place.
 */
export const seedSettings = (): StoredTopic[] => [
  topic('messages', 'Mesajlar', 'Yeni mesajlar ve mesaj istekleri'),
  topic('calls', 'Aramalar', 'Gelen ve cevapsız aramalar', { inbox: false }),
  topic('table_calls', 'Garson çağrıları', 'Masadan gelen garson / hesap çağrıları', { push: false }),
  topic('stock', 'Stok uyarıları', 'Kritik seviyeye inen ve tükenen ürünler'),
  topic('material_requests', 'Malzeme talepleri', 'Yeni talepler, onay, sevk ve teslim'),
  topic('z_report', 'Gün sonu (Z)', 'Gün sonu alındığında özet', { inbox: false }),
  topic('suspicious', 'Şüpheli işlemler', 'İptal, iade ve indirimlerde olağan dışı durumlar'),
];

function isAvailable(key: string, context: DemoContext): boolean {
  // Must precede the tenant test: these two stay available to a caller without a business.
  if (key === 'messages' || key === 'calls') return true;
  if (context.tenantMissing) return false;
  if (key === 'table_calls') return isManager(context) || context.role === 'cashier';
  // What falls through to the last condition, such as z_report and suspicious, is for managers.
  return key === 'stock' || key === 'material_requests' || isManager(context);
}

export const notificationSettings = (biz: MockBiz, context: DemoContext): NotificationSettings => ({
  categories: biz.settings.map((known) => ({ ...known, available: isAvailable(known.key, context) })),
  updated_at: biz.settingsUpdated,
});

export function updateNotificationSettings(
  biz: MockBiz,
  { categories }: NotificationSettingsChanges,
  context: DemoContext,
): NotificationSettings {
  for (const [key, change] of Object.entries(categories ?? {})) {
    const known = biz.settings.find((one) => one.key === key);
    if (!known || !change) throw invalid('Bilinmeyen kategori.');
    // A field that is left out keeps its old value.
    if (typeof change.push === 'boolean') known.push = change.push;
    // Asking for the inbox on 'calls' is passed over without an error.
    if (typeof change.inbox === 'boolean' && known.inbox_supported) known.inbox = change.inbox;
  }
  biz.settingsUpdated = biz.timestamp();
  return notificationSettings(biz, context);
}

/** Whether the topic's news belong into the inbox. */
export const inInbox = (biz: MockBiz, key: string): boolean =>
  biz.settings.find((known) => known.key === key)?.inbox !== false;
