/*
 * Plays whole conversations in a space's rooms on one or two phones: writing, polls, voice,
 * threads, read marks, films, calls and very long lists. The helpers find the message field and
 * list on a page, while `stored` and the member's `read` map tell what the server has kept. Tests
 * put messages straight into the server to stand for other people, then wait for the page to show
 * them before checking anything that is read only once. Scripted faults stay in force until their
 * `times` run out or they are cleared, so their order with the taps matters.
 */
import type { Page } from '@playwright/test';
import type { RoomView } from '@/api/records/spaces';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { expectToHear, test } from './callPhones.ts';
import { countDrawnRows, drawnRowsAround } from './drawnRows.ts';
import { expect } from './fixtures.ts';
import { back, button, HOLD, heading, text } from './parts.ts';
import { addPhotos } from './photos.ts';

const field = (page: Page) => page.getByRole('textbox', { name: 'Mesaj' });
/**
 * Should several such lists be in the page, the last in the document is taken, as an assertion on
 * more than one element would fail.
 */
const list = (page: Page) => page.getByRole('log', { name: 'Mesajlar' }).last();
/**
 * For A and B the pattern is `^(?:(?!A).)*A(?:(?!B).)*B(?!.*B)`: run to the first A, on to the
 * next B, then refuse another B. The `s` flag lets it cross line breaks. Words go in unescaped, so
 * callers leave out characters such as the question mark.
 */
const shows = (page: Page, ...words: string[]) =>
  // In the order of the list, each once.
  expect(list(page)).toHaveText(
    new RegExp(`^${words.map((one) => `(?:(?!${one}).)*${one}`).join('')}(?!.*${words.at(-1)})`, 's'),
  );

const roomNamed = (server: TestServer, name: string) =>
  server.spaces.roomsOf(server.space).find((room) => room.name === name)!;
const stored = (server: TestServer, roomId: number) =>
  server.spaces.messages.filter((message) => message.roomId === roomId);

async function say(page: Page, words: string) {
  await field(page).fill(words);
  await field(page).press('Enter');
}

test('two members write, vote, react and speak, over a line that loses answers @lean', async ({ openAs, server }) => {
  const { id } = roomNamed(server, 'Sohbet');
  const open = (one: Account) => openAs(one, `/alan/oda/${id}`);
  const [ayse, mert] = await Promise.all([open(server.people.ayse), open(server.people.mert)]);
  await expect(field(mert)).toBeVisible();

  server.script({ method: 'POST', path: /messages$/, times: 1, fault: 'cut' });
  await say(ayse, 'Akşam yemeğe var mısınız?');
  await button(ayse, 'Ekle').click();
  await button(ayse, 'Anket').click();
  const poll = ayse.getByRole('dialog', { name: 'Anket' });
  await poll.getByLabel('Anket sorusu').fill('Nerede?');
  await poll.getByLabel('Seçenek 1').fill('Balıkçı');
  await poll.getByLabel('Seçenek 2').fill('Köfteci');
  // What the server does not take is still there for another try.
  server.script({ method: 'POST', path: /messages$/, fault: 'refuse' });
  await button(ayse, 'Anketi gönder').click();
  await expect(ayse.getByText('Gönderilemedi')).toBeVisible();
  // The refusal had no `times`, so it would meet the second press as well.
  server.clearScripts();
  await button(ayse, 'Anketi gönder').click();
  await expect(poll).toBeHidden();
  await say(mert, 'Ben varım');
  await shows(mert, 'Akşam yemeğe', 'Nerede', 'Balıkçı', 'Ben varım');
  // A text, a poll and a text. A second copy from the cut answer or from the refused poll would
  // make it four.
  expect(stored(server, id)).toHaveLength(3);

  // The double tap meets a lost answer: neither the second tap nor a repeated request may take the
  // vote back.
  server.script({ method: 'POST', path: /vote$/, times: 1, fault: 'cut' });
  await mert.getByRole('radio', { name: 'Köfteci, 0 oy' }).dblclick();
  await expect(mert.getByRole('radio', { name: 'Köfteci, 1 oy' })).toBeChecked();
  await text(mert, 'Akşam yemeğe var mısınız?').click(HOLD);
  await button(mert, '👍 Tepki ver').click();
  await expect(button(mert, '👍 1, senin tepkin')).toBeVisible();

  // Refused from before the recording starts, so the first attempt to send it is bound to fail.
  server.script({ method: 'POST', path: /messages$/, fault: 'refuse' });
  await button(ayse, 'Sesli mesaj kaydet').click();
  await expect(text(ayse, '0:01')).toBeVisible();
  // Going back in mid-recording asks first. Escape closes the question, and the clock moving from
  // 0:01 to 0:02 shows that the recording was kept and goes on.
  await back(ayse);
  await expect(text(ayse, 'Kaydın gönderilmedi')).toBeVisible();
  await ayse.keyboard.press('Escape');
  await expect(text(ayse, '0:02')).toBeVisible();
  await button(ayse, 'Sesli mesajı gönder').click();
  // The length depends on how fast the test runs, so any from 0:00 to 0:09 will do.
  await expect(ayse.getByLabel(/^Gönderilemedi, 0:0\d$/)).toBeVisible();
  server.clearScripts();
  // Written while the voice message still waits for another try, which must not hold up the text.
  await say(ayse, 'Sesim gelmedi mi?');
  await shows(mert, 'Sesim gelmedi mi');
  await button(ayse, 'Sesli mesajı gönder').click();
  // Played on the other phone, which also makes sure that the voice message is stored before the
  // list is read.
  await button(mert, 'Sesli mesajı oynat').click();
  await expect(button(mert, 'Duraklat')).toBeVisible();
  // Voice stands last although it was recorded before the fourth message, because it was taken
  // only at the second attempt.
  expect(stored(server, id).map(({ kind }) => kind)).toEqual(['text', 'poll', 'text', 'text', 'voice']);
});

