import { message } from '@test/chatFixtures';
import type { Attachment, MediaType } from '@/api/records/chat';
import { mediaTexts } from './mediaRules';

/** The same day in every time zone. */
const created_at = new Date(2026, 4, 1, 12).toISOString();
const file = (fields: object) => ({ attachment: fields as Attachment });

const rows: [tab: MediaType, fields: object, texts: object][] = [
  ['file', file({ name: null }), { title: 'Belge', origin: ' · Mert Çağlar · 01.05.2026' }],
  ['file', file({ name: 'Fatura.pdf', size: 2048 }), { origin: '2 KB · Mert Çağlar · 01.05.2026' }],
  ['voice', file({ duration_ms: null }), { title: 'Sesli mesaj · 0 sn', origin: 'Mert Çağlar · 01.05.2026' }],
  [
    'link',
    { link: { url: 'https://a.b' }, body: '*Bak*: a.b' },
    { title: 'https://a.b', origin: 'https://a.b · 01.05.2026', comment: 'Bak: a.b' },
  ],
  ['link', { body: null }, { title: 'Bağlantı', origin: ' · 01.05.2026', comment: undefined }],
];

test.each(rows)('a shared %s with %j is told from what there is', (tab, fields, texts) => {
  expect(mediaTexts(tab, message(1, { created_at, ...fields }))).toMatchObject(texts);
});
