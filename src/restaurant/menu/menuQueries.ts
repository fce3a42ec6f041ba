import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';

const INSIGHTS_STALE_MS = 600_000;
const RUNOUT_EVERY_MS = 300_000;

export type Tenant = number | null;

export const menuKey = (tenant: Tenant) => ['menu', tenant] as const;

export const useTenant = (): Tenant => useSession((session) => session.tenantOverride);

export function useMenu() {
  return useQuery({ queryKey: menuKey(useTenant()), queryFn: () => getApi().menu() });
}

// Two cards that the menu can do without: when one fails, nothing is shown in its place.

export function useInsights() {
  return useQuery({
    queryKey: [...menuKey(useTenant()), 'insights'],
    queryFn: () => getApi().menuInsights(),
    staleTime: INSIGHTS_STALE_MS,
    retry: false,
  });
}

export function useRunout() {
  const branch = useBizBranch((state) => state.branch);
  return useQuery({
    queryKey: [...menuKey(useTenant()), 'runout', branch],
    queryFn: () => getApi().menuRunout(branch),
    refetchInterval: RUNOUT_EVERY_MS,
    retry: false,
  });
}
