/*
 * Tests the list of conversations and what leads into and out of it: scrolling, search, swipes,
 * archive, folders, requests and messages that fail or wait. Groups, folders and requests are
 * mostly laid straight into the server's world, while the page is worked by taps; checks then
 * compare the screen with that world. Several changes are made while a page is open, which has to
 * show them without a reload. Order matters within a test, since a row's name carries its state
 * from one step to the next.
 */
import type { Locator, Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { expect, test } from './fixtures.ts';
import { button, HOLD, text } from './parts.ts';

const chip = (page: Page, name: string | RegExp) => page.getByRole('tab', { name });
const search = (page: Page) => page.getByRole('textbox', { name: 'Sohbetlerde ara' });

/**
 * Drags a row sideways from its middle by the given number of pixels: a positive way goes right, a
 * negative one left. The row has to be on the screen, as its box is read without a null check.
 */
async function swipe(page: Page, row: Locator, way: number): Promise<void> {
  // Waits until the row stands still.
  await row.hover();
  const box = (await row.boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.down();
  // Eight steps give the page a series of moves to follow, where a single one would be a jump.
  await page.mouse.move(x + way, y, { steps: 8 });
  await page.mouse.up();
}

/**
 * Adds a group directly to the world, without the app. The message comes from Mert, so the group
 * starts with one unread message for Ayşe.
 */
function addGroup(server: TestServer, name: string, text = 'Günaydın') {
  const { ayse, mert, zeynep } = server.people;
  const group = server.world.addConversation('group', name, ayse.id, [ayse.id, mert.id, zeynep.id]);
  server.world.addMessage(group, { type: 'text', userId: mert.id, body: text });
  return group;
}

test('a thousand conversations scroll, are found, and show new messages first', async ({ server, openAs }) => {
  // Made before the other 999, this group is the oldest and lies at the very bottom of the list.
  const first = addGroup(server, 'Sabah vardiyası');
  for (let i = 1; i < 1000; i++) addGroup(server, `Sipariş ${i}`);
  const page = await openAs(server.people.ayse, '/mesajlar');
  await expect(button(page, /^Sipariş 999/)).toBeVisible();
  // Only what is near the screen is drawn.
  expect(await page.getByRole('button', { name: /^Sipariş/ }).count()).toBeLessThan(60);

  // The wheel scrolls what lies under the pointer, so the pointer must be over the list first.
  await page.mouse.move(200, 600);
  // One turn of the wheel need not reach the end of a list that is drawn piece by piece. The short
  // inner timeout makes the next turn follow quickly.
  await expect(async () => {
    await page.mouse.wheel(0, 20_000);
    await expect(button(page, /^Sabah vardiyası/)).toBeInViewport({ timeout: 100 });
  }).toPass();
  await page.mouse.wheel(0, -200_000);

  // The search has to ignore case and accept a word that is only begun.
  await search(page).fill('SABAH vard');
  await expect(button(page, /^Sabah vardiyası/)).toBeVisible();
  await expect(button(page, /^Sipariş/)).toHaveCount(0);
  await button(page, 'Aramayı temizle').click();

  server.world.addMessage(first, { type: 'text', userId: server.people.mert.id, body: 'Fırın açıldı' });
  // One unread message from the group's making and the one just added make two.
  const news = button(page, 'Sabah vardiyası, 2 okunmamış');
  await expect(news).toBeInViewport();
  const [top, next] = await Promise.all([news.boundingBox(), button(page, /^Sipariş 999/).boundingBox()]);
  expect(top!.y).toBeLessThan(next!.y);

  await news.click();
  await expect(page).toHaveURL(`${server.url}/sohbet/${first.id}?unread=2`);
});

test('a conversation is marked, muted and archived by swipes, and comes back from the archive', {
  tag: '@lean',
}, async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const group = addGroup(server, 'Kadıköy');
  // Looks the membership up anew at each call, so the checks read the server's present state and
  // not an old copy.
  const mine = () => group.members.get(ayse.id);
  const page = await openAs(ayse, '/mesajlar');
  // This pattern fits the row in whatever state it is, as unread, muted and pinned are added after
  // the name. The plain string used below fits only a row with nothing added.
  const row = button(page, /^Kadıköy/);

  await swipe(page, row, 200);
  await button(page, 'Okundu').click();
  await expect(button(page, 'Kadıköy')).toBeVisible();
  // The screen may change before the server has heard of it, so the server's side is polled.
  await expect.poll(() => mine()?.readUpto).toBe(group.messages.at(-1)?.id);

  await swipe(page, row, -200);
  await button(page, 'Sessiz').click();
  await button(page, '8 saat').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(button(page, 'Kadıköy, sessiz')).toBeVisible();
  // Eight hours were chosen; asking for more than seven leaves an hour of slack for the time the
  // test itself takes.
  expect(mine()?.mutedUntil).toBeGreaterThan(Date.now() + 7 * 3600_000);

  await swipe(page, row, -200);
  await button(page, 'Arşivle').click();
  await expect(row).toHaveCount(0);
  await expect(page.getByText('Arşivlendi')).toBeVisible();
  await button(page, 'Arşiv · 1').click();
  await swipe(page, row, -200);
  await button(page, 'Sesi aç').click();
  await expect(button(page, 'Kadıköy')).toBeVisible();
  await swipe(page, row, -200);
  await button(page, 'Çıkar').click();
  await expect(page.getByText('Arşiv boş')).toBeVisible();
  expect(mine()?.archived).toBe(false);
  await button(page, 'Kapat').click();
  await expect(row).toBeVisible();

  // A new message brings it back, also under the eyes of whoever looks at the archive.
  await swipe(page, row, -200);
  await button(page, 'Arşivle').click();
  await button(page, 'Arşiv · 1').click();
  await expect(button(page, 'Kadıköy')).toBeVisible();
  server.world.addMessage(group, { type: 'text', userId: mert.id, body: 'Kapıdayım' });
  await expect(page.getByText('Arşiv boş')).toBeVisible();
  await button(page, 'Kapat').click();
  // Reading the new message takes the unread count out of the row's name, which the exact name of
  // the pinned row below depends on.
  await swipe(page, row, 200);
  await button(page, 'Okundu').click();

  // The same menu without a finger.
  await row.press('Shift+F10');
  // Shift+F10 is the keyboard's way to a context menu, and Enter presses its button, so neither
  // step needs a pointer.
  await button(page, 'Sabitle').press('Enter');
  await expect(button(page, 'Kadıköy, sabitlenmiş')).toBeVisible();

  // What the server refuses comes back.
  server.script({ method: 'PATCH', path: /\/prefs$/, answer: { status: 422, body: { message: 'Şimdi olmaz.' } } });
  await swipe(page, row, 200);
  // The refusal has no limit on its times. The row may lose its pin at first, but must carry it
  // again once the server has said no.
  await button(page, 'Kaldır').click();
  await expect(page.getByText('Şimdi olmaz.')).toBeVisible();
  await expect(button(page, 'Kadıköy, sabitlenmiş')).toBeVisible();

  // A short pull springs back, and opens nothing.
  await swipe(page, row, 40);
  // The pull of 40 pixels is neither enough for the buttons, which the other swipes reach with
  // 200, nor may it count as a tap on the row.
  await expect(page).toHaveURL(`${server.url}/mesajlar`);
  expect(mert.folders).toEqual([]);
});

test('folders filter the list, count what is unread, and open for a change by a long press', async ({
  server,
  openAs,
}) => {
  const { ayse } = server.people;
  const kitchen = addGroup(server, 'Mutfak');
  // The folder is in place before the page opens. Its one group has one unread message, hence the
  // chip's name Servis 1, and its id returns in the address at the end.
  ayse.folders.push({ id: 77, name: 'Servis', position: 0, include: [], conversation_ids: [kitchen.id] });
  const page = await openAs(ayse, '/mesajlar');
  await chip(page, 'Servis 1').click();
  await expect(button(page, /^Mutfak/)).toBeVisible();
  await expect(button(page, /^Moda ekibi/)).toHaveCount(0);
  // The same chip as before, now held for 800 milliseconds: a short tap filters, a long one opens
  // the folder.
  await chip(page, 'Servis 1').click(HOLD);
  await expect(page).toHaveURL(`${server.url}/klasor?id=77`);
});

test('somebody who talks with nobody yet can write to the support', async ({ server, openAs }) => {
  const page = await openAs(server.people.ece, '/mesajlar');
  await button(page, 'Mirelo Destek’e yaz').click();
  await page.getByPlaceholder('Mesaj yaz').fill('Merhaba');
  await button(page, 'Gönder').click();
  await page.goBack();
  await expect(button(page, 'Mirelo Destek')).toBeVisible();
});

test('a request between two private people becomes a conversation for both', { tag: '@lean' }, async ({
  server,
  openAs,
}) => {
  const { deniz, ece } = server.people;
  // Both sides are open at once, so that each step of one can be watched on the other.
  const [asking, asked] = await Promise.all([openAs(deniz, '/istekler'), openAs(ece, '/mesajlar')]);
  await expect(asking.getByText('Mesaj isteği yok')).toBeVisible();
  await expect(asked.getByText('Arkadaşlarını @kullanıcıadı ile bul')).toBeVisible();
  await expect(asked.getByText('@ece')).toBeVisible();

  server.world.requests.push({
    id: 900,
    from: deniz.id,
    to: ece.id,
    message: 'Kitap kulübüne gelir misin?',
    createdAt: server.world.tick(),
    status: 'pending',
  });
  // The request was put into the list by hand, so its receiver is woken by hand too. The sender's
  // page is reloaded instead.
  server.world.wake(ece.id);
  await asking.reload();
  await expect(asking.getByText('Yanıt bekleniyor')).toBeVisible();

  // Also on the narrowest phone nobody has to look for it.
  await asked.setViewportSize({ width: 320, height: 640 });
  await expect(chip(asked, 'İstekler 1')).toBeInViewport({ ratio: 1 });
  await chip(asked, 'İstekler 1').click();
  await expect(asked.getByText('Kitap kulübüne gelir misin?')).toBeVisible();
  // The conversation begins, but the answer gets lost.
  server.script({ path: /\/accept$/, times: 1, fault: 'cut' });
  await button(asked, 'Kabul et').click();
  await expect(asked).toHaveURL(/\/sohbet\/\d+$/);
  await asked.goBack();
  await expect(chip(asked, /İstekler/)).toHaveCount(0);

  // Nobody has touched or reloaded this page since the request was accepted.
  await expect(asking.getByText('Yanıt bekleniyor')).toBeHidden();
  await asking.goto(`${server.url}/mesajlar`);
  // Once among the faces, once as a row.
  await expect(button(asking, 'Ece Şahin')).toHaveCount(2);
  // The light behind the list shines through its rows.
  await expect(button(asking, 'Ece Şahin').last().locator('..')).toHaveCSS('background-color', 'rgba(0, 0, 0, 0)');
  await button(asking, 'Ece Şahin').first().click();
  await expect(asking.getByText('Kitap kulübüne gelir misin?').filter({ visible: true })).toBeVisible();
});

test('whoever has left a conversation hears that their message did not go out', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  // Until end is called, each message waits 800 milliseconds and then fails, which leaves time to
  // go out of the conversation before the second failure.
  const end = server.script({ method: 'POST', path: /\/messages$/, delay: 800, answer: { status: 500, body: {} } });
  const failed = page.getByText(/^Gönderilemedi · /);
  const write = async (words: string) => {
    await page.getByPlaceholder('Mesaj yaz').fill(words);
    await button(page, 'Gönder').click();
  };
  await button(page, /^Moda ekibi/).click();
  await write('Bugün geç kalıyorum');
  await expect(failed).toBeVisible();
  await expect(page.getByText('Gönderilemedi', { exact: true })).toBeHidden();

  await write('Anahtar komşuda');
  await page.goBack();
  // Outside the conversation, a text with its name and the unsent words has to appear, and a tap
  // on it leads back in.
  await page.getByText('Moda ekibi: Anahtar komşuda').click();
  end();
  // The last failure belongs to the second message. Only that one is sent again, so one failure
  // remains and the server's newest message is the second.
  await failed.last().click();
  await expect(text(page, 'Sunucuda bir sorun oluştu. Biraz sonra yeniden deneyin.')).toBeVisible();
  await button(page, 'Yeniden dene').click();
  await expect(failed).toHaveCount(1);
  expect(server.world.conversations.get(server.team)?.messages.at(-1)?.body).toBe('Anahtar komşuda');
});

