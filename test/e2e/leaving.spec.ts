// What somebody has written is not lost by one tap too many, whichever way leads back.
import type { Page } from '@playwright/test';
import { demoBadge } from '@/demo/people/badgeCatalog';
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';
import { addPhotos } from './photos.ts';

/** Going back asks, and leaves the screen as it was; then somebody does leave. */
async function expectToAsk(page: Page, question: string, leave: string): Promise<void> {
  const address = page.url();
  const asked = text(page, question);
  const stay = async () => {
    await expect(asked).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(asked).toBeHidden();
    await expect(page.getByRole('dialog', { name: 'Seçenekler' })).toBeHidden();
    await expect(page).toHaveURL(address);
  };
  await page.goBack();
  await stay();
  await button(page, /^(Geri|Kapat)$/)
    .last()
    .click();
  await stay();
  // The key stands for the phone's button, whose first press may take the keyboard away.
  await expect(async () => {
    await page.keyboard.press('Escape', { delay: 80 });
    await expect(asked).toBeVisible({ timeout: 1000 });
  }).toPass();
  await stay();
  await page.goBack();
  await button(page, leave).click();
  await expect(page).not.toHaveURL(address);
}

test('a post, a comment and a caption', async ({ openAs, server }) => {
  server.openCommunity();
  const { deniz } = server.people;
  const post = server.community.posts.find(({ authorId, status }) => authorId === deniz.id && status === 'visible')!;
  const page = await openAs(deniz, '/topluluk');
  await button(page, 'Gönderi paylaş').click();
  const caption = page.getByLabel('Açıklama', { exact: true });
  await caption.fill('Yarım kalan');
  await expectToAsk(page, 'Gönderi paylaşılmadı', 'Taslağı sil ve çık');
  await button(page, 'Gönderi paylaş').click();
  await expect(caption).toHaveValue('');

  await page.goto(`${server.url}/topluluk/p/${post.id}`);
  await button(page, /^Yorumlar/)
    .first()
    .click();
  await page.getByLabel('Yorum yaz').fill('Uzun uzun');
  await expectToAsk(page, 'Yazdıkların gönderilmedi', 'Sil ve çık');

  await button(page, 'Gönderi seçenekleri').last().click();
  await button(page, 'Açıklamayı düzenle').click();
  await caption.fill('Başka bir açıklama');
  await expectToAsk(page, 'Değişiklikler kaydedilmedi', 'Kaydetmeden çık');
});

test('what is on its way already asks nobody', async ({ openAs, server }) => {
  server.openCommunity();
  const { deniz } = server.people;
  const { community } = server;
  const post = community.posts.find(({ authorId, status }) => authorId === deniz.id && status === 'visible')!;
  const page = await openAs(deniz, `/topluluk/p/${post.id}`);
  const leaveWhileSent = async (method: string, path: RegExp, press: () => Promise<void>) => {
    const answer = server.holdBack({ method, path, times: 1 });
    const address = page.url();
    await press();
    await expect.poll(() => server.log.some((one) => path.test(one.path) && one.method === method)).toBe(true);
    // A busy machine draws this after the request has left.
    await expect(page.getByRole('progressbar').filter({ visible: true }).last()).toBeVisible();
    await page.goBack();
    await expect(page).not.toHaveURL(address);
    answer();
  };

  await button(page, /^Yorumlar/)
    .first()
    .click();
  await page.getByLabel('Yorum yaz').fill('Uzun uzun');
  await leaveWhileSent('POST', /comments$/, () => button(page, 'Gönder').click());
  await expect.poll(() => community.comments.at(-1)?.body).toBe('Uzun uzun');

  await button(page, 'Gönderi seçenekleri').last().click();
  await button(page, 'Açıklamayı düzenle').click();
  await page.getByLabel('Açıklama', { exact: true }).fill('Başka bir açıklama');
  await leaveWhileSent('PATCH', new RegExp(`posts/${post.id}$`), () => button(page, 'Kaydet').click());
  await expect.poll(() => post.caption).toBe('Başka bir açıklama');

  await page.goto(`${server.url}/topluluk/u/deniz`);
  await button(page, 'Profili düzenle').click();
  await page.getByRole('textbox', { name: 'Biyografi' }).fill('Yeni biyografi');
  await leaveWhileSent('PATCH', /community\/profile$/, () => button(page, 'Kaydet').click());
  await expect.poll(() => community.memberOf(deniz.id).bio).toBe('Yeni biyografi');
});

test('a request with its comment, and a message in a room', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/talepler');
  await page.goto(`${server.url}/islemler`);
  await button(page, /^Malzeme talepleri/)
    .first()
    .click();
  // The screen beneath has such a button as well.
  await expect(heading(page, 'Malzeme talepleri')).toBeVisible();
  await button(page, 'Yeni talep').last().click();
  await page.getByLabel('Not (isteğe bağlı)').fill('Cuma sabahı lazım');
  await expectToAsk(page, 'Talep gönderilmedi', 'Sil ve çık');

  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  await page.goto(`${server.url}/alan/odalar/${server.space.id}`);
  await button(page, /^Sohbet/)
    .first()
    .click();
  await expect(page).toHaveURL(new RegExp(`/alan/oda/${room.id}$`));
  await page.getByRole('textbox', { name: 'Mesaj' }).fill('Akşam için');
  await expectToAsk(page, 'Yazdıkların gönderilmedi', 'Sil ve çık');
});

