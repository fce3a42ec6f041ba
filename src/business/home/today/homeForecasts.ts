import { weekdayName, weekdayOf as weekdayNumber } from '@/api/businessDays';
import { formatNumber, formatTime, MONTHS, trLower, WEEKDAYS } from '@/api/formatters';
import type { TodayReport } from '@/api/records/business';
import type { DiningTable, MenuRunout, ShiftNoteList } from '@/api/records/restaurant';
import { type TableAlert, tableAlerts } from '@/restaurant/core/tableAlerts';

// Turnover -------------------------------------------------------------------

/** The forecast takes no day for quieter or busier than this, compared with last week's. */
const LEAST_RATIO = 0.2;
const MOST_RATIO = 3;

const sumOf = (amounts: readonly number[]): number => amounts.reduce((sum, amount) => sum + amount, 0);

/** How many hours of the day have begun. A server may leave out hours without sales: the last figure counts. */
const begunHours = ({ hours }: TodayReport): number => hours.findLastIndex((row) => row.today !== null) + 1;

/** Today's turnover at closing time, if the rest of the day goes as last week's did in proportion. */
export function dayForecast(report: TodayReport): number | null {
  const { net } = report.today;
  const begun = begunHours(report);
  const lastWeek = report.hours.map((row) => row.last_week);
  const base = sumOf(lastWeek.slice(0, begun));
  if (begun < 2 || base <= 0) return null;
  const ratio = Math.min(MOST_RATIO, Math.max(LEAST_RATIO, net / base));
  return Math.round(net + sumOf(lastWeek.slice(begun)) * ratio);
}

/** x runs from 0 to 1 over the day. */
export interface SeriesPoint {
  x: number;
  value: number;
}

export interface ChartSeries {
  today: SeriesPoint[];
  lastWeek: SeriesPoint[];
  /** From today's last point to closing time; empty when there is no forecast. */
  forecast: SeriesPoint[];
  max: number;
}

function runningTotals(amounts: readonly number[], steps: number): SeriesPoint[] {
  let total = 0;
  return amounts.map((amount, index) => {
    total += amount;
    return { x: index / steps, value: total };
  });
}

export function chartSeries(report: TodayReport): ChartSeries {
  const { hours } = report;
  const steps = Math.max(1, hours.length - 1);
  const lastWeek = runningTotals(
    hours.map((row) => row.last_week),
    steps,
  );
  const today = runningTotals(
    hours.slice(0, begunHours(report)).map((row) => row.today ?? 0),
    steps,
  );
  const forecast = dayForecast(report);
  const now = today.at(-1);
  return {
    today,
    lastWeek,
    forecast: now && forecast !== null ? [now, { x: 1, value: forecast }] : [],
    max: Math.max(1, lastWeek.at(-1)?.value ?? 0, now?.value ?? 0, forecast ?? 0),
  };
}

/** Today's receipts by hour, as far as the day has come. */
export const receiptSpark = (report: TodayReport): number[] =>
  report.hours.slice(0, begunHours(report)).map((row) => row.today_receipts ?? 0);

/** What stands above the chart: the figures of now, or those of the hour under a finger. */
export interface DayReading {
  /** The time under the finger, null without one. */
  at: string | null;
  /** `at` is still to come. `net` is then the turnover so far. */
  toCome: boolean;
  net: number;
  lastWeek: number;
  changePct: number | null;
}

/** The day as it stood at the end of an hour. Hours to come tell only of last week. */
export function dayReading(report: TodayReport, hour: number | null): DayReading {
  const { today, last_week, change_pct, hours } = report;
  const begun = begunHours(report);
  const now = { at: null, toCome: false, net: today.net, lastWeek: last_week.same_time.net, changePct: change_pct };
  const row = hour === null ? undefined : hours[hour];
  if (hour === null || !row || hour === begun - 1) return now;
  const passed = hours.slice(0, hour + 1);
  const at = `${String((row.hour + 1) % 24).padStart(2, '0')}:00`;
  const lastWeek = sumOf(passed.map((one) => one.last_week));
  if (hour >= begun) return { at, toCome: true, net: today.net, lastWeek, changePct: null };
  const net = sumOf(passed.map((one) => one.today ?? 0));
  return { at, toCome: false, net, lastWeek, changePct: lastWeek > 0 ? ((net - lastWeek) / lastWeek) * 100 : null };
}

