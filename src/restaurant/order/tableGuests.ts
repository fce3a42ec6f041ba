import type { DiningTableDetail, TableLine } from '@/api/records/restaurant';
import type { SeenTable } from '../core/waiterCarts';

/** What rounded minutes and a slow answer may add to the time for which a table has been open. */
const SLACK_MIN = 2;
/** By then the till knows of guests who have come to stay. */
const UNKNOWN_MIN = 30;

export const isOpen = ({ status }: DiningTableDetail) => status === 'occupied' || status === 'bill';

/** Numbers of lines may begin anew with the next guests. */
const isSame = (a: TableLine, b: TableLine) => a.id === b.id && a.name === b.name && a.at === b.at;

/**
 * Whether the guests of a table have left it since it was seen: nothing that they had ordered stands there any more or,
 * before their first order, the table is closed or was opened at another time. Guests of whom the till knew nothing are
 * missed only after long.
 */
export function haveLeft({ table: before, at }: SeenTable, { table: now, at: later }: SeenTable): boolean {
  if (before.lines.length) return !before.lines.some((line) => now.lines.some((other) => isSame(line, other)));
  const passed = (later - at) / 60_000;
  if (!isOpen(before)) return passed - (now.since_min ?? 0) > UNKNOWN_MIN;
  if (!isOpen(now)) return true;
  if (before.since_min === null || now.since_min === null) return false;
  return now.since_min < before.since_min || now.since_min - before.since_min > passed + SLACK_MIN;
}
