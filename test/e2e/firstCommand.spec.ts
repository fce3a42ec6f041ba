// What a newcomer does first: `npm start`, a look at the phone, the demo.
import { APP, expect, test } from './fixtures.ts';
import { listen } from './walk.ts';

test('the phone is there, and the demo one press away beside it', async ({ page, server }) => {
  await page.setViewportSize({ width: 1280, height: 960 });
  const faults = listen(page);
  // APP is either an address or a folder. An address is opened as it stands; with a folder, the
  // test's own server gives the address.
  await page.goto(`${APP.startsWith('http') ? APP : server.url}/telefon.html`);
  const phone = page.frameLocator('iframe');
  await expect(phone.getByRole('button', { name: /^Kendim için/ })).toBeVisible();
  await page.getByRole('button', { name: 'Tanıtım modunda aç' }).click();
  await expect(phone.getByText('Bugünkü ciro')).toBeVisible();
  // A finished amount such as 1.234,50 ₺ passes; a placeholder without digits does not.
  await expect(phone.getByText(/^\d[\d.]*,\d\d ₺$/).first()).toBeVisible();
  expect([...faults]).toEqual([]);
});
