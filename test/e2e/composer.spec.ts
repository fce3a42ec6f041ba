import { writeFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { countDrawnRows, drawnRowsAround } from './drawnRows.ts';
import { expect, test } from './fixtures.ts';
import { button, HOLD } from './parts.ts';

const field = (page: Page) => page.getByPlaceholder('Mesaj yaz');

interface Attached {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

async function attach(page: Page, choice: string, files: Attached[] | string[]) {
  await button(page, 'Ek ekle').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, choice).click();
  await (await chooser).setFiles(files);
}

const picture = (name: string, size = 0) => {
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30"/></svg>';
  return { name, mimeType: 'image/svg+xml', buffer: Buffer.from(drawing.padEnd(size)) };
};

/** Puts the file where the browser finds it: to hand it over takes longer than a notice about its size stays. */
function onDisk({ name, buffer }: Attached): string {
  const path = test.info().outputPath(name);
  writeFileSync(path, buffer);
  return path;
}

test('a voice message is recorded, sent, and heard by the other person', async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const path = `/sohbet/${server.team}`;
  const [here, there] = await Promise.all([openAs(ayse, path), openAs(mert, path)]);
  await expect(field(there)).toBeVisible();

  // The second tap of a double tap falls on the button that sends.
  await button(here, 'Sesli mesaj kaydet').dblclick();
  await expect(here.getByText('0:02', { exact: true })).toBeVisible();
  await button(here, 'Sesli mesajı gönder').click();
  await expect(field(here)).toBeVisible();

  // An impatient second tap is none on the message, which would answer it with a heart.
  await button(there, 'Sesli mesajı oynat').dblclick();
  await expect(button(there, 'Duraklat')).toBeVisible();
  const sent = server.world.conversations.get(server.team)?.messages.at(-1);
  expect(sent).toMatchObject({ type: 'voice', userId: ayse.id, file: { name: 'sesli-mesaj.m4a', mime: 'audio/mp4' } });
  expect(sent?.durationMs).toBeGreaterThanOrEqual(2000);
  expect(Math.max(...(sent?.waveform ?? []))).toBeGreaterThan(0);

  // Going back while recording sends nothing and stays in the conversation.
  await button(here, 'Sesli mesaj kaydet').click();
  await expect(here.getByText('0:01', { exact: true })).toBeVisible();
  await here.keyboard.press('Escape');
  await expect(field(here)).toBeVisible();
  // Whoever leaves the conversation is asked first.
  await button(here, 'Sesli mesaj kaydet').click();
  await expect(here.getByText('0:01', { exact: true })).toBeVisible();
  await button(here, 'Geri').click();
  await expect(here.getByText('Kaydın gönderilmedi')).toBeVisible();
  await button(here, 'Sil ve çık').click();
  await expect(field(here)).toHaveCount(0);
  expect(server.world.conversations.get(server.team)?.messages.at(-1)).toBe(sent);
  expect(sent?.reactions.size).toBe(0);
});

test('photos that are small enough and a PDF go out from the files of the phone', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, `/sohbet/${server.team}`);
  const messages = () => server.world.conversations.get(server.team)?.messages ?? [];
  const before = messages().length;
  const names = () =>
    messages()
      .slice(before)
      .map(({ file, viewOnce }) => [file?.name, viewOnce !== null]);

  const pictures = [picture('vitrin.svg'), picture('afis.svg', 9_000_000), picture('menu.svg')];
  await attach(page, 'Galeri', pictures.map(onDisk));
  await expect(page.getByText('Fotoğraf çok büyük')).toBeVisible();
  await expect.poll(names).toEqual([
    ['vitrin.svg', false],
    ['menu.svg', false],
  ]);
  await attach(page, 'Galeri', [{ name: 'notlar.txt', mimeType: 'text/plain', buffer: Buffer.from('süt') }]);
  await expect(page.getByText('Yalnızca fotoğraf seçilebilir.')).toBeVisible();
  await attach(page, 'Belge', [{ name: 'notlar.txt', mimeType: 'text/plain', buffer: Buffer.from('süt') }]);
  await expect(page.getByText('Belge seçilemedi')).toBeVisible();
  await attach(page, 'Belge', [{ name: 'fatura.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') }]);
  await expect.poll(() => names().at(-1)).toEqual(['fatura.pdf', false]);
  await attach(page, 'Tek seferlik', [picture('sifre.svg')]);
  await expect.poll(() => names().at(-1)).toEqual(['sifre.svg', true]);
});

