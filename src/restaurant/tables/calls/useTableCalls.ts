import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { getApi } from '@/api/apiFactory';
import { isOld, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';
import { bizKeys } from '@/business/core/bizKeys';
import { useAppActive } from '@/ui/motion';
import type { CallList } from './callRules';

const EVERY_MS = 12_000;
const STALE_MS = 5000;

/** The open calls, read again and again while somebody looks at them. */
export function useTableCalls() {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const isFocused = useIsFocused();
  const isActive = useAppActive();
  const live = isFocused && isActive;
  const queryKey = bizKeys.tableCalls(branch, tenant);
  const { data, error, refetch } = useQuery({
    queryKey,
    queryFn: async (): Promise<CallList> => ({ ...(await getApi().tableCalls(branch)), fetchedAt: Date.now() }),
    staleTime: STALE_MS,
    refetchInterval: live && EVERY_MS,
  });
  useEffect(() => {
    if (live) void queryClient.refetchQueries({ queryKey, exact: true, predicate: isOld }, { cancelRefetch: false });
    // A new key is read by the query itself.
  }, [live]);
  return { data, error, refetch, queryKey, branch, live };
}
