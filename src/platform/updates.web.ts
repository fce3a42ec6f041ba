import type { RunningBundle, UpdateCheck, UpdateFetch } from './updates';

export type { RunningBundle, UpdateCheck, UpdateFetch } from './updates';

export const bundleUpdates = {
  isPage: true,
  enabled: (): boolean => false,
  running: (): RunningBundle => ({
    embedded: true,
    id: null,
    createdAt: null,
    runtime: null,
    channel: null,
    manifest: null,
  }),
  check: async (): Promise<UpdateCheck> => ({ kind: 'none' }),
  fetch: async (): Promise<UpdateFetch> => ({ isNew: false, id: null }),
  restart: async (): Promise<void> => window.location.reload(),
};
