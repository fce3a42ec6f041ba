import { type InfiniteData, type QueryKey, useInfiniteQuery } from '@tanstack/react-query';
import { useStore } from 'zustand';
import type { Cursor, CursorPage } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { type PatchStore, patchStore, renewPatch } from './communityStores';
import { flattenPages } from './post/postRules';

const STALE_MS = 60_000;

interface ListOptions<Item> {
  enabled?: boolean;
  /** Milliseconds. */
  staleTime?: number;
  /** What has changed of the items on this phone: those that are gone are left out. */
  patches?: PatchStore<Item>;
}

/** For lists whose items nobody changes here. */
const NO_PATCHES = patchStore<never>();

/**
 * A list that the server sends in pages: `items` of all pages, `firstPage` for what only the first one carries,
 * `loadMore` at the end and `refresh` for a pull. Everything else is the query's own state.
 */
export function useCommunityList<Page extends CursorPage, Item extends { id: number | string; deleted?: boolean }>(
  queryKey: QueryKey,
  fetchPage: (cursor: Cursor, signal: AbortSignal) => Promise<Page>,
  pick: (page: Page) => readonly Item[],
  { enabled = true, staleTime = STALE_MS, patches }: ListOptions<Item> = {},
) {
  const query = useInfiniteQuery({
    queryKey,
    async queryFn({ pageParam, signal }) {
      const before = patches?.getState();
      const page = await fetchPage(pageParam, signal);
      if (patches && before) for (const item of pick(page)) renewPatch(patches, item, before);
      return page;
    },
    initialPageParam: null as Cursor,
    getNextPageParam: ({ next_cursor }) => next_cursor || undefined,
    enabled,
    staleTime,
  });
  const gone = useStore(patches ?? NO_PATCHES, (store) => store.gone);
  const pages = query.data?.pages;

  return {
    ...query,
    items: flattenPages(pages, pick, gone),
    firstPage: pages?.[0],
    loadMore(): void {
      if (!query.hasNextPage || query.isFetchingNextPage || query.isError) return;
      // It goes before a refresh under way. Otherwise a second call joins the first.
      void query.fetchNextPage({ cancelRefetch: query.isFetching });
    },
    /** Fetches the first page only, and the list goes on from there. Gives false when that failed. */
    async refresh(): Promise<boolean> {
      queryClient.setQueryData<InfiniteData<Page, Cursor>>(queryKey, (held) =>
        held && held.pages.length > 1
          ? { pages: held.pages.slice(0, 1), pageParams: held.pageParams.slice(0, 1) }
          : held,
      );
      return (await query.refetch()).isSuccess;
    },
  };
}
