/*
 * Signs an account in on the server and puts its session, two intro flags and the encrypted token
 * into the storage of an empty page. Browser storage belongs to one origin, so the page is opened
 * under `app`, while the session itself names the server's own address.
 */
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { meView } from '../server/views.ts';
import type { Account } from '../server/world.ts';

/** Lays a session into the browser's storage, as the app itself would have left it, without the sign-in screen. */
export async function seedSession(page: Page, server: TestServer, account: Account, app = server.url): Promise<void> {
  // An empty page of the same origin: the app itself must not run before its session is there.
  await page.route('**/empty', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto(`${app}/empty`);
  const session = { server: server.url, demo: false, me: meView(server.world, account), tenantOverride: null };
  await page.evaluate(
    async ({ token, state }) => {
      localStorage.setItem('mirelo:session', JSON.stringify({ state, version: 0 }));
      localStorage.setItem('mirelo:intro.seen.v1', '1');
      localStorage.setItem('mirelo:intro.usage.v1', 'business');
      const done = <T>(request: IDBRequest<T>) =>
        new Promise<T>((resolve, reject) => {
          request.onsuccess = () => resolve(request.result);
          request.onerror = () => reject(request.error);
        });
      const opening = indexedDB.open('mirelo.keys', 1);
      // Runs when the database is first made, before the opening succeeds, so the store exists by
      // the time the key is put into it.
      opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
      const database = await done(opening);
      // The key cannot be exported, but IndexedDB can still keep it as an object.
      const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
      await done(database.transaction('keys', 'readwrite').objectStore('keys').put(key, 'secure'));
      database.close();
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(token));
      const text = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
      // The nonce and the ciphertext are joined by a dot, which base64 does not use. Twelve bytes
      // of nonce make 16 characters before it.
      localStorage.setItem('secure:mirelo_token', `${text(iv)}.${text(new Uint8Array(data))}`);
    },
    { token: server.signIn(account), state: session },
  );
}
