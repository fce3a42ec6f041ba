import { queryClient } from '@/api/serverCache';

/** Calls back on every change, and gives back what ends it. */
type Subscribe = (listener: () => void) => () => void;

const stores = new Set<Subscribe>();

/** Names a store outside the query cache from which screens draw server data. */
export function addDataStore(subscribe: Subscribe): void {
  stores.add(subscribe);
}

/** Tells when server data are no longer what they were at this call. */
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
