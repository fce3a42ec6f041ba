/*
 * Turns a closing and its optional, loosely typed detail into a head and an ordered list of
 * sections ready to be shown. `buildModel` narrows each part of the detail with the readers from
 * `zValues` and hands it to a row builder for that part; builders return finished text, so the
 * consumer does no arithmetic. Parts without a builder go through `genericRows`, and members not
 * listed in `KNOWN_KEYS` are added at the end. Unreadable values become a dash, a zero or no row,
 * depending on the builder.
 */
import { formatMoney, formatNumber, inOneLine } from '@/api/formatters';
import type { ZReport } from '@/api/records/business';
import { sumMoney } from '../money';
import { diffTone, type ZTone } from './cashDifference';
import { FIELD_LABELS, genericRows, numberRows } from './genericRows';
import { periodText } from './periodText';
import { arr, count, first, labelOf, money, num, obj, objs, plainNumber, str } from './zValues';

export interface ZKvRow {
  label: string;
  value: string;
  sub?: string;
  tone?: ZTone;
  /** The row is a total. */
  strong?: boolean;
  /** Marks the row that matters most, the cash difference. */
  highlight?: boolean;
}

/**
 * The cells follow the order of `head`: rate, base, tax, gross. The shared text pairs each cell
 * with its heading by position, so rows, head and foot must change together.
 */
type TableRow = [string, string, string, string];

/**
 * `kind` tells which fields exist, so a reader must check it before using `rows`, whose shape
 * differs between the two.
 */
export type ZSection = { key: string; title: string } & (
  | { kind: 'kv'; rows: ZKvRow[] }
  | { kind: 'table'; head: TableRow; rows: TableRow[]; foot?: TableRow }
);

export interface ZReportModel {
  zNo?: number;
  branch?: string;
  day?: string;
  period?: string;
  closedBy?: string;
  closedAt?: string;
  /** The recorded cash difference; one that is only computed stands in the cash section alone. */
  diff?: number;
  /**
   * The order here is the order of the shared text.
   */
  sections: ZSection[];
  /** Without its detail, a closing has only what the report itself says. */
  hasSnapshot: boolean;
}

type Members = Record<string, unknown>;

/**
 * A method that is not listed is shown under its own name, so a new one appears before it has a
 * label.
 */
const PAY_METHOD_LABELS: Record<string, string> = {
  card: 'Kart',
  cash: 'Nakit',
  meal: 'Yemek kartı',
  online: 'Online',
  account: 'Cari hesap',
  fx: 'Döviz',
  points: 'Puan',
  other: 'Diğer',
};

/**
 * Several spellings share one label, but entries are not merged: `dine_in` and `table` in the same
 * closing give two rows called "Masa".
 */
const ORDER_TYPE_LABELS: Record<string, string> = {
  dine_in: 'Masa',
  table: 'Masa',
  takeaway: 'Gel al',
  take_away: 'Gel al',
  pickup: 'Gel al',
  delivery: 'Paket',
  package: 'Paket',
  online: 'Online',
  quick: 'Hızlı satış',
};

/** Turns a closing into what is shown and shared of it. Whatever the detail holds, nothing in it can make this fail. */
export function buildModel(report: ZReport): ZReportModel {
  // An empty detail `{}` still counts as a snapshot; only a value that `obj` does not accept as an
  // object leaves this undefined.
  const snapshot = obj(report.snapshot);
  const detail = snapshot ?? {};
  // For number, person and closing time the report wins and the detail only fills gaps. Receipts
  // and cash are written out directly, so they stay even without a detail; the other sections pass
  // through `kv` or `taxTable` and vanish when empty. For the generic blocks the block's own
  // labels override the shared ones, so `count` reads "Açık hesap" under accounts but "Adet" under
  // waste.
  return {
    zNo: num(report.z_no) ?? num(detail.zNo),
    branch: str(report.branch?.name),
    day: str(report.business_day),
    period: periodText(str(detail.from), str(detail.to)),
    closedBy: str(report.closed_by) ?? str(detail.closedBy),
    closedAt: str(report.closed_at) ?? str(detail.closedAt),
    diff: num(report.cash_diff),
    hasSnapshot: snapshot !== undefined,
    sections: [
      { key: 'receipts', title: 'Fişler', kind: 'kv', rows: receiptRows(report, obj(detail.receipts)) },
      ...kv('payments', 'Ödemeler', paymentRows(objs(detail.payments))),
      ...taxTable(objs(detail.taxes)),
      ...kv('orderTypes', 'Sipariş türleri', objs(detail.orderTypes).map(orderTypeRow)),
      ...kv('cashiers', 'Kasiyerler', objs(detail.cashiers).map(cashierRow)),
      { key: 'cash', title: 'Kasa', kind: 'kv', rows: cashRows(report, obj(detail.cash)) },
      ...kv('fx', 'Döviz', currencyRows(detail.fx)),
      ...kv('tips', 'Bahşiş', tipRows(obj(detail.tips))),
      ...GENERIC_BLOCKS.flatMap(([key, title, labels]) =>
        kv(key, title, genericRows(detail[key], { ...FIELD_LABELS, ...labels })),
      ),
      ...unlistedSections(detail),
    ],
  };
}

