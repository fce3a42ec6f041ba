/*
 * Counts how often the shared `queryClient` calls a query function, under fake timers. The cache,
 * `onlineManager` and `focusManager` outlive a single test, so the tests put the connection back
 * and stop their observers. Time moves in two ways: `advanceTimersByTimeAsync` fires the timers
 * that fall due, while `setSystemTime` moves the clock alone, as on a phone that sleeps.
 */
import { focusManager, onlineManager, QueryObserver } from '@tanstack/react-query';
import { ApiError } from './errors';
import { isOld, queryClient, retryUnanswered } from './serverCache';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// A client error ends at the first try. With 500 the rule sees 0, then 1 earlier failures, both
// below `RETRIES`, and stops at 2: three tries.
test.each([
  [404, 1],
  [422, 1],
  [500, 3],
  [0, 3],
  [-1, 3],
])('a query that fails with status %s is tried %s times, offline or not', async (status, tries) => {
  onlineManager.setOnline(false);
  const ask = jest.fn().mockRejectedValue(new ApiError('', status));
  const result = queryClient.fetchQuery({
    queryKey: [status],
    queryFn: ask,
    // A direct fetch is not retried unless it says so; take the rule that screens get.
    retry: queryClient.getDefaultOptions().queries?.retry,
  });
  // Attached before time moves, or the rejection would come while nothing handles it.
  const failed = expect(result).rejects.toMatchObject({ status });
  await jest.advanceTimersByTimeAsync(60_000);
  await failed;
  expect(ask).toHaveBeenCalledTimes(tries);
  onlineManager.setOnline(true);
});

test.each([
  ['at intervals', 60_000, 2],
  ['once', false as const, 1],
])('what is asked for %s, after a night in which the phone’s timers stood still', async (_, refetchInterval, times) => {
  // Mounting ties the cache to `focusManager`; without it the return of focus would refetch
  // nothing.
  queryClient.mount();
  const queryFn = jest.fn(async () => 1);
  const observer = new QueryObserver(queryClient, { queryKey: ['night', refetchInterval], queryFn, refetchInterval });
  const stop = observer.subscribe(() => {});
  await jest.advanceTimersByTimeAsync(0);
  focusManager.setFocused(false);
  jest.setSystemTime(Date.now() + 8 * 3_600_000);
  focusManager.setFocused(true);
  await jest.advanceTimersByTimeAsync(0);
  expect(queryFn).toHaveBeenCalledTimes(times);
  stop();
  queryClient.unmount();
});

test('a night makes an answer old, though the cache’s own timer has slept through it', async () => {
  const queryKey = ['day'];
  const stop = new QueryObserver(queryClient, { queryKey, queryFn: async () => 1 }).subscribe(() => {});
  await jest.advanceTimersByTimeAsync(0);
  const query = queryClient.getQueryCache().find({ queryKey })!;
  expect(isOld(query)).toBe(false);
  jest.setSystemTime(Date.now() + 8 * 3_600_000);
  // `isStale()` repeats what the observer last worked out; `isOld` holds eight hours against the
  // 30 seconds of `staleTime`.
  expect([query.isStale(), isOld(query)]).toEqual([false, true]);
  stop();
});

test('what the screen could not get is asked for again when the connection is back, a refusal is not', async () => {
  const [figures, secrets] = [0, 403].map((status) => jest.fn().mockRejectedValue(new ApiError('', status)));
  const ends = [figures!, secrets!].map((queryFn, index) =>
    new QueryObserver(queryClient, { queryKey: [index], queryFn, retry: false }).subscribe(() => {}),
  );
  await jest.advanceTimersByTimeAsync(0);
  figures!.mockResolvedValue(12);
  // Status 0 counts as lost and is asked again, 403 does not.
  await retryUnanswered();
  expect(queryClient.getQueryData([0])).toBe(12);
  expect([figures, secrets].map((ask) => ask!.mock.calls.length)).toEqual([2, 1]);
  for (const end of ends) end();
});
