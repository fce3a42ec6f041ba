/*
 * Checks a gallery room through real pages and compares what they show with the messages and rooms
 * the test server holds in memory. Each test finds its room by name on the server, opens it as one
 * or more accounts, and acts through the visible buttons. Faults are scripted before the action
 * they are meant to hit, and the server's lists are read only after a page has shown the result.
 * The last test leaves the gallery and changes a room object directly, to play a second manager.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';

/**
 * The `!` hides a failed lookup from the compiler: a wrong name gives undefined, and the test
 * throws where it first reads `id`.
 */
const roomNamed = (server: TestServer, name: string) =>
  server.spaces.roomsOf(server.space).find((room) => room.name === name)!;

async function choose(page: Page, name: string, file: { name: string; mimeType: string; buffer: Buffer } | string) {
  // The wait starts before the tap because the event comes with it; waiting afterwards could miss
  // it.
  const chooser = page.waitForEvent('filechooser');
  await button(page, name).click();
  await (await chooser).setFiles(file);
}

test('a photo is posted once over a bad line, and the others vote for it', { tag: '@lean' }, async ({
  openAs,
  server,
}) => {
  const { id } = roomNamed(server, 'Klipler');
  const open = (one: Account) => openAs(one, `/alan/oda/${id}`);
  const ayse = await open(server.people.ayse);
  const order = (page: Page, name: string) => page.getByRole('tab', { name }).click();
  await order(ayse, 'Benimkiler');
  await expect(text(ayse, 'Henüz paylaşımın yok.')).toBeVisible();
  await order(ayse, 'En çok oy');
  await expect(text(ayse, 'İlk fotoğrafı sen paylaş.')).toBeVisible();
  server.script({ method: 'POST', path: /messages$/, times: 1, fault: 'cut' });
  await choose(ayse, 'Fotoğraf ya da video yükle', 'assets/icon.png');
  const vote = (page: Page, name: string) => button(page, name);
  // A count rather than visibility: a retry that posted again would show two such buttons.
  await expect(vote(ayse, 'Oy ver, 0 oy')).toHaveCount(1);
  await order(ayse, 'Benimkiler');
  await expect(text(ayse, 'Henüz paylaşımın yok.')).toBeHidden();

  // Mert's page opens only after the upload, so the photo he sees has to come from the server.
  const mert = await open(server.people.mert);
  await order(mert, 'Yeni');
  await expect(vote(mert, 'Oy ver, 0 oy')).toBeVisible();
  await order(mert, 'En çok oy');
  // A second tap would take the vote back, and so would a second request.
  server.script({ method: 'POST', path: /vote$/, times: 1, fault: 'cut' });
  await vote(mert, 'Oy ver, 0 oy').dblclick();
  await expect(vote(mert, 'Oy verdin, 1 oy')).toBeVisible();
  // The anchors keep "11 paylaşım · 1 oy" from passing.
  await expect(text(mert, /^1 paylaşım · 1 oy$/)).toBeVisible();
  await order(mert, 'Yeni');
  await expect(vote(mert, 'Oy verdin, 1 oy')).toBeVisible();
  // Voting must not make the photo his own.
  await order(mert, 'Benimkiler');
  await expect(text(mert, 'Henüz paylaşımın yok.')).toBeVisible();
  expect(server.spaces.messages.filter(({ roomId }) => roomId === id)).toHaveLength(1);
});

test('a photo on its way shows when its room is opened again, and the next try at it is recognised', async ({
  openAs,
  server,
}) => {
  const room = roomNamed(server, 'Klipler');
  // Starting from the list of rooms lets `back` and `open` leave and enter the room without
  // loading the page anew.
  const page = await openAs(server.people.ayse, `/alan/odalar/${server.space.id}`);
  const open = () => button(page, /^Klipler, /).click();
  const upload = 'Fotoğraf ya da video yükle';
  await open();
  // The answer is held until the returned function is called, which keeps the upload pending while
  // the test leaves the room and returns.
  const loseAnswer = server.holdBack({ method: 'POST', path: /messages$/, times: 1, fault: 'cut' });
  await choose(page, upload, 'assets/icon.png');
  await expect(button(page, /^Yükleniyor/)).toBeDisabled();
  await back(page);
  await open();
  await expect(button(page, /^Yükleniyor/)).toBeDisabled();

  // Refused before the held answer is lost, so that fetching the room cannot tell the page that
  // its photo has arrived.
  const bringBack = server.script({ path: /\/rooms\/\d+$/, fault: 'refuse' });
  loseAnswer();
  await expect(text(page, 'Yüklenemedi')).toBeVisible();
  bringBack();
  await choose(page, upload, 'assets/icon.png');
  await expect(button(page, 'Oy ver, 0 oy')).toHaveCount(1);
  await expect(button(page, upload)).toBeEnabled();
  // Two choices of the same file, one stored message: the second try has to be matched with the
  // first.
  expect(server.spaces.messages.filter(({ roomId }) => roomId === room.id)).toHaveLength(1);
});

