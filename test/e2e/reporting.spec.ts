import { crc32, deflateSync } from 'node:zlib';
import { withoutTraces } from '@/platform/photoTraces';
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';

const WRITTEN = 'Beni tanıdığını söyleyip şifremi istedi.';

test('a message is reported with a picture, once, and its outcome is found again', { tag: '@lean' }, async ({
  server,
  openAs,
}) => {
  const { ayse, mert } = server.people;
  const page = await openAs(mert, `/sohbet/${server.team}`);
  await page.getByText(/^Günaydın!/).click({ delay: 500 });
  await button(page, 'Bildir').click();
  await page.getByRole('radio', { name: 'Dolandırıcılık' }).click();
  await button(page, 'Devam').click();
  await page.getByRole('textbox', { name: 'Açıklama' }).fill(WRITTEN);
  await button(page, 'Devam').click();

  // A picture that tells where it was taken.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Galeriden ekran görüntüsü ekle').click();
  await (await chooser).setFiles([{ name: 'ekran.png', mimeType: 'image/png', buffer: pngWithPlace() }]);
  await expect(page.getByRole('img', { name: 'Ekran görüntüsü 1' })).toBeVisible();
  await button(page, 'Devam').click();

  // What has been written is not thrown away by a slip.
  await button(page, 'Kapat').last().click();
  await expect(heading(page, 'Bildirim gönderilmedi')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog', { name: 'Bildirim gönderilmedi' })).toBeHidden();

  const repair = server.script({ path: '/chat/reports', fault: 'refuse' });
  await button(page, 'Gönder').last().click();
  await expect(page.getByText(/^İnternet bağlantısı yok/)).toBeVisible();
  await expect(text(page, WRITTEN)).toBeVisible();
  repair();

  // The report arrives, but not its answer.
  const before = mert.reports.count;
  server.script({ method: 'POST', path: '/chat/reports', times: 1, fault: 'cut', delay: 800 });
  await button(page, 'Yeniden dene').click();
  await expect(page.getByText(/^Kanıtlar yükleniyor… %/)).toBeVisible();
  // It is too late to throw it away.
  await page.goBack();
  await expect(heading(page, 'Bildirim gönderilmedi')).toBeHidden();
  await expect(heading(page, /^Bildiriminiz alındı — /)).toBeVisible();
  expect(mert.reports.count).toBe(before + 1);
  expect(server.log.filter(({ method, path }) => method === 'POST' && path === '/chat/reports')).toHaveLength(1);
  const sent = [...server.world.files.values()].find(({ name }) => name === 'ekran.png')!;
  expect(Buffer.from(sent.bytes).includes('41.0082')).toBe(false);
  expect(withoutTraces(sent.bytes)?.bytes).toHaveLength(sent.bytes.length);

  mert.reports.decide('Hesap uyarıldı.');
  await button(page, 'Bildirimlerim').click();
  const row = page.getByLabel(new RegExp(`^Mesaj: ${ayse.name}\\. Dolandırıcılık\\. Sonuçlandı`));
  await expect(row).toContainText('Hesap uyarıldı.');
  // Back to the conversation, not to the sheet.
  await back(page);
  await expect(text(page, /^Günaydın!/)).toBeVisible();
  await expect(heading(page, /^Bildiriminiz alındı/)).toBeHidden();
});

test('a post is reported once, also when the answer got lost, and goes with its author', async ({ server, openAs }) => {
  server.openCommunity();
  const { deniz, ece } = server.people;
  const post = server.community.posts.find(({ authorId, status }) => authorId === ece.id && status === 'visible')!;
  const page = await openAs(deniz, `/topluluk/p/${post.id}`);
  await button(page, 'Gönderi seçenekleri').click();
  await button(page, 'Gönderiyi bildir').click();
  await page.getByRole('radio', { name: 'Dolandırıcılık' }).click();
  await button(page, 'Devam').click();
  await page.getByRole('textbox', { name: 'Açıklama' }).fill(WRITTEN);
  await button(page, 'Devam').click();
  await button(page, 'Kanıt eklemeden devam et').click();
  await page.getByRole('checkbox', { name: 'Ece Şahin kişisini engelle' }).click();
  const before = deniz.reports.count;
  server.script({ method: 'POST', path: '/community/reports', times: 1, fault: 'cut' });
  await button(page, 'Gönder').last().click();
  await expect(heading(page, /^Bildiriminiz alındı — /)).toBeVisible();
  expect(deniz.reports.count).toBe(before + 1);
  await button(page, 'Tamam').click();
  await expect(text(page, 'Gönderi bulunamadı')).toBeVisible();
});

/** A black square with a note of the place. */
function pngWithPlace(): Buffer {
  const chunk = (name: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(name, 'latin1'), data]);
    const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    check.writeUInt32BE(crc32(body));
    return Buffer.concat([length, body, check]);
  };
  const size = 40;
  const head = Buffer.alloc(13);
  head.writeUInt32BE(size, 0);
  head.writeUInt32BE(size, 4);
  head.set([8, 0, 0, 0, 0], 8);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', head),
    chunk('tEXt', Buffer.from('Place\0 41.0082, 28.9784', 'latin1')),
    chunk('IDAT', deflateSync(Buffer.alloc(size * (size + 1)))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
