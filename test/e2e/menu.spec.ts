import { expect, test } from './fixtures.ts';
import { back, button, text } from './parts.ts';

test('what is sold out or costs something else is so for the waiter at once @lean', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await expect(button(page, /^Latte, 95,00/)).toBeVisible();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await expect(button(page, /^Brownie,/)).toBeVisible();
  await back(page);
  await page.getByRole('tab', { name: 'Daha' }).click();
  await button(page, /^Menü/).click();

  // The list is searched as people type, and a lost answer leaves the truth on the screen.
  await page.getByPlaceholder('Ürün ara').fill('browni');
  const restore = server.script({ path: /\/active$/, fault: 'lose' });
  await page.getByRole('switch', { name: 'Brownie: satışta, bitti olarak işaretle' }).click();
  await expect(text(page, /^İnternet bağlantısı yok/)).toBeVisible();
  restore();
  await expect(page.getByRole('switch', { name: 'Brownie: bitti, satışa aç' })).toBeEnabled();
  await button(page, 'Aramayı temizle').click();

  await button(page, /^Latte, fiyat 95,00/).click();
  const sheet = page.getByRole('dialog', { name: 'Latte' });
  const press = async (keys: string[]) => {
    for (const key of keys) await sheet.getByRole('button', { name: key, exact: true }).click();
  };
  await press(['Sil', 'Sil', '1', '2', '5', '0', 'Virgül', '5']);
  await expect(sheet.getByText('1250,5 ₺')).toBeVisible();
  await button(page, 'Fiyatı kaydet').click();
  await expect(text(page, 'Latte: 1.250,50 ₺')).toBeVisible();
  await expect(sheet).toBeHidden();

  // Back to the table, whose menu was read a moment ago.
  await back(page);
  await button(page, 'Yeni sipariş: garson modu').click();
  await button(page, /^Masa A2, boş/).click();
  await expect(button(page, /^Latte, 1\.250,50/)).toBeVisible();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await expect(button(page, /^Tiramisu,/)).toBeVisible();
  await expect(button(page, /^Brownie,/)).toHaveCount(0);
});
