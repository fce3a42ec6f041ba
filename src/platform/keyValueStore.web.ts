import type { KeyValueStore } from './keyValueStore';

export type { KeyValueStore } from './keyValueStore';

/** The page's storage. Opening throws where the browser forbids it, writing throws when it is full. */
export function openKeyValueStore(id: string): KeyValueStore {
  const storage = window.localStorage;
  const prefix = `${id}:`;
  return {
    getString: (key) => storage.getItem(prefix + key) ?? undefined,
    set: (key, text) => storage.setItem(prefix + key, text),
    remove: (key) => storage.removeItem(prefix + key),
    keys: () =>
      Object.keys(storage)
        .filter((key) => key.startsWith(prefix))
        .map((key) => key.slice(prefix.length)),
  };
}
