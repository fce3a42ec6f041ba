import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useSession } from '@/api/sessionStore';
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
  useEffect(() => shortenLists, []);
  return query;
}

export type StockListQuery = ReturnType<typeof useStockList>;
