import { getApi } from '@/api/apiFactory';
import { CK } from '../communityKeys';
import { usePostPatches } from '../communityStores';
import { useCommunityList } from '../useCommunityList';

interface SavedPostsOptions {
  enabled?: boolean;
  /** Milliseconds. */
  staleTime: number;
}

/** The posts that the user has saved. One that is unsaved anywhere leaves at once. */
export function useSavedPosts({ enabled, staleTime }: SavedPostsOptions) {
  const list = useCommunityList(
    CK.saved,
    (cursor, signal) => getApi().community.saved(cursor, { signal }),
    ({ posts }) => posts,
    { enabled, staleTime, patches: usePostPatches },
  );
  const changed = usePostPatches(({ m }) => m);
  return { ...list, items: list.items.filter(({ id }) => changed.get(id)?.saved !== false) };
}
