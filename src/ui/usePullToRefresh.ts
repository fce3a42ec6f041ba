import { useState } from 'react';
import { useAccent } from './accent';
import { colors } from './theme';

/**
 * What a list's `RefreshControl` needs. Its wheel turns for who has pulled, not for what is fetched by itself, and stops
 * when everything has settled, however it went.
 */
export function usePullToRefresh(fetchAnew: () => Promise<unknown>[]) {
  const accent = useAccent();
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = async () => {
    setRefreshing(true);
    await Promise.allSettled(fetchAnew());
    setRefreshing(false);
  };
  return { refreshing, onRefresh, tintColor: accent, colors: [accent], progressBackgroundColor: colors.surface2 };
}
