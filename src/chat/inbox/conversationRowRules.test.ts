import { conversation } from '@test/chatFixtures';
import type { ListPreview } from '@/api/records/chat';
import { looksTheSame, previewLine, rowLabel } from './conversationRowRules';
import { inboxText } from './personal/inboxRules';

const preview = (fields: Partial<ListPreview>): ListPreview => ({
  text: '',
  who: 'Mert',
  system: false,
  deleted: false,
  type: 'text',
  ...fields,
});

/** Icons in square brackets. */
const line = (fields: Partial<ListPreview> | null, subtitle = '') => {
  const { type, isPoll, isCall, sender, text, isDeleted } = previewLine({
    preview: fields && preview(fields),
    subtitle,
  });
  const icons = [type !== 'text' && type !== 'system' && type, isPoll && 'poll', isCall && 'call'].filter(Boolean);
  return `${icons.map((icon) => `[${icon}] `).join('')}${sender}${isDeleted ? `_${text}_` : text}`;
};

test.each([
  [{ text: 'Tamam' }, 'Mert: Tamam', 'Tamam'],
  [{ text: 'Tamam', who: 'Muvaffakiyetsizleştiricileştiriveremeyen' }, 'Muvaffakiyetsizle…: Tamam', 'Tamam'],
  [{ text: '📷 Fotoğraf', type: 'image', who: '' }, '[image] Fotoğraf', 'Fotoğraf'],
  [{ text: '📊 Pazar nerede?' }, '[poll] Mert: Pazar nerede?', 'Pazar nerede?'],
  [{ text: 'Cevapsız Arama', type: 'system', system: true }, '[call] Cevapsız Arama', 'Cevapsız Arama'],
  [{ text: '', deleted: true, type: 'image' }, 'Mert: _Bu mesaj silindi_', 'Bu mesaj silindi'],
] as const)('the last message %j reads %s', (fields, team, inbox) => {
  expect(line(fields)).toBe(team);
  expect(inboxText({ preview: preview(fields), subtitle: '' })).toBe(inbox);
});

test('a conversation without messages shows what it is', () => {
  expect([line(null, '3 üye'), line(null)]).toEqual(['3 üye', 'Henüz mesaj yok']);
});

test('a row tells all its marks to those who listen', () => {
  expect(rowLabel(conversation(1, { pinned: true, unread: 3, unread_mentions: 1, muted: true }))).toBe(
    'Sohbet 1, sabitlenmiş, 3 okunmamış, 1 bahsetme, sessiz',
  );
  expect(rowLabel(conversation(1, { kind: 'self', marked_unread: true }))).toBe(
    'Kendime not, okunmadı olarak işaretli',
  );
});

test('a row is drawn again for what it shows, and only for that', () => {
  const before = conversation(1);
  const copy = { ...before, preview: { ...before.preview! }, pinned: false, sound: 'bell', muted_until: null };
  expect(looksTheSame(before, copy)).toBe(true);
  for (const change of [
    { unread: 1 },
    { pinned: true },
    { muted_until: '2026-05-02T10:00:00Z' },
    { badges: [{ key: 'beta', label: 'Beta' }] },
    { preview: preview({ text: 'Merhaba', deleted: true }) },
  ]) {
    expect(looksTheSame(before, conversation(1, change as object))).toBe(false);
  }
});
