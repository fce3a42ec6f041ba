/*
 * Turns the server's summary, the inbox and the chat counts into the cards of the home's grid,
 * ready to draw with formatted text, tones and targets. `indicators` picks the subjects and fixes
 * their order, and one small builder per subject makes its card from its own part of the summary.
 * Rights decide where a tap leads, not whether a card appears. `changeText` stands apart and words
 * a percentage for whoever shows one.
 */
import { formatMoney, formatNumber, formatPercent, formatTime, inOneLine } from '@/api/formatters';
import type { DashboardSummary, Inbox } from '@/api/records/business';
import type { BizAccess } from '../../core/bizAccessRules';
import { ROUTES } from '../../core/bizRoutes';
import { inboxCount } from '../../core/inboxCount';

export type IndicatorTone = 'default' | 'good' | 'warn' | 'bad';
export type IndicatorIcon = 'wallet' | 'receipt' | 'platter' | 'package' | 'clipboard' | 'message' | 'gift';

export interface Indicator {
  label: string;
  value: string;
  icon: IndicatorIcon;
  tone: IndicatorTone;
  /** The tone of the icon, where it differs. */
  iconTone?: IndicatorTone;
  sub?: string;
  /** Percent against the day before at this time; null when nothing was sold by then. Stands in place of `sub`. */
  change?: number | null;
  /** Takes a whole row. */
  wide?: boolean;
  /** What a tap opens. */
  href?: string;
}

export const MESSAGES = '/mesajlar';

interface IndicatorInput {
  /** Absent until it has come, and where the account may not see it. */
  summary: Omit<DashboardSummary, 'generated_at'> | undefined;
  /**
   * Used only by the requests card, for what waits on approval or delivery.
   */
  inbox: Inbox | undefined;
  /**
   * Handed over apart from the summary, so the message card can be shown before the summary has
   * come.
   */
  chat: { unread: number; requests: number };
  access: BizAccess;
  /** Adds cards for what was sold, when nothing above the grid tells it. */
  withSales: boolean;
}

/** The cards of the grid. What the server says nothing about has none. */
export function indicators({ summary, inbox, chat, access, withSales }: IndicatorInput): Indicator[] {
  // Without a summary every part is undefined and drops out below, which leaves the message card
  // alone.
  const { sales, waiter_calls, shift, stock, material_requests, loyalty } = summary ?? {};
  return [
    ...(sales && withSales ? salesCards(sales) : []),
    ...(waiter_calls ? [callsCard(waiter_calls, access)] : []),
    ...(shift ? [tillCard(shift, access)] : []),
    ...(stock ? [stockCard(stock, access)] : []),
    ...(material_requests ? [requestsCard(material_requests, inbox, access)] : []),
    messagesCard(chat),
    ...(loyalty?.enabled ? [loyaltyCard(loyalty, access)] : []),
  ];
}

/**
 * The builders take parts without `undefined`, so `indicators` has to check that a part is there
 * before it calls one.
 */
type Part<Name extends keyof DashboardSummary> = NonNullable<DashboardSummary[Name]>;

const salesCards = ({ today, yesterday, change_pct }: Part<'sales'>): Indicator[] => [
  {
    label: 'Bugünkü satış',
    value: formatMoney(today.total),
    icon: 'wallet',
    tone: 'default',
    change: change_pct,
    wide: true,
  },
  {
    label: 'Fiş',
    value: formatNumber(today.count),
    icon: 'receipt',
    tone: 'default',
    sub: `Dün: ${formatNumber(yesterday.count)} fiş`,
  },
];

/**
 * Without the right the count still shows, but the card has no target.
 */
const callsCard = ({ open }: Part<'waiter_calls'>, { tableCalls }: BizAccess): Indicator => ({
  label: 'Garson çağrıları',
  value: formatNumber(open),
  icon: 'platter',
  tone: open > 0 ? 'warn' : 'default',
  sub: open > 0 ? 'Bekleyen çağrı' : 'Bekleyen yok',
  href: tableCalls ? ROUTES.tableCalls : undefined,
});

