import { type QueryKey, useInfiniteQuery } from '@tanstack/react-query';

interface BackwardPages<Page> {
  queryKey: QueryKey;
  /** Without `before`, the newest page. */
  fetchPage(before: number | undefined): Promise<Page>;
  enabled?: boolean;
}

/** A list that the server gives page by page, from new to old. */
export function useBackwardPages<Page extends { next_before?: number | null }>({
  queryKey,
  fetchPage,
  enabled,
}: BackwardPages<Page>) {
  const query = useInfiniteQuery({
    queryKey,
    queryFn: ({ pageParam }) => fetchPage(pageParam),
    initialPageParam: undefined as number | undefined,
    getNextPageParam: ({ next_before }) => next_before,
    enabled,
  });
  const { data, error, isPending, isFetchingNextPage, hasNextPage, fetchNextPage, refetch } = query;
  return {
    pages: data?.pages ?? [],
    error,
    isPending,
    isFetchingNextPage,
    retry: () => void refetch(),
    /** For the list's `onEndReached`. */
    fetchMore() {
      if (hasNextPage && !isFetchingNextPage) void fetchNextPage();
    },
  };
}
