import { formatNumber, formatQty, formatTime } from '@/api/formatters';
import type { DashboardSummary, TodayReport } from '@/api/records/business';
import type { KitchenForecast, TableList } from '@/api/records/restaurant';
import type { Me } from '@/api/records/session';
import { isPlatformOwner } from '@/api/sessionStore';
import type { BizAccess } from '../../core/bizAccessRules';
import { ROUTES } from '../../core/bizRoutes';
import { receiptSpark, urgentTables } from './homeForecasts';

// Which blocks are shown -----------------------------------------------------

export interface HomeSwitches {
  platformOwner: boolean;
  /** A platform owner who has opened no tenant. */
  tenantNeeded: boolean;
  dashboard: boolean;
  reports: boolean;
}

/** The home has no module gate: an account that may see none of its figures still has its messages here. */
export function homeSwitches(me: Me | null, tenantOverride: number | null, access: BizAccess): HomeSwitches {
  const platformOwner = isPlatformOwner(me);
  const tenantNeeded = platformOwner && tenantOverride === null;
  const dashboard = !tenantNeeded && me?.permissions.dashboard !== false;
  return { platformOwner, tenantNeeded, dashboard, reports: dashboard && access.reports };
}

/** How a query stands. What has come once stays on screen, whatever becomes of a later refresh. */
export type Standing = 'off' | 'coming' | 'failed' | 'here';

interface HomeAnswers {
  summary: Standing;
  /** The last attempt to fetch the summary has failed. An earlier answer may still be on screen. */
  summaryFailed: boolean;
  /** The server wants a tenant to be chosen first. */
  tenantRequired: boolean;
  today: Standing;
  sales: Standing;
}

export interface HomeBlocks {
  summaryError: boolean;
  tenantCard: boolean;
  hero: Standing;
  indicators: 'coming' | 'here';
  /** The grid tells what was sold, where the large card with the turnover is missing. */
  salesCards: boolean;
  payments: Standing;
  toMessages: boolean;
}

export function homeBlocks(switches: HomeSwitches, answers: HomeAnswers): HomeBlocks {
  const { tenantNeeded, dashboard, reports } = switches;
  const { summary, summaryFailed, tenantRequired, today, sales } = answers;
  const hero = reports ? today : 'off';
  return {
    summaryError: dashboard && summaryFailed && !tenantRequired,
    tenantCard: tenantNeeded || tenantRequired,
    hero,
    indicators: dashboard && summary === 'coming' ? 'coming' : 'here',
    salesCards: hero !== 'coming' && hero !== 'here',
    payments: reports ? sales : 'off',
    toMessages: !dashboard && !tenantNeeded,
  };
}

// Chips ----------------------------------------------------------------------

interface BranchFacts {
  /** Whose figures the summary holds. */
  shown: string | undefined;
  selected: number | null;
  canSwitch: boolean;
  own: string | undefined;
}

export function branchChip({ shown, selected, canSwitch, own }: BranchFacts): string {
  if (shown) return shown;
  if (selected !== null) return 'Şube';
  return canSwitch ? 'Tüm şubeler' : own || 'Merkez';
}

export function shiftChip({ open, opened_at }: NonNullable<DashboardSummary['shift']>): string {
  if (!open) return 'Vardiya kapalı';
  const since = formatTime(opened_at);
  return since ? `Vardiya ${since}'den beri açık` : 'Vardiya açık';
}

// Under the hero -------------------------------------------------------------

/** Advice for the kitchen when the coming hour will be busy. */
export function kitchenTip(forecast: KitchenForecast | undefined): string | null {
  if (!forecast?.ready || (forecast.level !== 'busy' && forecast.level !== 'rush')) return null;
  const { level, expected, normal, prep } = forecast;
  const very = level === 'rush' ? 'çok ' : '';
  const usual = normal ? ` (normalde ${formatNumber(normal)})` : '';
  const first = prep[0];
  const ahead = first ? ` Şimdiden ${formatQty(first.qty)} ${first.name} hazırlatın.` : '';
  return `Önümüzdeki saat ${very}yoğun: ~${formatQty(expected)} sipariş bekleniyor${usual}.${ahead}`;
}

/** What the tiles under the turnover show of the report. */
export interface TileFigures {
  receipts: number;
  average: number;
  receiptsByHour: number[];
}

export const tileFigures = (report: TodayReport): TileFigures => ({
  receipts: report.today.receipts,
  average: report.today.avg_ticket,
  receiptsByHour: receiptSpark(report),
});

export interface TableFigures {
  busy: number;
  total: number;
  /** Tables that need a waiter. */
  hot: number;
}

export const tableFigures = ({ tables }: TableList): TableFigures => ({
  busy: tables.filter(({ status }) => status !== 'empty').length,
  total: tables.length,
  hot: urgentTables(tables).length,
});

export interface Tile {
  label: string;
  value: string;
  unit?: string;
  spark?: number[];
  squares?: { on: number; total: number; hot?: number };
  href?: string;
}

interface TileInput {
  figures: TileFigures;
  tables: TableFigures | undefined;
  openCalls: number;
  tableCalls: boolean;
}

export function dayTiles({ figures, tables, openCalls, tableCalls }: TileInput): Tile[] {
  let sum = 0;
  const soFar = figures.receiptsByHour.map((count) => {
    sum += count;
    return count ? sum : 0;
  });
  return [
    {
      label: 'Fiş',
      value: formatNumber(figures.receipts),
      spark: figures.receiptsByHour,
      href: ROUTES.reports,
    },
    { label: 'Ort. sepet', value: formatNumber(figures.average), unit: ' ₺', spark: soFar, href: ROUTES.reports },
    tables
      ? {
          label: 'Doluluk',
          value: String(tables.busy),
          unit: `/${tables.total}`,
          squares: { on: tables.busy, total: tables.total, hot: tables.hot },
          href: ROUTES.waiter,
        }
      : {
          label: 'Garson çağrısı',
          value: formatNumber(openCalls),
          spark: [],
          href: tableCalls ? ROUTES.tableCalls : undefined,
        },
  ];
}