test('with the line gone for a moment, all is sent without a word; what failed goes out once the line is back', async ({
  server,
  openAs,
}) => {
  const { ayse, mert } = server.people;
  const talk = server.world.conversations.get(server.team)!;
  const question = server.world.addMessage(talk, { type: 'text', userId: mert.id, body: 'Yarın açık mıyız?' });
  const path = `/sohbet/${server.team}`;
  const [here, there] = await Promise.all([openAs(ayse, path), openAs(mert, path)]);
  await expect(field(there)).toBeVisible();
  const line = here.context();
  const write = async (words: string) => {
    await field(here).fill(words);
    await button(here, 'Gönder').click();
  };
  const withoutLine = async (act: () => Promise<unknown>, ms = 700) => {
    await line.setOffline(true);
    await act();
    await here.waitForTimeout(ms);
    await line.setOffline(false);
  };
  const failed = here.getByText(/(Gönderilemedi|Yapılamadı|Tepki eklenemedi)/);
  let hasFailed = false;
  void failed
    .first()
    .waitFor({ timeout: 0 })
    .then(
      () => {
        hasFailed = true;
      },
      () => {},
    );

  await withoutLine(() => write('Evet, dokuzda'));
  await expect(there.getByText('Evet, dokuzda')).toBeVisible();
  await withoutLine(() => attach(here, 'Galeri', [picture('vitrin.svg')]));
  await expect.poll(() => talk.messages.at(-1)?.file?.name).toBe('vitrin.svg');
  await withoutLine(() => here.getByText('Yarın açık mıyız?').dblclick());
  await expect.poll(() => question.reactions.size).toBe(1);
  expect(hasFailed).toBe(false);

  await withoutLine(async () => {
    for (const words of ['Masa 4 hesap', 'Vazgeçtiler, iptal']) await write(words);
    await expect(failed).toHaveCount(2);
  }, 0);
  await expect(there.getByText(/^(Masa 4|Vazgeçtiler)/)).toHaveText(['Masa 4 hesap', 'Vazgeçtiler, iptal'], {
    timeout: 20_000,
  });
  await expect(failed).toHaveCount(0);
});

test('writing goes on where a mention or a format has left the caret', async ({ server, openAs }) => {
  const { ayse, mert } = server.people;
  const page = await openAs(ayse, `/sohbet/${server.team}`);
  await field(page).pressSequentially('Günaydın @me');
  await button(page, `${mert.name}, @${mert.username}`).click();
  await page.keyboard.type('bugün kapalıyız');
  await page.keyboard.press('Control+Shift+ArrowLeft');
  await button(page, 'Kalın').click();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('End');
  await page.keyboard.type(' 🙂');
  await expect(field(page)).toHaveValue(`Günaydın @${mert.username} bugün *kapalıyız* 🙂`);

  await field(page).fill('');
  const oneLine = await field(page).boundingBox();
  await field(page).fill('satır\n'.repeat(4));
  expect((await field(page).boundingBox())?.height).toBeGreaterThan(3 * 22 + (oneLine?.height ?? 0));
  await field(page).fill('satır\n'.repeat(40));
  expect((await field(page).boundingBox())?.height).toBe(140);
  await field(page).fill('');
  expect(await field(page).boundingBox()).toEqual(oneLine);
});

test('above an open keyboard the field stays in sight, whatever else stands there', async ({ openDemo }) => {
  const page = await openDemo('/sohbet/4');
  await page.getByText(/gün sonu raporunu/).click(HOLD);
  await page.getByText('Yanıtla', { exact: true }).click();
  await expect(field(page)).toBeFocused();
  await page.setViewportSize({ width: 360, height: 440 });
  await field(page).fill('satır\n'.repeat(8));
  await field(page).press('ControlOrMeta+End');
  await page.keyboard.type('@');
  await expect(button(page, 'Herkesten bahset')).toBeInViewport({ ratio: 1 });
  await expect(field(page)).toBeInViewport({ ratio: 1 });
});

