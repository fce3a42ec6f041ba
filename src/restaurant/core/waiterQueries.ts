import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { useWaiterPlace } from './useWaiterPlace';
import { waiterCatalogKey, waiterTableKey } from './waiterKeys';

const TABLE_EVERY_MS = 20_000;
const CATALOG_STALE_MS = 300_000;

/** One table with its lines, read again while the screen stands. */
export function useWaiterTable(code: string) {
  const { tenant, branch } = useWaiterPlace();
  return useQuery({
    queryKey: waiterTableKey(tenant, branch, code),
    queryFn: () => getApi().waiterTable(code, branch),
    refetchInterval: TABLE_EVERY_MS,
    refetchOnWindowFocus: 'always',
    // Colleagues order for the same table: whoever opens it sees it as it is now.
    staleTime: 0,
  });
}

export function useWaiterCatalog() {
  const { tenant, branch } = useWaiterPlace();
  return useQuery({
    queryKey: waiterCatalogKey(tenant, branch),
    queryFn: () => getApi().waiterCatalog(branch),
    staleTime: CATALOG_STALE_MS,
  });
}
