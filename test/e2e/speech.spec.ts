/*
 * Records speech in the browser and checks what becomes of it: an order in the cart, or a shift
 * note that the owner settles. The page's own `getUserMedia` is wrapped so that a test can ask at
 * any moment how many microphones are open. That wrapper has to be installed before the page under
 * test is loaded, hence the order of opening, watching and going to the address.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { button, text } from './parts.ts';

/** Shorter recordings are not sent. */
const LONG_ENOUGH_MS = 900;

/** Keeps count of the microphones that the page has opened and not closed. */
const watchMicrophones = (page: Page) =>
  page.addInitScript(() => {
    // Runs in documents loaded after the call, ahead of their own scripts, so callers navigate
    // afterwards.
    const { mediaDevices } = navigator;
    // Bound, because the browser's function fails when called apart from its object.
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    const tracks: MediaStreamTrack[] = [];
    mediaDevices.getUserMedia = async (wish) => {
      const stream = await open(wish);
      tracks.push(...stream.getTracks());
      return stream;
    };
    // A stopped track turns from `live` to `ended`, so old recordings stay in the list without
    // being counted.
    Reflect.set(window, 'openMicrophones', () => tracks.filter((one) => one.readyState === 'live').length);
  });

const openMicrophones = (page: Page) => page.evaluate(() => Reflect.get(window, 'openMicrophones')());

test('a waiter says an order, and it stands in the cart', async ({ openAs, server }) => {
  const page = await openAs(server.people.mert);
  await watchMicrophones(page);
  await page.goto(`${server.url}/garson/A2`);
  const speak = button(page, 'Sesli sipariş');
  const stop = button(page, 'Kaydı bitir ve sepete ekle');

  // A double tap neither opens two microphones nor ends the recording.
  await speak.dblclick();
  await expect(page.getByText('Dinliyorum… bitince dokunun')).toBeVisible();
  expect(await openMicrophones(page)).toBe(1);
  await page.waitForTimeout(LONG_ENOUGH_MS);
  // Lasts until `restore` is called, so automatic retries would be lost too.
  const restore = server.script({ path: /\/waiter\/voice$/, fault: 'lose' });
  await stop.click();
  await expect(page.getByText('Yükleme başarısız: bağlantı koptu.')).toBeVisible();
  restore();

  await speak.click();
  await expect(stop).toBeVisible();
  await page.waitForTimeout(LONG_ENOUGH_MS);
  await stop.click();
  await expect(page.getByText(/^“İki latte/)).toBeVisible();
  await button(page, /^Sepete ekle/).click();
  await expect(button(page, /^Sepet: 3 ürün/)).toBeEnabled();

  // Leaves the screen in mid-recording: the microphone has to be closed although nobody pressed
  // stop.
  await speak.click();
  await expect(stop).toBeVisible();
  await button(page, 'Geri').click();
  await expect.poll(() => openMicrophones(page)).toBe(0);
});

test('what a waiter tells at the end of a shift is dealt with by the owner @lean', async ({ openAs, server }) => {
  const waiter = await openAs(server.people.mert);
  await watchMicrophones(waiter);
  await waiter.goto(`${server.url}/garson`);
  await button(waiter, 'Vardiya notu').click();
  // The page records by itself, and starts over without a second microphone.
  const end = button(waiter, 'Bitir, yöneticiye gönder');
  // Enabled only once the recording is under way, so there is something to start over from.
  await expect(end).toBeEnabled();
  await button(waiter, 'Baştan').dblclick();
  await expect(waiter.getByLabel('Kayıt sürüyor, 1 saniye')).toBeVisible();
  expect(await openMicrophones(waiter)).toBe(1);
  // After a 503 the page cannot know whether the note was kept, and its message says just that.
  // The recording stays for a second press.
  server.script({ path: '/waiter/shift-note', times: 1, answer: { status: 503, body: {} } });
  await end.click();
  await expect(waiter.getByText('Notunuz ulaşmış olabilir. Yeniden gönderin ya da baştan anlatın.')).toBeVisible();
  await end.click();
  await expect(waiter.getByText('Yöneticiye iletildi')).toBeVisible();
  await expect(waiter.getByText('Peçete bitmek üzere.', { exact: true })).toBeVisible();
  expect(await openMicrophones(waiter)).toBe(0);
  await button(waiter, 'Tamam').click();
  await expect(button(waiter, 'Vardiya notu')).toBeVisible();

  const owner = await openAs(server.people.ayse, '/vardiya-notlari');
  // The number in the tab follows the open items: 2 here, 1 after one is settled, 2 again once
  // that is undone.
  await owner.getByRole('tab', { name: 'Eksik: 2 açık madde' }).click();
  const told = owner.getByText('Klima ses yapıyor, B2 hesabı bekledi; A3 servisten memnun.');
  await expect(told).toBeVisible();
  // The newest stands first. Its answer gets lost, but it is done.
  server.script({ path: /\/resolve$/, times: 1, fault: 'lose' });
  await button(owner, 'Halledildi').first().click();
  await expect(told).toBeHidden();
  // Exact, as "Not" is also part of longer words on the page.
  await expect(owner.getByText('Not', { exact: true })).toHaveCount(0);
  await expect(owner.getByRole('tab', { name: 'Eksik: 1 açık madde' })).toBeVisible();
  await owner.getByText('Tümü · 7 gün').click();
  await button(owner, 'Halledildi · geri al').first().click();
  await expect(owner.getByRole('tab', { name: 'Eksik: 2 açık madde' })).toBeVisible();
});

test('a link to the spoken note records nobody who takes no orders', async ({ openAs, server }) => {
  const page = await openAs(server.people.zeynep);
  await watchMicrophones(page);
  await page.goto(`${server.url}/vardiya-notu`);
  await expect(text(page, 'Bu bölüm size kapalı')).toBeVisible();
  // Stands after the notice, so that a page still loading does not pass.
  await expect(button(page, 'Kaydı başlat')).toHaveCount(0);
  expect(await openMicrophones(page)).toBe(0);
});

test('a few words about a shift stand in a panel as wide as many', async ({ openAs, server }) => {
  const page = await openAs(server.people.mert, '/vardiya-notu?branch=3&sube=Moda');
  const items = [{ kind: 'stock', text: 'Limon bitti.', table: null }];
  // Answers with one short item, so that the panel has little text to take its width from.
  server.script({ path: '/waiter/shift-note', answer: { body: { note: { id: 1, heard: '', items } } } });
  // One second is past the 900 ms below which a recording is not sent.
  await expect(page.getByLabel('Kayıt sürüyor, 1 saniye')).toBeVisible();
  await button(page, 'Bitir, yöneticiye gönder').click();
  // Measures the left edge of the text: a centred panel shrunk to these two words would start
  // further to the right.
  expect((await page.getByText('Limon bitti.').boundingBox())!.x).toBeLessThan(110);
});
