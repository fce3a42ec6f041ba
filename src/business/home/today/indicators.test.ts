/*
 * Builds the grid's cards from one full summary and compares them as lines of text, so that a row
 * shows value, tone, hint and target together. Each test changes only the parts of the summary,
 * the rights or the inbox that it is about. The last test covers the wording of the comparison
 * with another day.
 */
import type { DashboardSummary, Inbox } from '@/api/records/business';
import { type BizAccess, NO_ACCESS } from '../../core/bizAccessRules';
import { changeText, indicators } from './indicators';

/**
 * Takes its flags from `NO_ACCESS`, so a right added there is granted here too.
 */
const everything = Object.fromEntries(Object.keys(NO_ACCESS).map((flag) => [flag, true])) as unknown as BizAccess;
const at = (hour: number) => new Date(2026, 0, 5, hour).toISOString();

/**
 * The cast hides that `chat` is left out: the message card gets its figures from a separate
 * argument.
 */
const summary = {
  sales: { today: { total: 1250.5, count: 12 }, yesterday: { total: 4000, count: 31 }, change_pct: null },
  shift: { open: true, open_count: 2, opened_at: at(8), opened_by: 'Elif Tan' },
  stock: { low: 2, out: 3 },
  material_requests: { pending: 0, open: 4 },
  waiter_calls: { open: 1 },
  loyalty: { enabled: true, members: 1200, new_today: 3, points_today: 4500 },
} as DashboardSummary;

/**
 * `null` stands for no summary at all, while a part set to `undefined` overrides the full one and
 * removes just that subject.
 */
const cards = (
  changes: Partial<DashboardSummary> | null,
  { access = everything, inbox }: { access?: BizAccess; inbox?: Inbox } = {},
) =>
  indicators({
    summary: changes ? { ...summary, ...changes } : undefined,
    inbox,
    chat: { unread: 9, requests: 1 },
    access,
    withSales: true,
  });

/**
 * An absent hint or target leaves an empty place. `change` and `iconTone` are not in the line, so
 * they need checks of their own.
 */
const lines = (...input: Parameters<typeof cards>) =>
  cards(...input).map(({ label, value, tone, sub, href }) => [label, value, tone, sub ?? '', href ?? ''].join(' | '));

test('each subject that the server tells of has its card and its door', () => {
  expect(lines({})).toEqual([
    'Bugünkü satış | 1.250,50 ₺ | default |  | ',
    'Fiş | 12 | default | Dün: 31 fiş | ',
    'Garson çağrıları | 1 | warn | Bekleyen çağrı | /garson-cagrilari',
    'Kasa | 2 açık | good | Elif Tan · 08:00 | /vardiya',
    'Düşük stok | 5 | bad | 3 ürün tükendi | /stok?filtre=alert',
    'Malzeme talepleri | 0 | default | Onay bekliyor · 4 açık | /talepler?durum=open',
    'Okunmamış mesaj | 9 | default | 1 mesaj isteği | /mesajlar',
    'Sadakat | 1.200 | default | Bugün +3 üye · 4.500 puan | /kampanyalar',
  ]);
});

test('a quiet business, seen by somebody who may open little', () => {
  const quiet: Partial<DashboardSummary> = {
    sales: undefined,
    shift: { open: false, open_count: 0 },
    stock: { low: 0, out: 0 },
    waiter_calls: { open: 0 },
    loyalty: { ...summary.loyalty!, enabled: false },
  };
  // Missing rights take away targets, not cards. Messages keep theirs because that card asks for
  // no right.
  expect(lines(quiet, { access: NO_ACCESS })).toEqual([
    'Garson çağrıları | 0 | default | Bekleyen yok | ',
    'Kasa | Kapalı | warn | Gün açılmadı | ',
    'Düşük stok | 0 | good | Her şey yolunda | ',
    'Malzeme talepleri | 0 | default | Onay bekliyor · 4 açık | ',
    'Okunmamış mesaj | 9 | default | 1 mesaj isteği | /mesajlar',
  ]);
  // Loyalty is the last card, and without the right to campaigns its target falls back to the
  // customer page.
  expect(cards({}, { access: { ...NO_ACCESS, loyaltyLookup: true } }).at(-1)?.href).toBe('/musteri');
});

test('without the summary only the messages are left, as the phone knows them', () => {
  expect(lines(null)).toEqual(['Okunmamış mesaj | 9 | default | 1 mesaj isteği | /mesajlar']);
});

test('requests show what waits in the inbox, and colour the icon only for their own', () => {
  const inbox = {
    items: [
      { kind: 'material_request_receive', count: 2 },
      { kind: 'material_request_approval', count: 1 },
    ],
  } as Inbox;
  const requests = (pending: number) =>
    cards({ material_requests: { pending, open: 4 } }, { inbox }).find(({ icon }) => icon === 'clipboard');
  // Nothing is pending, yet the one approval in the inbox turns the card to `warn`. The 2
  // deliveries take the place of the 4 open requests in the hint.
  expect(requests(0)).toMatchObject({ tone: 'warn', iconTone: 'default', sub: 'Onay bekliyor · 2 teslim alınacak' });
  expect(requests(1)).toMatchObject({ tone: 'warn', iconTone: 'warn', href: '/talepler?durum=pending' });
});

test('a change against a day without sales is none', () => {
  expect(changeText(null, 'Dün')).toEqual({ figure: '', text: 'Dün bu saatte satış yoktu' });
  expect(changeText(0, 'Dün')).toEqual({ figure: '%0', text: 'Dün bu saate göre' });
  // The figure is rounded to one decimal, and its sign is the typographic minus, not a hyphen.
  expect(changeText(-4.25, 'Dün').figure).toBe('−%4,3');
});
