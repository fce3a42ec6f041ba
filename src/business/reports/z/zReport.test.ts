/*
 * Checks the path from a closing to what is read on screen or shared: `buildModel` makes the
 * sections, `shareText` turns them into text, and `cashChip`, `genericRows`, `periodText` and
 * `line` are also tested directly. The tests share one report and vary its detail or single fields
 * through `model`. Expected texts are written out in full, so a change to a label, a dash or a
 * number format shows up here.
 */
import type { ZReport, ZSnapshot } from '@/api/records/business';
import { cashChip } from './cashDifference';
import { genericRows } from './genericRows';
import { periodText } from './periodText';
import { buildModel, type ZKvRow } from './zReportModel';
import { line, shareText } from './zShareText';

/**
 * The figures agree with each other: 1845.5 counted minus 1850 expected is the recorded −4.5.
 * Tests that blank `cash_diff` rely on this to get the same difference by computation.
 */
const REPORT: ZReport = {
  id: 3398,
  z_no: 398,
  branch: { id: 3, name: 'Moda' },
  business_day: '2020-03-05',
  net: 30951.27,
  receipts: 209,
  closed_at: '2020-03-05T23:47:00',
  closed_by: 'Elif Tan',
  expected_cash: 1850,
  counted_cash: 1845.5,
  cash_diff: -4.5,
};

/**
 * `more` is spread last, so a null in it replaces the report's own value.
 */
const model = (snapshot?: ZSnapshot, more: Partial<ZReport> = {}) => buildModel({ ...REPORT, snapshot, ...more });

/** A section's rows as one line each. */
function rowsOf(key: string, snapshot?: ZSnapshot, more?: Partial<ZReport>): string[] {
  // A missing section and a table both come back as an empty list, so the tax table has to be
  // checked through the shared text instead.
  const section = model(snapshot, more).sections.find((one) => one.key === key);
  if (section?.kind !== 'kv') return [];
  return section.rows.map(({ label, value, sub }) => [label, value, sub].filter(Boolean).join(' | '));
}

const keysOf = (snapshot?: ZSnapshot) => model(snapshot).sections.map(({ key }) => key);

test('a report is shared as text that keeps its columns', () => {
  // The first tax entry has no `gross`, so 1000 + 100 = 1100 is computed; the second brings its
  // own 600, and its base is a numeric string that must still count in the total of 1500.
  const shared = shareText(
    model({
      from: '2020-03-05T05:00:00',
      to: '2020-03-06T02:30:00',
      receipts: { count: 209, firstNo: 39801, lastNo: 40009, gross: 31500, discounts: 548.73, net: 30951.27 },
      taxes: [
        { rate: 10, base: 1000, tax: 100 },
        { rate: 8.5, base: '500', tax: 100, gross: 600 },
      ],
      cash: { opening: 500, sales: 1500, out: 150, expected: 1850, counted: 1845.5 },
      tableOps: { moves: 3 },
    }),
  );
  // Label and value lines are 34 characters wide: "Fiş sayısı" takes 10 and "209" takes 3, which
  // leaves 21 spaces between them.
  expect(shared).toBe(`Z RAPORU · Z 398
Şube: Moda
İş günü: 5 Mart 2020 Perşembe
Dönem: 05:00 – 02:30 (ertesi gün)
Kapanış: 5 Mart 2020 23:47
Kapatan: Elif Tan

FİŞLER
----------------------------------
Fiş sayısı                     209
Fiş no               39801 – 40009
Brüt                   31.500,00 ₺
İndirimler                548,73 ₺
Net                    30.951,27 ₺

KDV
----------------------------------
Oran: %10
  Matrah                1.000,00 ₺
  KDV                     100,00 ₺
  Toplam                1.100,00 ₺
Oran: %8,5
  Matrah                  500,00 ₺
  KDV                     100,00 ₺
  Toplam                  600,00 ₺
Oran: Toplam
  Matrah                1.500,00 ₺
  KDV                     200,00 ₺
  Toplam                1.700,00 ₺

KASA
----------------------------------
Açılış                    500,00 ₺
Nakit satış             1.500,00 ₺
Kasadan çıkış             150,00 ₺
Beklenen                1.850,00 ₺
Sayılan                 1.845,50 ₺
Fark                       −4,50 ₺

MASA İŞLEMLERİ
----------------------------------
Masa taşıma                      3`);
});

