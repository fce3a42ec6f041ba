import { trCompare } from '@/api/formatters';
import type { MentionablePerson } from '@/api/records/chat';
import { foldTurkish } from './turkishFold';

/** The names that mention everyone in a conversation. */
export const MENTION_ALL = ['herkes', 'everyone'] as const;

const EVERYONE: MentionablePerson = { id: 0, name: 'Herkes', username: 'herkes', avatar: null };
const LONGEST_NAME = 24;
const SUGGESTIONS = 8;

const isNameChar = (char: string | undefined) => char !== undefined && /[A-Za-z0-9._]/.test(char);

export interface ActiveMention {
  /** The place of the "@". */
  start: number;
  /** What is typed so far, in lower case; empty right after the "@". */
  query: string;
}

/** The mention being typed at the caret. */
export function activeMention(text: string, caret: number): ActiveMention | null {
  if (caret < 1 || caret > text.length) return null;
  let start = caret - 1;
  while (start >= 0 && caret - start <= LONGEST_NAME + 1 && isNameChar(text[start])) start -= 1;
  if (text[start] !== '@') return null;
  const before = text[start - 1];
  if (before !== undefined && !/[\s([{"'“‘,;:!?]/.test(before)) return null;
  const query = text.slice(start + 1, caret);
  return query.length > LONGEST_NAME ? null : { start, query: query.toLowerCase() };
}

/** Puts the chosen name in place of the one being typed, the rest of it behind the caret included. */
export function applyMention(
  text: string,
  active: Pick<ActiveMention, 'start'>,
  caret: number,
  username: string,
): { text: string; caret: number } {
  let end = caret;
  while (isNameChar(text[end])) end += 1;
  if (text[end] === ' ') end += 1;
  const inserted = `@${username} `;
  return {
    text: text.slice(0, active.start) + inserted + text.slice(end),
    caret: active.start + inserted.length,
  };
}

/**
 * The distinct names a text mentions, as the server finds them. Not all of them are drawn as mentions: the markup
 * asks for a full name and lets no letter of any alphabet stand before the "@".
 */
export function mentionedNames(text: string | null | undefined): string[] {
  const names = new Set<string>();
  for (const [, run] of (text ?? '').matchAll(/(?<![A-Za-z0-9._@])@([A-Za-z0-9._]{3,24})/g)) {
    const name = run!.replace(/[._]+$/, '').toLowerCase();
    if (name) names.add(name);
  }
  return [...names];
}

function score(person: MentionablePerson, query: string): number {
  if (!query) return 1;
  const username = foldTurkish(person.username);
  const name = foldTurkish(person.name);
  if (username.startsWith(query)) return 4;
  if (name.startsWith(query)) return 3;
  if (name.split(' ').some((word) => word.startsWith(query))) return 2;
  return username.includes(query) || name.includes(query) ? 1 : 0;
}

export interface SuggestOptions {
  myId?: number | null;
  /** Whether the user may mention everyone here. */
  everyone?: boolean;
  limit?: number;
}

export function suggestMentions(
  people: readonly MentionablePerson[],
  query: string,
  { myId, everyone = false, limit = SUGGESTIONS }: SuggestOptions = {},
): MentionablePerson[] {
  const wanted = foldTurkish(query);
  const ranked = people
    .filter(({ id }) => myId == null || id !== myId)
    .map((person) => ({ person, score: score(person, wanted) }))
    .filter((entry) => entry.score > 0)
    .sort((a, b) => b.score - a.score || trCompare(a.person.name, b.person.name))
    .map(({ person }) => person);
  const offersAll = everyone && MENTION_ALL.some((name) => name.startsWith(wanted));
  return (offersAll ? [EVERYONE, ...ranked] : ranked).slice(0, limit);
}
