/**
 * Readers check the server's answers and complete them. The type of a record follows from its reader.
 *
 * Answers are changed in place, because copying a page of 10,000 messages would take twice as long.
 */

import { cut } from '../cut';
import { badAnswerError, isRecord } from '../errors';

/** Returns undefined for absent and unreadable values. */
export type Reader<T> = (value: unknown) => T | undefined;

/** Reads a field of a record; absent values become its empty value. Optional fields take a plain `Reader`. */
export type Field<T> = (value: unknown) => T;

/** Returned by a `needed` field that is missing: the whole record is then unreadable. */
const UNREADABLE = Symbol('unreadable') as never;

// Values ---------------------------------------------------------------------

/** Accepts numbers, because some servers send codes as numbers. */
export const asText: Reader<string> = (value) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : undefined;

/** They reverse the following letters, which can make "belge…fdp.exe" look like a PDF. */
const DIRECTION_SIGNS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** Longer texts would block the screen. */
const LINE_MAX = 300;
const BODY_MAX = 20_000;

const shorten = (value: string, max: number) => (value.length > max ? `${cut(value, max)}…` : value);

/** A name or title. */
export const asLine: Reader<string> = (value) => {
  const line = asText(value);
  return line && shorten(line.replace(DIRECTION_SIGNS, ''), LINE_MAX);
};

/** Shortened before its end, which tells the file's type. */
export const asFileName: Reader<string> = (value) => {
  const name = asText(value)?.replace(DIRECTION_SIGNS, '');
  return name && name.length > LINE_MAX ? `${shorten(name, LINE_MAX - 50)}${name.slice(-49)}` : name;
};

/** A text written by a user. */
export const asBody: Reader<string> = (value) => {
  const body = asText(value);
  return body && shorten(body, BODY_MAX);
};

export const asNumber: Reader<number> = (value) => {
  if (typeof value === 'number') return value;
  if (typeof value !== 'string' || value.trim() === '') return undefined;
  const number = Number(value);
  return Number.isFinite(number) ? number : undefined;
};

export const asFlag: Reader<boolean> = (value) =>
  typeof value === 'boolean' ? value : value === 1 ? true : value === 0 ? false : undefined;

/** For ids and cursors that are only sent back. */
export const asKey: Reader<string | number> = (value) =>
  typeof value === 'string' || typeof value === 'number' ? value : undefined;

export const asAnything: Field<unknown> = (value) => value;

export const oneOf =
  <T extends string>(...known: T[]): Reader<T> =>
  (value) =>
    known.includes(value as T) ? (value as T) : undefined;

/** A text whose known values are listed, while a newer server may send others. */
export type Open<Known extends string> = Known | (string & Record<never, never>);

export const open = <Known extends string>(): Reader<Open<Known>> => asText;

/** Leaves out unreadable entries. */
export const asList =
  <T>(entry: Reader<T>): Reader<T[]> =>
  (value) => {
    if (!Array.isArray(value)) return undefined;
    let kept = 0;
    for (const one of value) {
      const read = entry(one);
      if (read !== undefined) value[kept++] = read;
    }
    value.length = kept;
    return value;
  };

// What an absent field becomes -----------------------------------------------

export const or =
  <T>(read: Reader<T>, empty: T): Field<T> =>
  (value) =>
    read(value) ?? empty;

export const orNull =
  <T>(read: Reader<T>): Field<T | null> =>
  (value) =>
    read(value) ?? null;

/** Keeps null and undefined apart. */
export const orAbsent =
  <T>(read: Reader<T>): Field<T | null | undefined> =>
  (value) =>
    value === null ? null : read(value);

/** Without this field, the record is unreadable. */
export const needed =
  <T>(read: Reader<T>): Field<T> =>
  (value) =>
    read(value) ?? UNREADABLE;

export const text = or(asText, '');
export const line = or(asLine, '');
export const body = or(asBody, '');
export const number = or(asNumber, 0);
export const flag = or(asFlag, false);
export const textOrNull = orNull(asText);
export const numberOrNull = orNull(asNumber);
export const id = needed(asNumber);
export const list =
  <T>(entry: Reader<T>): Field<T[]> =>
  (value) =>
    asList(entry)(value) ?? [];

// Records --------------------------------------------------------------------

type Fields<T> = { [Name in keyof T]-?: Field<T[Name]> };

/** Names of the fields that may be undefined. */
type Absent<T> = { [Name in keyof T]-?: undefined extends T[Name] ? Name : never }[keyof T];

/** Where a field may be undefined, it is optional. */
type WithOptional<T> = Omit<T, Absent<T>> & Partial<Pick<T, Absent<T>>> extends infer All
  ? { [Name in keyof All]: All[Name] }
  : never;

/** The type of what a reader reads. */
export type Read<R> = R extends Field<infer T> ? Exclude<T, undefined> : never;

export function record<T extends object>(fields: Fields<T>): Reader<WithOptional<T>> {
  const names = Object.keys(fields);
  const readers = Object.values<Field<unknown>>(fields);
  return (value) => {
    if (!isRecord(value)) return undefined;
    for (let index = 0; index < names.length; index++) {
      const name = names[index]!;
      const before = value[name];
      const after = readers[index]!(before);
      if (after === UNREADABLE) return undefined;
      if (after !== before) value[name] = after;
    }
    return value as WithOptional<T>;
  };
}

/** A nested record that always exists. If it is absent, its fields get their empty values. */
export const part =
  <T>(read: Reader<T>): Field<T> =>
  (value) =>
    read(value) ?? read({}) ?? UNREADABLE;

/** A record with arbitrary keys. */
export const asTable =
  <T>(entry: Reader<T>): Reader<Record<string, T>> =>
  (value) => {
    if (!isRecord(value)) return undefined;
    for (const name of Object.keys(value)) {
      const read = entry(value[name]);
      if (read === undefined) delete value[name];
      else value[name] = read;
    }
    return value as Record<string, T>;
  };

export const table =
  <T>(entry: Reader<T>): Field<Record<string, T>> =>
  (value) =>
    asTable(entry)(value) ?? {};

/** A union of records, chosen by the value of a field. */
export const variant =
  <R extends Reader<object>>(name: string, readers: Record<string, R>): Reader<Read<R>> =>
  (value) => {
    const key = isRecord(value) ? value[name] : undefined;
    return typeof key === 'string' && Object.hasOwn(readers, key) ? (readers[key]!(value) as Read<R>) : undefined;
  };

// Answers --------------------------------------------------------------------

/** The whole answer. */
export async function whole<T>(read: Reader<T>, request: Promise<unknown>): Promise<T> {
  const answer = read(await request);
  if (answer === undefined) throw badAnswerError();
  return answer;
}

/** One field of the answer. */
export async function field<T>(read: Reader<T>, request: Promise<unknown>, name: string): Promise<T> {
  const answer = await request;
  const value = isRecord(answer) ? read(answer[name]) : undefined;
  if (value === undefined) throw badAnswerError();
  return value;
}

/** For requests without a result. */
export async function done(request: Promise<unknown>): Promise<void> {
  await request;
}
