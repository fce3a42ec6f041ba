import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { expect, openSignedOut, test } from './fixtures.ts';
import { button } from './parts.ts';

/** What screen readers and keys would stumble over on the page as it stands. */
async function faults(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page })
    // A row is called by its name and what is new in it, not by all that stands in it.
    .disableRules('label-content-name-mismatch')
    // No screen here holds a frame, and to look for faults in frames takes a page of its own each time.
    .setLegacyMode()
    .analyze();
  return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
}

type Screen = [path: string, text: string | RegExp];

const DEMO: Record<string, Screen[]> = {
  'a restaurant': [
    ['/salon', 'Salon'],
    ['/garson', 'Salon planı'],
    ['/garson-cagrilari', 'Geldim'],
    ['/hesap-bol/A1', 'Hesabı böl'],
    ['/mutfak', 'Mutfak'],
    ['/garson/A1', 'Flat White'],
    ['/menu', 'Flat White'],
    ['/menu-kur', 'Kontrol et'],
  ],
  'a business': [
    ['/', 'Bugün'],
    ['/islemler', 'Daha'],
    ['/gelen-kutusu', 'Kritik stok'],
    ['/vardiya-notlari', 'Halledildi'],
    ['/stok', 'Avokado'],
    ['/stok/100', 'SON HAREKETLER'],
    ['/talepler', '#00129'],
    ['/talepler/124', 'GEÇMİŞ'],
    ['/yeni-talep', 'NE ZAMAN LAZIM?'],
  ],
  'an account': [
    ['/ayarlar', 'Oturumlar ve cihazlar'],
    ['/profil', 'Okundu bilgisi'],
    ['/rozetlerim', 'Ekim Buluşması'],
    ['/bildirimlerim', 'Sonuçlandı'],
    ['/bildir?t=user&u=14&ad=Ada', 'Spam'],
    ['/bildirimler', 'Kritik stok: Somon'],
    ['/bildirim-ayarlari', 'Stok uyarıları'],
    ['/bildirim-izni', 'Şimdi değil'],
    ['/hata-kayitlari', 'Kayıt yok'],
  ],
  conversations: [
    ['/mesajlar', 'Moda Şubesi'],
    ['/yeni-sohbet', 'Ekibim'],
    ['/sohbet/3', 'Bugün'],
    ['/sohbet/4', 'Teşekkürler!'],
    ['/sohbet-bilgi/3', 'ROZETLER'],
  ],
  'a space': [
    ['/alan/kur', 'Devam'],
    ['/alan/1', 'Bugün'],
    ['/alan/odalar/1', 'Oyun gecesi'],
    ['/alan/oda/11', 'Kaan Demirel'],
    ['/alan/oda/14', 'Sese katıl'],
    ['/alan/oda/12', 'Fotoğraf ya da video yükle'],
    ['/alan/oda/13', 'Yayın takvimi'],
    ['/alan/oda/15', 'Oyun önerileri'],
    ['/alan/oda/11?konu=902', 'Henüz cevap yok. İlk cevabı sen yaz.'],
    ['/alan/bulusma/31', 'Gelemem'],
    ['/alan/botlar/1', 'HAFTANIN BOTU'],
    ['/alan/bot-atolye/1', '+ Blok ekle'],
    ['/t/abcdef12', 'Katıl'],
  ],
};

async function expectUsable(page: Page, server: TestServer, screens: Screen[]): Promise<void> {
  for (const [path, text] of screens) {
    await page.goto(server.url + path);
    await expect(page.getByText(text, { exact: true }).last()).toBeVisible();
    expect.soft(await faults(page), path).toEqual([]);
  }
}

for (const [subject, screens] of Object.entries(DEMO)) {
  test(`the screens of ${subject} can be used without eyes and fingers`, async ({ demo, server }) => {
    test.slow();
    await expectUsable(demo, server, screens);
  });
}

test('so can those of the other accounts, and a panel', async ({ openDemo, page, server }) => {
  test.slow();
  await openDemo('/', 'platform');
  await expectUsable(page, server, [['/isletme-sec', 'Ada Balıkçısı']]);
  await openDemo('/', 'kisisel');
  await expectUsable(page, server, [['/mesajlar', 'Okan Balcı']]);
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

test.describe('in the community', () => {
  const PEOPLE: Screen[] = [
    ['/topluluk/u/ece', 'Takiptesin'],
    ['/topluluk/kisiler?tur=takip&u=deniz', 'Ece Şahin'],
    ['/topluluk/istekler', 'Onayla'],
    ['/topluluk/bildirimler', 'Gör'],
    ['/topluluk/ara', 'Toplulukta ara'],
    ['/topluluk/etiket/moda', '#moda'],
    ['/topluluk/isletme/moda-kahve', 'Doğrulanmış işletme'],
    ['/topluluk/ayarlar', 'Bildirimlerim'],
  ];

  test('people and places can be found without eyes and fingers', async ({ openAs, server }) => {
    test.slow();
    server.openCommunity();
    await expectUsable(await openAs(server.people.deniz), server, PEOPLE);
  });

  test('so can posts be read and written', async ({ openAs, server }) => {
    test.slow();
    server.openCommunity();
    const { posts } = server.community;
    await expectUsable(await openAs(server.people.deniz), server, [
      ['/topluluk', 'Takip istekleri'],
      [`/topluluk/p/${posts.find(({ page }) => page)!.id}`, 'Yorumları gör ve yaz'],
      [`/topluluk/yorumlar/${posts[0]!.id}`, /Sabitlendi/],
      ['/topluluk/kaydedilenler', 'Yalnızca sen görürsün'],
      ['/topluluk/yeni', 'Taslağa kaydet'],
      ['/topluluk/konum', 'Moda Sahili'],
      ['/topluluk/sarki', 'Ekle'],
      [`/topluluk/yer/${posts.find(({ placeId }) => placeId)!.placeId}`, 'Burada paylaş'],
    ]);
  });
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