test('only what was in front counts as read', async ({ openAs, server }) => {
  const { mert, ayse } = server.people;
  const room = roomNamed(server, 'Sohbet');
  const first = server.spaces.add(room, { userId: ayse.id, body: 'Konu: yaz menüsü' });
  const page = await openAs(mert, `/alan/oda/${room.id}`);
  // The id up to which the server counts this room as read by Mert, looked up afresh at each call.
  const read = () => server.space.members.get(mert.id)!.read.get(room.id);
  await expect.poll(read).toBe(first.id);

  await text(page, 'Konu: yaz menüsü').click(HOLD);
  await button(page, 'Alt konu aç').click();
  await expect(text(page, 'Henüz cevap yok. İlk cevabı sen yaz.')).toBeVisible();
  // Arrives while the thread lies over the room.
  const unseen = server.spaces.add(room, { userId: ayse.id, body: 'Masalar hazır' });
  // Attached, not visible: the page has the message but it is covered. Only from then on does an
  // unmoved mark prove something.
  await expect(page.getByText('Masalar hazır')).toBeAttached();
  expect(read()).toBe(first.id);
  await say(page, 'Soğuk çorba olsun');
  await expect(text(page, 'Soğuk çorba olsun')).toBeVisible();
  // It follows the question, far from the lower edge.
  expect((await text(page, 'Soğuk çorba olsun').boundingBox())!.y).toBeLessThan(300);
  // Replies are kept under the same room id as ordinary messages, so the newest one there is the
  // reply.
  const reply = stored(server, room.id).at(-1)!;
  // The reply is marked only together with what waits in the room.
  await page.waitForTimeout(1000);
  expect(read()).toBe(first.id);
  await back(page);
  await expect(button(page, '1 cevap · alt konu')).toBeVisible();
  await expect.poll(read).toBe(reply.id);
  // The mark is a single id, so setting it at the reply also covers the lower id of the message
  // that was hidden.
  expect(reply.id).toBeGreaterThan(unseen.id);
});

test('a deleted thread says so, and takes no answer', async ({ openAs, server }) => {
  const room = roomNamed(server, 'Sohbet');
  // No message has this id, and the page treats that as a deleted thread.
  const page = await openAs(server.people.mert, `/alan/oda/${room.id}?konu=999999`);
  await expect(text(page, 'Bu konu silinmiş.')).toBeVisible();
  // Checked after the notice, since a page still loading has no field either.
  await expect(field(page)).toHaveCount(0);
});

