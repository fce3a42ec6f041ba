/*
 * Answers the app's watch calls from the mock, each after a short pause in place of the network.
 * The calls on a session go to the current identity's session store, while history, catalogue and
 * live list are fixed answers. Starting, controlling and reacting also raise the mock's version
 * once the store has accepted the change.
 */
import type { WatchOperations } from '@/api/records/watch';
import { pause } from '../answering';
import type { MockApi } from '../MockApi';
import { MOCK_ME_ID } from '../people/demoPeople';

/** The group of the personal world, in which something is always on. */
const LIVE_GROUP = { conversation_id: 8, title: 'Lo-fi kahve müzikleri', provider: 'youtube', viewers: 3 } as const;

export const watchOperations = (mock: MockApi): WatchOperations => {
  // A function, so that each operation reads the identity's store when it needs it, after its
  // pause, and not once when the operations are created.
  const sessions = () => mock.identity.watching;
  /** Ends a waiting long poll, so that the other screens hear of the change. */
  const told = () => {
    mock.s.version += 1;
  };
  return {
    watch: async (key) => {
      await pause(150);
      // Negative keys skip this lookup and go straight to the session store.
      if (!(key < 0)) mock.s.find(key);
      return sessions().watch(key);
    },
    startWatch: async (key, url, control) => {
      await pause(400);
      const { chat_name } = mock.identity.decorate(mock.prof);
      const started = sessions().start(key, url, { id: MOCK_ME_ID, name: chat_name || mock.meName() }, control);
      // Reached only if start did not throw, so a refused link or a second session wakes nobody.
      told();
      return started;
    },
    watchControl: async (key, action) => {
      await pause(120);
      const session = sessions().control(key, action);
      told();
      return session;
    },
    watchPresence: async (key, leave = false) => {
      await pause(100);
      return sessions().presence(key, leave);
    },
    watchReact: async (key, emoji) => {
      await pause(80);
      sessions().react(key, MOCK_ME_ID, emoji);
      told();
    },
    watchHistory: () => mock.d({ items: [] }),
    watchCatalog: () => mock.d({ platforms: [], free: [] }),
    watchLive: () => mock.d({ live: mock.personalCtx() ? [LIVE_GROUP] : [] }),
  };
};
