import type { DiningTableDetail, TableLine } from '@/api/records/restaurant';
import type { SeenTable } from '../core/waiterCarts';

/** What rounded minutes and a slow answer may add to the time for which a table has been open. */
const SLACK_MIN = 2;

const isOpen = ({ status }: DiningTableDetail) => status === 'occupied' || status === 'bill';

/** Numbers of lines may begin anew with the next guests. */
const isSame = (a: TableLine, b: TableLine) => a.id === b.id && a.name === b.name && a.at === b.at;

/**
 * Whether the guests of a table have left it since it was seen: nothing that they had ordered stands there any more or,
 * before their first order, the table is closed or was opened at another time. Where the till knew of nobody, nobody is
 * missed.
 */
export function haveLeft({ table: before, at }: SeenTable, now: DiningTableDetail): boolean {
  if (before.lines.length) return !before.lines.some((line) => now.lines.some((other) => isSame(line, other)));
  if (!isOpen(before) || !isOpen(now)) return isOpen(before);
  if (before.since_min === null || now.since_min === null) return false;
  const passed = now.since_min - before.since_min;
  return passed < 0 || passed > (Date.now() - at) / 60_000 + SLACK_MIN;
}
