import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useCommunityEnabled, useCommunityUnread } from './communityStores';

const CONFIG_STALE_MS = 600_000;
const UNREAD_EVERY_MS = 90_000;
const UNREAD_STALE_MS = 10_000;
const UNREAD_WAKE_GAP_MS = 15_000;

/** Cache keys of the community's queries. */
export const CK = {
  all: ['community'] as const,
  config: ['community', 'config'] as const,
  unread: ['community', 'unread'] as const,
};

const isClientError = (error: unknown) => error instanceof ApiError && error.status >= 400 && error.status <= 499;

/** The community's configuration. Whether the app offers the community follows its answer. */
export function useCommunityConfig() {
  const signedIn = useSession(({ token }) => Boolean(token));
  const query = useQuery({
    queryKey: CK.config,
    queryFn: () => getApi().community.config(),
    staleTime: CONFIG_STALE_MS,
    enabled: signedIn,
    retry: (failures, error) => !isClientError(error) && failures < 2,
  });
  const { data, error } = query;
  useEffect(() => {
    const { set } = useCommunityEnabled.getState();
    if (data) set(data.enabled && getApi().community.available);
    else if (isClientError(error)) set(false);
  }, [data, error]);
  return query;
}

let lastUnreadFetch = 0;

/** Keeps the count of unread community notifications while `enabled`. */
export function useCommunityUnreadSync(enabled: boolean): void {
  const { data } = useQuery({
    queryKey: CK.unread,
    queryFn: () => {
      lastUnreadFetch = Date.now();
      return getApi().community.unread();
    },
    staleTime: UNREAD_STALE_MS,
    refetchInterval: UNREAD_EVERY_MS,
    retry: false,
    enabled,
  });
  useEffect(() => {
    if (typeof data === 'number') useCommunityUnread.getState().set({ n: data });
  }, [data]);
}

/** Asks for a fresh unread count; unless forced, only so often. */
export function refreshCommunityUnread(force = false): void {
  if (!useCommunityEnabled.getState().on) return;
  const now = Date.now();
  if (!force && now - lastUnreadFetch < UNREAD_WAKE_GAP_MS) return;
  lastUnreadFetch = now;
  void queryClient.invalidateQueries({ queryKey: CK.unread });
}
