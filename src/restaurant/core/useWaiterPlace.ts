import { useLocalSearchParams } from 'expo-router';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';

/**
 * Whose tables are shown: part of every key of waiter mode. An open table, and its bill, stay those of the branch in
 * their address, whichever one is selected meanwhile.
 */
export function useWaiterPlace() {
  const tenant = useSession((session) => session.tenantOverride);
  const selected = useBizBranch((state) => state.branch);
  const { sube } = useLocalSearchParams<{ sube?: string }>();
  return { tenant, branch: sube === undefined ? selected : Number(sube) || null };
}
