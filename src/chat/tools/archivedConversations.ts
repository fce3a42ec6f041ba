/*
 * Queries the archived conversations under ARCHIVED_KEY, fetching by itself only while the caller
 * passes enabled as true.
 */
import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { ARCHIVED_KEY } from '../engine/chatListActions';

const FRESH_MS = 30_000;

/** The conversations that the user has put away. */
export const useArchivedConversations = (enabled: boolean) =>
  useQuery({
    queryKey: ARCHIVED_KEY,
    queryFn: async () => {
      const { unchanged, conversations } = await getApi().conversations(null, { filter: 'archived' });
      // A row without user_archived stays in; only an explicit false drops it.
      return unchanged ? [] : conversations.filter(({ user_archived }) => user_archived !== false);
    },
    staleTime: FRESH_MS,
    enabled,
  });