// What needs a hand ----------------------------------------------------------

export interface AttentionItem {
  key: string;
  kind: 'table' | 'runout' | 'notes';
  tone: 'danger' | 'warning' | 'info';
  title: string;
  sub: string;
  /** The word on the row's button. */
  action: string;
  href: string;
}

interface AttentionInput {
  tables?: readonly DiningTable[];
  runout?: MenuRunout;
  /** When `runout` came: the minutes in it count from then. */
  runoutAt?: number;
  notes?: ShiftNoteList;
  tableHref: (code: string) => string;
  menuHref: string;
  notesHref: string;
}

const MOST_ITEMS = 4;
const MOST_RUNOUTS = 2;
/** In minutes. A dish that runs out later needs no attention yet. */
const RUNOUT_SOON = 240;

/** Tables first, then dishes that run out, then the team's notes. */
export function attentionItems(input: AttentionInput): AttentionItem[] {
  return [...tableItems(input), ...runoutItems(input), ...noteItems(input)].slice(0, MOST_ITEMS);
}

/** Tables to which somebody has to go now. That guests might like a dessert is not urgent. */
export const urgentTables = (tables: readonly DiningTable[]): TableAlert[] =>
  tableAlerts(tables)
    .filter(({ kind }) => kind !== 'upsell')
    .slice(0, MOST_ITEMS);

function tableItems({ tables = [], tableHref }: AttentionInput): AttentionItem[] {
  return urgentTables(tables).map(({ code, kind, min }) => ({
    key: `t:${code}:${kind}`,
    kind: 'table',
    tone: 'danger',
    ...(kind === 'cold'
      ? { title: `${code}: tabak ${min} dk'dır bekliyor`, sub: 'Mutfakta hazır, masaya götürülmedi' }
      : { title: `${code}: ${min} dk'dır sipariş alınmadı`, sub: 'Masaya uğrayın' }),
    action: 'Git',
    href: tableHref(code),
  }));
}

function runoutItems({ runout, runoutAt = Date.now(), menuHref }: AttentionInput): AttentionItem[] {
  const soon = (runout?.items ?? []).flatMap((item) =>
    item.eta_min !== null && item.eta_min <= RUNOUT_SOON ? { ...item, eta: item.eta_min } : [],
  );
  return soon.slice(0, MOST_RUNOUTS).map(({ id, name, eta, portions_left, per_hour }) => {
    const pace = per_hour ? Math.round(per_hour * 10) / 10 : 0;
    const selling = per_hour ? ` · saatte ${formatNumber(pace, Number.isInteger(pace) ? 0 : 1)} satıyor` : '';
    return {
      key: `r:${id}`,
      kind: 'runout',
      tone: 'warning',
      title: `${name} ${formatTime(runoutAt + eta * 60_000)}'da biter`,
      sub: `${portions_left} porsiyon kaldı${selling}`,
      action: 'Hazırlat',
      href: menuHref,
    };
  });
}

function noteItems({ notes, notesHref }: AttentionInput): AttentionItem[] {
  if (!notes?.open) return [];
  return [
    {
      key: 'notes',
      kind: 'notes',
      tone: 'info',
      title: `${notes.open} vardiya notu açık`,
      sub: notes.notes.find((note) => !note.resolved)?.summary || 'Ekibin notları',
      action: 'Bak',
      href: notesHref,
    },
  ];
}

// Days -----------------------------------------------------------------------

export const dayLabel = (date: Date = new Date()): string =>
  `${WEEKDAYS[date.getDay()]} · ${date.getDate()} ${MONTHS[date.getMonth()]}`;

/** The weekday as it stands in a sentence. */
export const weekdayOf = (day: string): string =>
  /^\d{4}-\d{2}-\d{2}$/.test(day) ? trLower(weekdayName(weekdayNumber(day))) : 'hafta';
