/*
 * Loads material requests in pages for the chosen filter, search text and urgency. Branch and
 * tenant come from shared stores and join the query key, so a change of either leads to pages of
 * its own. Nothing is requested while the user lacks access to material requests.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { MaterialRequestFilter } from '@/api/records/operations';
import { useSession } from '@/api/sessionStore';
import { useBizAccess, useBizBranch } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { keepWithinTenant } from '../core/keepWithinTenant';

const PAGE = 20;

export interface RequestSearch {
  filter: MaterialRequestFilter;
  q: string;
  urgent: boolean;
}

/** Requests of the selected branch, page by page. The last answer stays while another search loads. */
export function useRequestList({ filter, q, urgent }: RequestSearch) {
  const { materialRequests } = useBizAccess();
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const query = useInfiniteQuery({
    queryKey: bizKeys.materialRequests(filter, branch, q, urgent, tenant),
    // `pageParam` is null for the first page and afterwards the cursor that the previous page
    // returned.
    queryFn: ({ pageParam }) =>
      getApi().materialRequests({
        status: filter,
        branch,
        q,
        priority: urgent ? 'urgent' : undefined,
        cursor: pageParam,
        limit: PAGE,
      }),
    initialPageParam: null as string | null,
    // A cursor of null tells the query that there is no further page.
    getNextPageParam: (page) => page.next_cursor,
    placeholderData: keepWithinTenant(tenant),
    enabled: materialRequests,
  });
  // `question` names the current search. It changes at once, even while pages of the previous
  // search still stand in as placeholder.
  return { ...query, question: `${branch} ${filter} ${urgent} ${q}` };
}

export type RequestListQuery = ReturnType<typeof useRequestList>;
