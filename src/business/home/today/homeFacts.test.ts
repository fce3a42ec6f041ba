import type { KitchenForecast, TableList } from '@/api/records/restaurant';
import type { Me } from '@/api/records/session';
import { type BizAccess, NO_ACCESS } from '../../core/bizAccessRules';
import {
  branchChip,
  dayTiles,
  type HomeBlocks,
  homeBlocks,
  homeSwitches,
  kitchenTip,
  type Standing,
  shiftChip,
  tableFigures,
} from './homeFacts';

const me = (platform_owner: boolean, dashboard?: boolean) =>
  ({ user: { platform_owner }, permissions: { dashboard } }) as unknown as Me;
const withReports: BizAccess = { ...NO_ACCESS, v11: true, reports: true };

const answers = {
  summary: 'here' as Standing,
  summaryFailed: false,
  tenantRequired: false,
  today: 'here' as Standing,
  sales: 'here' as Standing,
};

/** The blocks that are drawn; one that is not simply there says how it stands. */
const shown = (blocks: HomeBlocks): string =>
  Object.entries(blocks)
    .flatMap(([name, how]) =>
      how === false || how === 'off' ? [] : how === true || how === 'here' ? name : `${name}:${how}`,
    )
    .join(' ');

test.each<[string, Me | null, number | null, BizAccess, Partial<typeof answers>, string]>([
  ['everything has come', me(false), null, withReports, {}, 'hero indicators payments'],
  [
    'nothing has come yet',
    me(false),
    null,
    withReports,
    { summary: 'coming', today: 'coming', sales: 'coming' },
    'hero:coming indicators:coming payments:coming',
  ],
  [
    'without the reports the grid tells what was sold',
    me(false),
    null,
    { ...withReports, reports: false },
    { today: 'off', sales: 'off' },
    'indicators salesCards',
  ],
  [
    'the same where today’s report failed, and the others stay',
    me(false),
    null,
    withReports,
    { today: 'failed' },
    'hero:failed indicators salesCards payments',
  ],
  [
    'a failed refresh leaves the figures under the banner',
    me(false),
    null,
    withReports,
    { summaryFailed: true },
    'summaryError hero indicators payments',
  ],
  [
    'no right to the dashboard',
    me(false, false),
    null,
    withReports,
    { summary: 'off' },
    'indicators salesCards toMessages',
  ],
  [
    'a platform owner in no business',
    me(true),
    null,
    NO_ACCESS,
    { summary: 'off' },
    'tenantCard indicators salesCards',
  ],
  ['a platform owner in a business', me(true), 7, withReports, {}, 'hero indicators payments'],
  [
    'a server that wants a business chosen gets no banner',
    me(true),
    7,
    withReports,
    { summary: 'failed', summaryFailed: true, tenantRequired: true, today: 'failed', sales: 'failed' },
    'tenantCard hero:failed indicators salesCards payments:failed',
  ],
])('%s', (_, account, tenant, access, changes, blocks) => {
  expect(shown(homeBlocks(homeSwitches(account, tenant, access), { ...answers, ...changes }))).toBe(blocks);
});

test.each([
  ['Moda', 3, true, 'Karaköy', 'Moda'],
  [undefined, 3, true, 'Karaköy', 'Şube'],
  [undefined, null, true, 'Karaköy', 'Tüm şubeler'],
  [undefined, null, false, 'Karaköy', 'Karaköy'],
  [undefined, null, false, undefined, 'Merkez'],
])('figures of %s, branch %s selected, may switch %s, own %s: %s', (shownBranch, selected, canSwitch, own, label) => {
  expect(branchChip({ shown: shownBranch, selected, canSwitch, own })).toBe(label);
});

test('the shift says since when, if it knows', () => {
  const shift = { open: true, open_count: 1 };
  expect(shiftChip({ ...shift, opened_at: new Date(2026, 0, 5, 8, 30).toISOString() })).toBe(
    "Vardiya 08:30'den beri açık",
  );
  expect(shiftChip(shift)).toBe('Vardiya açık');
  expect(shiftChip({ ...shift, open: false })).toBe('Vardiya kapalı');
});

const forecast: KitchenForecast = { ready: true, level: 'busy', weeks: 4, expected: 9, normal: 5.5, prep: [] };

test.each<[Partial<KitchenForecast>, string | null]>([
  [{}, 'Önümüzdeki saat yoğun: ~9 sipariş bekleniyor (normalde 6).'],
  [
    { level: 'rush', expected: 12.5, normal: 0, prep: [{ name: 'Latte', qty: 7.5 }] },
    'Önümüzdeki saat çok yoğun: ~12,5 sipariş bekleniyor. Şimdiden 7,5 Latte hazırlatın.',
  ],
  [{ level: 'calm' }, null],
  [{ ready: false }, null],
])('the kitchen hears of a busy hour %j', (changes, tip) => {
  expect(kitchenTip({ ...forecast, ...changes })).toBe(tip);
});

test('the tiles count receipts, tables or calls', () => {
  const figures = { receipts: 1210, average: 148.6, receiptsByHour: [3, 0, 5] };
  const tables = ['occupied', 'bill', 'reserved', 'empty'].map((status) => ({ status, items: 0, idle_min: 12 }));
  const input = {
    figures,
    tables: tableFigures({ tables } as unknown as TableList),
    openCalls: 2,
    tableCalls: false,
  };
  expect(dayTiles(input)).toMatchObject([
    { value: '1.210', spark: [3, 0, 5] },
    { value: '149', unit: ' ₺', spark: [3, 0, 8] },
    { label: 'Doluluk', value: '3', unit: '/4', squares: { on: 3, total: 4, hot: 2 } },
  ]);
  expect(dayTiles({ ...input, tables: undefined })[2]).toEqual({ label: 'Garson çağrısı', value: '2', spark: [] });
});
