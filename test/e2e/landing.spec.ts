import type { Page } from '@playwright/test';
import { PASSWORD, type TestServer } from '../server/testServer.ts';
import { expect, openSignedOut, test } from './fixtures.ts';

/** Opens the app as a newcomer does, with this test's server in place of the product's own. */
async function openFresh(page: Page, server: TestServer): Promise<void> {
  const session = { server: server.url, demo: false, me: null, tenantOverride: null, tenantCard: null };
  await page.goto(`${server.url}/favicon.ico`);
  await page.evaluate((state) => {
    localStorage.setItem('mirelo:session', JSON.stringify({ state, version: 0 }));
  }, session);
  await page.goto(server.url);
  await expect(page.getByRole('heading', { name: 'Konuş, buluş, işini yönet.' })).toBeVisible();
}

const stored = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(`mirelo:${name}`), key);

test('a newcomer gets from the landing page to signing in, and is not sent back', async ({ page, server }) => {
  await openFresh(page, server);

  await page.getByRole('button', { name: 'İşletmem için' }).click();
  await expect(page.getByRole('heading', { name: 'Kafen, restoranın bugün hazır olsun.' })).toBeVisible();
  await page.getByRole('button', { name: 'Geri' }).click();
  await expect(page).toHaveURL(/karsilama$/);
  expect(await stored(page, 'intro.seen.v1')).toBeNull();

  await page.getByRole('button', { name: 'Kendim için' }).click();
  await page.getByRole('button', { name: 'Hesap aç' }).click();
  await page.getByRole('link', { name: 'Giriş yap' }).click();
  await expect(page.getByLabel('E-posta')).toBeVisible();
  expect(await stored(page, 'intro.usage.v1')).toBe('personal');

  await page.goto(server.url);
  await expect(page.getByLabel('E-posta')).toBeVisible();
});

test('whoever chooses a world signs in or up there, with the way back to signing in', async ({ page, server }) => {
  await openFresh(page, server);
  const signIn = page.getByRole('heading', { name: 'Tekrar hoş geldin' });

  await page.goto(`${server.url}/kullanim`);
  await page.getByRole('button', { name: 'Sohbete Başla' }).dblclick();
  await expect(page.getByRole('heading', { name: 'Hesabını aç' })).toBeVisible();
  expect(await stored(page, 'intro.usage.v1')).toBe('personal');
  await page.goBack();
  await expect(signIn).toBeVisible();
  await expect(page).toHaveURL(/giris$/);

  await page.goto(`${server.url}/kullanim`);
  await page.getByRole('button', { name: 'Kurumsal Giriş Yap' }).click();
  await expect(signIn).toBeVisible();
  expect(await stored(page, 'intro.usage.v1')).toBe('business');

  await page.goto(`${server.url}/kullanim`);
  await page.getByRole('link', { name: 'Giriş yap' }).press('Enter');
  await expect(signIn).toBeVisible();
  expect(await stored(page, 'intro.usage.v1')).toBe('personal');
});

test('an invitation is kept until its guest has signed in', async ({ page, server, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openFresh(page, server);
  const openInvite = () => page.getByRole('link', { name: 'Bağlantıyı aç' }).click();

  await openInvite();
  const field = page.getByLabel('Bağlantı ya da kod');
  await expect(field).toBeFocused();
  await field.fill('https://mirelo.example/davet');
  await page.getByRole('button', { name: 'Devam' }).click();
  await expect(page.getByText('Bu bir Mirelo davet bağlantısı değil.')).toBeVisible();
  await page.getByRole('button', { name: 'Kapat' }).last().click();

  await page.evaluate(() => navigator.clipboard.writeText('Gel! https://mirelo.example/t/AbC123xyz?k=1'));
  await openInvite();
  await expect(page.getByText('Davet hazır')).toBeVisible();
  await page.getByRole('button', { name: 'Hesabım var, giriş yap' }).click();

  await page.getByLabel('E-posta').fill(server.people.ece.email);
  await page.getByLabel('Şifre', { exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: 'Giriş yap' }).click();
  await expect(page).toHaveURL(/\/t\/abc123xyz$/);
});

test('links and tick boxes answer the keyboard', async ({ page, server }) => {
  const link = (name: string) => page.getByRole('link', { name, exact: true }).filter({ visible: true });
  const opensBeside = async (name: string, path: string) => {
    const opening = page.waitForEvent('popup');
    await link(name).press('Enter');
    const tab = await opening;
    await expect(tab).toHaveURL(server.url + path);
    await tab.close();
  };
  const terms = '/yasal/kullanim-kosullari';
  const privacy = '/yasal/gizlilik';

  await openFresh(page, server);
  await opensBeside('Kullanım Koşulları', terms);
  await opensBeside('Gizlilik', privacy);
  await link('Bağlantıyı aç').press('Enter');
  await expect(page.getByLabel('Bağlantı ya da kod')).toBeFocused();

  await openSignedOut(page, server);
  await opensBeside('Şifremi unuttum', '/forgot-password');
  await link('Hesap aç').press('Enter');
  const consent = page.getByRole('checkbox');
  await consent.press('Space');
  await opensBeside('Kullanım Koşulları', terms);
  await opensBeside('Gizlilik ve KVKK Aydınlatma Metni', privacy);
  await expect(consent).toBeChecked();
  await link('Giriş yap').press('Enter');
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
});