/**
 * The result is a list so that it can be spread into the sections: no rows means no heading
 * either.
 */
const kv = (key: string, title: string, rows: ZKvRow[]): ZSection[] =>
  rows.length ? [{ key, title, kind: 'kv', rows }] : [];

/** A row for a member that may be missing. */
const ifMoney = (label: string, value: unknown, more?: Partial<ZKvRow>): ZKvRow[] =>
  num(value) === undefined ? [] : [{ label, value: money(value), ...more }];

// Sales ----------------------------------------------------------------------

function receiptRows(report: ZReport, receipts: Members | undefined): ZKvRow[] {
  // Here the detail comes first and the report is the fallback, the reverse of the head. A net of
  // 0 in the detail is kept, since `??` passes over only null and undefined.
  const net = num(receipts?.net) ?? report.net;
  const counted: ZKvRow = { label: 'Fiş sayısı', value: count(receipts?.count ?? report.receipts) };
  const total: ZKvRow = { label: 'Net', value: money(net), strong: true };
  if (!receipts) return [counted, total];
  // One readable number is enough for the row: a first number of 39801 without a last one gives
  // "39801 – —".
  const numbers = [num(receipts.firstNo), num(receipts.lastNo)];
  return [
    counted,
    ...(numbers.some((number) => number !== undefined)
      ? [{ label: 'Fiş no', value: numbers.map((number) => number ?? '—').join(' – ') }]
      : []),
    { label: 'Brüt', value: money(receipts.gross) },
    { label: 'İndirimler', value: money(receipts.discounts) },
    ...ifMoney('Kampanya', receipts.promos, { sub: 'İndirimlerin içinde' }),
    total,
    ...takenBack('İadeler', obj(receipts.refunds), 'warn'),
    ...takenBack('İptaller', obj(receipts.voids), 'bad'),
  ];
}

function takenBack(label: string, taken: Members | undefined, tone: ZTone): ZKvRow[] {
  if (!taken) return [];
  // The tone depends on the count and not on the amount, so a closing with zero refunds shows the
  // row without colour.
  const some = (num(taken.count) ?? 0) > 0;
  return [{ label, value: money(taken.amount), sub: `${count(taken.count)} fiş`, tone: some ? tone : undefined }];
}

function paymentRows(payments: Members[]): ZKvRow[] {
  if (!payments.length) return [];
  // A missing amount counts as 0 both in its row and in the total, so the rows shown add up to the
  // sum below them.
  const amounts = payments.map((payment) => num(payment.amount) ?? 0);
  const rows = payments.map((payment, index): ZKvRow => {
    const label = labelOf(PAY_METHOD_LABELS, str(payment.method) ?? 'other');
    const provider = str(payment.provider);
    const times = `${count(payment.count)} işlem`;
    // The provider is named only when it adds something: "Kart Yemek" stands beside "Yemek kartı",
    // but "Nakit" is not repeated under "Nakit".
    return {
      label,
      value: formatMoney(amounts[index]),
      sub: provider && provider !== label ? `${provider} · ${times}` : times,
    };
  });
  return [...rows, { label: 'Toplam', value: formatMoney(sumMoney(amounts)), strong: true }];
}

