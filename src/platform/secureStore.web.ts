// Browsers have no secure store. The value is encrypted with a key that scripts cannot export. The key is in IndexedDB,
// the encrypted text in localStorage.
const DATABASE = 'mirelo.keys';
const STORE = 'keys';
const KEY_ID = 'secure';
const PREFIX = 'secure:';

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

function ask<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

let keyPromise: Promise<CryptoKey> | undefined;

async function loadKey(): Promise<CryptoKey> {
  const database = await openDatabase();
  const stored: CryptoKey | undefined = await ask(database.transaction(STORE).objectStore(STORE).get(KEY_ID));
  if (stored) return stored;
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  await ask(database.transaction(STORE, 'readwrite').objectStore(STORE).put(fresh, KEY_ID));
  return fresh;
}

function secureKey(): Promise<CryptoKey> {
  keyPromise ??= loadKey().catch((error) => {
    keyPromise = undefined;
    throw error;
  });
  return keyPromise;
}

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** Without https there is no encryption, and some browsers keep nothing: the value then lasts as long as the page. */
const memory = new Map<string, string>();

export async function secureGet(key: string): Promise<string | null> {
  const kept = memory.get(key);
  if (kept !== undefined) return kept;
  const stored = localStorage.getItem(PREFIX + key);
  if (!stored) return null;
  const [iv = '', data = ''] = stored.split('.');
  const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: toBytes(iv) }, await secureKey(), toBytes(data));
  return new TextDecoder().decode(plain);
}

export async function secureSet(key: string, value: string): Promise<void> {
  try {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const bytes = new TextEncoder().encode(value);
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await secureKey(), bytes);
    localStorage.setItem(PREFIX + key, `${toText(iv)}.${toText(new Uint8Array(data))}`);
    memory.delete(key);
  } catch {
    await secureDelete(key);
    memory.set(key, value);
  }
}

export async function secureDelete(key: string): Promise<void> {
  memory.delete(key);
  try {
    localStorage.removeItem(PREFIX + key);
  } catch {
    // Where the browser forbids storing, there is nothing to delete.
  }
}

// Another tab has signed in or out. This one begins anew as well: its own account's end would delete the new session.
globalThis.addEventListener?.('storage', ({ key }: StorageEvent) => {
  if (key?.startsWith(PREFIX)) window.location.reload();
});
