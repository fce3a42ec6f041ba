import type { ReactElement } from 'react';
import { RefreshControl, View } from 'react-native';
import type { CommunityPost, PostPage } from '@/api/records/community';
import { List } from '@/platform/list';
import { ErrorBanner } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import type { Column } from '../column';
import { communityErrorText } from '../communityErrors';
import { ListFooter } from '../placeholders';
import type { useCommunityList } from '../useCommunityList';
import { PostCard } from './postCard';

/** Parts of the visible height. */
const LOAD_WITHIN = 0.8;
/** A shorter list needs no word on its end. */
const SHORT = 3;
/** Clears a floating button. */
const ROOM_BELOW = 90;

interface PostListProps {
  /** From `useCommunityList`, with the patches of posts. */
  list: ReturnType<typeof useCommunityList<PostPage, CommunityPost>>;
  column: Pick<Column, 'width' | 'side'>;
  /** What a part of the screen covers at the top. */
  top?: number;
  onScroll?: (y: number) => void;
  /** Scrolls with the posts, and stands above an empty list, too. */
  header?: ReactElement;
  /** Shown when there are no posts, also when they could not be fetched. */
  empty: ReactElement;
  /** Stands below the last post; null says nothing there. */
  endText?: string | null;
}

const keyOf = ({ id }: CommunityPost): string => String(id);
const kindOf = ({ media }: CommunityPost): string => (media.length > 0 ? 'photo' : 'text');

/** Posts as cards, page by page. */
export function PostList({
  list,
  column: { width, side },
  top = 0,
  onScroll,
  header,
  empty,
  endText = 'Hepsi bu kadar',
}: PostListProps) {
  const { items, error, hasNextPage, loadMore, refresh, refetch } = list;
  const pull = usePullToRefresh(() => [refresh()]);
  return (
    <List
      data={items}
      keyExtractor={keyOf}
      getItemType={kindOf}
      renderItem={({ item }) => <PostCard post={item} width={width} />}
      onEndReached={loadMore}
      onEndReachedThreshold={LOAD_WITHIN}
      onScroll={onScroll && (({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y))}
      refreshControl={<RefreshControl {...pull} progressViewOffset={top} />}
      contentContainerStyle={{ paddingHorizontal: side, paddingTop: 14, paddingBottom: ROOM_BELOW }}
      ListHeaderComponent={
        <View style={{ width, paddingTop: top }}>
          {header}
          {error && items.length > 0 && <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />}
        </View>
      }
      ListEmptyComponent={empty}
      ListFooterComponent={<ListFooter list={list} endText={!hasNextPage && items.length > SHORT ? endText : null} />}
    />
  );
}
