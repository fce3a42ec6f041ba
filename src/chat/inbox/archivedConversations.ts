import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { ARCHIVED_KEY, useConversations } from '@/chat/engine/conversations/conversationList';

const FRESH_MS = 30_000;
const NOTHING: never[] = [];

/**
 * The archive as the list of all conversations knows it now, before it has been loaded again: a new message may have
 * brought one back, and so may the user.
 */
const stillArchived = (archive: readonly ConversationSummary[], all: readonly ConversationSummary[]) => {
  const known = new Map(all.map((row) => [row.id, row]));
  return archive.flatMap((row) => {
    const now = known.get(row.id);
    if (now) return now.user_archived ? now : [];
    return row.user_archived === false ? [] : row;
  });
};

/** The archived conversations. */
export function useArchivedConversations(enabled: boolean) {
  const all = useConversations().data?.list ?? NOTHING;
  return useQuery({
    queryKey: ARCHIVED_KEY,
    queryFn: async () => {
      const { unchanged, conversations } = await getApi().conversations(null, { filter: 'archived' });
      return unchanged ? [] : conversations;
    },
    select: (archive) => stillArchived(archive, all),
    staleTime: FRESH_MS,
    enabled,
  });
}
