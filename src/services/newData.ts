import { queryClient } from '@/api/serverCache';

/** Adds a listener and returns the unsubscribe function. */
type Subscribe = (listener: () => void) => () => void;

const stores = new Set<Subscribe>();

/** Registers a store with server data outside the query cache. */
export function addDataStore(subscribe: Subscribe): void {
  stores.add(subscribe);
}

/** Calls back when any server data change. */
export function whenDataChange(listener: () => void): () => void {
  const cache = queryClient.getQueryCache();
  const known = new Map(cache.getAll().map(({ queryHash, state }) => [queryHash, state.data]));
  const ends = [...stores].map((subscribe) => subscribe(listener));
  ends.push(
    cache.subscribe(({ type, query: { queryHash, state } }) => {
      if (type !== 'updated' || state.data === undefined || known.get(queryHash) === state.data) return;
      known.set(queryHash, state.data);
      listener();
    }),
  );
  return () => {
    for (const end of ends) end();
  };
}
