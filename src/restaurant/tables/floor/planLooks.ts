import type { DiningTable, TableStatus } from '@/api/records/restaurant';
import { qtyText } from '../../core/amounts';
import type { TableAlert } from '../../core/tableAlerts';
import { sinceLabel } from './floorLayout';

export interface PlanLook {
  /** Top and bottom of the table's gradient. */
  fill: readonly [string, string];
  line: string;
  /** Colour of the small text under the code. */
  sub: string;
  /** What a screen reader says. */
  spoken: string;
}

/** The plan's own colours: lists show the same states in others. */
export const PLAN_LOOKS: Record<TableStatus, PlanLook> = {
  occupied: { fill: ['#1f3b31', '#16271f'], line: '#34d399', sub: '#6ee7b7', spoken: 'dolu' },
  bill: { fill: ['#173246', '#112332'], line: '#38bdf8', sub: '#7dd3fc', spoken: 'hesap istedi' },
  reserved: { fill: ['#26213a', '#1c1830'], line: '#a78bfa', sub: '#c4b5fd', spoken: 'rezerve' },
  empty: { fill: ['#2a2a2f', '#1f1f23'], line: 'rgba(255,255,255,0.12)', sub: '#a1a1aa', spoken: 'boş' },
};

/** A table that nobody has been to for too long. */
export const MARKED = { fill: ['#4a1a24', '#33121a'], line: '#f43f5e', sub: '#fecdd3', chair: '#f87171' } as const;

export const SELECTED = '#a78bfa';
export const READY = '#fbbf24';
/** What a waiter has taken down and not sent. */
export const UNSENT = '#f4f4f5';

/** A status that this app does not know is drawn as an empty table. */
export const planStatus = (status: string): TableStatus =>
  Object.hasOwn(PLAN_LOOKS, status) ? (status as TableStatus) : 'empty';

/** A hint to sell more leaves the plan as it is. */
export const isMarking = (alert: TableAlert | undefined): alert is TableAlert =>
  alert !== undefined && alert.kind !== 'upsell';

export function subLabel({ status, seats, since_min }: DiningTable, alert: TableAlert | undefined): string | null {
  if (isMarking(alert)) return `${alert.min} dk`;
  if (status === 'bill') return 'hesap';
  return status === 'occupied' && since_min !== null ? sinceLabel(seats, since_min) : null;
}

export function tableLabel(
  { code, status, ready = 0 }: DiningTable,
  alert: TableAlert | undefined,
  unsent: number,
): string {
  const parts = [`Masa ${code}`, PLAN_LOOKS[planStatus(status)].spoken];
  if (unsent > 0) parts.push(`gönderilmemiş ${qtyText(unsent)} ürün`);
  if (ready > 0) parts.push(`${ready} tabak hazır`);
  if (isMarking(alert)) parts.push('uzun süredir uğranmadı');
  return parts.join(', ');
}

/** A name that would cover the neighbours loses its middle: its end tells "Bahçe 11" from "Bahçe 12". */
export function shortCode(code: string, most: number): string {
  const letters = [...code];
  if (letters.length <= most) return code;
  const end = Math.max(1, Math.floor((most - 1) / 2));
  return [...letters.slice(0, Math.max(1, most - 1 - end)), '…', ...letters.slice(-end)].join('');
}
