import { formatMoney, formatNumber } from '@/api/formatters';

// How the detail of a closing is read. Tills of different ages write it, so no member is sure to be there, or to be
// what its name says.

const DECIMAL = /^[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?$/i;

/** Reads a number, also from a text. "0x10" is none, though JavaScript takes it for one. */
export function num(value: unknown): number | undefined {
  if (typeof value === 'string' && !DECIMAL.test(value.trim())) return undefined;
  const number = typeof value === 'string' || typeof value === 'number' ? Number(value) : Number.NaN;
  return Number.isFinite(number) ? number : undefined;
}

export function str(value: unknown): string | undefined {
  if (typeof value === 'string') return value.trim() || undefined;
  return Number.isFinite(value) ? String(value) : undefined;
}

type Members = Record<string, unknown>;

export const arr = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

export const obj = (value: unknown): Members | undefined =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Members) : undefined;

export const objs = (value: unknown): Members[] =>
  arr(value)
    .map(obj)
    .filter((entry) => entry !== undefined);

/** The first of the named members that `read` understands. */
export function first<T>(read: (value: unknown) => T | undefined, from: Members, ...names: string[]): T | undefined {
  for (const name of names) {
    const value = read(from[name]);
    if (value !== undefined) return value;
  }
  return undefined;
}

export const money = (value: unknown): string => formatMoney(num(value));
export const count = (value: unknown): string => formatNumber(num(value));

/** Without decimals when there are none. */
export const plainNumber = (value: number, decimals = 2): string =>
  formatNumber(value, Number.isInteger(value) ? 0 : decimals);

/** Members whose numbers are money, wherever they stand. */
const MONEY_KEYS = new Set(
  (
    'amount total tl try gross net tax base expected counted opening sales in out drops refunds card cash value sum ' +
    'diff difference balance paid discount discounts promos'
  ).split(' '),
);

export const genericValue = (name: string, value: number): string =>
  MONEY_KEYS.has(name) ? formatMoney(value) : plainNumber(value);

/** The label of a member, or its own name. */
export const labelOf = (labels: Record<string, string>, name: string): string =>
  Object.hasOwn(labels, name) ? labels[name]! : name;
