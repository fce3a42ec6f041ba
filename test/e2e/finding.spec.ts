import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { expect, test } from './fixtures.ts';
import { back, button, HOLD, heading, text } from './parts.ts';

const drawing = Buffer.from(
  '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300"><rect width="400" height="300" fill="#0ea5e9"/></svg>',
);

function sharePhoto({ world, people, team }: TestServer, once = false): void {
  const file = { id: world.nextId(), bytes: drawing, mime: 'image/svg+xml', name: 'vitrin.svg' };
  world.files.set(file.id, file);
  const conversation = world.conversations.get(team)!;
  world.addMessage(conversation, { type: 'image', userId: people.mert.id, file, viewOnce: once ? new Set() : null });
}

/** Where the viewer draws its photo; null until it has loaded. */
const shownPhoto = (page: Page) =>
  page
    .getByRole('img', { name: 'Fotoğraf' })
    .last()
    .evaluate((image: HTMLImageElement) => {
      const { x, y, width } = image.getBoundingClientRect();
      return image.naturalWidth ? { x: Math.round(x), y: Math.round(y), width: Math.round(width) } : null;
    });

async function swipe(page: Page, distance: number): Promise<void> {
  await page.mouse.move(200, 400);
  await page.mouse.down();
  await page.mouse.move(200, 400 + distance, { steps: 12 });
  // Held for a moment, so that the way counts and not the speed.
  await page.waitForTimeout(200);
  await page.mouse.up();
}

test('a photo is sent, looked at, sent on to whoever takes it, saved, and found again', async ({ server, openAs }) => {
  const { ayse, mert, zeynep } = server.people;
  const refusing = server.world.addConversation('direct', '', null, [mert.id, ayse.id]);
  const taking = server.world.addConversation('direct', '', null, [mert.id, zeynep.id]);
  ayse.blocked.add(mert.id);
  const path = `/sohbet/${server.team}`;
  const [here, there] = await Promise.all([openAs(ayse, path), openAs(mert, path)]);

  await button(here, 'Ek ekle').click();
  const chooser = here.waitForEvent('filechooser');
  await button(here, 'Galeri').click();
  await (await chooser).setFiles([{ name: 'vitrin.svg', mimeType: 'image/svg+xml', buffer: drawing }]);

  await button(there, 'Fotoğraf').click();
  await expect.poll(() => shownPhoto(there)).toMatchObject({ width: 412 });
  await button(there, 'Kapat').click();
  await expect(there).toHaveURL(new RegExp(`${path}$`));

  await button(there, 'Fotoğraf').click(HOLD);
  await button(there, 'İlet').click();
  await there.getByRole('checkbox', { name: ayse.name }).click();
  await there.getByRole('checkbox', { name: zeynep.name }).click();
  await button(there, '2 sohbete gönder').click();
  await expect(there.getByText('1 sohbete iletildi, 1 sohbete iletilemedi')).toBeVisible();
  await expect(there.getByText(`${ayse.name}: Bu sohbete yazamazsınız.`)).toBeVisible();
  await expect(there).toHaveURL(new RegExp(`/sohbet/${taking.id}$`));
  expect([refusing, taking].map(({ messages }) => messages.length)).toEqual([0, 1]);

  await button(there, 'Fotoğraf').last().click(HOLD);
  await button(there, 'Kaydet').click();
  await expect(there.getByText('Mesajlar → Kaydedilenler')).toBeVisible();

  await there.goto(`${server.url}/mesajlar`);
  await text(there, 'Kaydedilenler').click();
  const saved = button(there, new RegExp(`${zeynep.name}.*📷 Fotoğraf`));
  const removal = { method: 'DELETE', path: /\/chat\/saved\//, times: 1 };
  const remove = async () => {
    await saved.click(HOLD);
    await button(there, 'Çıkar').click();
  };
  // The server refuses, and the entry comes back.
  server.script({ ...removal, answer: { status: 403, body: {} } });
  await remove();
  await expect(there.getByText('Yapılamadı')).toBeVisible();
  await expect(saved).toBeVisible();
  // While the menu closes, the toast goes from its window to the app's, and is in neither for a moment.
  await there.waitForTimeout(500);
  await expect(there.getByText('Yapılamadı')).toHaveCount(0);
  // Only the answer gets lost.
  server.script({ ...removal, fault: 'cut' });
  await remove();
  await expect(heading(there, 'Henüz kaydedilen yok')).toBeVisible();
  await there.waitForTimeout(500);
  await expect(there.getByText('Yapılamadı')).toHaveCount(0, { timeout: 100 });
  await back(there);

  await button(there, 'Mesajlarda ara').click();
  await button(there, 'Fotoğraf').click();
  await expect(button(there, /^(Moda ekibi|Zeynep Öztürk), /)).toHaveCount(2);
  await text(there, 'Moda ekibi').click();
  await expect(there).toHaveURL(/\/sohbet\/\d+\?.*mesaj=\d+/);
  await expect(button(there, 'Fotoğraf').last()).toBeInViewport();
});

test('a photo is zoomed and moved, and a swipe closes it once', async ({ server, openAs }) => {
  sharePhoto(server);
  sharePhoto(server, true);
  const page = await openAs(server.people.ayse, `/sohbet-medya/${server.team}`);
  // Whoever may look once gets no second view here.
  await expect(button(page, 'Tek seferlik fotoğraf, sohbette göster')).toBeVisible();
  const photo = button(page, /^Fotoğraf, /);
  await photo.click();
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });

  await page.mouse.dblclick(400, 500);
  // The spot under the finger stays there.
  await expect.poll(() => shownPhoto(page)).toEqual({ x: -600, y: -750, width: 1030 });
  await swipe(page, 450);
  await swipe(page, 450);
  // However far it is pulled, its edge comes back to the window's.
  await expect.poll(() => shownPhoto(page)).toEqual({ x: -600, y: 0, width: 1030 });
  await page.mouse.dblclick(200, 400);
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });
  await swipe(page, 90);
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });
  // Pulled down, brought back in one go and held: the speed of before does not count.
  await page.mouse.move(200, 300);
  await page.mouse.down();
  for (const y of [600, 320]) await page.mouse.move(200, y, { steps: 8 });
  await page.waitForTimeout(200);
  await page.mouse.up();
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });

  await page.reload();
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });
  await page.goto(`${server.url}/sohbet-medya/${server.team}`);
  await photo.click();
  await expect.poll(() => shownPhoto(page)).not.toBeNull();
  // As if no time passed between two closings: the second is taken for a part of the first.
  await page.evaluate(() => {
    const now = Date.now();
    Date.now = () => now;
  });
  await button(page, 'Kapat').click();
  await expect(page).toHaveURL(/\/sohbet-medya\//);
  await photo.click();
  await expect.poll(() => shownPhoto(page)).not.toBeNull();
  await swipe(page, 160);
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });
  await page.evaluate(() => {
    const later = Date.now() + 1000;
    Date.now = () => later;
  });
  await swipe(page, 160);
  await expect(page).toHaveURL(/\/sohbet-medya\//);
});

