/*
 * Opens one conversation for two colleagues and checks that what one of them sends reaches the
 * other, from photos and documents to stickers, polls and timed messages. Faults are scripted on
 * the server just before the step they should hit, and most strike once, so that a second attempt
 * succeeds. Events such as downloads and failed requests are awaited from before the action that
 * causes them.
 */
import type { Locator, Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { expect, test } from './fixtures.ts';
import { button, HOLD } from './parts.ts';

const HOUR = 3_600_000;

const choose = async (page: Page, choice: string) => {
  await button(page, 'Ek ekle').click();
  await button(page, choice).click();
};

async function attach(page: Page, choice: string, name: string, mimeType: string, content: string): Promise<void> {
  // The wait has to begin before the click that opens the chooser. The file itself exists only in
  // memory.
  const chooser = page.waitForEvent('filechooser');
  await choose(page, choice);
  await (await chooser).setFiles([{ name, mimeType, buffer: Buffer.from(content) }]);
}

/**
 * The width of 40 is the number that `isDrawn` waits for; an image that has not loaded reports a
 * natural width of 0.
 */
const drawing = (color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="${color}"/></svg>`;

/** The server hands pictures only to those who may see them. */
const isDrawn = (picture: Locator) =>
  expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(40);

/** Two colleagues in the same conversation. */
async function openBoth({ people, team }: TestServer, openAs: (account: Account, path: string) => Promise<Page>) {
  const path = `/sohbet/${team}`;
  // Both pages load side by side, and the receiver's message field is awaited so that its
  // conversation is open before anything is sent.
  const [here, there] = await Promise.all([openAs(people.ayse, path), openAs(people.mert, path)]);
  await expect(there.getByPlaceholder('Mesaj yaz')).toBeVisible();
  return { here, there };
}

test('what one colleague shares, the other sees, saves and answers', { tag: '@lean' }, async ({ server, openAs }) => {
  const { here, there } = await openBoth(server, openAs);

  // A photo that a broken line has left empty comes when the line is whole again.
  const broken = there.waitForEvent('requestfailed', (request) => /attachments/.test(request.url()));
  server.script({ method: 'GET', path: /attachments\/\d+$/, times: 1, fault: 'cut' });
  await attach(here, 'Galeri', 'vitrin.svg', 'image/svg+xml', drawing('teal'));
  await broken;
  await there.context().setOffline(true);
  // The page's open request for news must fail before the line returns. Going back online sooner
  // could leave the page without any sign of a break, and then nothing would make it fetch the
  // photo again.
  await there.waitForEvent('requestfailed', (request) => /wait/.test(request.url()));
  await there.context().setOffline(false);
  await isDrawn(button(there, 'Fotoğraf').locator('img'));

  // A document that could not be sent is sent again by a tap on it.
  server.script({ path: /attachments$/, times: 1, answer: { status: 500, body: {} } });
  await attach(here, 'Belge', 'fatura.pdf', 'application/pdf', '%PDF-1.4 süt 12 lt');
  await expect(here.getByText(/^Gönderilemedi/)).toBeVisible();
  // The script's single failure is used up by now, so this second upload goes through.
  await here.getByText('fatura.pdf').click();
  await button(here, 'Yeniden dene').click();
  await expect(button(there, 'fatura.pdf aç')).toBeVisible();
  const download = there.waitForEvent('download');
  await button(there, 'Kaydet').click();
  expect((await download).suggestedFilename()).toBe('fatura.pdf');

  await button(here, 'Emoji ve çıkartmalar').click();
  await here.getByRole('tab', { name: 'Pemmo-san' }).click();
  await button(here, 'Çıkartma: Teşekkürler').click();
  await button(here, 'Klavye').click();
  await expect(there.getByLabel('Pemmo-san: Teşekkürler')).toBeVisible();

  await choose(here, 'Anket');
  await here.getByLabel('Anket sorusu').fill('Cumartesi kim açıyor?');
  await here.getByLabel('Seçenek 1', { exact: true }).fill('Ben açarım');
  await here.getByLabel('Seçenek 2', { exact: true }).fill('Öğlen gelirim');
  await button(here, 'Anketi gönder').click();
  await there.getByRole('radio', { name: 'Ben açarım' }).click();
  // One vote out of one makes 100 percent. The next vote, from the other side, raises the number
  // of voters to two.
  await expect(there.getByRole('radio', { name: 'Ben açarım, %100, 1 oy' })).toBeChecked();
  await expect(here.getByText('1 kişi oy verdi')).toBeVisible();
  await here.getByRole('radio', { name: 'Öğlen gelirim' }).click();
  await here.getByText('2 kişi oy verdi · gör').click();
  await expect(here.getByRole('dialog').getByText(server.people.mert.name)).toBeVisible();
});

test('a photo opens once, and a message comes at its time', { tag: '@lean' }, async ({ server, openAs }) => {
  const { here, there } = await openBoth(server, openAs);
  await attach(here, 'Tek seferlik', 'kasa-sifresi.svg', 'image/svg+xml', drawing('crimson'));
  // The line breaks while the photo comes, which cannot be opened again.
  server.script({ method: 'GET', path: /attachments\/\d+$/, times: 1, fault: 'cut' });
  await button(there, 'Tek seferlik fotoğraf · açmak için dokun').click();
  // The first transfer was cut, so a drawn picture shows that the photo was fetched again,
  // although it may be opened just once.
  await isDrawn(there.getByRole('dialog').locator('img'));
  await there.getByRole('dialog').getByLabel('Kapat').click();
  await expect(there.getByRole('img', { name: 'Açıldı' })).toBeVisible();
  // After the reload the page has to learn anew that the photo was opened, so the mark cannot come
  // from the page's memory alone.
  await there.reload();
  await there.getByRole('img', { name: 'Açıldı' }).click(HOLD);
  await expect(there.getByRole('dialog', { name: 'Seçenekler' })).toBeVisible();
  await expect(here.getByRole('img', { name: 'Tek seferlik fotoğraf' })).toBeVisible();

  // On this phone it is an hour earlier, so that what it sends in an hour comes at once.
  await here.evaluate((behind) => {
    // The original function is kept first; calling `Date.now` inside its own replacement would
    // never end.
    const now = Date.now;
    // The clock lags by 3,600,000 − 4000 = 3,596,000 ms. One hour ahead on it is therefore 4
    // seconds ahead of real time, long enough to see the message scheduled and short enough to
    // wait for it.
    Date.now = () => now() - behind;
  }, HOUR - 4000);
  await choose(here, 'Zamanla');
  await here.getByLabel('Zamanlanacak mesaj').fill('Fırını aç');
  await here.getByRole('radio', { name: /^1 saat sonra/ }).click();
  await here.getByRole('button', { name: /^Zamanla · / }).click();
  await expect(here.getByText('Mesaj zamanlandı')).toBeVisible();
  expect(server.world.scheduled).toHaveLength(1);
  await expect(there.getByText('Fırını aç')).toBeVisible();
  await expect(here.getByText('Fırını aç')).toBeVisible();
  // Once the message has gone out, the line that counts waiting messages must go as well.
  await expect(here.getByText('1 zamanlanmış mesaj')).toBeHidden();
});