/**
 * The number of open tills is told only above one: 2 gives "2 açık", 1 gives just "Açık". A closed
 * day is a warning.
 */
function tillCard({ open, open_count, opened_by, opened_at }: Part<'shift'>, { staff }: BizAccess): Indicator {
  // Runs for a closed till as well, where name and time may be absent, so both helpers have to
  // cope with missing values.
  const opened = inOneLine(opened_by, formatTime(opened_at));
  return {
    label: 'Kasa',
    value: !open ? 'Kapalı' : open_count > 1 ? `${open_count} açık` : 'Açık',
    icon: 'wallet',
    tone: open ? 'good' : 'warn',
    sub: open ? opened : 'Gün açılmadı',
    href: staff ? ROUTES.staff : undefined,
  };
}

/**
 * `low` and `out` are added up, so 2 low and 3 out show as 5. Tone and hint look at `out` first:
 * one product that has run out outweighs any number that are merely low.
 */
function stockCard({ low, out }: Part<'stock'>, access: BizAccess): Indicator {
  return {
    label: 'Düşük stok',
    value: formatNumber(low + out),
    icon: 'package',
    tone: out > 0 ? 'bad' : low > 0 ? 'warn' : 'good',
    sub: out > 0 ? `${out} ürün tükendi` : low > 0 ? 'Kritik seviyede' : 'Her şey yolunda',
    href: access.stock ? `${ROUTES.stock}?filtre=alert` : undefined,
  };
}

/**
 * The value is the summary's pending count alone. The target follows it too: the list opens on
 * pending requests if there are some, otherwise on the open ones.
 */
function requestsCard(
  { pending, open }: Part<'material_requests'>,
  inbox: Inbox | undefined,
  { materialRequests }: BizAccess,
): Indicator {
  const arriving = inboxCount(inbox, ['material_request_receive']);
  // An approval in the inbox is enough to colour the card, even with `pending` at 0. The icon goes
  // by `pending` only, so the two tones can differ.
  const waiting = pending > 0 || inboxCount(inbox, ['material_request_approval']) > 0;
  return {
    label: 'Malzeme talepleri',
    value: formatNumber(pending),
    icon: 'clipboard',
    tone: waiting ? 'warn' : 'default',
    iconTone: pending > 0 ? 'warn' : 'default',
    sub: `Onay bekliyor · ${arriving > 0 ? `${arriving} teslim alınacak` : `${formatNumber(open)} açık`}`,
    href: materialRequests ? `${ROUTES.requests}?durum=${pending > 0 ? 'pending' : 'open'}` : undefined,
  };
}

/**
 * No unread messages count as good, but the icon is held at the default tone and does not follow.
 * The card takes no rights, so its target is always there.
 */
const messagesCard = ({ unread, requests }: DashboardSummary['chat']): Indicator => ({
  label: 'Okunmamış mesaj',
  value: formatNumber(unread),
  icon: 'message',
  tone: unread > 0 ? 'default' : 'good',
  iconTone: 'default',
  sub: requests > 0 ? `${requests} mesaj isteği` : 'Mesajlar’a git',
  href: MESSAGES,
});

/**
 * Campaigns come first as the target, then the customer lookup; with neither right the card opens
 * nothing. The caller has already left out a programme that is not enabled.
 */
const loyaltyCard = ({ members, new_today, points_today }: Part<'loyalty'>, access: BizAccess): Indicator => ({
  label: 'Sadakat',
  value: formatNumber(members),
  icon: 'gift',
  tone: 'default',
  sub: `Bugün +${new_today} üye · ${formatNumber(points_today)} puan`,
  href: access.campaigns ? ROUTES.campaigns : access.loyaltyLookup ? ROUTES.customer : undefined,
});

/** How a day compares with another at the same time of day. */
export function changeText(pct: number | null, against: string): { figure: string; text: string } {
  // Compared with `null` on purpose, since 0 is a real result: it reads "%0", while `null` gives
  // an empty figure and a sentence of its own.
  if (pct === null) return { figure: '', text: `${against} bu saatte satış yoktu` };
  return { figure: formatPercent(pct, true), text: `${against} bu saate göre` };
}