function taxTable(taxes: Members[]): ZSection[] {
  if (!taxes.length) return [];
  // Numbers are kept apart from the formatted cells so that the foot can add them. A recorded
  // gross is used as it stands; without one, base 1000 and tax 100 give 1100.
  const amounts = taxes.map((entry) => {
    const base = num(entry.base) ?? 0;
    const tax = num(entry.tax) ?? 0;
    return [base, tax, num(entry.gross) ?? sumMoney([base, tax])] as const;
  });
  const rows = taxes.map((entry, index): TableRow => {
    const rate = num(entry.rate);
    // The index is certain to exist, because `amounts` was made from the same list, one entry for
    // each tax.
    const [base, tax, gross] = amounts[index]!;
    return [
      rate === undefined ? '—' : `%${plainNumber(rate, 1)}`,
      formatMoney(base),
      formatMoney(tax),
      formatMoney(gross),
    ];
  });
  // Adds one column over all the rates. The foot appears only from two rates on, since with one it
  // would repeat the row.
  const sum = (column: 0 | 1 | 2) => formatMoney(sumMoney(amounts.map((entry) => entry[column])));
  return [
    {
      key: 'taxes',
      title: 'KDV',
      kind: 'table',
      head: ['Oran', 'Matrah', 'KDV', 'Toplam'],
      rows,
      foot: rows.length > 1 ? ['Toplam', sum(0), sum(1), sum(2)] : undefined,
    },
  ];
}

/**
 * `count` is renamed to `times` because the formatter of the same name is called in the body;
 * without this the member would hide it.
 */
const orderTypeRow = ({ type, amount, count: times }: Members): ZKvRow => ({
  label: labelOf(ORDER_TYPE_LABELS, str(type) ?? '—'),
  value: money(amount),
  sub: `${count(times)} fiş`,
});

const cashierRow = ({ name, amount, count: times }: Members): ZKvRow => ({
  label: str(name) ?? '—',
  value: money(amount),
  sub: `${count(times)} fiş`,
});

// Cash -----------------------------------------------------------------------

/** Members of the cash detail that need no row from `numberRows`. */
const CASH_KEYS = 'opening sales in out drops expected counted refunds fx shifts difference diff'.split(' ');

function cashRows(report: ZReport, cash: Members | undefined): ZKvRow[] {
  // The source is chosen once for both figures: if there is a cash detail, a figure it lacks stays
  // missing and is not taken from the report, so the two never mix sources.
  const expected = num(cash ? cash.expected : report.expected_cash);
  const counted = num(cash ? cash.counted : report.counted_cash);
  // The recorded difference wins. Otherwise it is counted minus expected, 1845.5 − 1850 = −4.5,
  // and with either one missing it stays undefined, which shows "—" in the muted tone.
  const difference =
    num(report.cash_diff) ??
    (expected === undefined || counted === undefined ? undefined : sumMoney([counted, -expected]));
  const shifts = arr(cash?.shifts).length;
  // `numberRows` comes last and adds numbers the till wrote under other names. A member that gets
  // a row of its own here must also be in `CASH_KEYS`, or it would appear twice.
  return [
    ...ifMoney('Açılış', cash?.opening),
    ...ifMoney('Nakit satış', cash?.sales),
    ...ifMoney('Kasaya giriş', cash?.in),
    ...ifMoney('Kasadan çıkış', cash?.out),
    ...ifMoney('Kasa boşaltma', cash?.drops),
    { label: 'Beklenen', value: formatMoney(expected), strong: true },
    { label: 'Sayılan', value: counted === undefined ? 'Sayılmadı' : formatMoney(counted) },
    { label: 'Fark', value: signed(difference), strong: true, highlight: true, tone: diffTone(difference) },
    ...ifMoney('Nakit iade', cash?.refunds),
    ...Object.entries(obj(cash?.fx) ?? {}).flatMap(([currency, till]) => currencyTill(currency, obj(till))),
    ...(shifts ? [{ label: 'Kasa vardiyası', value: formatNumber(shifts) }] : []),
    ...numberRows(cash ?? {}, CASH_KEYS),
  ];
}

/**
 * The sign is written by hand and the amount formatted without one, so a surplus gets a visible
 * plus. Zero gets no sign, while −0.004 still reads "−0,00 ₺".
 */
function signed(difference: number | undefined): string {
  if (difference === undefined) return '—';
  return `${difference > 0 ? '+' : difference < 0 ? '−' : ''}${formatMoney(Math.abs(difference))}`;
}

const inCurrency = (amount: number, currency: string) => `${formatNumber(amount, 2)} ${currency}`;

/**
 * A till that is an empty object still gets its row, marked "Sayılmadı"; one that is not an
 * object, such as a bare 4, gets none.
 */