test('a photo leaves alone what another phone of the account has posted', async ({ openAs, server }) => {
  const { ayse } = server.people;
  const room = roomNamed(server, 'Klipler');
  const page = await openAs(ayse, `/alan/oda/${room.id}`);
  // The empty text shows that the room was loaded before the other post is added.
  await expect(text(page, 'İlk fotoğrafı sen paylaş.')).toBeVisible();
  const file = { id: 1, bytes: await readFile('assets/icon.png'), mime: 'image/png', name: 'a.png' };
  // Same account, same kind and same bytes as the upload below, so none of these may be enough to
  // take the two for one.
  server.spaces.add(room, { userId: ayse.id, kind: 'clip', file, createdAt: Date.now() - 5000 });
  await choose(page, 'Fotoğraf ya da video yükle', 'assets/icon.png');
  await expect(button(page, 'Oy ver, 0 oy')).toHaveCount(2);
});

test('a long gallery fetches only the pictures near the screen', async ({ openAs, server }) => {
  const { ayse, mert } = server.people;
  const room = roomNamed(server, 'Klipler');
  const file = { id: 1, bytes: await readFile('assets/icon.png'), mime: 'image/png', name: 'a.png' };
  for (let i = 0; i < 200; i += 1) server.spaces.add(room, { userId: ayse.id, kind: 'clip', body: `Klip ${i}`, file });
  const page = await openAs(mert, `/alan/oda/${room.id}`);
  await expect(text(page, 'Klip 1')).toBeInViewport();
  const fetched = () => server.log.filter(({ path }) => path.endsWith('/file')).length;
  let before = 0;
  // Returns the requests since its last call and moves `before` up to the total. Totals of 12, 15
  // and 15 give 12, 3 and 0.
  const more = () => {
    const news = fetched() - before;
    before += news;
    return news;
  };
  // Without this, the zero awaited next would also hold before any picture was asked for.
  await expect.poll(more).toBeGreaterThan(0);
  await expect.poll(more, { intervals: [1000] }).toBe(0);
  // By now `before` is the sum of all rounds: fewer than 40 requests for 200 posts.
  expect(before).toBeLessThan(40);
});

test('a manager shapes a room, and does not undo what another one has saved', async ({ openAs, server }) => {
  const room = roomNamed(server, 'Sohbet');
  const page = await openAs(server.people.deniz, `/alan/oda/${room.id}`);
  await expect(heading(page, 'Sohbet')).toBeVisible();
  // Saved by somebody else, after this phone has fetched the room.
  room.reactions = ['🍕'];

  await button(page, 'Odayı şekillendir').click();
  await expect(button(page, '🍕 tepkisini kaldır')).toBeVisible();
  // And while the designer is open.
  room.format = 'topics';
  room.widgets = [{ type: 'links', title: 'Bağlantılar', links: [] }];
  await button(page, 'Özel renk').click();
  await page.getByRole('textbox', { name: 'Renk kodu' }).fill('12zz3');
  await button(page, 'Tamam').click();
  await expect(text(page, 'Geçersiz renk')).toBeVisible();
  await page.getByRole('textbox', { name: 'Renk kodu' }).fill('3B82F6');
  await button(page, 'Tamam').click();
  await button(page, 'Altıgen').click();
  await page.getByRole('switch', { name: 'Kurallar kartı' }).click();
  await page.getByRole('switch', { name: 'Geri sayım' }).click();
  await page.getByRole('textbox', { name: 'Başlık' }).fill('Maça');
  await button(page, 'Tamam').click();
  // The rules card was switched on first, so the countdown has to move up to stand before it.
  await button(page, 'Geri sayım yukarı').click();
  await button(page, 'Kaydet').click();

  // The checks below read the room once, without retrying, so the designer must have closed by
  // then.
  await expect(button(page, 'Şekillendir').or(button(page, 'Odayı şekillendir'))).toBeVisible();
  // Format and reactions come from the other manager and must survive; colour and pattern come
  // from this designer, the typed `3B82F6` being stored in lower case with a `#`.
  expect(room).toMatchObject({ format: 'topics', color: '#3b82f6', pattern: 'hex', reactions: ['🍕'] });
  expect(room.widgets.map(({ type }) => type)).toEqual(['links', 'countdown', 'rules']);

  // Whoever does not manage the space only learns so.
  const member = await openAs(server.people.ayse, `/alan/sekillendir/${room.id}`);
  await expect(text(member, 'Yalnızca yöneticiler')).toBeVisible();
});
