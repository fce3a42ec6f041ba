import type { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

/** A finger that goes down at the beginning of an element, moves and comes up. */
async function drag(page: Page, on: Locator, { dx = 0, dy = 0, holdMs = 0 }): Promise<void> {
  await on.scrollIntoViewIfNeeded();
  const box = (await on.boundingBox())!;
  const [x, y] = [box.x + 12, box.y + box.height / 2];
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [{ x, y }]);
  await page.waitForTimeout(holdMs);
  for (let step = 1; step <= 10; step += 1) {
    await touch('touchMove', [{ x: x + (dx * step) / 10, y: y + (dy * step) / 10 }]);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd', []);
  await finger.detach();
}

test('a finger on a message replies, reacts, opens the menu, or just scrolls', async ({ openDemo }) => {
  const page = await openDemo('/sohbet/3');
  const answer = page.getByText('Olur, 6’da oradayım 👍');
  await answer.waitFor();
  const place = async () => (await answer.boundingBox())!.y;

  const before = await place();
  await drag(page, answer, { dy: -120 });
  await expect.poll(place).not.toBe(before);
  await expect(page.getByRole('button', { name: 'Yanıtı kaldır' })).toHaveCount(0);

  await drag(page, answer, { dx: 70 });
  await page.waitForTimeout(300);
  await expect(page.getByText('Olur, 6’da oradayım 👍')).toHaveCount(1);
  await drag(page, answer, { dx: 130 });
  await expect(page.getByText('Olur, 6’da oradayım 👍')).toHaveCount(2);

  const spot = (await answer.first().boundingBox())!;
  await page.touchscreen.tap(spot.x + 20, spot.y + 8);
  await page.touchscreen.tap(spot.x + 20, spot.y + 8);
  await expect(page.getByRole('button', { name: '❤️ tepkisi, 1, sen de verdin' })).toBeVisible();

  await drag(page, answer.first(), { holdMs: 450 });
  await expect(page.getByText('Kopyala')).toBeVisible();
});

test('a one-time photo is seen once', async ({ openDemo }) => {
  const page = await openDemo('/sohbet/3');
  await page.getByRole('button', { name: 'Tek seferlik fotoğraf · açmak için dokun' }).click();
  await expect(page.getByRole('dialog').getByText(/^Tek seferlik · \d+ sn$/)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Kapatınca bu fotoğraf bir daha açılamaz.')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Açıldı' })).toBeDisabled();
});

test('a business record is found, shared with a note and leads to its screen', async ({ openDemo }) => {
  const page = await openDemo('/sohbet/4');
  await page.getByRole('button', { name: 'Ek ekle' }).click();
  await page.getByText('İşletme kartı').click();
  await page.getByRole('tab', { name: 'Stok kalemi' }).click();
  await page.getByRole('button', { name: 'Kahve çekirdeği' }).click();
  await page.getByPlaceholder('Not ekle (isteğe bağlı)').fill('Yarın bitiyor');
  await page.getByRole('button', { name: 'Sohbette paylaş' }).click();
  await expect(page.getByPlaceholder('Not ekle (isteğe bağlı)')).toBeHidden();
  await expect(page.getByText('Yarın bitiyor')).toBeVisible();
  await page.getByRole('button', { name: /^Stok kalemi: Kahve çekirdeği/ }).click();
  await expect(page).toHaveURL(/\/stok$/);
});
