import { useInfiniteQuery } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { BizNotification, NotificationCursor } from '@/api/records/business';
import { queryClient } from '@/api/serverCache';
import { Attempt } from '@/api/serverClock';
import { showUnreadNotifications } from '@/business/core/bizHooks';
import { orFound } from '@/services/repeated';
import { useChange } from '@/services/useChange';

const LISTS = ['notifications'];

const refreshLists = (cancelRefetch = true) => queryClient.invalidateQueries({ queryKey: LISTS }, { cancelRefetch });

/** Pages overlap when something new has come in between. */
const once = (list: BizNotification[]): BizNotification[] => [...new Map(list.map((one) => [one.id, one])).values()];

/** The account's business notifications. Another phone may have read some, so every visit looks again. */
export function useTeamNotifications(unreadOnly: boolean) {
  const query = useInfiniteQuery({
    queryKey: [...LISTS, unreadOnly],
    async queryFn({ pageParam, signal }) {
      const page = await getApi().notifications(pageParam, unreadOnly);
      // The bell shows the same number as the list.
      if (pageParam === null && !signal.aborted) showUnreadNotifications(page.unread_count);
      return page;
    },
    initialPageParam: null as NotificationCursor | null,
    getNextPageParam: (page) => page.next_cursor,
  });
  useFocusEffect(() => void refreshLists(false));
  const pages = query.data?.pages;
  return {
    ...query,
    items: pages && once(pages.flatMap((page) => page.notifications)),
    unread: pages?.[0]?.unread_count,
  };
}

/** Reading one and reading all take turns: the answer to an earlier tap would bring back a number that is over. */
const ORDER = 'read-notifications';

export function useReading() {
  const one = useChange({
    repeatable: true,
    send: (id: number) => getApi().readNotification(id),
    done(unread) {
      showUnreadNotifications(unread);
      void refreshLists();
    },
    // The notification stays marked as unread, which says enough.
    failed: () => false,
    order: ORDER,
  });
  const all = useChange<void>({
    // Sent again, it would also mark as read what has come meanwhile.
    send() {
      const sent = new Attempt();
      return orFound<unknown>(
        sent.run(() => getApi().readAllNotifications()),
        async () =>
          (await getApi().notifications(null, true)).notifications.every((one) => sent.made({ at: one.created_at })),
      );
    },
    done() {
      showUnreadNotifications(0);
      void refreshLists();
    },
    order: ORDER,
  });
  return { readOne: one.run, readAll: () => !all.busy && all.run() };
}
