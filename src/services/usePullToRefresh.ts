import { useState } from 'react';

/** The state of a list that is pulled to refresh. The spinner stops when everything has settled, however it went. */
export function usePullToRefresh(fetchAnew: () => Promise<unknown>[]) {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = async () => {
    setRefreshing(true);
    await Promise.allSettled(fetchAnew());
    setRefreshing(false);
  };
  return { refreshing, onRefresh };
}
