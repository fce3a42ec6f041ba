import { firstSign, formatNumber } from '@/api/formatters';
import type { TableLine } from '@/api/records/restaurant';
import {
  lineKeys,
  ownersOf,
  type SplitAssignments,
  splitByItems,
  splitEqual,
  splitUnits,
  toKurus,
} from '../core/billShares';

export type SplitMode = 'equal' | 'amount' | 'items';

export const MAX_PEOPLE = 8;

export interface PersonColors {
  bg: string;
  /** Of what stands on it. */
  fg: string;
}

const PEOPLE: readonly PersonColors[] = [
  { bg: '#a78bfa', fg: '#1e1b4b' },
  { bg: '#fb923c', fg: '#431407' },
  { bg: '#38bdf8', fg: '#082f49' },
  { bg: '#34d399', fg: '#052e16' },
  { bg: '#f472b6', fg: '#500724' },
  { bg: '#facc15', fg: '#422006' },
  { bg: '#a3e635', fg: '#1a2e05' },
  { bg: '#e879f9', fg: '#4a044e' },
];

export const person = (index: number): PersonColors => PEOPLE[index % PEOPLE.length]!;

// Texts ----------------------------------------------------------------------

/** Kuruş are written only where there are some. */
export const amountText = (amount: number): string => formatNumber(amount, toKurus(amount) % 100 ? 2 : 0);

export const nameOf = (names: readonly string[], index: number): string => names[index]?.trim() || `Kişi ${index + 1}`;

export function initialOf(names: readonly string[], index: number): string {
  return firstSign(names[index]?.trim() ?? '') || String(index + 1);
}

// Who pays what --------------------------------------------------------------

/** A table's bill and how it is divided so far. */
export interface Bill {
  mode: SplitMode;
  lines: readonly TableLine[];
  /** The table's total. */
  total: number;
  /** How many people share it. */
  n: number;
  assignments: SplitAssignments;
  /** What each says to pay, in lira. */
  typed: readonly number[];
}

export interface SplitTotals {
  perPerson: number[];
  /** What nobody pays yet. */
  left: number;
}

export function splitTotals({ mode, lines, total, n, assignments, typed }: Bill): SplitTotals {
  if (mode === 'equal') return { perPerson: splitEqual(total, n), left: 0 };
  if (mode === 'items') {
    const { perPerson, unassigned } = splitByItems(splitUnits(lines), assignments, n);
    return { perPerson, left: unassigned };
  }
  const perPerson = Array.from({ length: n }, (_, index) => typed[index] ?? 0);
  const paid = perPerson.reduce((sum, amount) => sum + toKurus(amount), 0);
  return { perPerson, left: Math.max(0, toKurus(total) - paid) / 100 };
}

/** Says that what is shared out is not the bill: people typed too much, or the till has given a discount. */
export function differenceText({ mode, total }: Bill, { perPerson, left }: SplitTotals): string | null {
  const difference = [...perPerson, left, -total].reduce((sum, amount) => sum + toKurus(amount), 0) / 100;
  if (!difference) return null;
  const what = mode === 'items' ? 'Ürünlerin toplamı' : 'Yazılan tutarlar';
  return `${what} hesaptan ${amountText(Math.abs(difference))} ₺ ${difference > 0 ? 'fazla' : 'eksik'}`;
}

// Taps -----------------------------------------------------------------------

const everyone = (n: number): number[] => Array.from({ length: n }, (_, index) => index);

const assigned = (assignments: SplitAssignments, changes: [key: string, owners: number[]][]): SplitAssignments =>
  new Map([...assignments, ...changes]);

/** Hands out the units of a line one by one; the tap after the last takes all of them back. */
export function tapLine(line: TableLine, assignments: SplitAssignments, selected: number, n: number): SplitAssignments {
  const keys = lineKeys(line);
  if (keys.length > 1) {
    const free = keys.find((key) => !ownersOf(assignments, key, n).length);
    return assigned(assignments, free ? [[free, [selected]]] : keys.map((key) => [key, []]));
  }
  const [key] = keys as [string];
  const owners = ownersOf(assignments, key, n);
  if (owners.length === 1 && owners[0] === selected) return assigned(assignments, [[key, everyone(n)]]);
  return assigned(assignments, [[key, owners.length === n && n > 1 ? [] : [selected]]]);
}

/** Gives everybody their one, or shares the whole line. */
export function holdLine(line: TableLine, assignments: SplitAssignments, n: number): SplitAssignments {
  const keys = lineKeys(line);
  const oneEach = keys.length > 1 && keys.length === n;
  return assigned(
    assignments,
    keys.map((key, unit) => [key, oneEach ? [unit] : everyone(n)]),
  );
}

/** Who pays for a line, the words for it, and whether some of it is still free. */
export function lineInfo(
  line: TableLine,
  assignments: SplitAssignments,
  n: number,
  names: readonly string[],
): { owners: number[]; sub: string; isOpen: boolean } {
  const units = lineKeys(line).map((key) => ownersOf(assignments, key, n));
  const owners = [...new Set(units.flat())].sort((a, b) => a - b);
  const first = units[0]!;
  const isOpen = units.some((unit) => !unit.length);
  const say = (sub: string) => ({ owners, sub, isOpen });

  if (!owners.length) return say('Kimse seçilmedi');
  if (units.length > 1 && units.length === n && owners.length === n && units.every((unit) => unit.length === 1)) {
    return say('Herkese bir');
  }
  if (first.length > 1 && units.every((unit) => unit.join() === first.join())) {
    return say(`${first.length} kişiye bölündü · ${amountText(splitEqual(line.total, first.length)[0]!)} ₺`);
  }
  return say(owners.map((owner) => nameOf(names, owner)).join(' · '));
}

/** Everybody behind the one who leaves moves up by one number. */
export const removePerson = (assignments: SplitAssignments, gone: number): SplitAssignments =>
  new Map(
    [...assignments].map(([key, owners]) => [
      key,
      owners.filter((owner) => owner !== gone).map((owner) => (owner > gone ? owner - 1 : owner)),
    ]),
  );

// The text for the till ------------------------------------------------------

const MODE_WORDS: Record<SplitMode, string> = { equal: 'eşit', amount: 'tutara göre', items: 'ürün ürün' };

interface Summary extends Bill, SplitTotals {
  /** The table's. */
  code: string;
  names: readonly string[];
}

export function splitSummary({ code, names, perPerson, left, ...bill }: Summary): string {
  const { mode, total } = bill;
  const difference = differenceText(bill, { perPerson, left });
  return [
    `Masa ${code} · hesap bölme (${MODE_WORDS[mode]})`,
    ...perPerson.map((amount, index) => {
      const items = mode === 'items' ? itemsOf(index, bill) : [];
      return `${nameOf(names, index)}: ${amountText(amount)} ₺${items.length ? ` — ${items.join(', ')}` : ''}`;
    }),
    ...(left > 0 ? [`Kalan: ${amountText(left)} ₺`] : []),
    // The till would take the parts for the bill.
    ...(difference ? [difference] : []),
    `Toplam: ${amountText(total)} ₺`,
  ].join('\n');
}

const itemsOf = (index: number, { lines, assignments, n }: Bill): string[] =>
  lines.flatMap((line) => {
    const own = lineKeys(line)
      .map((key) => ownersOf(assignments, key, n))
      .filter((owners) => owners.includes(index));
    if (!own.length) return [];
    const shared = own.some((owners) => owners.length > 1);
    return `${own.length > 1 ? `${own.length}× ` : ''}${line.name}${shared ? ' (ortak)' : ''}`;
  });
