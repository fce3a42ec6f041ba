import type { TableGuest } from '@/api/records/restaurant';
import { daysAgo, visitText } from './guestText';

const NOW = Date.parse('2026-05-20T18:00:00Z');
const before = (days: number) => new Date(NOW - days * 86_400_000).toISOString();

test.each([
  [-2, 'bugün'],
  [0.9, 'bugün'],
  [1.2, 'dün'],
  [44, '44 gün önce'],
  [45, '2 ay önce'],
  [75, '3 ay önce'],
])('%p days ago is "%s"', (days, text) => {
  expect(daysAgo(before(days), NOW)).toBe(text);
});

test.each<[Partial<TableGuest>, string]>([
  [{ last_visit: before(1), avg_spend: 312 }, '14. ziyaret · son gelişi dün · ort. 312,00 ₺'],
  [{ last_visit: null, avg_spend: 0 }, '14. ziyaret'],
  [{ last_visit: 'geçen hafta', avg_spend: null }, '14. ziyaret'],
])('a guest with %j', (fields, text) => {
  expect(visitText({ visits: 14, ...fields } as TableGuest, NOW)).toBe(text);
});
