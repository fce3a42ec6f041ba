/*
 * Takes four pictures of a shift note in the demo, from opening it to its delivery, and checks no
 * more than that the things it waits for appear.
 */
import { test } from './fixtures.ts';

test.use({ viewport: { width: 412, height: 892 }, deviceScaleFactor: 1, permissions: ['microphone'] });
test('look', async ({ openDemo }) => {
  const page = await openDemo('/garson');
  await page.getByRole('button', { name: 'Vardiya notu' }).click();
  const end = page.getByRole('button', { name: 'Bitir, yöneticiye gönder' });
  await end.waitFor();
  await page.screenshot({ path: '/tmp/menu-v1.png' });
  // Gives the open note time to move on between the first two pictures.
  await page.waitForTimeout(5400);
  await page.screenshot({ path: '/tmp/menu-v2.png' });
  await end.click();
  await page.waitForTimeout(300);
  await page.screenshot({ path: '/tmp/menu-v3.png' });
  await page.getByText('Yöneticiye iletildi').waitFor();
  await page.screenshot({ path: '/tmp/menu-v4.png' });
});
