/*
 * Plays a menu's upkeep on a phone against the scripted test server: marking a product as sold
 * out, changing a price, finding an unsold product and importing photographed pages. Two tests
 * first open the order screen of table A2, then edit the menu under another tab and return there,
 * so an order screen that has already read the old menu must show the new one. Faults are scripted
 * just before the tap that meets them.
 */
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

  // The list is searched as people type, and nobody hears of a lost answer.
  await page.getByPlaceholder('Ürün ara').fill('browni');
  // The fault has to be in place before the tap and hits one request only, so whatever is sent
  // next gets through.
  server.script({ path: /\/active$/, fault: 'lose', times: 1 });
  await page.getByRole('switch', { name: 'Brownie: satışta, bitti olarak işaretle' }).click();
  await expect(text(page, 'Brownie bitti olarak işaretlendi')).toBeVisible();
  await expect(page.getByRole('switch', { name: 'Brownie: bitti, satışa aç' })).toBeEnabled();
  await button(page, 'Aramayı temizle').click();

  await button(page, /^Latte, fiyat 95,00/).click();
  const sheet = page.getByRole('dialog', { name: 'Latte' });
  const press = async (keys: string[]) => {
    // Without exact, a key such as 5 would match any button whose name contains that digit.
    for (const key of keys) await sheet.getByRole('button', { name: key, exact: true }).click();
  };
  // The two deletions empty the old 95, so the other six keys alone make 1250,5, which is later
  // written as 1.250,50.
  await press(['Sil', 'Sil', '1', '2', '5', '0', 'Virgül', '5']);
  await expect(sheet.getByText('1250,5 ₺')).toBeVisible();
  server.script({ path: /\/price$/, fault: 'refuse', times: 1 });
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
  // A count of zero also holds for a tab that is not drawn yet, so Tiramisu is awaited first.
  await expect(button(page, /^Brownie,/)).toHaveCount(0);
});

test('on a small phone, too, one tap leads to what nobody buys', async ({ openDemo }) => {
  const page = await openDemo('/menu');
  await page.setViewportSize({ width: 360, height: 640 });
  await button(page, /Göster$/).click();
  await expect(button(page, /^Latte,/)).toHaveCount(0);
  await expect(button(page, /^Limonata,/)).toBeInViewport({ ratio: 1 });
});

const PAGE = { name: 'menu.png', mimeType: 'image/png', buffer: Buffer.from('sayfa') };

test('a printed menu is photographed, corrected and sold at once', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await expect(button(page, /^Latte,/)).toBeVisible();
  await back(page);
  await page.getByRole('tab', { name: 'Daha' }).click();
  await button(page, /^Menü/).click();
  await button(page, 'Menüyü fotoğraftan ekle').click();

  // What could not be read still takes its place among the four pages.
  const photograph = async (count: number) => {
    // The wait starts before the click, or the chooser could open unnoticed.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Galeriden seç').click();
    await (await chooser).setFiles(Array(count).fill(PAGE));
  };
  // With no times given, the fault lasts until the returned function is called.
  const restore = server.script({ path: /\/import\/read$/, fault: 'cut' });
  await photograph(1);
  await expect(page.getByText('Menü okunamadı')).toBeVisible();
  restore();
  await expect(button(page, 'Kontrol et')).toBeDisabled();
  // One unread page and five new ones would make six; the total stops at four, so three of the
  // five find a place.
  await photograph(5);
  await expect(page.getByText('7 ürün bulundu')).toBeVisible();
  await expect(page.getByText('Sayfa 4 / 4')).toBeVisible();
  await expect(button(page, 'Galeriden seç')).toBeDisabled();

  await button(page, 'Kontrol et').click();
  const add = (count: number) => button(page, `${count} ürünü ekle`);
  await expect(add(7)).toBeDisabled();
  await page.getByLabel('Cortado fiyatı').fill('1.250');
  await button(page, 'Latte sil').click();
  // Removing the Latte row must not shift or clear what was typed into another row.
  await expect(page.getByLabel('Cortado fiyatı')).toHaveValue('1.250');

  // The menu is saved, and the phone hears of it only at the second try.
  const lost = server.script({ path: /\/import\/save$/, fault: 'lose' });
  await add(6).click();
  await expect(page.getByText('Kaydedilemedi')).toBeVisible();
  lost();
  await add(6).click();
  await expect(page.getByText('6 ürün menüye eklendi')).toBeVisible();
  await button(page, 'Menüye git').click();
  await page.getByPlaceholder('Ürün ara').fill('cortado');
  // The price typed as 1.250 means one thousand two hundred and fifty. A single match also shows
  // that saving twice added the product once.
  await expect(button(page, 'Cortado, fiyat 1.250,00 ₺, değiştir')).toHaveCount(1);

  await back(page);
  await button(page, 'Yeni sipariş: garson modu').click();
  await button(page, /^Masa A2, boş/).click();
  await expect(button(page, /^Cortado, 1\.250,00/)).toBeVisible();
});
