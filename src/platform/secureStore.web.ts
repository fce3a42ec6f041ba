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

// Without https there is no encryption: the value is kept in memory only.
const memory = new Map<string, string>();
const canEncrypt = () => typeof indexedDB !== 'undefined' && globalThis.crypto?.subtle !== undefined;

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

export async function secureGet(key: string): Promise<string | null> {
  if (!canEncrypt()) return memory.get(key) ?? null;
  const stored = localStorage.getItem(PREFIX + key);
  if (!stored) return null;
  const [iv = '', data = ''] = stored.split('.');
  const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: toBytes(iv) }, await secureKey(), toBytes(data));
  return new TextDecoder().decode(plain);
}

export async function secureSet(key: string, value: string): Promise<void> {
  if (!canEncrypt()) {
    memory.set(key, value);
    return;
  }
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await secureKey(), new TextEncoder().encode(value));
  localStorage.setItem(PREFIX + key, `${toText(iv)}.${toText(new Uint8Array(data))}`);
}

export async function secureDelete(key: string): Promise<void> {
  memory.delete(key);
  if (typeof localStorage !== 'undefined') localStorage.removeItem(PREFIX + key);
}
