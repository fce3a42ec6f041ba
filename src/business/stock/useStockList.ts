import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import type { StockItem, StockPage } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { bizKeys } from '../core/bizKeys';
import { keepWithinTenant } from '../core/keepWithinTenant';
import { fetchStockPage, type StockSearch, shortenLists } from './stockCache';

/** One branch's stock, page by page. The last answer stays while another search loads. */
export function useStockList({ branch, q, filter }: StockSearch, enabled: boolean) {
  const tenant = useSession((session) => session.tenantOverride);
  const query = useInfiniteQuery({
    queryKey: bizKeys.stock(branch, q, filter, tenant),
    queryFn: ({ pageParam }) => fetchStockPage({ branch, q, filter }, pageParam),
    initialPageParam: null as string | null,
    getNextPageParam: (page) => page.next_cursor,
    placeholderData: keepWithinTenant(tenant),
    enabled,
  });
  const pull = usePullToRefresh(() => {
    shortenLists();
    return [query.refetch()];
  });
  useEffect(() => shortenLists, []);
  return { ...query, pull };
}

export type StockListQuery = ReturnType<typeof useStockList>;

/** An item that moves to another page while one scrolls comes twice. */
export const stockRows = (pages: readonly StockPage[]): StockItem[] => {
  const rows = new Map<number, StockItem>();
  for (const item of pages.flatMap((page) => page.items)) if (!rows.has(item.id)) rows.set(item.id, item);
  return [...rows.values()];
};