test('a cover whose answer got lost shows to the one who chose it', async ({ openAs, server }) => {
  const room = roomNamed(server, 'Sohbet');
  const page = await openAs(server.people.mert, `/alan/sekillendir/${room.id}`);
  server.script({ method: 'POST', path: /cover$/, times: 1, fault: 'cut' });
  await addPhotos(page, 'Kapak görseli ekle', ['a.jpg']);
  // The button changes its name once the page knows of a cover; the old name would mean that the
  // lost answer was taken for a failure.
  await expect(button(page, 'Kapak görseli, değiştir ya da kaldır')).toBeVisible();
});

test('a space loses its mark in the community once its news have been read', async ({ openAs, server }) => {
  server.openCommunity();
  const { mert, ayse } = server.people;
  server.spaces.add(roomNamed(server, 'Sohbet'), { userId: ayse.id, body: 'Yarın kapalıyız' });
  const page = await openAs(mert, '/topluluk');
  // The mark is part of the button's name. The locator searches again at each use, so it finds
  // nothing once the ending is gone.
  const marked = page.getByRole('button', { name: /, yeni etkinlik$/ });
  await marked.click();
  await button(page, /^Sohbet/).click();
  await expect(text(page, 'Yarın kapalıyız')).toBeVisible();
  await back(page);
  await back(page);
  // Waits for the community screen, because on any other the count of zero would hold without
  // proving anything.
  await expect(heading(page, 'Toplulukların')).toBeVisible();
  await expect(marked).toHaveCount(0);
});

test('a room shows its cards whole while there is space for them', async ({ openAs, server }) => {
  const room = roomNamed(server, 'Yayın sonrası');
  const { ayse, mert } = server.people;
  const rows = ['Mert', 'Ayşe', 'Ece'].map((name, place) => ({ name, score: 9 - place }));
  room.widgets = [{ type: 'leaderboard', title: 'Sıralama', rows }];
  // A room's film is kept under its negated id: room 7 has the key -7.
  server.watching.start({ account: ayse, key: -room.id, admin: true }, `${server.url}/film/bir.webm`, 'all');
  server.spaces.add(room, { userId: ayse.id, body: 'Hoş geldiniz' });
  const page = await openAs(mert, '/mesajlar');
  // Set before the room is loaded, so that its first layout already has this size.
  await page.setViewportSize({ width: 360, height: 740 });
  await page.goto(`${server.url}/alan/oda/${room.id}`);
  // A ratio of 1 asks for the whole card in view, not just an edge of it.
  for (const card of [text(page, 'Sıralama'), button(page, 'Sese katıl'), button(page, /^Birlikte izleniyor/)])
    await expect(card).toBeInViewport({ ratio: 1 });
  await expect(text(page, 'Hoş geldiniz')).toBeInViewport({ ratio: 1 });
});

test('a film that was ended no longer stands in its room', async ({ openAs, server }) => {
  const { ayse } = server.people;
  const room = roomNamed(server, 'Sohbet');
  server.watching.start({ account: ayse, key: -room.id, admin: true }, `${server.url}/film/bir.webm`, 'all');
  const phone = await openAs(ayse, `/alan/oda/${room.id}`);
  const strip = button(phone, /^Birlikte izleniyor/);
  await strip.click();
  // Each tap opens what holds the next button, so the order is fixed.
  for (const name of ['Diğer seçenekler', 'Oturum seçenekleri', 'Oturumu bitir', 'Bitir'])
    await button(phone, name).click();
  await expect(field(phone)).toBeVisible();
  // Sooner than the room asks for news by itself.
  await expect(strip).toBeHidden({ timeout: 2500 });
});

