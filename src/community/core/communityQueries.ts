import { queryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import {
  type CommunityLimits,
  type CommunityMe,
  type CommunityPost,
  type CommunityProfile,
  DEFAULT_COMMUNITY_CONFIG,
} from '@/api/records/community';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { CK } from './communityKeys';
import { absorbPost, useCommunityEnabled, useCommunityUnread, usePostPatches } from './communityStores';

const CONFIG_STALE_MS = 600_000;
const ME_STALE_MS = 60_000;
const UNREAD_EVERY_MS = 90_000;
const UNREAD_STALE_MS = 10_000;
const UNREAD_WAKE_GAP_MS = 15_000;

// Configuration --------------------------------------------------------------

const configQuery = queryOptions({
  queryKey: CK.config,
  queryFn: ({ signal }) => getApi().community.config({ signal }),
  staleTime: CONFIG_STALE_MS,
});

/** The server refuses the community altogether. A slow line (408) or too many requests (429) say nothing of the kind. */
export const isCommunityRefused = (error: unknown): boolean =>
  error instanceof ApiError && error.status >= 400 && error.status <= 499 && ![408, 429].includes(error.status);

const useConfigQuery = () => useQuery({ ...configQuery, enabled: useSession(({ token }) => Boolean(token)) });

/** The community's configuration. Whether the app offers the community follows its answer. */
export function useCommunityConfig() {
  const query = useConfigQuery();
  const { data, error } = query;
  useEffect(() => {
    const { set } = useCommunityEnabled.getState();
    if (data) set(data.enabled && getApi().community.available);
    else if (isCommunityRefused(error)) set(false);
  }, [data, error]);
  return query;
}

export const useLimits = (): CommunityLimits => useConfigQuery().data?.limits ?? DEFAULT_COMMUNITY_CONFIG.limits;

// Posts ----------------------------------------------------------------------

/** One post. Lists that hold an older copy show its values, too. */
export const postQuery = (id: number) =>
  queryOptions({
    queryKey: CK.post(id),
    async queryFn({ signal }): Promise<CommunityPost> {
      const before = usePostPatches.getState();
      const post = await getApi().community.post(id, { signal });
      absorbPost(post, before);
      return post;
    },
  });

// Unread counts --------------------------------------------------------------

/** Call it before a request that brings counts. It gives what shows them, unless others have come meanwhile. */
function countsGuard(): (counts: { n?: number | null; requests?: number }) => void {
  const before = useCommunityUnread.getState();
  return (counts) => {
    if (useCommunityUnread.getState() === before) before.set(counts);
  };
}

// The own record -------------------------------------------------------------

/** The own profile is a tab that stays: its figures follow every post and every follow. */
const renewOwnProfile = ({ profile }: CommunityMe): void =>
  void queryClient.setQueryData<CommunityProfile>(CK.user(profile.username), (held) => held && profile);

/** Puts the own record into the cache, when a change has returned it. */
export function putMe(me: CommunityMe): void {
  putAnswer<CommunityMe>(CK.me, () => me);
  renewOwnProfile(me);
  useCommunityUnread.getState().set({ n: me.unread, requests: me.requests });
}

export const useCommunityMe = (enabled = true) =>
  useQuery({
    queryKey: CK.me,
    async queryFn({ signal }) {
      const showCounts = countsGuard();
      const me = await getApi().community.me({ signal });
      // Here and not in an effect: a screen that opens later must not bring old counts back.
      showCounts({ n: me.unread, requests: me.requests });
      renewOwnProfile(me);
      return me;
    },
    staleTime: ME_STALE_MS,
    enabled,
  });

/** The own record, if it has been fetched. */
export const myCommunity = (): CommunityMe | undefined => queryClient.getQueryData<CommunityMe>(CK.me);

// The unread badge -----------------------------------------------------------

let lastUnreadFetch = 0;

/** Keeps the count of unread community notifications while `enabled`. */
export function useCommunityUnreadSync(enabled: boolean): void {
  useQuery({
    queryKey: CK.unread,
    async queryFn({ signal }) {
      lastUnreadFetch = Date.now();
      const showCounts = countsGuard();
      const n = await getApi().community.unread({ signal });
      showCounts({ n });
      return n;
    },
    staleTime: UNREAD_STALE_MS,
    refetchInterval: UNREAD_EVERY_MS,
    retry: false,
    enabled,
  });
}

/** Asks for a fresh unread count; unless forced, only so often. */
export function refreshCommunityUnread(force = false): void {
  if (!useCommunityEnabled.getState().on) return;
  const now = Date.now();
  if (!force && now - lastUnreadFetch < UNREAD_WAKE_GAP_MS) return;
  lastUnreadFetch = now;
  void queryClient.invalidateQueries({ queryKey: CK.unread });
}
