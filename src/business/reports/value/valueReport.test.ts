import type { ValueReport } from '@/api/records/restaurant';
import { feeWidth, percentOf, ringArcs, shareText, shortDay } from './valueReport';

jest.mock('@/api/appConfig', () => ({ PRODUCT_SITE: 'https://mirelo.example/tr' }));

const report = (multiple: number | null, members: number, cash_short: number) =>
  ({ days: 30, multiple, brought: { total: 41250, loyalty: { members } }, caught: { cash_short } }) as ValueReport;

test.each([
  [
    report(27.7, 63, 340),
    'Mirelo son 30 günde işletmeme 41.250,00 ₺ satış getirdi (ücretinin 27,7 katı). ' +
      '63 müşterim sadakat kartıyla tekrar geldi. Kasada 340,00 ₺ eksik fark yakalandı. mirelo.example',
  ],
  [report(0.8, 0, 0), 'Mirelo son 30 günde işletmeme 41.250,00 ₺ satış getirdi. mirelo.example'],
  [report(null, 0, 0), 'Mirelo son 30 günde işletmeme 41.250,00 ₺ satış getirdi. mirelo.example'],
])('is shared in one line', (value, line) => {
  expect(shareText(value)).toBe(line);
});

test('a share is spoken as Turkish speaks it', () => {
  const spoken = [0, 1, 3, 6, 9, 10, 22, 30, 40, 56, 60, 80, 100].map(percentOf).join(' ');
  expect(spoken).toBe("%0'ı %1'i %3'ü %6'sı %9'u %10'u %22'si %30'u %40'ı %56'sı %60'ı %80'i %100'ü");
});

test.each([
  [1490, 41250, 3.6],
  [10, 41250, 2],
  [50000, 41250, 100],
  [1490, 0, 0],
])('a fee of %s beside %s', (fee, total, width) => {
  expect(feeWidth(fee, total)).toBeCloseTo(width, 1);
});

test('the ring has a stroke for each source that is wider than the gap', () => {
  expect(ringArcs([50, 49, 1], 300)).toEqual([
    { start: 0, length: 146 },
    { start: 150, length: 143 },
    { start: 297, length: 0 },
  ]);
  expect(ringArcs([0, 0], 300).map((arc) => arc.length)).toEqual([0, 0]);
});

test.each([
  ['2026-11-05', '5 Kas'],
  ['5.11.2026', '5.11.2026'],
  ['2026-13-05', '2026-13-05'],
])('%s is short for %s', (day, short) => {
  expect(shortDay(day)).toBe(short);
});
