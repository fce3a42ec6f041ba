import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { ConversationDetail, ConversationSummary } from '@/api/records/chat';
import { putAnswer, queryClient } from '@/api/serverCache';
import { whenSignedOut } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import { patchConversation } from '@/chat/engine/conversations/conversationList';
import type { OpenThread } from './threadAccess';
import type { ThreadLoading, ThreadState } from './threadState';

// A conversation's facts are kept in three places: in its thread, in the query cache for its info page, and in its row
// of the list. Only this module writes them.

type DetailOperations = Pick<ThreadLoading, 'patchDetail' | 'refreshDetail' | 'followNews' | 'followList'>;

/** Facts that the row of the list has, too. */
const SHARED = ['title', 'avatar', 'muted', 'muted_until', 'disappear_seconds'] as const;

/** When one of these differs in a new list, somebody has changed the conversation. */
const WATCHED = ['title', 'subtitle', 'avatar', 'can_post'] as const;

/** How old the rights in a conversation must be to be asked for after news that may be about them. */
const RIGHTS_AGE_MS = 10_000;
/** One is enough: only the conversation on screen hears such news. */
let nextLook: ReturnType<typeof setTimeout> | undefined;
whenSignedOut(() => clearTimeout(nextLook));

/** The conversation's detail, for its info page. */
export const useConversationDetail = (id: number | null) =>
  useQuery({
    queryKey: chatKeys.conversation(id ?? 0),
    queryFn: () => getApi().conversation(id ?? 0),
    enabled: id !== null,
  });

/** After leaving a group: its detail is fetched again only when the page is opened. */
export const forgetDetail = (id: number): Promise<void> =>
  queryClient.invalidateQueries({ queryKey: chatKeys.conversation(id), refetchType: 'none' });

/** The thread's fields that come with a detail; a missing one stays as it is. */
export const detailFields = (detail: ConversationDetail, now: ThreadState) => ({
  detail,
  peerRead: detail.peer_read ?? now.peerRead,
  peerDelivered: detail.peer_delivered ?? now.peerDelivered,
  pins: detail.pins ?? now.pins,
});

/** Changes the cached detail, if there is one. */
export const patchCachedDetail = (id: number, changes: Partial<ConversationDetail>): void =>
  putAnswer<ConversationDetail>(chatKeys.conversation(id), (now) => now && { ...now, ...changes });

function withShared(row: ConversationSummary, changes: Partial<ConversationDetail>): ConversationSummary {
  const changed = SHARED.filter((field) => changes[field] !== undefined && changes[field] !== row[field]);
  return changed.length ? { ...row, ...Object.fromEntries(changed.map((field) => [field, changes[field]])) } : row;
}

export function conversationDetail(openThread: OpenThread): DetailOperations {
  const refreshDetail = async (id: number) => {
    const thread = openThread(id);
    const queryKey = chatKeys.conversation(id);
    await queryClient.cancelQueries({ queryKey });
    const detail = await queryClient
      .fetchQuery({ queryKey, queryFn: () => getApi().conversation(id), staleTime: 0 })
      // The next look at the conversation asks again.
      .catch(() => null);
    if (!detail || !thread.read()) return;
    const { peer_read = null, peer_delivered = null } = detail;
    thread.write((now) => ({ ...detailFields(detail, now), peerRead: peer_read, peerDelivered: peer_delivered }));
  };

  return {
    refreshDetail,

    followNews(id) {
      const known = queryClient.getQueryState(chatKeys.conversation(id))?.dataUpdatedAt ?? 0;
      clearTimeout(nextLook);
      nextLook = setTimeout(refreshDetail, Math.max(0, known + RIGHTS_AGE_MS - Date.now()), id);
    },

    patchDetail(id, changes) {
      const thread = openThread(id);
      if (thread.read()?.detail) thread.write(({ detail }) => ({ detail: detail && { ...detail, ...changes } }));
      patchConversation(id, (row) => withShared(row, changes));
      patchCachedDetail(id, changes);
    },

    followList(before, now) {
      const old = new Map(before.map((row) => [row.id, row]));
      for (const row of now) {
        const last = old.get(row.id);
        if (!last || WATCHED.every((field) => row[field] === last[field])) continue;
        if (openThread(row.id).read()?.detail || queryClient.getQueryData(chatKeys.conversation(row.id))) {
          void refreshDetail(row.id);
        }
      }
      // Somebody has accepted a request: whoever still looks at that person may write now.
      if (now.some(({ id, peer_id }) => peer_id && !old.has(id))) {
        for (const queryKey of [chatKeys.allPeople, chatKeys.allPersons, chatKeys.requests]) {
          void queryClient.invalidateQueries({ queryKey });
        }
      }
    },
  };
}
