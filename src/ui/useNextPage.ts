import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

type PagedQuery = Pick<
  UseInfiniteQueryResult<InfiniteData<unknown>>,
  'data' | 'error' | 'isFetching' | 'hasNextPage' | 'fetchNextPage'
>;

/**
 * Gives a list its `onEndReached`. Lists call it once when the user comes to the end, perhaps during a refresh or after
 * a failure. The next page is fetched as soon as that is over. `question` is what the query asks for, where that changes.
 */
export function useNextPage(query: PagedQuery, question = ''): () => void {
  const { data, error, isFetching, hasNextPage, fetchNextPage } = query;
  const end = `${data?.pages.length} ${question}`;
  const [reached, setReached] = useState('');
  const isDue = reached === end && hasNextPage && !isFetching && !error;
  useEffect(() => {
    if (isDue) void fetchNextPage();
  }, [isDue, fetchNextPage]);
  return () => setReached(end);
}
