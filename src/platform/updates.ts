/*
 * Wraps expo-updates in a small interface with plain result types. A caller goes from `check` to
 * `fetch` to `restart`: a downloaded bundle runs only after the reload. Errors from the library
 * are passed on by all three.
 */
import * as Updates from 'expo-updates';

export interface RunningBundle {
  embedded: boolean;
  id: string | null;
  createdAt: Date | null;
  runtime: string | null;
  channel: string | null;
  manifest: unknown;
}

export type UpdateCheck =
  { kind: 'none' } | { kind: 'rollback' } | { kind: 'update'; id: string | null; manifest: unknown };

export interface UpdateFetch {
  isNew: boolean;
  id: string | null;
}

/**
 * Manifests come in different shapes, so the id is tested at run time; a missing or non-text id
 * gives null.
 */
const idOf = (manifest: unknown): string | null => {
  const id = (manifest as { id?: unknown } | undefined)?.id;
  return typeof id === 'string' ? id : null;
};

/** The platform's over-the-air service for the app's script bundle. */
export const bundleUpdates = {
  /** Whether the app is a web page, which is renewed by loading it again. */
  isPage: false,
  enabled: (): boolean => Updates.isEnabled,
  running: (): RunningBundle => ({
    embedded: Updates.isEmbeddedLaunch,
    id: Updates.updateId,
    createdAt: Updates.createdAt,
    runtime: Updates.runtimeVersion,
    channel: Updates.channel,
    manifest: Updates.manifest,
  }),
  async check(): Promise<UpdateCheck> {
    const answer = await Updates.checkForUpdateAsync();
    // Tested before `isAvailable`, so a return to the embedded bundle is not reported as `none`.
    if (answer.isRollBackToEmbedded) return { kind: 'rollback' };
    return answer.isAvailable
      ? { kind: 'update', id: idOf(answer.manifest), manifest: answer.manifest }
      : { kind: 'none' };
  },
  async fetch(): Promise<UpdateFetch> {
    const answer = await Updates.fetchUpdateAsync();
    return { isNew: answer.isNew, id: idOf(answer.manifest) };
  },
  restart: (): Promise<void> => Updates.reloadAsync(),
};
