import { useRef } from 'react';
import { getApi } from '@/api/apiFactory';
import type { CommunityNotificationPage } from '@/api/records/community';
import { CK } from '../communityKeys';
import { useCommunityUnread } from '../communityStores';
import { refresh } from '../communityWrites';
import { useCommunityList } from '../useCommunityList';

const STALE_MS = 5000;

/** The rows keep their marks until they are fetched again. */
async function markRead({ unread }: CommunityNotificationPage): Promise<void> {
  const { set } = useCommunityUnread.getState();
  if (!unread) {
    set({ n: 0 });
    return;
  }
  try {
    set({ n: await getApi().community.readNotifications() });
    refresh(CK.me);
  } catch {
    // The badge keeps its count, and the next look at the list tries again.
  }
}

/** The user's notifications. The first page that arrives on a visit, or after a pull, marks them all as read. */
export function useNotifications() {
  const isMarked = useRef(false);
  const list = useCommunityList(
    CK.notifications,
    async (cursor, signal) => {
      const page = await getApi().community.notifications(cursor, { signal });
      if (!cursor && !isMarked.current) {
        isMarked.current = true;
        void markRead(page);
      }
      return page;
    },
    ({ notifications }) => notifications,
    { staleTime: STALE_MS },
  );
  return {
    ...list,
    refresh() {
      isMarked.current = false;
      return list.refresh();
    },
  };
}