function currencyTill(currency: string, till: Members | undefined): ZKvRow[] {
  if (!till) return [];
  const counted = num(till.counted);
  const expected = num(till.expected);
  return [
    {
      label: `${currency} kasası`,
      value: counted === undefined ? 'Sayılmadı' : inCurrency(counted, currency),
      sub: expected === undefined ? undefined : `Beklenen ${inCurrency(expected, currency)}`,
    },
  ];
}

// Foreign currency and tips --------------------------------------------------

/** Some tills write a list of payments, others one member for each currency. */
function currencyRows(fx: unknown): ZKvRow[] {
  if (Array.isArray(fx)) {
    return objs(fx).map((payment) => {
      // List entries spell their members in several ways, and the first readable one counts. An
      // entry without a currency or amount still gets a row, with dashes in their place.
      const times = first(num, payment, 'count', 'receipts');
      return currencyRow(first(str, payment, 'currency', 'code', 'cur') ?? '—', payment, [
        first(num, payment, 'tl', 'try', 'value'),
        times === undefined ? undefined : `${formatNumber(times)} işlem`,
      ]);
    });
  }
  return Object.entries(obj(fx) ?? {}).flatMap(([currency, value]) => {
    const amount = num(value);
    // A bare number is the amount in that currency, so `{ EUR: 20 }` gives "20,00 EUR". An object
    // may add its value in lira, and anything else is left out.
    if (amount !== undefined) return { label: currency, value: inCurrency(amount, currency) };
    const payment = obj(value);
    return payment ? currencyRow(currency, payment, [first(num, payment, 'tl', 'try')]) : [];
  });
}

function currencyRow(currency: string, payment: Members, [lira, times]: [lira?: number, times?: string]): ZKvRow {
  const amount = num(payment.amount);
  // Either part may be absent: 748 lira and 2 payments give "≈ 748,00 ₺ · 2 işlem", and with
  // neither the empty text becomes undefined below, so no blank line is shown.
  const sub = inOneLine(lira === undefined ? undefined : `≈ ${formatMoney(lira)}`, times);
  return {
    label: currency,
    value: amount === undefined ? '—' : inCurrency(amount, currency),
    sub: sub || undefined,
  };
}

/**
 * Known members get translated labels, and the same names are then skipped in `numberRows`. A
 * further member such as `pool: 1.5` follows under its own name.
 */
function tipRows(tips: Members | undefined): ZKvRow[] {
  if (!tips) return [];
  return [
    ...ifMoney('Kart', tips.card),
    ...ifMoney('Nakit', tips.cash),
    ...ifMoney('Toplam', tips.total, { strong: true }),
    ...(num(tips.count) === undefined ? [] : [{ label: 'İşlem', value: count(tips.count) }]),
    ...numberRows(tips, ['card', 'cash', 'total', 'count']),
  ];
}

// What has no rule of its own ------------------------------------------------

const GENERIC_BLOCKS: [key: string, title: string, labels: Record<string, string>][] = [
  ['accounts', 'Açık hesaplar', { open: 'Açık hesap', count: 'Açık hesap', amount: 'Tutar' }],
  ['itemVoids', 'Ürün iptalleri', { count: 'Adet', amount: 'Tutar', reasons: 'Neden', items: 'Ürün' }],
  ['waste', 'Zayi', { count: 'Adet', amount: 'Tutar', items: 'Ürün' }],
  ['tableOps', 'Masa işlemleri', {}],
];

/** Members with a section of their own, and those that the head of the report shows. */
const KNOWN_KEYS = (
  'from to receipts payments taxes orderTypes cashiers cash fx tips accounts itemVoids waste tableOps zNo closedBy ' +
  'closedAt branch businessDay business_day'
).split(' ');

/** What a newer till adds is shown under its own name rather than left out. */
function unlistedSections(detail: Members): ZSection[] {
  // A member that gains a section of its own in `buildModel` must also be added to `KNOWN_KEYS`,
  // or it would be shown a second time here.
  const unlisted = Object.entries(detail).filter(([name]) => !KNOWN_KEYS.includes(name));
  // Objects and lists each get a section, and loose numbers, also those written as text, are
  // gathered in "other". The `x-` prefix keeps a member that is itself called `other` from sharing
  // that section's key.
  return [
    ...unlisted.flatMap(([name, value]) =>
      typeof value === 'object' ? kv(`x-${name}`, name, genericRows(value)) : [],
    ),
    ...kv('other', 'Diğer', numberRows(detail, KNOWN_KEYS)),
  ];
}
