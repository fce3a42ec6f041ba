import { expect, fillSignIn, openSignedOut, test } from './fixtures.ts';
import { tabBar } from './parts.ts';

test('the demo opens from the hidden menu, outlives a reload and ends with signing out', async ({ page, server }) => {
  await openSignedOut(page, server);
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();

  await page.getByRole('img', { name: 'Mirelo' }).hover();
  await page.mouse.down();
  const entry = page.getByText('Tanıtım modunu aç');
  await expect(entry).toBeVisible();
  await page.mouse.up();
  await entry.click();
  const tabs = tabBar(page);
  await expect(tabs.getByRole('tab', { name: 'Bugün' })).toHaveAttribute('aria-selected', 'true');

  await page.reload();
  await expect(tabs).toBeVisible();

  await page.goto(`${server.url}/ayarlar`);
  await page.getByText('Çıkış yap').click();
  await page.getByText('Çıkış yapılsın mı?').waitFor();
  await page.getByText('Çıkış yap', { exact: true }).last().click();
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
});

test('each demo person finds the tabs of their world', async ({ openDemo }) => {
  const business = await openDemo('/', 'mutfak');
  await expect(business.getByRole('tab', { name: 'Bugün' })).toBeVisible();
  const personal = await openDemo('/', 'kisisel');
  await expect(personal.getByRole('tab', { name: 'Mesajlar' })).toBeVisible();
  await expect(personal.getByRole('tab', { name: 'Bugün' })).toBeHidden();
});

test.describe('a start whose files do not come', () => {
  const notice = 'Tanıtım modu yüklenemedi. Yeniden girebilirsiniz.';

  test('leaves a demo that cannot run, and opens it again later', async ({ openDemo, page }) => {
    await openDemo();
    await expect(tabBar(page)).toBeVisible();
    const code = /MockApi-\w+\.js/;
    await page.route(code, (route) => route.abort());
    await page.reload();
    await expect(page.getByText(notice)).toBeVisible();
    await fillSignIn(page, 'demo@mirelo.example', 'deneme');
    await expect(page.getByText('Bağlantınızı kontrol edip yeniden deneyin.')).toBeVisible();
    await page.unroute(code);
    await page.getByRole('button', { name: 'Giriş yap' }).click();
    await expect(tabBar(page)).toBeVisible();
  });

  test('offers another try when the first screen never arrives', async ({ page, server }) => {
    const code = /kayit-\w+\.js/;
    await openSignedOut(page, server);
    await page.route(code, () => {});
    await page.clock.install();
    const asked = page.waitForRequest(code);
    // The page counts as loading for as long as the file does.
    await page.goto(`${server.url}/kayit`, { waitUntil: 'commit' });
    await asked;
    await page.clock.runFor(31_000);
    const again = page.getByRole('button', { name: 'Yeniden dene' });
    await expect(again).toBeVisible();
    await page.unroute(code);
    await again.click();
    await expect(page.getByRole('textbox', { name: 'Adın', exact: true })).toBeVisible();
  });
});
