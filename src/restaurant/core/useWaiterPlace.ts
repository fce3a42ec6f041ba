import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';

/** Whose tables are shown: part of every key of waiter mode. */
export function useWaiterPlace() {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  return { tenant, branch };
}
