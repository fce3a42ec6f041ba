import { focusManager, type Query } from '@tanstack/react-query';
import { useFocusEffect } from 'expo-router';
import type { TodayReport } from '@/api/records/business';
import { isOld, queryClient } from '@/api/serverCache';

const EVERY_MS = 60_000;

// First words of query keys. Only queries in use are fetched: while the home is in front, those that it shows.
const TURNOVER = 'reports-today';
const SALES = 'sales-report';
const LIVE = ['summary', TURNOVER, 'waiter-tables', 'menu-runout', 'biz', 'kitchen-forecast'];
const ALL = [...LIVE, SALES, 'branches'];

const hasFailed = ({ state }: Query) => state.status === 'error';

/** Fetches what is in use and begins with one of these words. An answer that is on its way already will do. */
const fetchAgain = (words: readonly string[], which: (query: Query) => boolean = () => true): Promise<void> =>
  queryClient.refetchQueries(
    { type: 'active', predicate: (query) => words.includes(String(query.queryKey[0])) && which(query) },
    { cancelRefetch: false },
  );

const turnover = (): number | undefined =>
  queryClient.getQueryCache().find<TodayReport>({ queryKey: [TURNOVER], exact: false, type: 'active' })?.state.data
    ?.today.net;

async function fetchLive(): Promise<void> {
  const before = turnover();
  void fetchAgain(ALL, hasFailed);
  await fetchAgain(LIVE);
  // The split by payment method stands under the turnover and belongs to it.
  if (turnover() !== before) void fetchAgain([SALES]);
}

/** The user is back: what has grown old meanwhile is fetched at once, and the summary in any case. */
function fetchOld(): void {
  // Both count the same calls and requests: the summary for the home, the inbox for the tab bar.
  void fetchAgain(['summary', 'inbox']);
  void fetchAgain(ALL, isOld);
}

function stayCurrent(): () => void {
  fetchOld();
  const timer = setInterval(() => focusManager.isFocused() && void fetchLive(), EVERY_MS);
  const stop = focusManager.subscribe((inFront) => inFront && fetchOld());
  return () => {
    clearInterval(timer);
    stop();
  };
}

/**
 * Keeps the home's figures current for as long as somebody looks at them. One clock for all queries costs the screen
 * no redraw when its tab comes and goes.
 */
export const useHomeRefresh = (): void => useFocusEffect(stayCurrent);

/** For the buttons beside what could not be loaded: the reason is mostly the same for all. */
export const retryFailed = (): Promise<void> => fetchAgain(ALL, hasFailed);