test('a browser opens a document in a tab of its own, and saves it and photos as downloads', async ({
  server,
  openAs,
}) => {
  const { world, people, team } = server;
  const file = { id: world.nextId(), bytes: Buffer.from('Toplam 420'), mime: 'image/png', name: 'Fatura.png' };
  world.files.set(file.id, file);
  world.addMessage(world.conversations.get(team)!, { type: 'file', userId: people.mert.id, file });
  sharePhoto(server);
  const page = await openAs(people.ayse, `/sohbet/${team}`);
  const tab = page.waitForEvent('popup');
  await button(page, 'Fatura.png aç').click();
  expect((await tab).url()).toMatch(/^blob:/);

  const saved = async () => (await page.waitForEvent('download')).suggestedFilename();
  const document = saved();
  await button(page, 'Kaydet').click();
  expect(await document).toBe('Fatura.png');
  await expect(page.getByText('Fatura.png → İndirilenler')).toBeVisible();

  await button(page, 'Fotoğraf').click();
  await expect(button(page, 'Kapat')).toBeVisible();
  const photo = saved();
  await button(page, 'Kaydet').last().click();
  expect(await photo).toMatch(/^Mirelo-Fotograf-\d+\.svg/);
  await expect(page.getByText('İndirilenler', { exact: true })).toBeVisible();
});

test('in the demo every screen is reached by tapping, and left again', async ({ openDemo }) => {
  const page = await openDemo('/mesajlar');
  await button(page, 'Mesajlarda ara').click();
  await page.getByRole('textbox', { name: 'Mesajlarda ara' }).last().fill('kahve');
  await button(page, /^Hafta sonu planı, .*kahve/).click();
  await expect(button(page, 'Hafta sonu planı sohbet bilgisi')).toBeVisible();
  await back(page);
  await back(page);

  await text(page, 'Kaydedilenler').click();
  await button(page, 'Kendime not sohbetini aç').click();
  await expect(button(page, 'Kendime not sohbet bilgisi')).toBeVisible();
  await back(page);
  await back(page);

  await text(page, 'Moda Şubesi').click();
  await button(page, 'Diğer seçenekler').click();
  await button(page, 'Medya, belgeler ve bağlantılar').click();
  await button(page, /^Fotoğraf, /)
    .first()
    .click();
  await expect.poll(() => shownPhoto(page)).toEqual({ x: 0, y: 0, width: 412 });
  await button(page, 'Kapat').click();
  await expect(text(page, 'Medya ve dosyalar')).toBeVisible();
  await back(page);
  await text(page, /^Mutfak hazır/).click(HOLD);
  await button(page, 'İlet').click();
  await page.getByRole('checkbox', { name: 'Hafta sonu planı' }).click();
  await button(page, '1 sohbete gönder').click();
  await expect(button(page, 'Hafta sonu planı sohbet bilgisi')).toBeVisible();
  await expect(text(page, /^Mutfak hazır/)).toBeVisible();
});

test('an empty answer says nothing about the next question, whose own is still on its way', async ({
  openAs,
  server,
}) => {
  const { ayse } = server.people;
  const platform = server.hire('super-admin', 'Mirelo Yönetim');
  for (const [person, path, field, api, nothing, asked, found] of [
    [ayse, '/stok', 'Ürün adı ya da barkod', '/stock', 'Sonuç yok', 'limon', 'Limon'],
    [ayse, '/talepler', '#123, şube, kişi, ürün', '/material-requests', 'Eşleşen talep yok', '129', '#00129'],
    [ayse, '/yeni-talep', 'Ürün adı ya da barkod', '/products/search', /için ürün bulunamadı/, 'limon', 'Limon'],
    [platform, '/isletme-sec', 'İşletme ara', '/platform/tenants', 'Eşleşen işletme yok', 'bulut', 'Bulut Kahve'],
  ] as const) {
    const page = await openAs(person, path);
    const search = page.getByRole('textbox', { name: field });
    await search.fill('yok böyle');
    await expect(page.getByText(nothing)).toBeVisible();
    const answer = server.holdBack({ path: api });
    const asks = page.waitForRequest((request) => request.url().includes(api));
    await search.fill(asked);
    await asks;
    await expect(page.getByText(nothing)).toBeHidden();
    answer();
    await expect(text(page, found)).toBeVisible();
    server.clearScripts();
  }
});
