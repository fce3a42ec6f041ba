import type { ReactElement } from 'react';
import { RefreshControl, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { List, type ListProps } from '@/platform/list';
import { ErrorBanner } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { useColumn } from './column';
import { communityErrorText } from './communityErrors';
import { ListFooter, type ListFooterProps } from './placeholders';

export interface PagedListProps<Item> extends Omit<ListProps<Item>, 'data'> {
  /** From `useCommunityList`. */
  list: ListFooterProps['list'] & {
    items: readonly Item[];
    loadMore(): void;
    refresh(): Promise<unknown>;
    refetch(): Promise<unknown>;
  };
  /** Those of the items that are shown. */
  data?: readonly Item[];
  /** What a pull fetches anew. */
  fetchAnew?: () => Promise<unknown>[];
  /** What a part of the screen covers at the top. */
  progressViewOffset?: number;
  /** The widest column. */
  maxWidth?: number;
  /** Scrolls with the rows, and stands above an empty list, too. Beneath it one reads that a look for news has failed. */
  header?: ReactElement;
  /** Shown when there is nothing. */
  empty: ReactElement;
  /** Shown when nothing could be fetched. */
  failure?: ReactElement;
}

/** Rows that come page by page and fill the screen. */
export function PagedList<Item>({
  list,
  data = list.items,
  fetchAnew = () => [list.refresh()],
  progressViewOffset,
  maxWidth,
  header,
  empty,
  failure,
  ...props
}: PagedListProps<Item>) {
  const { side } = useColumn(maxWidth);
  const { bottom } = useSafeAreaInsets();
  const pull = usePullToRefresh(fetchAnew);
  const banner = list.error && (
    <ErrorBanner text={communityErrorText(list.error)} onRetry={() => void list.refetch()} />
  );
  return (
    <List
      data={data}
      onEndReached={list.loadMore}
      refreshControl={<RefreshControl {...pull} progressViewOffset={progressViewOffset} />}
      contentContainerStyle={{ paddingHorizontal: side, paddingBottom: bottom }}
      ListHeaderComponent={
        header && (
          <View>
            {header}
            {data.length > 0 && banner}
          </View>
        )
      }
      ListEmptyComponent={banner ? (failure ?? banner) : empty}
      ListFooterComponent={<ListFooter list={list} />}
      {...props}
    />
  );
}
