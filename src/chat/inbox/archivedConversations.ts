import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { ARCHIVED_KEY } from '@/chat/engine/conversations/conversationList';

const FRESH_MS = 30_000;

/** Hides unarchived rows at once, before the archive has been loaded again. */
const stillArchived = (rows: ConversationSummary[]) => rows.filter(({ user_archived }) => user_archived !== false);

/** The archived conversations. */
export const useArchivedConversations = (enabled: boolean) =>
  useQuery({
    queryKey: ARCHIVED_KEY,
    queryFn: async () => {
      const { unchanged, conversations } = await getApi().conversations(null, { filter: 'archived' });
      return unchanged ? [] : conversations;
    },
    select: stillArchived,
    staleTime: FRESH_MS,
    enabled,
  });
