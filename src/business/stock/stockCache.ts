import type { InfiniteData } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { StockFilter, StockItem, StockItemDetail, StockMovement, StockPage } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
import { countsAfter } from './stockRules';

export type StockList = InfiniteData<StockPage, string | null>;

const LISTS = { queryKey: ['stock'] };
const ITEMS = { queryKey: ['stock-item'] };
/** Movements that one item's record holds. */
const HISTORY = 30;
const PAGE = 50;
/** From this many pages on, a list is not fetched again as a whole. */
const LONG_LIST = 4;

export interface StockSearch {
  branch: number | null;
  q: string;
  filter: StockFilter;
}

export const fetchStockPage = ({ branch, q, filter }: StockSearch, cursor: string | null): Promise<StockPage> =>
  getApi().stock({ branch, q, filter, cursor, limit: PAGE });

// Reading --------------------------------------------------------------------

/** What `read` finds in the cache, the last answer first: a record opened an hour ago knows less than the list. */
function findCached<Data, Found>(entries: { queryKey: string[] }, read: (data: Data) => Found | undefined) {
  return queryClient
    .getQueryCache()
    .findAll(entries)
    .flatMap(({ state: { data, dataUpdatedAt } }) => {
      const found = data === undefined ? undefined : read(data as Data);
      return found === undefined ? [] : [{ found, at: dataUpdatedAt }];
    })
    .sort((a, b) => b.at - a.at);
}

const findRecords = (branch: number, item: number) =>
  findCached(ITEMS, (record: StockItemDetail) =>
    record.branch.id === branch && record.item.id === item ? record : undefined,
  );

/** The item as the screens show it now. */
export function cachedItem(branch: number, item: number): StockItem | null {
  const [record] = findRecords(branch, item);
  const [row] = findCached(LISTS, ({ pages }: StockList) =>
    pages
      .filter((page) => page.branch?.id === branch)
      .flatMap((page) => page.items)
      .find(({ id }) => id === item),
  );
  if (record && !(row && row.at > record.at)) return record.found.item;
  return row?.found ?? null;
}

/** The movements that the user may have seen. */
export const cachedMovements = (branch: number, item: number): StockMovement[] =>
  findRecords(branch, item)[0]?.found.movements ?? [];

// Changing -------------------------------------------------------------------

function patchedPage(page: StockPage, branch: number, before: StockItem, after: StockItem): StockPage {
  if (page.branch?.id !== branch) return page;
  const moved = before.status !== after.status || before.tracked !== after.tracked;
  const holds = page.items.some(({ id }) => id === after.id);
  if (!moved && !holds) return page;
  return {
    ...page,
    items: holds ? page.items.map((item) => (item.id === after.id ? { ...item, ...after } : item)) : page.items,
    // Every page carries the totals of the branch.
    counts: moved ? countsAfter(page.counts, before, after) : page.counts,
  };
}

function patchedRecord(record: StockItemDetail, branch: number, after: StockItem, movement?: StockMovement | null) {
  if (record.branch.id !== branch || record.item.id !== after.id) return record;
  const item = { ...record.item, ...after };
  if (!movement) return { ...record, item };
  const older = record.movements.filter(({ id }) => id !== movement.id);
  return { ...record, item, movements: [movement, ...older].slice(0, HISTORY) };
}

/** Patches cached answers. Those that stay the same are not drawn again, and none counts as fetched anew. */
function change<Data>(entries: { queryKey: string[] }, patched: (data: Data) => Data): void {
  for (const { queryKey, state } of queryClient.getQueryCache().findAll(entries)) {
    const data = state.data as Data | undefined;
    if (data === undefined) continue;
    const next = patched(data);
    if (next !== data) queryClient.setQueryData(queryKey, next, { updatedAt: state.dataUpdatedAt });
  }
}

/** Shows an item's new state, and the movement that led to it, wherever the branch's stock is shown. */
export function patchCaches(
  branch: number,
  before: StockItem,
  after: StockItem,
  movement?: StockMovement | null,
): void {
  change<StockList>(LISTS, (list) => {
    const pages = list.pages.map((page) => patchedPage(page, branch, before, after));
    return pages.some((page, index) => page !== list.pages[index]) ? { ...list, pages } : list;
  });
  change<StockItemDetail>(ITEMS, (record) => patchedRecord(record, branch, after, movement));
}

// Fetching again -------------------------------------------------------------

/**
 * Stops the answers that are on their way: they would put an older quantity over the one that is being saved. The
 * function that comes back says whether lists have to be fetched again though nothing was saved.
 */
export function holdAnswers(item: number): () => boolean {
  const lists = () => queryClient.getQueryCache().findAll(LISTS);
  const lastFetch = () => Math.max(0, ...lists().map(({ state }) => state.dataUpdatedAt));
  const before = lastFetch();
  const interrupted = queryClient.isFetching(LISTS) > 0;
  // The next page of a list that is being scrolled still comes.
  void queryClient.cancelQueries({ ...LISTS, predicate: ({ state }) => !state.fetchMeta?.fetchMore });
  void queryClient.cancelQueries({ ...ITEMS, predicate: ({ queryKey }) => queryKey[1] === String(item) });
  return () => interrupted || lastFetch() > before;
}

/**
 * Fetches the lists again. Somebody who counts a whole storeroom has dozens of pages open: such a list keeps what the
 * answers to the writes have brought, until its screen is left or pulled down.
 */
export function refreshLists(): void {
  for (const { queryKey, state } of queryClient.getQueryCache().findAll(LISTS)) {
    const pages = (state.data as StockList | undefined)?.pages.length ?? 0;
    const isLong = pages >= LONG_LIST && queryKey[3] === 'all';
    void queryClient.invalidateQueries({ queryKey, exact: true, refetchType: isLong ? 'none' : 'active' });
  }
}

/** Lets go of what was scrolled to: a refresh would fetch it all again. */
export function shortenLists(): void {
  change<StockList>(LISTS, (list) =>
    list.pages.length < LONG_LIST ? list : { pages: list.pages.slice(0, 1), pageParams: list.pageParams.slice(0, 1) },
  );
}