test('what does not fit beside its label stands on the next line, at the right', () => {
  // 24 characters and 10 fill the 34 exactly, leaving no space between label and value, so the
  // value moves down and is padded to the right edge.
  expect(line('a'.repeat(24), '1.000,00 ₺')).toBe(`${'a'.repeat(24)}\n${' '.repeat(24)}1.000,00 ₺`);
  // A value longer than the line is neither cut nor padded.
  expect(line('a', 'b'.repeat(40))).toBe(`a\n${'b'.repeat(40)}`);
});

test('a closing without its detail tells what the report itself knows', () => {
  const plain = model();
  expect(plain).toMatchObject({ hasSnapshot: false, zNo: 398, diff: -4.5 });
  // Receipts and cash remain even without a detail, because they can be filled from the report.
  expect(keysOf()).toEqual(['receipts', 'cash']);
  expect(rowsOf('receipts')).toEqual(['Fiş sayısı | 209', 'Net | 30.951,27 ₺']);
  expect(rowsOf('cash')).toEqual(['Beklenen | 1.850,00 ₺', 'Sayılan | 1.845,50 ₺', 'Fark | −4,50 ₺']);

  const nothing = { z_no: null, net: null, receipts: null, counted_cash: null, expected_cash: null, cash_diff: null };
  expect(rowsOf('receipts', undefined, nothing)).toEqual(['Fiş sayısı | –', 'Net | –']);
  expect(rowsOf('cash', undefined, nothing)).toEqual(['Beklenen | –', 'Sayılan | Sayılmadı', 'Fark | —']);
  // The detail's number is used only because the report's own is null here, and its text '77' is
  // read as a number.
  expect(model({ zNo: '77' }, nothing).zNo).toBe(77);
});

// The sign and the tone are decided apart: −0.004 keeps its minus sign, but lies under the half
// kuruş that counts as a difference, so its tone is `good`.
test.each<[difference: number | null, row: string, tone: ZKvRow['tone'], chip: string]>([
  [-12.5, '−12,50 ₺', 'bad', 'Açık −12,50 ₺'],
  [-0.004, '−0,00 ₺', 'good', 'Kasa tam'],
  [0, '0,00 ₺', 'good', 'Kasa tam'],
  [0.01, '+0,01 ₺', 'warn', 'Fazla +0,01 ₺'],
  // Without a recorded difference, the row computes one, and the chip claims nothing.
  [null, '−4,50 ₺', 'bad', 'Sayılmadı'],
])('a cash difference of %s', (cash_diff, value, tone, label) => {
  const { sections, diff } = model({}, { cash_diff });
  const cash = sections.find(({ key }) => key === 'cash');
  expect(cash).toMatchObject({
    rows: expect.arrayContaining([expect.objectContaining({ label: 'Fark', value, tone })]),
  });
  // The chip gets the model's `diff`, which holds the recorded value alone, and not the difference
  // computed for the row.
  expect(cashChip(diff).label).toBe(label);
});

test('payments are named and added up to the kuruş', () => {
  // Added as plain floating-point numbers, 0.3 − 0.1 − 0.2 leaves a tiny negative remainder
  // instead of zero. The method 'constructor' is a name that every plain object inherits, so a
  // careless label lookup would find a function.
  const payments = [
    { method: 'cash', provider: 'Nakit', amount: 0.3, count: 4 },
    { method: 'meal', provider: 'Kart Yemek', amount: '-0.1', count: 1 },
    { provider: null, amount: -0.2 },
    { method: 'constructor' },
  ];
  // "Nakit" is not repeated as provider because it equals the label, and the entry without a
  // method falls under "Diğer".
  expect(rowsOf('payments', { payments })).toEqual([
    'Nakit | 0,30 ₺ | 4 işlem',
    'Yemek kartı | -0,10 ₺ | Kart Yemek · 1 işlem',
    'Diğer | -0,20 ₺ | – işlem',
    'constructor | 0,00 ₺ | – işlem',
    'Toplam | 0,00 ₺',
  ]);
});

