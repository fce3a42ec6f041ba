import { type KeyValueStore, openKeyValueStore } from '@/platform/keyValueStore';
import { secureDelete, secureGet, secureSet } from '@/platform/secureStore';
import { within } from './within';

const TOKEN_KEY = 'mirelo_token';
/** The start waits this long for the token. */
const TOKEN_LIMIT_MS = 10_000;

type Table = Pick<KeyValueStore, 'getString' | 'set' | 'remove'>;

function memoryTable(): Table {
  const texts = new Map<string, string>();
  return {
    getString: (key) => texts.get(key),
    set: (key, text) => void texts.set(key, text),
    remove: (key) => void texts.delete(key),
  };
}

function openTable(): Table {
  try {
    return openKeyValueStore('mirelo');
  } catch {
    // Without the store, settings last until the app ends.
    return memoryTable();
  }
}

/** Keeps values in memory that a full store refuses. */
function withOverflow(table: Table): Table {
  const overflow = memoryTable();
  return {
    getString: (key) => overflow.getString(key) ?? table.getString(key),
    set(key, text) {
      try {
        table.set(key, text);
        overflow.remove(key);
      } catch {
        overflow.set(key, text);
      }
    },
    remove(key) {
      overflow.remove(key);
      table.remove(key);
    },
  };
}

/** Small settings of the phone: texts by key, synchronous. */
export const kv: Table = withOverflow(openTable());

export function getJSON<T>(key: string, fallback: T): T {
  const text = kv.getString(key);
  if (!text) return fallback;
  try {
    return JSON.parse(text) as T;
  } catch {
    return fallback;
  }
}

export function setJSON(key: string, value: unknown): void {
  kv.set(key, JSON.stringify(value));
}

/** Storage for persisted zustand stores. */
export const persistStorage = {
  getItem: (key: string): string | null => kv.getString(key) ?? null,
  setItem: (key: string, text: string): void => kv.set(key, text),
  removeItem: (key: string): void => kv.remove(key),
};

/** The bearer token, in the system's secure store. */
export const secure = {
  async getToken(): Promise<string | null> {
    try {
      return (await within(TOKEN_LIMIT_MS, secureGet(TOKEN_KEY))) || null;
    } catch {
      // The user has to sign in again.
      return null;
    }
  },

  async setToken(token: string | null): Promise<void> {
    if (token) await secureSet(TOKEN_KEY, token);
    else await secureDelete(TOKEN_KEY);
  },
};
