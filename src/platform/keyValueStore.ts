import { createMMKV } from 'react-native-mmkv';

export interface KeyValueStore {
  getString(key: string): string | undefined;
  set(key: string, text: string): void;
  remove(key: string): void;
  keys(): string[];
}

/** Opens the phone's synchronous store; throws when it cannot be opened. */
export function openKeyValueStore(id: string): KeyValueStore {
  const store = createMMKV({ id });
  return {
    getString: (key) => store.getString(key),
    set: (key, text) => store.set(key, text),
    remove: (key) => {
      store.remove(key);
    },
    keys: () => store.getAllKeys(),
  };
}
