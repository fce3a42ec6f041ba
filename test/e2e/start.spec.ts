import { expect, openSignedOut, test } from './fixtures.ts';

test('the demo opens from the hidden menu, outlives a reload and ends with signing out', async ({ page, server }) => {
  await openSignedOut(page, server);
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();

  await page.getByRole('img', { name: 'Mirelo' }).hover();
  await page.mouse.down();
  const entry = page.getByText('Tanıtım modunu aç');
  await expect(entry).toBeVisible();
  await page.mouse.up();
  await entry.click();
  const tabs = page.getByRole('tablist');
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
