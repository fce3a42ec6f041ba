import { RefreshControl, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CommunityNotification } from '@/api/records/community';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { EmptyState, ErrorBanner, ListSkeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { useColumn } from '../column';
import { communityErrorText } from '../communityErrors';
import { useCommunityMe } from '../communityQueries';
import { useCommunityUnread } from '../communityStores';
import { ListFooter } from '../placeholders';
import { RequestsCard } from '../requestsCard';
import { NotificationRow } from './NotificationRow';
import { useNotifications } from './useNotifications';

const keyOf = ({ id }: CommunityNotification) => String(id);

/** What happened to the user in the community. Looking at it marks it as read. */
export function CommunityNotificationsList() {
  const accent = useAccent();
  const { side } = useColumn();
  const { bottom } = useSafeAreaInsets();
  const me = useCommunityMe();
  const requests = useCommunityUnread((store) => store.requests);
  const list = useNotifications();
  const { items, error, isPending, loadMore, refresh, refetch } = list;
  const pull = usePullToRefresh(() => [refresh(), me.refetch()]);

  if (isPending) return <ListSkeleton />;
  const banner = error && <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />;
  return (
    <List
      data={items}
      keyExtractor={keyOf}
      renderItem={({ item }) => <NotificationRow notification={item} accent={accent} />}
      onEndReached={loadMore}
      onEndReachedThreshold={0.6}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingHorizontal: side, paddingBottom: bottom }}
      ListHeaderComponent={
        <View>
          <RequestsCard count={requests} />
          {items.length > 0 && banner}
        </View>
      }
      ListEmptyComponent={
        banner || (
          <EmptyState
            pemmo
            title="Henüz bildirim yok"
            text="Biri seni takip ettiğinde, gönderini beğendiğinde ya da yorum yaptığında burada görürsün."
          />
        )
      }
      ListFooterComponent={<ListFooter list={list} />}
    />
  );
}
