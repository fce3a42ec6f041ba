import { trCompare } from '@/api/formatters';
import type { DiningTable } from '@/api/records/restaurant';
import { layoutTables, type PlacedTable } from './floorLayout';

/** The main room, to which all tables without an area of their own belong. */
export const MAIN_AREA = 'Salon';

const AREA_AND_NUMBER = /^([A-Za-zÇĞİÖŞÜçğıöşü]{3,})\s*[0-9]*$/;

/** The area that a table's code names: "Bahçe 1" stands in Bahçe. */
export const areaOf = (code: string): string => AREA_AND_NUMBER.exec(code.trim())?.[1] ?? MAIN_AREA;

const inOrder = (a: string, b: string) => Number(b === MAIN_AREA) - Number(a === MAIN_AREA) || trCompare(a, b);

export const areasOf = (tables: readonly DiningTable[]): string[] =>
  [...new Set(tables.map(({ code }) => areaOf(code)))].sort(inOrder);

const lieOver = (a: PlacedTable, b: PlacedTable) =>
  Math.abs(a.cx - b.cx) < (a.w + b.w) / 2 && Math.abs(a.cy - b.cy) < (a.h + b.h) / 2;

interface Plan {
  /** Its name, where there are several plans. */
  area: string | null;
  tables: readonly DiningTable[];
}

/**
 * One plan for all tables. Some arrange each area at the till as if it were alone: drawn together, its tables would
 * hide those of another, and a touch would open the wrong one.
 */
export function plansOf(tables: readonly DiningTable[]): Plan[] {
  const { placed } = layoutTables(tables, 1);
  const isHidden = placed.some((a) => placed.some((b) => areaOf(a.t.code) !== areaOf(b.t.code) && lieOver(a, b)));
  if (!isHidden) return [{ area: null, tables }];
  return areasOf(tables).map((area) => ({ area, tables: tables.filter(({ code }) => areaOf(code) === area) }));
}
