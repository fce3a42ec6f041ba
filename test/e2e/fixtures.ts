import { type Browser, test as base, type Page } from '@playwright/test';
import { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { introSeen, type Memory, readMemory, remember, signedOutMemory, signIn } from './memory.ts';

/** Folder of the built app, or the address of `npm start`. */
export const APP = process.env.MIRELO_APP ?? 'dist/web';

export interface Settings {
  /** The server leaves out every field that is empty. */
  lean: boolean;
}

interface Fixtures extends Settings {
  /** The app and a back end of this test's own, at one address. */
  server: TestServer;
  /** Opens the app on a phone of its own, signed in as somebody. */
  openAs: (account: Account, path?: string) => Promise<Page>;
  /**
   * Opens the app in demo mode. The login chooses the person: "demo" the owner, "kisisel" a private
   * person, "kasa", "mutfak", "personel", "izleyici" and "platform" the others.
   */
  openDemo: (path?: string, login?: string) => Promise<Page>;
  /** The owner's demo, at the tabs. */
  demo: Page;
}

interface WorkerFixtures {
  /** What each demo person's sign-in has left behind, so that it is done once only. */
  demoMemories: Map<string, Memory>;
}

export const test = base.extend<Fixtures, WorkerFixtures>({
  lean: [false, { option: true }],
  server: async ({ lean }, use) => {
    const server = new TestServer({ app: APP, lean });
    await server.listen();
    await use(server);
    await server.close();
  },
  openAs: async ({ server, browser }, use) => {
    const phones: Page[] = [];
    await use(async (account, path = '/') => {
      const page = await newPhone(browser);
      phones.push(page);
      await signIn(page, server, account, path);
      return page;
    });
    for (const page of phones) await page.context().close();
  },
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
  demoMemories: [async ({}, use) => use(new Map()), { scope: 'worker' }],
  openDemo: async ({ server, page, demoMemories }, use) => {
    await use(async (path = '/', login = 'demo') => {
      let memory = demoMemories.get(login);
      if (!memory) {
        memory = await signInToDemo(page, server.url, login);
        demoMemories.set(login, memory);
      }
      await remember(page, server.url, memory);
      await page.goto(server.url + path);
      return page;
    });
  },
  demo: async ({ openDemo }, use) => {
    await use(await openDemo());
  },
});

export { expect } from '@playwright/test';
export { signIn } from './memory.ts';

export const newPhone = async (browser: Browser): Promise<Page> =>
  (await browser.newContext({ permissions: ['microphone', 'camera', 'clipboard-read', 'clipboard-write'] })).newPage();

/** Opens the signed-out app as it is after the landing page, or before it, with this test's server chosen. */
export async function openSignedOut(page: Page, server: TestServer, { newcomer = false } = {}): Promise<void> {
  await remember(page, server.url, { ...signedOutMemory(server), ...(newcomer ? {} : introSeen) });
  await page.goto(server.url);
}

/** A password field has no role, and the screens beneath keep theirs. */
export const passwordField = (page: Page, label = 'Şifre') =>
  page.getByLabel(label, { exact: true }).filter({ visible: true });

/** The sign-in screen, by hand. */
export async function fillSignIn(page: Page, email: string, password: string): Promise<void> {
  await page.getByRole('textbox', { name: 'E-posta' }).fill(email);
  await passwordField(page).fill(password);
  await page.getByRole('button', { name: 'Giriş yap' }).click();
}

async function signInToDemo(page: Page, app: string, login: string): Promise<Memory> {
  await remember(page, app, {
    ...introSeen,
    'mirelo:session': JSON.stringify({ state: { server: 'demo' }, version: 0 }),
  });
  await page.goto(app);
  await fillSignIn(page, `${login}@mirelo.example`, 'deneme');
  // On a busy machine, a private person's welcome step stands over the tabs before anybody has seen them.
  await page.waitForFunction(() => JSON.parse(localStorage.getItem('mirelo:session') ?? '{}').state?.me);
  return readMemory(page);
}
