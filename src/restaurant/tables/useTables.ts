import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { tableAlerts } from '../core/tableAlerts';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { waiterTablesKey } from '../core/waiterKeys';

const EVERY_MS = 15_000;
const RETRIES = 2;

export const isBranchNeeded = (error: unknown): boolean =>
  error instanceof ApiError && error.code === 'branch_required';

/** Asking again would bring the same answer. */
const isFinal = (error: unknown): boolean =>
  isBranchNeeded(error) || (error instanceof ApiError && [403, 404].includes(error.status));

/** The tables of the branch, as every screen of the room shows them, and those that need a waiter. */
export function useTables() {
  const { tenant, branch } = useWaiterPlace();
  const { data, error, refetch } = useQuery({
    queryKey: waiterTablesKey(tenant, branch),
    queryFn: () => getApi().waiterTables(branch),
    refetchInterval: EVERY_MS,
    refetchOnWindowFocus: 'always',
    retry: (failures, error) => !isFinal(error) && failures < RETRIES,
  });
  const alerts = tableAlerts(data?.tables ?? []);
  return { data, error, refetch, alerts, alertOf: new Map(alerts.map((alert) => [alert.code, alert])) };
}
