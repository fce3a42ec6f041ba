/*
 * Checks that the start-up animation appears, lets taps through and goes away, with full and with
 * reduced motion. Since it may be over before a test looks, an observer planted in the page leaves
 * a lasting mark, which is read afterwards. The observer has to be set up before the app is
 * opened.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

/** Lets each page remember that it has shown an element, which a busy machine may notice too late. */
async function rememberSight(page: Page, selector: string): Promise<() => Promise<boolean>> {
  await page.addInitScript((wanted) => {
    // The observer watches the document itself, because the script runs before the page's own
    // elements exist.
    new MutationObserver(() => {
      if (document.querySelector(wanted)) document.documentElement.dataset.seen = 'yes';
    }).observe(document, { childList: true, subtree: true });
  }, selector);
  return () => page.evaluate(() => document.documentElement.dataset.seen === 'yes');
}

const READY = '[aria-label="HAZIR!"]';

test.describe('the start-up animation', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('covers the first screen once, and takes no touch from it', async ({ page, openDemo }) => {
    const hasShown = await rememberSight(page, READY);
    await openDemo();
    // Tapped without waiting for the animation, which must not catch the tap.
    await page.getByRole('tab', { name: /Sohbet/ }).click();
    await expect(page.getByRole('heading', { name: 'Mesajlar' })).toBeVisible();
    await expect.poll(hasShown).toBe(true);
    await expect(page.locator(READY)).toHaveCount(0);
    // Another account in the same visit does not start the app anew.
    await page.getByRole('tab', { name: /Daha/ }).click();
    await expect(page.locator(READY)).toHaveCount(0);
  });
});

test('with less motion it stands still for a moment and is gone', async ({ page, openDemo }) => {
  const hasShown = await rememberSight(page, READY);
  await openDemo();
  await expect.poll(hasShown).toBe(true);
  await expect(page.locator(READY)).toHaveCount(0, { timeout: 3000 });
});
