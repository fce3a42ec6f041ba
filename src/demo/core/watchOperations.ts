import type { WatchOperations } from '@/api/records/watch';
import { comingLater, notFound, pause } from './answering';
import type { MockApi } from './MockApi';

const ended = () => notFound('Birlikte İzle oturumu bitti.');

/** Nothing is watched in the demo yet, and nothing can be started. */
export const watchOperations = (mock: MockApi): WatchOperations => ({
  watch: async (key) => {
    await pause(150);
    return { watch: mock.identity.forRealtime(key), server_ms: Date.now() };
  },
  startWatch: async () => {
    await pause(400);
    throw comingLater();
  },
  watchControl: async () => {
    await pause(120);
    throw ended();
  },
  watchPresence: async () => {
    await pause(100);
    return null;
  },
  watchReact: async () => {
    await pause(80);
    throw ended();
  },
  watchHistory: () => mock.d({ items: [] }),
  watchCatalog: () => mock.d({ platforms: [], free: [] }),
  watchLive: () => mock.d({ live: [] }),
});
