import { addDays, presetRange } from '@/api/businessDays';
import type { SalesReport, SalesTotals } from '@/api/records/business';
import { canPick, draftOf, pickDay, rangeOf } from './rangeDraft';
import { chosenRange } from './reportChoice';
import { discountsLine, salesBars } from './salesView';

const TODAY = '2026-03-17';

test('a range is chosen by its first and last day, and the next tap begins anew', () => {
  const tap = (...days: string[]) => rangeOf(days.reduce(pickDay, draftOf({ from: '2026-03-10', to: '2026-03-10' })));
  expect(tap()).toEqual({ from: '2026-03-10', to: '2026-03-10' });
  expect(tap('2026-03-12')).toEqual({ from: '2026-03-10', to: '2026-03-12' });
  expect(tap('2026-03-08')).toEqual({ from: '2026-03-08', to: '2026-03-08' });
  expect(tap('2026-03-08', '2026-03-08')).toEqual({ from: '2026-03-08', to: '2026-03-08' });
  expect(tap('2026-03-12', '2026-03-14')).toEqual({ from: '2026-03-14', to: '2026-03-14' });
});

test('no range reaches past today or over 92 days', () => {
  const open = draftOf({ from: '2025-12-01', to: '2025-12-01' });
  const whole = draftOf({ from: '2025-12-01', to: '2025-12-02' });
  expect(canPick(open, addDays('2025-12-01', 91), TODAY)).toBe(true);
  expect(canPick(open, addDays('2025-12-01', 92), TODAY)).toBe(false);
  expect(canPick(whole, TODAY, TODAY)).toBe(true);
  expect(canPick(whole, addDays(TODAY, 1), TODAY)).toBe(false);
});

test('a preset follows the business day, a custom range stays', () => {
  const night = Date.parse('2026-03-18T04:59:00+03:00');
  const custom = { from: '2026-01-01', to: '2026-01-05' };
  expect(chosenRange({ preset: 'today', custom, sort: 'qty' }, night)).toEqual({ from: TODAY, to: TODAY });
  expect(chosenRange({ preset: 'custom', custom, sort: 'qty' }, night)).toEqual(custom);
  expect(chosenRange({ preset: 'custom', custom: null, sort: 'qty' }, night)).toEqual(presetRange('today', night));
});

test.each([
  ['hour', '05', '05', '05:00 – 06:00'],
  ['hour', '23', '23', '23:00 – 00:00'],
  ['hour', 'gece', 'gece', 'gece'],
  ['day', '2020-03-05', '5 Mar', '5 Mart 2020 Perşembe'],
] as const)('by %s, %s is named %s and %s', (group, key, label, title) => {
  const report = { group, series: [{ key, net: 12.5, receipts: 1234 }] } as unknown as SalesReport;
  expect(salesBars(report)).toEqual([{ key, label, title, value: 12.5, sub: '1.234 fiş' }]);
});

test.each([
  [0, 0, 'İndirimler', '0,00 ₺'],
  [12.5, 0, 'İndirimler', '−12,50 ₺'],
  [12.5, 4, 'İndirimler (kampanya 4,00 ₺)', '−12,50 ₺'],
])('discounts of %s with %s of campaigns', (discounts, promos, label, value) => {
  expect(discountsLine({ discounts, promos } as SalesTotals)).toEqual({ label, value });
});
