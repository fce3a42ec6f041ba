import { replaceEqualDeep } from '@tanstack/react-query';
import { searchKey, trCompare } from '@/api/formatters';
import type { ConversationKind, ConversationSummary } from '@/api/records/chat';

export type ConversationFilterKey = 'all' | 'branches' | 'groups' | 'people' | 'requests';

export interface ConversationFilterChip {
  key: ConversationFilterKey;
  label: string;
}

/** The filter chips above a business account's list. */
export const FILTERS: readonly ConversationFilterChip[] = [
  { key: 'all', label: 'Tümü' },
  { key: 'branches', label: 'Şubeler' },
  { key: 'groups', label: 'Gruplar' },
  { key: 'people', label: 'Kişiler' },
  { key: 'requests', label: 'İstekler' },
];

/** Keys without an entry show every kind. */
const KINDS: Partial<Record<string, readonly ConversationKind[]>> = {
  branches: ['branch', 'announce'],
  groups: ['group', 'group_x'],
  people: ['direct', 'direct_x', 'support'],
};

/** Folding is slow on phones, and a search asks for every row at every letter. */
const searchTexts = new WeakMap<ConversationSummary, string>();

function searchText(row: ConversationSummary): string {
  const known = searchTexts.get(row);
  if (known !== undefined) return known;
  const text = searchKey([row.title, row.subtitle, row.handle ?? '', row.business ?? ''].join(' '));
  searchTexts.set(row, text);
  return text;
}

export function filterConversations(
  list: readonly ConversationSummary[],
  key: string,
  search: string,
): ConversationSummary[] {
  const kinds = KINDS[key];
  const wanted = searchKey(search.trim());
  return list.filter((row) => (!kinds || kinds.includes(row.kind)) && (!wanted || searchText(row).includes(wanted)));
}

// The server writes all times in one format, so that their texts compare as the times do.
const laterFirst = (a: string | null | undefined, b: string | null | undefined): number => {
  const [x, y] = [a ?? '', b ?? ''];
  return x === y ? 0 : x > y ? -1 : 1;
};

const trueFirst = (a: boolean, b: boolean): number => Number(b) - Number(a);

function compareForDisplay(a: ConversationSummary, b: ConversationSummary): number {
  const standing =
    trueFirst(a.kind === 'support', b.kind === 'support') || trueFirst(a.pinned === true, b.pinned === true);
  if (standing) return standing;
  // Pinned ones are ordered by their pins alone: new messages must not move them.
  if (a.pinned) return laterFirst(a.pinned_at, b.pinned_at);
  return trueFirst(a.kind === 'announce', b.kind === 'announce') || laterFirst(a.last_at, b.last_at);
}

/** The list in its display order; the same list when it is in order already. */
export function inDisplayOrder(list: ConversationSummary[]): ConversationSummary[] {
  const isInOrder = list.every((one, index) => index === 0 || compareForDisplay(list[index - 1]!, one) <= 0);
  return isInOrder ? list : [...list].sort(compareForDisplay);
}

/** The new list with the old objects for unchanged rows, so that only changed ones are drawn again. */
export function keepRecords(before: ConversationSummary[], now: ConversationSummary[]): ConversationSummary[] {
  const known = new Map(before.map((row) => [row.id, row]));
  const list = now.map((row) => replaceEqualDeep(known.get(row.id), row));
  return list.length === before.length && list.every((row, index) => row === before[index]) ? before : list;
}

export interface Contact {
  /** The user id. */
  id: number;
  name: string;
  handle: string | null;
  avatar: string | null;
  conversation_id: number;
}

/** The people outside the own business whom the user has a conversation with. */
export function contactsFrom(list: readonly ConversationSummary[]): Contact[] {
  const contacts = new Map<number, Contact>();
  for (const { id, kind, peer_id, title, handle, avatar } of list) {
    if (kind !== 'direct_x' || !peer_id || contacts.has(peer_id)) continue;
    contacts.set(peer_id, { id: peer_id, name: title, handle, avatar, conversation_id: id });
  }
  return [...contacts.values()].sort((a, b) => trCompare(a.name, b.name));
}
