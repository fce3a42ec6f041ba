import type { TableLine } from '@/api/records/restaurant';

/** A line of more units than these is shared as a whole. */
const MOST_UNITS = 50;

/** One thing on the bill that somebody pays for. */
export interface SplitUnit {
  key: string;
  /** In lira. */
  amount: number;
}

/** Who shares which unit, by its key: people's numbers in ascending order. */
export type SplitAssignments = ReadonlyMap<string, readonly number[]>;

// Sums are made of whole kuruş: sums of lira would drift.
export const toKurus = (lira: number): number => Math.round(100 * lira);
const toLira = (kurus: number): number => kurus / 100;

/** What does not divide evenly goes to the first ones, a kuruş each. */
function sharesOf(kurus: number, people: number): number[] {
  const count = Math.max(1, Math.trunc(people));
  const base = Math.floor(kurus / count);
  const rest = kurus - base * count;
  return Array.from({ length: count }, (_, person) => base + Number(person < rest));
}

export const splitEqual = (amount: number, people: number): number[] => sharesOf(toKurus(amount), people).map(toLira);

/** The keys of a line's units: five teas can go to five people. */
export function lineKeys({ id, qty }: TableLine): string[] {
  if (!Number.isInteger(qty) || qty <= 1 || qty > MOST_UNITS) return [id];
  return Array.from({ length: qty }, (_, unit) => `${id}#${unit}`);
}

export const splitUnits = (lines: readonly TableLine[]): SplitUnit[] =>
  lines.flatMap((line) => {
    const keys = lineKeys(line);
    return keys.map((key) => ({ key, amount: keys.length > 1 ? line.unit_price : line.total }));
  });

/** The owners of a unit among the people who are still there. */
export const ownersOf = (assignments: SplitAssignments, key: string, people: number): number[] =>
  (assignments.get(key) ?? []).filter((person) => person < people);

export function splitByItems(units: readonly SplitUnit[], assignments: SplitAssignments, people: number) {
  const perPerson = Array.from({ length: people }, () => 0);
  let unassigned = 0;
  for (const { key, amount } of units) {
    const owners = ownersOf(assignments, key, people);
    const kurus = toKurus(amount);
    if (!owners.length) unassigned += kurus;
    for (const [place, share] of sharesOf(kurus, owners.length).entries()) {
      const owner = owners[place];
      if (owner !== undefined) perPerson[owner]! += share;
    }
  }
  return { perPerson: perPerson.map(toLira), unassigned: toLira(unassigned) };
}
