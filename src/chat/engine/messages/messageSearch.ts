import { cut } from '@/api/cut';
import type { Message, MessageSearchQuery, SearchType } from '@/api/records/chat';
import { foldTurkish } from './turkishFold';

export const Q_MIN = 2;
const Q_MAX = 100;

const DAY_MS = 86_400_000;
/** Istanbul keeps the same distance to UTC all year. */
const ISTANBUL_OFFSET_MS = 3 * 3_600_000;

export type SearchRange = 'any' | 'today' | '7d' | '30d';

export const TYPE_FILTERS: readonly { key: SearchType; label: string }[] = [
  { key: 'text', label: 'Metin' },
  { key: 'photo', label: 'Fotoğraf' },
  { key: 'file', label: 'Belge' },
  { key: 'link', label: 'Bağlantı' },
  { key: 'voice', label: 'Ses' },
];

export const RANGE_FILTERS: readonly { key: SearchRange; label: string }[] = [
  { key: 'any', label: 'Her zaman' },
  { key: 'today', label: 'Bugün' },
  { key: '7d', label: 'Son 7 gün' },
  { key: '30d', label: 'Son 30 gün' },
];

export interface SearchFilters<Person extends { id: number } = { id: number }, Place extends { id: number } = Person> {
  q: string;
  type: SearchType | null;
  from: Person | null;
  conversation: Place | null;
  range: SearchRange;
}

export const EMPTY_FILTERS: SearchFilters<never> = { q: '', type: null, from: null, conversation: null, range: 'any' };

/** The calendar day in Istanbul, as YYYY-MM-DD. */
export const istanbulDay = (moment: Date | number): string =>
  new Date(Number(moment) + ISTANBUL_OFFSET_MS).toISOString().slice(0, 10);

/** Full days before today that a range reaches back. */
const DAYS_BACK: Record<Exclude<SearchRange, 'any'>, number> = { today: 0, '7d': 6, '30d': 29 };

/** What to ask the server, or null while there is nothing to search for: a place or a range alone is too little. */
export function buildSearchQuery(
  filters: SearchFilters,
  now: Date | number = Date.now(),
  before?: number | null,
): MessageSearchQuery | null {
  const q = cut(filters.q.trim().replace(/\s+/g, ' '), Q_MAX);
  const hasText = q.length >= Q_MIN;
  const { type, from, conversation, range } = filters;
  if (!hasText && !type && !from) return null;
  return {
    ...(hasText && { q }),
    ...(type && { type }),
    ...(from && { from: from.id }),
    ...(conversation && { conversation_id: conversation.id }),
    ...(range !== 'any' && {
      date_from: istanbulDay(Number(now) - DAYS_BACK[range] * DAY_MS),
      date_to: istanbulDay(now),
    }),
    ...(before != null && { before }),
  };
}

export const activeFilterCount = ({ type, from, conversation, range }: SearchFilters): number =>
  [type, from, conversation, range !== 'any'].filter(Boolean).length;

export type TextRange = [start: number, end: number];

/** The parts of a shown text that the search text hits, in order and without overlaps. */
export function highlightRanges(text: string | null | undefined, q: string): TextRange[] {
  const shown = foldTurkish(text ?? '');
  const hits: TextRange[] = [];
  for (const word of foldTurkish(q).split(/\s+/).filter(Boolean)) {
    for (let at = shown.indexOf(word); at >= 0; at = shown.indexOf(word, at + word.length)) {
      hits.push([at, at + word.length]);
    }
  }
  const merged: TextRange[] = [];
  for (const [start, end] of hits.sort((a, b) => a[0] - b[0])) {
    const last = merged.at(-1);
    if (last && start <= last[1]) last[1] = Math.max(last[1], end);
    else merged.push([start, end]);
  }
  return merged;
}

/** About as many letters as two lines of a phone hold. */
const SEEN = 64;
const BEFORE_HIT = 24;

/** Where a short look at the text begins, so that its first hit is in it. Single letters are hit nearly everywhere. */
export function snippetStart(text: string, hits: readonly TextRange[]): number {
  const first = hits.find(([start, end]) => end - start >= Q_MIN);
  if (!first || first[1] <= SEEN) return 0;
  const from = first[0] - BEFORE_HIT;
  const word = text.slice(from, first[0]).search(/\s/);
  return word < 0 ? first[0] : from + word + 1;
}

type Searched = Pick<Message, 'id' | 'deleted' | 'type' | 'body'>;

/** Ids of the loaded messages that hold the text, newest first. */
export function findInThread(messages: readonly Searched[], q: string): number[] {
  const wanted = foldTurkish(q.trim());
  if (wanted.length < Q_MIN) return [];
  return messages
    .filter(
      ({ id, deleted, type, body }) =>
        id > 0 && !deleted && type !== 'system' && body && foldTurkish(body).includes(wanted),
    )
    .map(({ id }) => id)
    .reverse();
}
