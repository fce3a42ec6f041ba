import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { ChatProfile } from '@/api/records/people';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import type { ThreadState } from '@/chat/engine/threads/threadState';
import { useThreads } from '@/chat/engine/threads/threads';
import { lookedFor } from '@/services/repeated';

export const PROFILE_KEY = chatKeys.profile;

const FRESH_MS = 60_000;

/** Fields of the profile that the community shows as well. */
const IDENTITY = ['avatar', 'name', 'username', 'display_name', 'nick_only'] as const;
/** Parts of the community's cache that hold these fields. */
const PLACES_OF_IDENTITY = ['me', 'user', 'user-posts', 'feed'];

/** The signed-in user's own profile. Every screen that shows the own name or photo reads this one record. */
export const useMyProfile = (enabled = true) => {
  const signedIn = useSession(({ token }) => token !== null);
  return useQuery({
    queryKey: PROFILE_KEY,
    queryFn: () => getApi().profile(),
    staleTime: FRESH_MS,
    refetchOnWindowFocus: true,
    enabled: enabled && signedIn,
  });
};

/** Takes in the profile that the server has saved, so that a new photo or name shows everywhere at once. */
export function applyMyProfile(profile: ChatProfile): void {
  const before = queryClient.getQueryData<ChatProfile>(PROFILE_KEY);
  putAnswer<ChatProfile>(PROFILE_KEY, () => profile);
  showIdentity(before, profile);
}

/** Takes a username. After silence it is looked for before it is sent again: it may be changed only now and then. */
export const takeUsername = (username: string): Promise<ChatProfile> =>
  lookedFor(
    () => getApi().setUsername(username),
    async () => {
      const now = await getApi().profile();
      return now.username === username && now.confirmed !== false && now;
    },
  );

/** After a change that failed: a part of it may have been saved all the same. */
export async function readProfileAgain(): Promise<void> {
  const before = queryClient.getQueryData<ChatProfile>(PROFILE_KEY);
  await queryClient.invalidateQueries({ queryKey: PROFILE_KEY });
  const now = queryClient.getQueryData<ChatProfile>(PROFILE_KEY);
  if (now) showIdentity(before, now);
}

function showIdentity(before: ChatProfile | undefined, profile: ChatProfile): void {
  if (before && IDENTITY.every((field) => before[field] === profile[field])) return;

  const userId = useSession.getState().me?.user.id;
  if (userId !== undefined) {
    useThreads.setState((store) => {
      const threads = withOwnPhoto(store.threads, userId, profile.avatar);
      return threads === store.threads ? store : { threads };
    });
  }
  for (const place of PLACES_OF_IDENTITY) void queryClient.invalidateQueries({ queryKey: ['community', place] });
}

type Threads = Record<number, ThreadState>;

/** Gives back the same object when every own message already carries the photo. */
function withOwnPhoto(threads: Threads, userId: number, photo: string | null): Threads {
  const changed = Object.entries(threads).flatMap(([id, thread]) => {
    const isOld = thread.messages.some((one) => one.user_id === userId && one.user_avatar !== photo);
    if (!isOld) return [];
    const messages = thread.messages.map((one) => (one.user_id === userId ? { ...one, user_avatar: photo } : one));
    return [[id, { ...thread, messages }] as const];
  });
  return changed.length ? { ...threads, ...Object.fromEntries(changed) } : threads;
}
