import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { CommunityPost } from '@/api/records/community';
import { List } from '@/platform/list';
import { Bookmark } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { communityErrorText } from '../core/communityErrors';
import { CommunityGate } from '../core/communityGate';
import { GRID_MAX, GridSkeleton, ListFooter, useColumn } from '../core/communityKit';
import { cellSize, GridSlot } from '../core/post/gridCell';
import { useSavedPosts } from '../core/post/savedPosts';

const STALE_MS = 10_000;

/** The posts that the user has saved. */
export default function KaydedilenGonderiler() {
  const { width } = useColumn(GRID_MAX);
  return (
    <View style={styles.screen}>
      <Header title="Kaydedilenler" subtitle="Yalnızca sen görürsün" />
      <CommunityGate loading={<GridSkeleton width={width} />}>
        <SavedGrid />
      </CommunityGate>
    </View>
  );
}

const keyOf = ({ id }: CommunityPost): string => String(id);

function SavedGrid() {
  const { width, side } = useColumn(GRID_MAX);
  const { bottom } = useSafeAreaInsets();
  const list = useSavedPosts({ staleTime: STALE_MS });
  const { items, error, isPending, loadMore, refresh, refetch } = list;
  const pull = usePullToRefresh(() => [refresh()]);
  const size = cellSize(width);

  if (isPending) return <GridSkeleton width={width} />;
  return (
    <List
      data={items}
      numColumns={3}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => <GridSlot post={item} index={index} size={size} />}
      onEndReached={loadMore}
      onEndReachedThreshold={0.8}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingHorizontal: side, paddingBottom: bottom }}
      ListEmptyComponent={
        error ? (
          <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />
        ) : (
          <EmptyState
            icon={<Bookmark size={30} color={colors.textMuted} />}
            title="Kaydedilen gönderi yok"
            text="Beğendiğin gönderileri yer imi simgesiyle kaydet; burada toplanır."
          />
        )
      }
      ListFooterComponent={<ListFooter list={list} />}
    />
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
