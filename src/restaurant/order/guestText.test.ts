import type { TableGuest } from '@/api/records/restaurant';
import { daysAgo, visitText } from './guestText';

const NOW = new Date(2026, 4, 20, 12).getTime();
const before = (days: number, hour = 12) => new Date(2026, 4, 20 - days, hour).toISOString();

test.each([
  [-2, 12, 'bugün'],
  [0, 9, 'bugün'],
  [1, 21, 'dün'],
  [2, 23, '2 gün önce'],
  [44, 12, '44 gün önce'],
  [45, 12, '2 ay önce'],
  [75, 12, '3 ay önce'],
])('a visit %i days before, at %i o’clock, was %s', (days, hour, text) => {
  expect(daysAgo(before(days, hour), NOW)).toBe(text);
});

test.each<[Partial<TableGuest>, string]>([
  [{ last_visit: before(1), avg_spend: 312 }, '14. ziyaret · son gelişi dün · ort. 312,00 ₺'],
  [{ last_visit: null, avg_spend: 0 }, '14. ziyaret'],
  [{ last_visit: 'geçen hafta', avg_spend: null }, '14. ziyaret'],
])('a guest with %j', (fields, text) => {
  expect(visitText({ visits: 14, ...fields } as TableGuest, NOW)).toBe(text);
});
