/*
 * Describes the sections of the business area as plain data and picks those that an account may
 * open. Each entry joins its texts, glyph, colour and route with a test on the access record, and
 * some add a function that counts waiting inbox items. Nothing here holds the account or the
 * inbox: the caller passes both in, so one constant list serves whichever account is signed in.
 */
import type { Inbox, InboxKind } from '@/api/records/business';
import type { BizAccess } from './bizAccessRules';
import { ROUTES } from './bizRoutes';
import { inboxCount } from './inboxCount';

/** The drawing of a module by name; `moduleGlyphs` holds the icons. */
export type ModuleGlyph =
  | 'trend'
  | 'sparkles'
  | 'bell'
  | 'chef'
  | 'cutlery'
  | 'columns'
  | 'receipt'
  | 'package'
  | 'clipboard'
  | 'platter'
  | 'calendar'
  | 'notebook'
  | 'megaphone'
  | 'person';

export interface BizModule {
  key: string;
  title: string;
  sub: string;
  glyph: ModuleGlyph;
  color: string;
  /**
   * A finished path. The entries of `ROUTES` that are functions, such as `z`, don't fit here,
   * since they need an id first.
   */
  href: string;
  /**
   * Decides only whether the module is listed. The screen behind the route is not guarded by it.
   */
  allowed: (access: BizAccess) => boolean;
  /**
   * Must cope with null and undefined, as its type lets a caller pass an inbox that it doesn't
   * have. Modules without this function have no count.
   */
  badge?: (inbox: Inbox | null | undefined) => number;
  /** What its badge counts needs action now. */
  urgent?: boolean;
}

/**
 * Fixes the kinds when the list is built and takes the inbox later, at each call. For the material
 * requests, `inboxCount` thus gets both the approval and the receive kind, and one badge stands
 * for the two.
 */
const waiting =
  (...kinds: InboxKind[]) =>
  (inbox: Inbox | null | undefined) =>
    inboxCount(inbox, kinds);

/**
 * The order matters: `visibleModules` filters without sorting, so entries appear as they stand
 * here.
 */
export const MODULES: readonly BizModule[] = [
  {
    key: 'value',
    title: 'Mirelo ne kazandırdı',
    sub: 'Son 30 günde getirdiği satış ve yakaladıkları',
    glyph: 'trend',
    color: '#22c55e',
    href: ROUTES.valueReport,
    allowed: (access) => access.valueReport,
  },
  {
    key: 'kio',
    title: 'Kio asistan',
    sub: 'Yaz ya da sor, o yapsın',
    glyph: 'sparkles',
    color: '#b14cf0',
    href: ROUTES.kio,
    allowed: (access) => access.kio,
  },
  {
    key: 'waiter',
    title: 'Garson modu',
    sub: 'Masadan sipariş al, mutfağa gönder',
    glyph: 'bell',
    color: '#10b981',
    href: ROUTES.waiter,
    allowed: (access) => access.waiter,
  },
  {
    key: 'kitchen',
    title: 'Mutfak ekranı',
    sub: 'Siparişler, hazır, teslim',
    glyph: 'chef',
    color: '#ef6c3a',
    href: ROUTES.kitchen,
    allowed: (access) => access.kitchen,
  },
  {
    key: 'menu',
    title: 'Menü',
    sub: 'Bitti işaretle, fiyat değiştir',
    glyph: 'cutlery',
    color: '#e0a106',
    href: ROUTES.menu,
    allowed: (access) => access.menu,
  },
  {
    key: 'reports',
    title: 'Raporlar',
    sub: 'Satış, ödemeler, en çok satanlar',
    glyph: 'columns',
    color: '#3987e5',
    href: ROUTES.reports,
    allowed: (access) => access.reports,
  },
  {
    key: 'z',
    title: 'Z raporları',
    sub: 'Gün sonu ve kasa farkı',
    glyph: 'receipt',
    color: '#9085e9',
    href: ROUTES.zList,
    // Shares the flag of the reports module, so `reports: true` lists both 'reports' and 'z', and
    // neither can be granted alone.
    allowed: (access) => access.reports,
  },
  {
    key: 'stock',
    title: 'Stok',
    sub: 'Sayım, giriş, çıkış, fire',
    glyph: 'package',
    color: '#199e70',
    href: ROUTES.stock,
    allowed: (access) => access.stock,
    badge: waiting('stock_alert'),
  },
  {
    key: 'requests',
    title: 'Malzeme talepleri',
    sub: 'Onay, sevk, teslim',
    glyph: 'clipboard',
    color: '#c98500',
    href: ROUTES.requests,
    allowed: (access) => access.materialRequests,
    badge: waiting('material_request_approval', 'material_request_receive'),
  },
  {
    key: 'calls',
    title: 'Garson çağrıları',
    sub: 'Masadan gelen çağrılar',
    glyph: 'platter',
    color: '#d55181',
    href: ROUTES.tableCalls,
    allowed: (access) => access.tableCalls,
    badge: waiting('table_call'),
    urgent: true,
  },
  {
    key: 'staff',
    title: 'Vardiya',
    sub: 'Bugün kim çalışıyor, açık kasalar',
    glyph: 'calendar',
    color: '#38bdf8',
    href: ROUTES.staff,
    allowed: (access) => access.staff,
  },
  {
    key: 'notes',
    title: 'Vardiya notları',
    sub: 'Ekibin sesli notları: şikâyet, arıza, eksik',
    glyph: 'notebook',
    color: '#f472b6',
    href: ROUTES.shiftNotes,
    allowed: (access) => access.shiftNotes,
  },
  {
    key: 'campaigns',
    title: 'Kampanyalar',
    sub: 'Mutlu saat, 2 al 1 öde…',
    glyph: 'megaphone',
    color: '#d95926',
    href: ROUTES.campaigns,
    allowed: (access) => access.campaigns,
  },
  {
    key: 'customer',
    title: 'Müşteri sorgula',
    sub: 'Telefonla puan ve damga',
    glyph: 'person',
    color: '#a78bfa',
    href: ROUTES.customer,
    allowed: (access) => access.loyaltyLookup,
  },
];

/**
 * Returns a new array that keeps the order of `MODULES`, and an empty one if no flag is set. It
 * looks at nothing but the `allowed` functions.
 */
export function visibleModules(access: BizAccess): BizModule[] {
  return MODULES.filter((module) => module.allowed(access));
}
