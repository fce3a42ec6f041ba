import type { Locator } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { back, button, HOLD, tabBar, text } from './parts.ts';

test('every screen of the community is reached from its tab by tapping, and left again', async ({ server, openAs }) => {
  server.openCommunity();
  const { ayse } = server.people;
  const own = server.community.addPost(ayse.id, { caption: 'Kendi gönderim #moda' });
  const page = await openAs(ayse);
  await tabBar(page).getByRole('tab', { name: 'Daha' }).click();
  await page.getByText('Topluluk', { exact: true }).filter({ visible: true }).click();
  await expect(page).toHaveURL(/\/topluluk$/);

  /** Opens a screen, walks on from there, and comes back to where it was opened. */
  const visit = async (opener: Locator, address: string, shows: string | RegExp, walk?: () => Promise<void>) => {
    const from = page.url();
    await opener.click();
    await expect(page).toHaveURL((url) => decodeURIComponent(url.pathname + url.search).startsWith(address));
    await expect(text(page, shows)).toBeVisible();
    await walk?.();
    await back(page);
    await expect(page).toHaveURL(from);
  };
  const first = (name: string | RegExp) => button(page, name).first();
  const last = (name: string | RegExp) => button(page, name).last();

  await visit(first('Gönderi paylaş'), '/topluluk/yeni', 'Fotoğraf ekle', async () => {
    await visit(last('Konum ekle'), '/topluluk/konum', /^Yer verisi/);
    await visit(last('Şarkı ekle'), '/topluluk/sarki', /^Şarkı gönderide/);
  });
  await visit(first(/^Topluluk bildirimleri/), '/topluluk/bildirimler', 'Bildirimler');
  await visit(first('Kişi ara'), '/topluluk/ara', 'Toplulukta ara', async () => {
    await page.getByRole('textbox', { name: 'Toplulukta ara' }).fill('kahve');
    await visit(last(/^#kahve/), '/topluluk/etiket/kahve', /^Bu hafta sonu filtre kahve/);
    await visit(last(/^Moda Kahve/), '/topluluk/isletme/moda-kahve', 'Doğrulanmış işletme');
  });

  await visit(first('Paylaş'), '/topluluk/gonder', 'Mesajlar’a gönder');
  await visit(page.getByRole('link', { name: 'Konum: Moda Sahili' }).first(), '/topluluk/yer/', 'Burada paylaş');
  await visit(first('Ece Şahin profilini aç'), '/topluluk/u/ece', 'Gezi notları ve fırın denemeleri.', async () => {
    await visit(last(/^Gönderi: /), '/topluluk/p/', 'Gönderi');
  });
  const feed = page.url();
  await first(/^Yorumlar, /).click();
  await expect(page.getByRole('dialog', { name: 'Yorumlar' })).toBeVisible();
  await last('Kapat').click();
  await expect(page).toHaveURL(feed);

  await visit(first('Topluluk profilim'), '/topluluk/u/', 'Profili düzenle', async () => {
    await visit(last(/takipçi$/), '/topluluk/kisiler', 'Takipçiler');
    await visit(last(/^Gönderi: Kendi/), `/topluluk/p/${own.id}`, 'Gönderi', async () => {
      await last('Gönderi seçenekleri').click();
      await visit(last('Açıklamayı düzenle'), '/topluluk/duzenle', 'Açıklamayı düzenle');
    });
    await visit(last('Profili düzenle'), '/topluluk/ayarlar', 'Topluluk ayarları', async () => {
      await visit(last(/^Kaydedilenler/), '/topluluk/kaydedilenler', 'Kaydedilen gönderi yok');
      await visit(last(/^Taslaklar/), '/topluluk/taslaklar', 'Taslak yok');
      await visit(last(/^Takip istekleri/), '/topluluk/istekler', 'Takip istekleri');
    });
  });
  await first(/^Beğen, /).click(HOLD);
  await expect(page).toHaveURL(/kisiler\?tur=begenenler/);
  await back(page);
  await expect(page).toHaveURL(feed);
});