test.each<[what: string, key: string, snapshot: ZSnapshot, rows: string[]]>([
  [
    'tills in other currencies',
    'cash',
    {
      cash: {
        fx: { EUR: { expected: 120, counted: 119.5 }, USD: {}, GBP: 4 },
        shifts: [1, 2],
        tipsOut: '30',
        note: 'x',
      },
    },
    [
      'Beklenen | –',
      'Sayılan | Sayılmadı',
      'Fark | −4,50 ₺',
      'EUR kasası | 119,50 EUR | Beklenen 120,00 EUR',
      'USD kasası | Sayılmadı',
      'Kasa vardiyası | 2',
      'tipsOut | 30',
    ],
  ],
  [
    'foreign payments in a list',
    'fx',
    { fx: [{ code: 'EUR', amount: 20, try: 748, receipts: 2 }, { amount: 'çok' }, 'EUR'] },
    ['EUR | 20,00 EUR | ≈ 748,00 ₺ · 2 işlem', '— | —'],
  ],
  [
    'foreign payments by currency',
    'fx',
    { fx: { EUR: 20, USD: { amount: 5, tl: 170 }, GBP: 'yok' } },
    ['EUR | 20,00 EUR', 'USD | 5,00 USD | ≈ 170,00 ₺'],
  ],
  [
    'tips',
    'tips',
    { tips: { card: 10, total: 10, count: 3, pool: 1.5 } },
    ['Kart | 10,00 ₺', 'Toplam | 10,00 ₺', 'İşlem | 3', 'pool | 1,50'],
  ],
  ['open accounts', 'accounts', { accounts: { open: 1, amount: 420 } }, ['Açık hesap | 1', 'Tutar | 420,00 ₺']],
])('%s', (_what, key, snapshot, rows) => {
  // In the first case the cash detail lacks its figures, so they show as missing instead of being
  // taken from the report, while the recorded difference still stands. Entries of the wrong type,
  // such as `GBP: 4` among the tills, drop out.
  expect(rowsOf(key, snapshot)).toEqual(rows);
});

test('what a newer till adds is shown under its own name, before the rest', () => {
  // Each member takes another way: the object gets its own section, the number goes to "other",
  // the text is dropped, and `branch` is left out because the head shows it.
  const snapshot = { couriers: { moto: { count: 4, amount: 900 } }, sync: 7, memo: 'kapandı', branch: 'Moda' };
  expect(keysOf(snapshot)).toEqual(['receipts', 'cash', 'x-couriers', 'other']);
  expect(rowsOf('x-couriers', snapshot)).toEqual(['moto · Adet | 4', 'moto · Tutar | 900,00 ₺']);
  expect(rowsOf('other', snapshot)).toEqual(['sync | 7']);
});

test('whatever stands in the detail, the report can be read', () => {
  const odd = [null, 'metin', -1.5, true, [], [null, 'x', [1]], {}, { amount: { amount: [] }, name: null }];
  const names = 'from receipts payments taxes orderTypes cashiers cash fx tips accounts waste zNo closedAt yeni'.split(
    ' ',
  );
  // Each odd value is put under all the names at once, with 'yeni' standing for a member that has
  // no rule. The cash heading proves that the report was still built, and the pattern catches raw
  // values that leaked into the text.
  for (const value of odd) {
    const text = shareText(model(Object.fromEntries(names.map((name) => [name, value]))));
    expect(text).toContain('KASA');
    expect(text).not.toMatch(/undefined|NaN|null|\[object/);
  }
});

test.each([
  ['0x10', []],
  ['1e3', ['1.000']],
  [' 12.5 ', ['12,50']],
  ['12,5', []],
  [{ items: [{ product: 'Latte', qty: 2, total: 190 }, { count: 1.5 }] }, ['190,00 ₺', '1,50']],
])('reads %j', (value, values) => {
  // Exponents and surrounding spaces are accepted in numeric text; hexadecimal and a decimal comma
  // are not, although `Number('0x10')` would give 16.
  expect(genericRows(value).map((row) => row.value)).toEqual(values);
});

test.each([
  ['2026-03-05T05:00:00', '2026-03-05T23:10:00', '05:00 – 23:10'],
  ['2026-03-05T05:00:00', '2026-03-06T21:00:00', '05.03.2026 05:00 – 06.03.2026 21:00'],
  // A day and two hours, over two midnights: "the next day" would make it two hours.
  ['2026-03-05T23:30:00', '2026-03-07T01:30:00', '05.03.2026 23:30 – 07.03.2026 01:30'],
  [undefined, '2026-03-05T23:10:00', '23:10'],
  ['dün', undefined, undefined],
])('a till open from %s to %s', (from, to, text) => {
  // The second case crosses one midnight but lasts 40 hours, over the limit of 36, so it gets
  // dates. A single readable time stands alone, and none at all gives undefined.
  expect(periodText(from, to)).toBe(text);
});
