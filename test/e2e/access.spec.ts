import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { expect, openSignedOut, test } from './fixtures.ts';
import { button } from './parts.ts';

/** What screen readers and keys would stumble over on the page as it stands. */
async function faults(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page })
    // A row is called by its name and what is new in it, not by all that stands in it.
    .disableRules('label-content-name-mismatch')
    .analyze();
  return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
}

test('the main screens can be used without eyes and fingers', async ({ openDemo, page }) => {
  test.slow();
  const screens: [path: string, text: string | RegExp, login?: string][] = [
    ['/', 'Bugün'],
    ['/salon', 'Salon'],
    ['/garson', 'Salon planı'],
    ['/garson-cagrilari', 'Geldim'],
    ['/hesap-bol/A1', 'Hesabı böl'],
    ['/mutfak', 'Mutfak'],
    ['/mesajlar', 'Moda Şubesi'],
    ['/islemler', 'Daha'],
    ['/gelen-kutusu', 'Kritik stok'],
    ['/garson/A1', 'Flat White'],
    ['/menu', 'Flat White'],
    ['/menu-kur', 'Kontrol et'],
    ['/vardiya-notlari', 'Halledildi'],
    ['/stok', 'Avokado'],
    ['/stok/100', 'SON HAREKETLER'],
    ['/talepler', '#00129'],
    ['/talepler/124', 'GEÇMİŞ'],
    ['/yeni-talep', 'NE ZAMAN LAZIM?'],
    ['/isletme-sec', 'Ada Balıkçısı', 'platform'],
    ['/ayarlar', 'Oturumlar ve cihazlar'],
    ['/profil', 'Okundu bilgisi'],
    ['/rozetlerim', 'Ekim Buluşması'],
    ['/bildirimlerim', 'Sonuçlandı'],
    ['/bildir?t=user&u=14&ad=Ada', 'Spam'],
    ['/bildirimler', 'Kritik stok: Somon'],
    ['/bildirim-ayarlari', 'Stok uyarıları'],
    ['/bildirim-izni', 'Şimdi değil'],
    ['/hata-kayitlari', 'Kayıt yok'],
    ['/yeni-sohbet', 'Ekibim'],
    ['/sohbet/3', 'Bugün'],
    ['/sohbet/4', 'Teşekkürler!'],
    ['/sohbet-bilgi/3', 'ROZETLER'],
    ['/alan/kur', 'Devam'],
    ['/alan/1', 'Bugün'],
    ['/alan/odalar/1', 'Oyun gecesi'],
    ['/alan/oda/11', 'Kaan Demirel'],
    ['/alan/oda/14', 'Sese katıl'],
    ['/alan/oda/11?konu=902', 'Henüz cevap yok. İlk cevabı sen yaz.'],
    ['/alan/bulusma/31', 'Gelemem'],
    ['/alan/botlar/1', 'HAFTANIN BOTU'],
    ['/alan/bot-atolye/1', '+ Blok ekle'],
    ['/t/abcdef12', 'Katıl'],
    ['/mesajlar', 'Okan Balcı', 'kisisel'],
  ];
  for (const [path, text, login] of screens) {
    await openDemo(path, login);
    await expect(page.getByText(text, { exact: true }).last()).toBeVisible();
    expect.soft(await faults(page), path).toEqual([]);
  }

  await openDemo('/sohbet/3');
  await button(page, 'Ek ekle').click();
  await button(page, 'Anket').click();
  await expect(page.getByRole('dialog', { name: 'Anket oluştur' })).toBeVisible();
  expect.soft(await faults(page), 'a panel').toEqual([]);
});

test('so can those before sign-in', async ({ page, server }) => {
  test.slow();
  await openSignedOut(page, server, { newcomer: true });
  await expect(page.getByText('Kendim için')).toBeVisible();
  expect.soft(await faults(page), 'landing').toEqual([]);
  await openSignedOut(page, server);
  for (const [path, title] of [
    ['/tanitim', 'Ekibinle anında konuş'],
    ['/kullanim', 'Ben Bireyselim'],
    ['/giris', 'Tekrar hoş geldin'],
    ['/kayit', 'Hesabını aç'],
    ['/sunucu', 'Sunucu adresi'],
  ] as const) {
    await page.goto(server.url + path);
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
    expect.soft(await faults(page), path).toEqual([]);
  }
});

test('so can the community', async ({ openAs, server }) => {
  test.slow();
  server.openCommunity();
  const page = await openAs(server.people.deniz);
  const announced = server.community.posts.find(({ page }) => page)!;
  for (const [path, text] of [
    ['/topluluk', 'Takip istekleri'],
    [`/topluluk/p/${announced.id}`, 'Yorumları gör ve yaz'],
    ['/topluluk/u/ece', 'Takiptesin'],
    ['/topluluk/kisiler?tur=takip&u=deniz', 'Ece Şahin'],
    ['/topluluk/istekler', 'Onayla'],
    ['/topluluk/bildirimler', 'Gör'],
    [`/topluluk/yorumlar/${server.community.posts[0]!.id}`, 'Sabitlendi'],
    ['/topluluk/kaydedilenler', 'Yalnızca sen görürsün'],
    ['/topluluk/ara', 'Toplulukta ara'],
    ['/topluluk/etiket/moda', '#moda'],
    ['/topluluk/isletme/moda-kahve', 'Doğrulanmış işletme'],
    ['/topluluk/ayarlar', 'Bildirimlerim'],
    ['/topluluk/yeni', 'Taslağa kaydet'],
    ['/topluluk/konum', 'Moda Sahili'],
    ['/topluluk/sarki', 'Ekle'],
    [`/topluluk/yer/${server.community.posts.find(({ placeId }) => placeId)!.placeId}`, 'Burada paylaş'],
  ] as const) {
    await page.goto(server.url + path);
    await expect(page.getByText(text).first()).toBeVisible();
    expect.soft(await faults(page), path).toEqual([]);
  }
});

test('a message is answered by keys alone', async ({ openAs, server }) => {
  const page = await openAs(server.people.mert, `/sohbet/${server.team}`);
  const message = page.locator('[tabindex="0"]').filter({ hasText: 'Günaydın!' }).last();
  await message.press('Shift+F10');
  await button(page, 'Yanıtla').press('Enter');
  const field = page.getByPlaceholder('Mesaj yaz');
  await expect(field).toBeFocused();
  await field.fill('Geliyorum');
  await expect(button(page, 'Gönder')).toBeEnabled();
  await button(page, 'Gönder').press('Enter');
  await expect
    .poll(() => server.world.conversations.get(server.team)!.messages.at(-1))
    .toMatchObject({ body: 'Geliyorum', replyTo: expect.any(Number) });
});
