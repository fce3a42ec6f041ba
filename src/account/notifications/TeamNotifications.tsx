/*
 * Shows a business's notifications as a paged list with a filter for the unread ones. The outer
 * component holds the filter, loads the list for it and hands the query result down; the inner one
 * draws the items, the errors and the pull to refresh. Opening a card marks it as read through
 * useReading and then goes to its page in the web panel, if it has one.
 */
import { useState } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { BizNotification } from '@/api/records/business';
import { useSession } from '@/api/sessionStore';
import { openAddress } from '@/platform/links';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { CheckCheck } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Chip, ChipRow, EmptyState, ErrorBanner, Header, IconButton, ListSkeleton, LoadingWheel } from '@/ui/uiKit';
import { useNextPage } from '@/ui/useNextPage';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { NotificationCard } from './NotificationCard';
import { panelLink } from './panelLink';
import { useReading, useTeamNotifications } from './useTeamNotifications';

/** What the business tells the account: stock, requests, table calls. */
export function TeamNotifications() {
  const [unreadOnly, setUnreadOnly] = useState(false);
  const list = useTeamNotifications(unreadOnly);
  const { readOne, readAll } = useReading();
  // The list below is keyed by the filter, so switching it mounts a new list that starts at the
  // top instead of keeping the old scroll position.
  return (
    <View style={layout.screen}>
      <Header
        title="Bildirimler"
        large
        back={false}
        right={
          <IconButton label="Tümünü okundu işaretle" onPress={readAll}>
            <CheckCheck size={22} color={colors.text} />
          </IconButton>
        }
      />
      <ChipRow style={styles.filters}>
        <Chip label="Tümü" active={!unreadOnly} onPress={() => setUnreadOnly(false)} />
        <Chip label="Okunmamış" active={unreadOnly} count={list.unread} onPress={() => setUnreadOnly(true)} />
      </ChipRow>
      {list.isPending ? (
        <ListSkeleton rows={6} avatar={40} />
      ) : (
        <Notifications key={String(unreadOnly)} list={list} readOne={readOne} />
      )}
    </View>
  );
}

interface NotificationsProps {
  list: ReturnType<typeof useTeamNotifications>;
  readOne(id: number): void;
}

function Notifications({ list, readOne }: NotificationsProps) {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const server = useSession((session) => session.server);
  // The empty default keeps the list drawn when a first load has failed, which leaves a place for
  // the error banner and for the pull to refresh.
  const { items = [], error, refetch, isFetchingNextPage, isFetchNextPageError } = list;
  const reachEnd = useNextPage(list);
  const pull = usePullToRefresh(() => [refetch()]);

  // Decides what a tap does and also whether the card can be tapped at all. An unread notification
  // without a page can be tapped just to mark it as read; once it is read, it gets undefined and
  // the card is disabled.
  const opener = ({ id, is_read, url }: BizNotification) => {
    const address = panelLink(server, url);
    if (is_read && !address) return undefined;
    return () => {
      // Marking comes first and doesn't wait for the page, so the notification counts as read even
      // if the page fails to open.
      if (!is_read) readOne(id);
      // Without a browser the notification still says what it is about.
      if (address) openAddress(address).catch(() => {});
    };
  };
  // The query carries one error for both kinds of failure, so the place tells them apart. If the
  // next page failed, the banner stands at the foot and retries that page; otherwise it stands at
  // the head and loads the list again. While a next page is being fetched, the wheel takes the
  // place at the foot.
  const banner = (retry: () => void) => error && <ErrorBanner text={errorMessage(error)} onRetry={retry} />;
  return (
    <List
      data={items}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <NotificationCard notification={item} accent={accent} onOpen={opener(item)} />}
      onEndReached={reachEnd}
      onEndReachedThreshold={0.4}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingBottom: bottom + 120 }}
      ListHeaderComponent={isFetchNextPageError ? null : banner(() => void refetch())}
      ListEmptyComponent={
        error ? null : (
          <EmptyState
            pemmo
            title="Bildirim yok"
            text="Stok uyarıları, malzeme talepleri ve diğer işletme bildirimleri burada görünür."
          />
        )
      }
      ListFooterComponent={
        isFetchingNextPage ? <LoadingWheel /> : isFetchNextPageError ? banner(() => void list.fetchNextPage()) : null
      }
    />
  );
}

const styles = StyleSheet.create({
  filters: { marginBottom: 8 },
});
