import { expect, test } from './fixtures.ts';

test.describe('the start-up animation', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('covers the first screen once, and takes no touch from it', async ({ openDemo }) => {
    const page = await openDemo();
    const status = page.getByText(/…$/).and(page.getByText(/kuruluyor|eşitleniyor|çağrılıyor|parlatılıyor|uyanıyor/));
    await expect(status).toBeVisible();
    await page.getByRole('tab', { name: /Sohbet/ }).click();
    await expect(page.getByRole('heading', { name: 'Mesajlar' })).toBeVisible();
    await expect(status).toHaveCount(0);
    // Another account in the same visit does not start the app anew.
    await page.getByRole('tab', { name: /Daha/ }).click();
    await expect(status).toHaveCount(0);
  });
});

test('with less motion it stands still for a moment and is gone', async ({ openDemo }) => {
  const page = await openDemo();
  const ready = page.getByLabel('HAZIR!');
  await expect(ready).toBeVisible();
  await expect(ready).toHaveCount(0, { timeout: 3000 });
});
