import type { DiningTable } from '@/api/records/restaurant';

/** The main room, to which all tables without an area of their own belong. */
export const MAIN_AREA = 'Salon';

const AREA_AND_NUMBER = /^([A-Za-zÇĞİÖŞÜçğıöşü]{3,})\s*[0-9]*$/;

/** The area that a table's code names: "Bahçe 1" stands in Bahçe. */
export const areaOf = (code: string): string => AREA_AND_NUMBER.exec(code.trim())?.[1] ?? MAIN_AREA;

const inOrder = (a: string, b: string) => Number(b === MAIN_AREA) - Number(a === MAIN_AREA) || a.localeCompare(b, 'tr');

export const areasOf = (tables: readonly DiningTable[]): string[] =>
  [...new Set(tables.map(({ code }) => areaOf(code)))].sort(inOrder);