test('an edit that does not reach the server comes back to the field', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, `/sohbet/${server.team}`);
  await field(page).fill('Yarın 9 da açıyoruz');
  await button(page, 'Gönder').click();
  await expect(page.getByLabel('Gönderildi').or(page.getByLabel('İletildi')).last()).toBeVisible();
  await page.getByText('Yarın 9 da açıyoruz').click(HOLD);
  await page.getByText('Düzenle', { exact: true }).click();
  await expect(field(page)).toBeFocused();

  await page.context().setOffline(true);
  await field(page).fill('Yarın 10 da açıyoruz');
  await button(page, 'Kaydet').click();
  await expect(page.getByText('Düzenlenemedi')).toBeVisible();
  await expect(field(page)).toHaveValue('Yarın 10 da açıyoruz');
  await button(page, 'Geri').click();
  await expect(page.getByText('Değişiklikler kaydedilmedi')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(field(page)).toHaveValue('Yarın 10 da açıyoruz');
  await page.context().setOffline(false);
  await button(page, 'Kaydet').click();
  await expect.poll(() => server.world.conversations.get(server.team)?.messages.at(-1)?.body).toContain('10 da');
});

test('the first Escape leaves the field, the next one the conversation', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  await page.getByText('Moda ekibi', { exact: true }).click();
  await field(page).fill('Bu yazı kalır');
  await page.keyboard.press('Escape');
  await expect(field(page)).not.toBeFocused();
  await expect(field(page)).toHaveValue('Bu yazı kalır');
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/mesajlar$/);
});

test('a keystroke draws no message anew', async ({ openDemo }) => {
  const page = await openDemo();
  await page.addInitScript(countDrawnRows);
  await page.goto(`${new URL(page.url()).origin}/sohbet/4`);
  const seen = page.getByText('Teşekkürler!');
  await expect(seen).toBeVisible();
  await field(page).click();
  await page.waitForTimeout(1000);
  const drawn = await drawnRowsAround(seen);

  await page.keyboard.type('Masa 4 hesap istiyor', { delay: 30 });
  expect(await drawn()).toBe(0);
  await button(page, 'Gönder').click();
  await expect.poll(drawn).toBeGreaterThan(0);
});

/** What is shared, how it is found, and where its card leads. A receipt has no screen. */
const RECORDS = [
  ['Malzeme talebi', '129', '#129', /talepler\/129$/],
  ['Stok kalemi', 'avo', 'Avokado', /stok$/],
  ['Fiş / sipariş', '1204', '#1204', null],
  // Both branches have a closing of that number, and which one was later depends on the day.
  ['Z raporu', '399', /#399.*Moda/, /z\/3399$/],
  ['Masa çağrısı', '', 'B4', /garson-cagrilari$/],
  ['Sadakat müşterisi', '0532 111 22 18', 'Aslı', /musteri$/],
] as const;

test('records of the business go into a conversation, and lead its owner to their screens', async ({
  server,
  openAs,
}) => {
  const { ayse, mert } = server.people;
  const path = `/sohbet/${server.team}`;
  const [here, there] = await Promise.all([openAs(mert, path), openAs(ayse, path)]);
  for (const [kind, typed, title, address] of RECORDS) {
    // A waiter finds no closings.
    const sharer = kind === 'Z raporu' ? there : here;
    await button(sharer, 'Ek ekle').click();
    await button(sharer, 'İşletme kartı').click();
    const panel = sharer.getByRole('dialog', { name: 'İşletme kartı' });
    await panel.getByRole('tab', { name: kind }).click();
    await panel.getByRole('textbox').fill(typed);
    await panel.getByRole('button').filter({ hasText: title }).first().click();
    await button(sharer, 'Sohbette paylaş').click();

    // What is still on its way has no state yet.
    const card = there.getByLabel(new RegExp(`^${kind}: .*, `));
    await expect(card).toBeVisible();
    if (!address) continue;
    await card.click();
    await expect(there).toHaveURL(address);
    await there.goBack();
    await expect(field(there)).toBeVisible();
  }
});
