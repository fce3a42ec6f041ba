// What the app leaves in a browser between two visits, laid down or read without running the app.
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { meView } from '../server/views.ts';
import type { Account } from '../server/world.ts';

/** Entries of the page's storage by their full names. */
export type Memory = Record<string, string>;

const session = (state: object): Memory => ({ 'mirelo:session': JSON.stringify({ state, version: 0 }) });

/** A phone on which nobody has signed in yet, told to use this test's server. */
export const signedOutMemory = (server: TestServer): Memory =>
  session({ server: server.url, demo: false, me: null, tenantOverride: null, tenantCard: null });

export const introSeen: Memory = { 'mirelo:intro.seen.v1': '1' };

/** A new personal account's welcome step would open over the test, a moment after the messages tab. */
const welcomed = (server: string, userId: number): Memory => ({ [`mirelo:onboarding.done.${server}.${userId}`]: '1' });

/** All but the token, which lies encrypted. */
export function signedInMemory(server: TestServer, account: Account): Memory {
  const me = meView(server.world, account);
  return {
    ...session({ server: server.url, demo: false, me, tenantOverride: null, tenantCard: null }),
    ...introSeen,
    'mirelo:intro.usage.v1': account.tenant === null ? 'personal' : 'business',
    ...welcomed(server.url, account.id),
    // As on a phone that has been there: at the very first start, the community's tabs come a moment later.
    ...(server.community.config.enabled && { 'mirelo:community.enabled.v1': '1' }),
  };
}

/** An empty page at the app's address: its storage is the app's. */
async function openBlank(page: Page, app: string): Promise<void> {
  const address = `${app}/bos`;
  await page.route(address, (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto(address);
  await page.unroute(address);
}

export async function remember(page: Page, app: string, memory: Memory): Promise<void> {
  await openBlank(page, app);
  await page.evaluate((entries) => {
    for (const [name, text] of Object.entries(entries)) localStorage.setItem(name, text);
  }, memory);
}

/** What a signed-in page has stored so far. */
export async function readMemory(page: Page): Promise<Memory> {
  const memory: Memory = await page.evaluate(() => ({ ...localStorage }));
  const { server, me } = JSON.parse(memory['mirelo:session'] ?? '').state;
  return { ...memory, ...welcomed(server, me.user.id) };
}

/** A session from an earlier visit: the sign-in screen is not shown. */
export async function signIn(page: Page, server: TestServer, account: Account, path = '/'): Promise<void> {
  await remember(page, server.url, signedInMemory(server, account));
  await rememberToken(page, server.signIn(account));
  await page.goto(server.url + path);
}

/** Encrypts the token as the app's secure store does in a browser. The page has to be at the app's address. */
async function rememberToken(page: Page, token: string): Promise<void> {
  await page.evaluate(async (text) => {
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const opening = indexedDB.open('mirelo.keys', 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
    const database = await done(opening);
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    await done(database.transaction('keys', 'readwrite').objectStore('keys').put(key, 'secure'));
    database.close();
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(text));
    const written = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
    localStorage.setItem('secure:mirelo_token', `${written(iv)}.${written(new Uint8Array(data))}`);
  }, token);
}
