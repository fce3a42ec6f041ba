import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { Menu, MenuItem } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useBizBranch } from '@/business/core/bizHooks';

const INSIGHTS_STALE_MS = 600_000;
const RUNOUT_EVERY_MS = 300_000;

type Tenant = number | null;

const menuKey = (tenant: Tenant) => ['menu', tenant] as const;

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

// What is changed here is shown at once -----------------------------------------

/** Stops a read that began before a change and would bring back the old menu. True when there was one. */
export async function stopReading(tenant: Tenant): Promise<boolean> {
  const query = { queryKey: menuKey(tenant), exact: true };
  const isReading = queryClient.isFetching(query) > 0;
  await queryClient.cancelQueries(query);
  return isReading;
}

export const readMenuAgain = (tenant: Tenant): void =>
  void queryClient.invalidateQueries({ queryKey: menuKey(tenant), exact: true });

export const patchItem = (tenant: Tenant, id: number, changes: Partial<MenuItem>): void =>
  void queryClient.setQueryData<Menu>(
    menuKey(tenant),
    (menu) => menu && { ...menu, items: menu.items.map((item) => (item.id === id ? { ...item, ...changes } : item)) },
  );
