/*
 * Lists the user's community notifications below a card with the number of requests. The
 * notifications come from their own query and the number from the unread store, so either can
 * change without the other. Fetching anew reloads the list together with the user's own community
 * record.
 */
import type { CommunityNotification } from '@/api/records/community';
import { useAccent } from '@/ui/accent';
import { EmptyState, ListSkeleton } from '@/ui/uiKit';
import { useCommunityMe } from '../communityQueries';
import { useCommunityUnread } from '../communityStores';
import { PagedList } from '../pagedList';
import { RequestsCard } from '../requestsCard';
import { NotificationRow } from './NotificationRow';
import { useNotifications } from './useNotifications';

/**
 * Stands outside the component so that the list gets the same function at each rendering.
 */
const keyOf = ({ id }: CommunityNotification) => String(id);

/** What happened to the user in the community. Looking at it marks it as read. */
export function CommunityNotificationsList() {
  const accent = useAccent();
  const me = useCommunityMe();
  const requests = useCommunityUnread((store) => store.requests);
  const list = useNotifications();

  // The skeleton replaces the header too, and the text for an empty list cannot appear before the
  // first load has ended.
  if (list.isPending) return <ListSkeleton />;
  return (
    <PagedList
      list={list}
      fetchAnew={() => [list.refresh(), me.refetch()]}
      keyExtractor={keyOf}
      renderItem={({ item }) => <NotificationRow notification={item} accent={accent} />}
      onEndReachedThreshold={0.6}
      header={<RequestsCard count={requests} />}
      empty={
        <EmptyState
          pemmo
          title="Henüz bildirim yok"
          text="Biri seni takip ettiğinde, gönderini beğendiğinde ya da yorum yaptığında burada görürsün."
        />
      }
    />
  );
}
