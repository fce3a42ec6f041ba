import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { RefreshControl, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import { List, type ListProps } from '@/platform/list';
import { searchedList } from '@/ui/searchedList';
import { layout, space } from '@/ui/theme';
import { ErrorBanner, LoadingWheel } from '@/ui/uiKit';
import { useListTop } from '@/ui/useListTop';
import { useNextPage } from '@/ui/useNextPage';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { QueryError } from '../gate';

type Part = 'renderItem' | 'ItemSeparatorComponent' | 'ListEmptyComponent' | 'onEndReachedThreshold';

interface PagedListProps<Row extends { id: number }> extends Pick<ListProps<Row>, Part> {
  query: UseInfiniteQueryResult<InfiniteData<unknown>>;
  rows: readonly Row[];
  /** What the query asks for. When it changes, the list goes back to its top. */
  question: string;
  skeleton: ReactNode;
  onPull?: () => void;
  /** Room beside the rows, and under the last one. */
  sides?: number;
  foot?: number;
}

/** The rows without repetitions: one that moves to the next page while the user scrolls arrives with both. */
export function once<Row extends { id: number }>(rows: readonly Row[]): Row[] {
  const known = new Set<number>();
  return rows.filter(({ id }) => !known.has(id) && known.add(id));
}

/** A list that comes page by page. The last answer stays, faint, while another question is on its way. */
export function PagedList<Row extends { id: number }>(props: PagedListProps<Row>) {
  const { query, rows, question, skeleton, onPull, sides = 0, foot = space.xxl, ...list } = props;
  const { data, error, isPlaceholderData, isFetching, hasNextPage } = query;
  const { bottom } = useSafeAreaInsets();
  const reachEnd = useNextPage(query, question);
  const top = useListTop(isPlaceholderData ? null : question);
  const pull = usePullToRefresh(() => {
    onPull?.();
    return [query.refetch()];
  });
  const again = () => void query.refetch();
  // The rows are still those of the question before. That it found none says nothing about this one.
  if (!data || (isPlaceholderData && !rows.length)) {
    return error ? <QueryError error={error} onRetry={again} /> : skeleton;
  }
  const banner = (onRetry: () => void) =>
    error && <ErrorBanner inPage={sides > 0} text={errorMessage(error)} onRetry={onRetry} />;
  return (
    <View style={[layout.fill, isPlaceholderData && styles.previous]}>
      <List
        {...searchedList}
        {...list}
        ref={top}
        data={once(rows)}
        keyExtractor={keyOf}
        onEndReached={reachEnd}
        refreshControl={<RefreshControl {...pull} />}
        contentContainerStyle={{ paddingHorizontal: sides, paddingBottom: bottom + foot }}
        ListHeaderComponent={banner(again)}
        ListFooterComponent={
          !hasNextPage ? null : isFetching ? <LoadingWheel /> : banner(() => void query.fetchNextPage())
        }
      />
    </View>
  );
}

const keyOf = ({ id }: { id: number }): string => String(id);

const styles = StyleSheet.create({
  previous: { opacity: 0.6 },
});
