import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useRef } from 'react';
import { create } from 'zustand';
import { getApi } from '@/api/apiFactory';
import type { BranchList } from '@/api/records/business';
import { putAnswer } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { getJSON, kv, setJSON } from '@/api/storage';
import { type BizAccess, bizAccess } from './bizAccessRules';
import { bizKeys } from './bizKeys';
import { branchLabel, isForeignBranch } from './branchRules';
import { HOME_BRANCH_KEY } from './tenantSwitch';

const BRANCHES_STALE_MS = 600_000;
const INBOX_STALE_MS = 20_000;

interface Polled {
  refetchInterval?: number | false;
  enabled?: boolean;
}

export function useBizAccess(): BizAccess {
  return bizAccess(useSession((session) => session.me));
}

interface BizBranch {
  /** The selected branch, or null for all branches. */
  branch: number | null;
  /** How often the user has picked a branch. Picking the selected one again counts, too. */
  picks: number;
  setBranch: (branch: number | null) => void;
}

function storedBranch(): number | null {
  const stored = getJSON<unknown>(HOME_BRANCH_KEY, null);
  return typeof stored === 'number' ? stored : null;
}

export const useBizBranch = create<BizBranch>()((set) => ({
  branch: storedBranch(),
  picks: 0,
  setBranch: (branch) => {
    if (branch === null) kv.remove(HOME_BRANCH_KEY);
    else setJSON(HOME_BRANCH_KEY, branch);
    set(({ picks }) => ({ branch, picks: picks + 1 }));
  },
}));

// A branch belongs to one tenant, so any change of tenant resets the selection to all branches.
let lastTenant = useSession.getState().tenantOverride;
useSession.subscribe(({ tenantOverride }) => {
  if (tenantOverride === lastTenant) return;
  lastTenant = tenantOverride;
  const { branch, setBranch } = useBizBranch.getState();
  if (branch !== null) setBranch(null);
});

export function useBranches(enabled = true) {
  const tenant = useSession((session) => session.tenantOverride);
  return useQuery({
    queryKey: bizKeys.branches(tenant),
    queryFn: () => getApi().branches(),
    staleTime: BRANCHES_STALE_MS,
    enabled,
  });
}

export function useBranchName(): string {
  const me = useSession((session) => session.me);
  const branch = useBizBranch((state) => state.branch);
  const list = useBranches(me !== null && (!me.user.platform_owner || me.tenant !== null));
  return branchLabel(branch, list.data, me?.branch?.name);
}

/**
 * Resets a selected branch that is missing in the account's branch list. Otherwise a user who may not switch
 * branches would be stuck with it.
 */
export function useForgetForeignBranch(list: BranchList | undefined): void {
  const branch = useBizBranch((state) => state.branch);
  const foreign = isForeignBranch(branch, list);
  useEffect(() => {
    if (!foreign) return;
    // Not by `setBranch`, which counts as a pick: a screen opened by a link would leave the branch of its address.
    kv.remove(HOME_BRANCH_KEY);
    useBizBranch.setState({ branch: null });
  }, [foreign]);
}

export function useInbox({ refetchInterval = false }: Pick<Polled, 'refetchInterval'> = {}) {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const { inbox } = useBizAccess();
  return useQuery({
    queryKey: bizKeys.inbox(branch, tenant),
    queryFn: () => getApi().inbox(branch),
    staleTime: INBOX_STALE_MS,
    refetchOnWindowFocus: true,
    refetchInterval,
    enabled: inbox,
  });
}

export function useUnreadNotifications({ refetchInterval = false, enabled = true }: Polled = {}) {
  return useQuery({
    queryKey: bizKeys.notificationsUnread(),
    queryFn: async () => (await getApi().notifications(null, true)).unread_count,
    refetchInterval,
    enabled,
  });
}

export const showUnreadNotifications = (count: number): void =>
  putAnswer<number>(bizKeys.notificationsUnread(), () => count);

/** Marks the notification that opened this screen as read. */
export function useMarkPushNotificationRead(): void {
  const { bildirim } = useLocalSearchParams<{ bildirim?: string }>();
  const handled = useRef<number | null>(null);
  useEffect(() => {
    const id = Number(bildirim);
    if (!id || id === handled.current) return;
    handled.current = id;
    getApi()
      .readNotification(id)
      .then(showUnreadNotifications)
      // The notification just stays unread, so no message is needed.
      .catch(() => {});
  }, [bildirim]);
}
