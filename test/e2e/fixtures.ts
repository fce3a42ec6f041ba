import { type Browser, test as base, type Page } from '@playwright/test';
import { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';

const APP = 'dist/web';

interface Fixtures {
  /** The app and a back end of this test's own, at one address. */
  server: TestServer;
  /** Opens the app on a phone of its own, signed in as somebody. */
  openAs: (account: Account, path?: string) => Promise<Page>;
  /** Enters demo mode the way a user does, and gives the page at the tabs. */
  demo: Page;
}

export const test = base.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
  server: async ({}, use) => {
    const server = new TestServer({ app: APP });
    await server.listen();
    await use(server);
    await server.close();
  },
  openAs: async ({ server, browser }, use) => {
    const phones: Page[] = [];
    await use(async (account, path = '/') => {
      const page = await newPhone(browser);
      phones.push(page);
      await signIn(page, server, account);
      if (path !== '/') await page.goto(server.url + path);
      return page;
    });
    for (const page of phones) await page.context().close();
  },
  demo: async ({ server, page }, use) => {
    await enterDemo(page, server.url);
    await use(page);
  },
});

export { expect } from '@playwright/test';

export const newPhone = async (browser: Browser): Promise<Page> =>
  (await browser.newContext({ permissions: ['microphone', 'camera', 'clipboard-read', 'clipboard-write'] })).newPage();

/** The address of the server that the signed-out app is told to use. */
async function chooseServer(page: Page, app: string, server: string): Promise<void> {
  await page.goto(`${app}/sunucu`);
  await page.getByRole('textbox').fill(server);
  await page.getByRole('button', { name: /Kaydet|Bağlan|Devam/ }).click();
}

export async function enterDemo(page: Page, app: string): Promise<void> {
  await chooseServer(page, app, 'demo');
}

export async function signIn(page: Page, server: TestServer, account: Account): Promise<void> {
  await chooseServer(page, server.url, server.url);
  await page.goto(`${server.url}/giris`);
  await page.getByLabel('E-posta').fill(account.email);
  await page.getByLabel('Şifre').fill(account.password);
  await page.getByRole('button', { name: 'Giriş yap' }).click();
}