test('a voice room leads into its call', async ({ openPhone, server }) => {
  const { id } = roomNamed(server, 'Yayın sonrası');
  const pages = await Promise.all(
    [server.people.ayse, server.people.mert].map((one) => openPhone(one, `/alan/oda/${id}`)),
  );
  const [ayse, mert] = pages as [Page, Page];
  await expect(text(ayse, 'Ses kanalı boş')).toBeVisible();
  await button(ayse, 'Sese katıl').click();
  await button(mert, 'Sese katıl').click();
  // Each of the two hears one other.
  await Promise.all(pages.map((page) => expectToHear(page, 1)));
  // Making the call small must not leave it: the room still counts two.
  await button(ayse, 'Küçült, sohbete dön').click();
  await expect(text(ayse, 'Ses kanalında 2 kişi')).toBeVisible();
  await button(ayse, 'Ses kanalına dön').click();
  await Promise.all(pages.map((page) => button(page, 'Ayrıl').click()));
});

test('a room with 5,000 messages opens at the newest, and draws only what is new', async ({ openAs, server }) => {
  const { ayse, mert } = server.people;
  const room = roomNamed(server, 'Sohbet');
  // Gives the made-up messages their shape and the highest id.
  const example = server.spaces.add(room, { userId: ayse.id, body: 'Örnek' });
  const page = await openAs(mert, `/alan/oda/${room.id}`);
  await expect(text(page, 'Örnek')).toBeVisible();
  // Set up before the reload, whose answer it has to catch.
  const answer = page.waitForResponse(`**/spaces/rooms/${room.id}`);
  // Takes effect only in documents loaded later, hence before the reloads.
  await page.addInitScript(countDrawnRows);
  await page.reload();
  const view: RoomView = await (await answer).json();
  // The ids end at the real one: with 6000 for the example they run from 1001 (`i` = 0) to 6000
  // (`i` = 4999). Messages added later get higher ids and sort after them.
  const messages = Array.from({ length: 5000 }, (_, i) => ({
    ...view.messages[0],
    id: example.id - 4999 + i,
    body: `Mesaj ${i}`,
  }));
  const path = `/community/spaces/rooms/${room.id}`;
  // Only the next fetch gets the long list; later ones are answered by the server itself.
  server.script({ method: 'GET', path, times: 1, answer: { body: { ...view, messages } } });
  await page.reload();
  const newest = text(page, 'Mesaj 4999');
  await expect(newest).toBeInViewport();
  // Counts rows in the document, in sight or not, so it fails if all 5,000 are built.
  expect(await page.getByText(/^Mesaj /).count()).toBeLessThan(60);

  // Focus and a second of rest come before counting, so that drawing caused by opening the room is
  // left out.
  await field(page).click();
  await page.waitForTimeout(1000);
  const drawn = await drawnRowsAround(newest);
  await page.keyboard.type('Günaydın');
  expect(await drawn()).toBe(0);
  server.spaces.add(room, { userId: ayse.id, body: 'Yeni mesaj' });
  await expect(text(page, 'Yeni mesaj')).toBeInViewport();
  // About twenty for each row, if all in sight were drawn anew.
  expect(await drawn()).toBeLessThan(250);

  // 38 rows above the newest, far enough up that the list no longer rests at its end.
  const seen = text(page, 'Mesaj 4961');
  // In one leap it would depend on the rows measured by then where that ends.
  await expect(async () => {
    // Moves up by 400 pixels a round and looks for the row for 300 ms; a miss leads straight into
    // the next round.
    await list(page).evaluate((rows) => {
      rows.scrollTop -= 400;
    });
    await expect(seen).toBeInViewport({ timeout: 300 });
  }).toPass({ intervals: [0] });
  // A trial click runs the checks before a click, standing still among them, without clicking.
  const place = async () => {
    // Waits until it stands still.
    await seen.click({ trial: true });
    return seen.boundingBox();
  };
  const before = await place();
  const { id } = server.spaces.add(room, { userId: ayse.id, body: 'Bir tane daha' });
  // The mark reaching the new id shows that the page has taken in the message; comparing places
  // earlier could pass too soon.
  await expect.poll(() => server.space.members.get(mert.id)!.read.get(room.id)).toBe(id);
  expect(await place()).toEqual(before);
  // The command is split at the bars into a question and three options. One's own message brings
  // the list back to its end, even from further up.
  await say(page, '/anket Nerede? | Balıkçı | Köfteci | Pideci');
  await expect(page.getByRole('radio', { name: /^Pideci/ })).toBeInViewport();
});