test('texts that wait for the one before them arrive although the app is closed', async ({ server, openAs }) => {
  const words = ['Masa 4 iptal', 'Masa 5 iki kahve', 'Masa 6 hesap'];
  // Four messages: the three texts and the one that stood before them, whatever it says.
  const last = () => server.world.conversations.get(server.team)!.messages.slice(-4);
  const first = await openAs(server.people.ayse, `/sohbet/${server.team}`);
  // Held back from the start, the answer to the first text keeps the other two waiting in the app.
  const answer = server.holdBack({ method: 'POST', path: /\/messages$/ });
  for (const one of words) {
    await first.getByPlaceholder('Mesaj yaz').fill(one);
    await button(first, 'Gönder').click();
  }
  await expect.poll(() => last().at(-1)?.body).toBe(words[0]);
  // A page of the same context shares the browser's storage, the only place where the waiting
  // texts can outlive the closed page.
  const page = await first.context().newPage();
  await first.close();
  answer();
  // The answer came too late for the closed page, so the second text has not been sent.
  expect(last().at(-1)?.body).toBe(words[0]);

  // The list is opened, not the conversation: the waiting texts must go out without anybody
  // looking at them.
  await page.goto(`${server.url}/mesajlar`);
  await expect.poll(() => last().map(({ body }) => body)).toEqual([expect.anything(), ...words]);
  await button(page, /^Moda ekibi/).click();
  // A list of texts must match in number and order, so a text shown twice would fail here.
  await expect(page.getByRole('log').getByText(/^Masa \d/)).toHaveText(words);
});

test('a row of chips fades where it goes on', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  const row = page.locator('[data-fading-ends]', { has: page.getByRole('tab', { name: 'İstekler' }) });
  const fades = () =>
    row.evaluate((element) => ['--from', '--to'].map((end) => getComputedStyle(element).getPropertyValue(end)));
  // At the start nothing is hidden on the left, so only the right end fades, over 24 pixels.
  await expect.poll(fades).toEqual(['0px', '24px']);
  await button(page, 'Yeni klasör').scrollIntoViewIfNeeded();
  await expect.poll(async () => (await fades())[0]).toBe('24px');
  await page.setViewportSize({ width: 1200, height: 800 });
  await page.reload();
  // At a width of 1200 pixels the whole row fits, and neither end fades.
  await expect.poll(fades).toEqual(['0px', '0px']);
});
