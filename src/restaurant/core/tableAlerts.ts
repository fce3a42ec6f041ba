import type { DiningTable } from '@/api/records/restaurant';

export type TableAlertKind = 'cold' | 'no_order' | 'upsell';

export interface TableAlert {
  /** The table's code. */
  code: string;
  kind: TableAlertKind;
  /** How long it has been waiting, in minutes. */
  min: number;
  text: string;
}

/** After how many minutes a table asks for a waiter. */
const ALERT_MIN: Record<TableAlertKind, number> = { cold: 5, no_order: 10, upsell: 35 };

/** The most urgent first. */
const ORDER: readonly TableAlertKind[] = ['cold', 'no_order', 'upsell'];

const TEXTS: Record<TableAlertKind, (min: number) => string> = {
  cold: (min) => `Tabak ${min} dk'dır mutfakta bekliyor`,
  no_order: (min) => `${min} dk'dır sipariş alınmadı`,
  upsell: (min) => `${min} dk'dır yeni sipariş yok · tatlı, kahve öner`,
};

/** The tables that need a waiter now, at most one alert each: a cooling dish goes before everything else. */
export function tableAlerts(tables: readonly DiningTable[]): TableAlert[] {
  return tables
    .flatMap((table) => tableAlert(table) ?? [])
    .sort((a, b) => ORDER.indexOf(a.kind) - ORDER.indexOf(b.kind) || b.min - a.min);
}

function tableAlert({ code, status, items, ready = 0, ready_wait_min, idle_min }: DiningTable): TableAlert | null {
  const alert = (kind: TableAlertKind, min: number) => ({ code, kind, min, text: TEXTS[kind](min) });
  if (ready > 0 && ready_wait_min != null && ready_wait_min >= ALERT_MIN.cold) return alert('cold', ready_wait_min);
  if (idle_min == null || status === 'empty' || status === 'reserved') return null;
  if (items === 0 && idle_min >= ALERT_MIN.no_order) return alert('no_order', idle_min);
  if (items > 0 && status !== 'bill' && idle_min >= ALERT_MIN.upsell) return alert('upsell', idle_min);
  return null;
}
