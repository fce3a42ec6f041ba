import { cut } from '@/api/cut';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { moneyInput, parseMoney } from '../core/amounts';
import { type SplitAssignments, toKurus } from '../core/billShares';
import { type Bill, MAX_PEOPLE, removePerson, type SplitMode, splitTotals } from './splitRules';

export const MIN_PEOPLE = 2;
export const MAX_NAME = 20;

interface Person {
  name: string;
  /** The amount as it stands in the field. */
  typed: string;
}

type OpenBill = Pick<DiningTableDetail, 'lines' | 'total'>;

/** What the waiter has done on the screen so far. */
export interface Split {
  mode: SplitMode;
  people: Person[];
  selected: number;
  assignments: SplitAssignments;
}

const NOBODY: Person = { name: '', typed: '' };

export const openSplit = (seats: number): Split => ({
  mode: 'items',
  people: Array.from({ length: Math.min(MAX_PEOPLE, Math.max(MIN_PEOPLE, seats)) }, () => NOBODY),
  selected: 0,
  assignments: new Map(),
});

export function withPerson(split: Split): Split {
  const { people } = split;
  return people.length < MAX_PEOPLE ? { ...split, people: [...people, NOBODY], selected: people.length } : split;
}

export const withoutPerson = (split: Split, gone: number): Split => {
  const people = split.people.filter((_, index) => index !== gone);
  const { selected } = split;
  return {
    ...split,
    people,
    selected: selected > gone ? selected - 1 : Math.min(selected, people.length - 1),
    assignments: removePerson(split.assignments, gone),
  };
};

const withChange = (split: Split, changed: number, change: Partial<Person>): Split => ({
  ...split,
  people: split.people.map((person, index) => (index === changed ? { ...person, ...change } : person)),
});

export const withName = (split: Split, named: number, name: string): Split =>
  withChange(split, named, { name: cut(name.trim(), MAX_NAME).trim() });

export const withTyped = (split: Split, typed: string): Split => withChange(split, split.selected, { typed });

export const typedAmount = ({ typed }: Person): number => Math.max(0, parseMoney(typed) ?? 0);

export const billOf = ({ mode, people, assignments }: Split, { lines, total }: OpenBill): Bill => ({
  mode,
  lines,
  total,
  n: people.length,
  assignments,
  typed: people.map(typedAmount),
});

const amountsOf = ({ lines, total }: OpenBill) => [
  total,
  ...lines.map((line) => `${line.id} ${line.qty} ${line.total}`),
];

/** Whether two looks at a table show the same bill. */
export const isSameBill = (one: OpenBill, other: OpenBill): boolean =>
  amountsOf(one).join('|') === amountsOf(other).join('|');

/** The selected person pays what is left, too. */
export function withRest(split: Split, table: OpenBill): Split {
  const kurus = toKurus(typedAmount(split.people[split.selected]!)) + toKurus(splitTotals(billOf(split, table)).left);
  return withTyped(split, moneyInput(kurus / 100));
}
