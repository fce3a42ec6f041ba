import { focusManager, type Query, QueryClient } from '@tanstack/react-query';
import { AppState } from 'react-native';
import { ApiError } from './errors';
import { afterFirstFrame } from './firstFrame';

const STALE_MS = 30_000;
const KEPT_MS = 30 * 60_000;
const RETRIES = 2;

/** What is asked for at intervals has missed one: a phone's timers stand still while it sleeps. */
const isOverdue = ({ observers, state }: Query): boolean =>
  observers.some(
    ({ options: { refetchInterval } }) =>
      typeof refetchInterval === 'number' && Date.now() - state.dataUpdatedAt >= refetchInterval,
  );

/** Whether an answer in use has outlived its time by the clock: the cache's own `stale` waits for such a timer, too. */
export const isOld = (query: Query): boolean =>
  query.observers.some(({ options: { staleTime } }) => query.isStaleByTime(staleTime as number));

const isClientError = (error: Error) => error instanceof ApiError && error.status >= 400 && error.status <= 499;

/** The cache of server data. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: STALE_MS,
      gcTime: KEPT_MS,
      retry: (failures, error) => !isClientError(error) && failures < RETRIES,
      refetchOnWindowFocus: (query) => isOverdue(query) && 'always',
      // Fail when offline instead of waiting without data or error.
      networkMode: 'always',
      behavior: {
        onFetch(context) {
          const { fetchFn } = context;
          context.fetchFn = () => afterFirstFrame(fetchFn);
        },
      },
    },
    mutations: { networkMode: 'always' },
  },
});

/**
 * Writes a change's answer into the cache. A read that began earlier would bring the old state back, so it ends; where
 * nothing is held yet, it begins anew.
 */
export function putAnswer<Held>(
  queryKey: readonly unknown[],
  update: (held: Held | undefined) => Held | undefined,
): void {
  const one = { queryKey, exact: true };
  const wasReading = queryClient.isFetching(one) > 0;
  void queryClient.cancelQueries(one);
  const now = queryClient.setQueryData<Held>(queryKey, update);
  if (now === undefined && wasReading) void queryClient.refetchQueries({ ...one, type: 'active' });
}

const waiting = new Set<() => void>();

/** Runs when the server answers again after a broken line. Returns the unsubscribe function. */
export function whenServerIsBack(listener: () => void): () => void {
  waiting.add(listener);
  return () => void waiting.delete(listener);
}

/** A change got no answer, nor could anybody look what became of it: what is held may be old. */
export function doubtCache(): void {
  void queryClient.invalidateQueries({ refetchType: 'none' });
}

/** Asks again for what is on screen and got no answer, or is in doubt, once the server can be reached. */
export function retryUnanswered(): Promise<void> {
  for (const retry of [...waiting]) retry();
  const isLost = ({ state: { error, isInvalidated } }: Query) =>
    error === null ? isInvalidated : !isClientError(error);
  return queryClient.refetchQueries({ type: 'active', predicate: isLost }, { cancelRefetch: false });
}

// Pauses interval refreshes while the app is in the background.
focusManager.setEventListener((setFocused) => {
  const subscription = AppState.addEventListener('change', (state) => setFocused(state === 'active'));
  return () => subscription.remove();
});