test("a room's look, a bot and one's profile", async ({ openAs, server }) => {
  const { space } = server;
  const room = server.spaces.roomsOf(space).find(({ name }) => name === 'Sohbet')!;
  const page = await openAs(server.people.deniz, `/alan/oda/${room.id}`);
  const unsaved = 'Değişiklikler kaydedilmedi';
  await button(page, 'Odayı şekillendir').click();
  await button(page, 'Altıgen').click();
  await expectToAsk(page, unsaved, 'Kaydetmeden çık');
  // Whoever has changed nothing in the end is not asked.
  await button(page, 'Odayı şekillendir').click();
  await button(page, 'Altıgen').click();
  await button(page, 'Düz').click();
  await button(page, 'Kapat').click();
  await expect(heading(page, 'Sohbet')).toBeVisible();

  await page.goto(`${server.url}/alan/botlar/${space.id}`);
  await button(page, /^Kendi botunu yap/).click();
  await button(page, /^NE ZAMAN/).click();
  const panel = page.getByRole('dialog');
  await panel.getByRole('radio', { name: 'Bir mesajda kelime geçince' }).click();
  await panel.getByRole('textbox', { name: 'Anahtar kelime' }).fill('yardım');
  await panel.getByRole('button', { name: 'Tamam' }).click();
  await expectToAsk(page, unsaved, 'Kaydetmeden çık');

  server.openCommunity();
  await page.goto(`${server.url}/ayarlar`);
  await button(page, 'Profili düzenle').click();
  await page.getByLabel('Biyografi').fill('Kahve ve kitap');
  await expectToAsk(page, unsaved, 'Kaydetmeden çık');
});

test('what is still being saved when one leaves is not overtaken by a later choice', async ({ openAs, server }) => {
  const { deniz } = server.people;
  const { space } = server;
  const room = server.spaces.roomsOf(space).find(({ name }) => name === 'Sohbet')!;
  const steps = [{ type: 'message' as const, room_id: room.id, text: 'Hoş geldin' }];
  space.custom.push({ id: 5, name: 'Kapıcı', prompt: '', status: 'active', trigger: { type: 'join' }, steps });
  deniz.badges.push(demoBadge('early'));
  for (const method of ['POST', 'PUT', 'PATCH']) server.holdBack({ method, path: /(cover|badges|(rooms|bots)\/\d+)$/ });

  const page = await openAs(deniz, `/alan/oda/${room.id}`);
  // With its cache, a browser lets later requests to the same address wait. A phone does not.
  await page.route('**/api/**', (request) => request.continue());
  const save = page.getByRole('button', { name: /^(Kaydet|Kaydediliyor…|Botu çalıştır)$/ }).last();
  const shape = button(page, 'Odayı şekillendir');
  await shape.click();
  await addPhotos(page, 'Kapak görseli ekle', ['a.jpg']);
  await button(page, 'Altıgen').click();
  await save.click();
  await button(page, 'Kapat').click();
  await button(page, 'Kaydetmeden çık').click();
  await shape.click();
  await expect(button(page, /^Kapak görseli/)).toBeDisabled();
  await expect(save).toBeDisabled();

  await page.goto(`${server.url}/alan/botlar/${space.id}`);
  const bot = button(page, /^Kapıcı/);
  await bot.click();
  await save.click();
  await back(page);
  await bot.click();
  await expect(save).toBeDisabled();

  await page.goto(`${server.url}/profil`);
  const show = async () => {
    await button(page, /^Rozetlerim/).click();
    await button(page, /^Erken Kullanıcı/)
      .last()
      .click();
    await button(page, 'Vitrine ekle').click();
  };
  await show();
  await save.click();
  await back(page);
  await show();
  await expect(save).toBeDisabled();
});

test('a recording ends where a thread is opened over the room, and waits for its sender', async ({
  openAs,
  server,
}) => {
  const { ayse, mert } = server.people;
  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  const topic = server.spaces.add(room, { userId: ayse.id, body: 'Nerede buluşalım?' });
  server.spaces.add(room, { userId: ayse.id, body: 'Moda olur', parentId: topic.id });
  const page = await openAs(mert, `/alan/oda/${room.id}`);

  await page.clock.install();
  await button(page, 'Sesli mesaj kaydet').click();
  await expect(button(page, 'Kaydı sil')).toBeVisible();
  await page.clock.runFor(3000);
  await button(page, /1 cevap/).click();
  await expect(page).toHaveURL(/konu=/);
  await page.clock.runFor(130_000);
  expect(server.log.filter(({ path }) => path.endsWith('/voice'))).toEqual([]);
  await back(page);
  await expect(button(page, 'Kaydı sil')).toBeVisible();
  // Nobody speaks on to a microphone that is off.
  await expect(text(page, 'Kayıt durdu')).toBeVisible();
});

test('a menu that was read from photos', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/menu');
  await button(page, 'Menüyü fotoğraftan ekle').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Galeriden seç').click();
  await (await chooser).setFiles({ name: 'menu.png', mimeType: 'image/png', buffer: Buffer.from('sayfa') });
  await button(page, 'Kontrol et').click();
  await page.getByLabel('Cortado fiyatı').fill('125');
  await expectToAsk(page, 'Değişiklikler kaydedilmedi', 'Kaydetmeden çık');
});
