import { useQuery } from '@tanstack/react-query';
import { create } from 'zustand';
import { getApi } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationSummary } from '@/api/records/conversations';
import { asText, list, orAbsent, record } from '@/api/records/core';
import { queryClient } from '@/api/serverCache';
import { whenSignedOut } from '@/api/sessionStore';
import { getJSON, setJSON } from '@/api/storage';
import { MireloNative } from '@/platform/mireloNative';
import { inDisplayOrder, keepRecords } from './conversationListRules';

export {
  contactsFrom,
  filterConversations,
} from './conversationListRules';

export interface ConversationCache {
  list: ConversationSummary[];
  /** The server's fingerprint of the list. */
  fp?: string | null;
}

export const CONV_KEY = ['conversations'] as const;
/** The list of archived conversations, which the list of all others leaves out. */
export const ARCHIVED_KEY = ['conversations-archived'] as const;

/** What a cold start shows until the server has answered. Removed at sign-out with the rest of the account. */
const COPY_KEY = 'cache.conversations';
const FRESH_MS = 10_000;

interface ChatCounts {
  /** Unread messages in all conversations. */
  total: number;
  /** Incoming message requests. */
  requests: number;
  /** An absent number stays as it is. */
  set(counts: { total?: number | null; requests?: number | null }): void;
}

/** The two badge numbers of the chat. */
export const useChatCounts = create<ChatCounts>()((set) => ({
  total: 0,
  requests: 0,
  set: (counts) =>
    set((now) => {
      const total = counts.total ?? now.total;
      const requests = counts.requests ?? now.requests;
      return total === now.total && requests === now.requests ? now : { total, requests };
    }),
}));

whenSignedOut(() => useChatCounts.getState().set({ total: 0, requests: 0 }));

const cached = () => queryClient.getQueryData<ConversationCache>(CONV_KEY);

const readCopy = record<ConversationCache>({ list: list(conversationSummary), fp: orAbsent(asText) });

const storedCopy = () => readCopy(getJSON<unknown>(COPY_KEY, null));

function shareRecords(before: ConversationCache | undefined, now: ConversationCache): ConversationCache {
  if (!before) return now;
  const list = keepRecords(before.list, now.list);
  return list === before.list && now.fp === before.fp ? before : { ...now, list };
}

queryClient.setQueryDefaults(CONV_KEY, {
  structuralSharing: (before, now) => shareRecords(before as ConversationCache | undefined, now as ConversationCache),
});

/** Asks for the list. Whoever calls it outside `useConversations` stores the answer under `CONV_KEY`. */
export async function fetchConversations(): Promise<ConversationCache> {
  const asked = cached();
  const answer = await getApi().conversations(asked?.fp);
  // The record as it is now: the realtime engine or a change on the phone may have renewed it meanwhile.
  const current = cached();
  // The engine gets the list again unless its own is the server's newest.
  if (current && current.fp !== asked?.fp) return current;
  useChatCounts.getState().set(answer);
  if (answer.unchanged && current) return current;
  const fresh: ConversationCache = { list: answer.unchanged ? [] : answer.conversations, fp: answer.fp };
  setJSON(COPY_KEY, fresh);
  return fresh;
}

/** Fetches the list anew without a screen asking for it; a failure leaves the list as it is. */
export async function refreshConversations(): Promise<void> {
  try {
    queryClient.setQueryData(CONV_KEY, await fetchConversations());
  } catch {
    // The next answer of the realtime engine brings the list.
  }
}

/**
 * After a failed change the list may differ from the server's. Fetches it whole: with the old fingerprint the server
 * would answer "unchanged".
 */
export async function repairConversations(): Promise<void> {
  queryClient.setQueryData<ConversationCache>(CONV_KEY, (record) => record && { ...record, fp: null });
  await refreshConversations();
}

/** Whether the list may differ from the server's, so that the next request must not send a fingerprint. */
export function isListDoubtful(): boolean {
  const record = cached();
  return record !== undefined && !record.fp;
}

async function fetchOrKeepCopy(): Promise<ConversationCache> {
  try {
    return await fetchConversations();
  } catch (error) {
    // A placeholder ends with the first failure. Old as it is, the copy is then the best list there is.
    const copy = cached() ? undefined : storedCopy();
    if (copy) queryClient.setQueryData<ConversationCache>(CONV_KEY, { list: copy.list }, { updatedAt: 0 });
    throw error;
  }
}

export const useConversations = () =>
  useQuery({
    queryKey: CONV_KEY,
    queryFn: fetchOrKeepCopy,
    // A placeholder is not cached: the first fetch sends no fingerprint and gets the whole list.
    placeholderData: storedCopy,
    staleTime: FRESH_MS,
  });

export function setConversations(list: ConversationSummary[], fp?: string | null): void {
  const record: ConversationCache = { list, fp };
  queryClient.setQueryData(CONV_KEY, record);
  setJSON(COPY_KEY, record);
}

type RowChange = (row: ConversationSummary) => ConversationSummary;

/** Changes one row and puts the list back in order. Nothing is written when neither changes anything. */
export function patchConversation(id: number, change: RowChange): void {
  patchArchived(id, change);
  const record = cached();
  if (!record) return;
  const row = record.list.find((one) => one.id === id);
  const changed = row && change(row);
  const isSame = !changed || changed === row;
  const list = inDisplayOrder(isSame ? record.list : record.list.map((one) => (one === row ? changed : one)));
  if (list !== record.list) queryClient.setQueryData<ConversationCache>(CONV_KEY, { ...record, list });
}

/** The archive shows a change at once too, and stays as much in need of a fresh answer as before. */
function patchArchived(id: number, change: RowChange): void {
  const rows = queryClient.getQueryData<ConversationSummary[]>(ARCHIVED_KEY);
  if (!rows?.some((row) => row.id === id)) return;
  const changed = rows.map((row) => (row.id === id ? change(row) : row));
  queryClient.setQueryData(ARCHIVED_KEY, changed, { updatedAt: 0 });
}

/** Marks a conversation read, in the list at once and then at the server. Gives false when that failed. */
export async function markConversationRead(id: number): Promise<boolean> {
  const known = cached()?.fp;
  MireloNative.clearConversationNotifications(id);
  patchConversation(id, (row) =>
    row.unread || row.unread_mentions || row.marked_unread
      ? { ...row, unread: 0, unread_mentions: 0, marked_unread: false }
      : row,
  );
  try {
    const total = await getApi().markRead(id);
    // A list that has come meanwhile has brought a newer number.
    if (cached()?.fp === known) useChatCounts.getState().set({ total });
    return true;
  } catch {
    // The list shows it as unread until it is marked again.
    await repairConversations();
    return false;
  }
}

export const findConversation = (id: number): ConversationSummary | undefined =>
  cached()?.list.find((row) => row.id === id);
