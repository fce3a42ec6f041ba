/*
 * Plays the writing of a community post in a browser page, from choosing photos to what the server
 * has kept at the end. Each test opens the community on the `server` fixture, gets a page for one
 * person from `openAs`, and works through the labels on the screen. It also holds the server's own
 * objects, so what is shown can be compared with `community.posts`, `world.files` and the request
 * log. Faults, delays and held answers are set up before the tap that meets them, because they
 * must be in place when the request goes out.
 */
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';
import { addPhotos, cameraPhoto, TRACES } from './photos.ts';

const EDIT = 'Fotoğrafı düzenle: kırp, filtre, ayarla';

test('a post of three photos with place, song, tag and mention is made once, whatever the line does @lean', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const { community, people, world } = server;
  const page = await openAs(people.deniz, '/topluluk');
  // Posts may be there already, so later counts are compared with this number and not with a fixed
  // one.
  const before = community.posts.length;
  await button(page, 'Gönderi paylaş').click();
  await addPhotos(page, 'Galeri', ['a.jpg', 'b.jpg']);
  await addPhotos(page, 'Fotoğraf ekle', ['c.jpg']);
  // The photo added last is the chosen one. The description therefore goes to the third, and the
  // move to the left makes it the second: the counter reads 2/3 from then on, and 'Deniz' stands
  // in the middle of the media checked at the end.
  await expect(text(page, '3/3 · 400×600')).toBeVisible();
  await page.getByLabel('Fotoğraf 3 için açıklayıcı metin').fill('Deniz');
  await button(page, 'Sola taşı').click();

  // The editor's page has the photo, and nothing of the app. It goes on where it was left.
  const editor = page.frameLocator('iframe');
  // Two quarter turns in two visits to the editor: 400×600 becomes 600×400, and the second visit
  // must start from that result to come back to 400×600. An edit that began again from the first
  // picture would give 600×400 twice.
  for (const size of ['600×400', '400×600']) {
    await button(page, EDIT).first().click();
    await editor.getByRole('button', { name: 'Döndür' }).click();
    // `parseInt` stops at the ×, so '600×400' gives the width 600. Waiting for it makes sure that
    // the turn is done before 'Bitti' hands the picture over.
    await expect(editor.locator('canvas')).toHaveJSProperty('width', Number.parseInt(size, 10));
    // The string 'null' is what a document with an opaque origin reports, as in a sandboxed frame.
    // Such a page shares no origin with the app, and so cannot read its storage or its document.
    expect(await editor.locator('body').evaluate(() => window.origin)).toBe('null');
    await editor.getByRole('button', { name: 'Bitti' }).click();
    await expect(text(page, `2/3 · ${size}`)).toBeVisible();
  }
  await page.getByLabel('Açıklama', { exact: true }).fill('Akşam #moda, @ece ile');

  await button(page, 'Konum ekle').click();
  await page.getByLabel('Konum ara').fill('sahil');
  await button(page, /^Moda Sahili, /).click();
  // The exact place is found first, then given up for its district. The post must carry the
  // district's id, which is checked by name below.
  await button(page, 'Yalnızca semt: Kadıköy, İstanbul').click();
  await button(page, 'Şarkı ekle').click();
  await page.getByLabel('Şarkı ara').fill('gülp');
  await button(page, 'Gülpembe, Barış Manço').click();

  // The post is made, but no answer comes.
  const restore = server.script({ method: 'POST', path: '/community/posts', fault: 'cut' });
  await button(page, 'Paylaş').last().click();
  await expect(page.getByRole('alert').filter({ hasText: 'Bağlantı kurulamadı' })).toBeInViewport();
  // The script has no `times`, so it would cut the second try as well if it were not taken away
  // here.
  restore();
  expect(community.posts).toHaveLength(before + 1);
  // The audience is changed between the two tries. One post must come out of both, and it must
  // have the later choice, 'followers'.
  await page.getByRole('radio', { name: 'Yalnızca takipçilerim' }).click();
  await button(page, 'Yeniden dene').click();

  await expect(heading(page, 'Gönderi')).toBeVisible();
  await expect(text(page, 'Paylaşıldı')).toBeVisible();
  // Still one more than before: the second try has found the post of the first and has not made
  // another.
  expect(community.posts).toHaveLength(before + 1);
  const post = community.posts.find(({ caption }) => caption.startsWith('Akşam'))!;
  expect(post).toMatchObject({ visibility: 'followers', status: 'visible', music: { title: 'Gülpembe' } });
  expect(community.places.get(post.placeId!)?.name).toBe('Kadıköy');
  expect(post.media.map(({ alt, width, height }) => [alt, width, height])).toEqual([
    ['', 400, 600],
    ['Deniz', 400, 600],
    ['', 400, 600],
  ]);
  // The media ids are also the keys of the stored files. Latin-1 turns each byte into one
  // character, so a pattern for text can be searched for in the binary picture.
  for (const { id } of post.media) {
    const sent = Buffer.from(world.files.get(id)!.bytes).toString('latin1');
    expect(sent).not.toMatch(TRACES);
  }
  // Back from the finished post leads to the feed, not into the form that was just sent.
  await back(page);
  await expect(button(page, 'Gönderi paylaş')).toBeVisible();
});

test('a notice that is tapped over the photo editor leaves it as it was', async ({ server, openAs }) => {
  server.openCommunity();
  const { people, world } = server;
  const chat = world.addConversation('direct_x', '', people.deniz.id, [people.deniz.id, people.ece.id]);
  const page = await openAs(people.deniz, '/topluluk/yeni');
  await addPhotos(page, 'Galeri', ['a.jpg']);
  await button(page, EDIT).first().click();
  const editor = page.frameLocator('iframe');
  // The width of 400 shows that the photo has reached the editor. A turn before that would have
  // nothing to work on.
  await expect(editor.locator('canvas')).toHaveJSProperty('width', 400);
  await editor.getByRole('button', { name: 'Döndür' }).click();

  world.addMessage(chat, { type: 'text', userId: people.ece.id, body: 'Geliyor musun?' });
  await text(page, 'Geliyor musun?').click();
  await expect(page).toHaveURL(/sohbet/);
  await back(page);
  // Still 600 wide, so the turned picture has outlived the visit to the chat without 'Bitti'
  // having been pressed.
  await expect(editor.locator('canvas')).toHaveJSProperty('width', 600);
  // A phone that is short of memory ends the page, and it begins anew.
  await editor.locator('body').evaluate(() => window.location.reload());
  // The new editor page is given the photo again, but the turn that was not finished is gone.
  // 'Bitti' therefore yields 400×600, the size it had at the start.
  await expect(editor.locator('canvas')).toHaveJSProperty('width', 400);
  await editor.getByRole('button', { name: 'Bitti' }).click();
  await expect(text(page, '1/1 · 400×600')).toBeVisible();
});

test('the editor and a description stay with their photo when others are ready only now', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const page = await openAs(server.people.deniz, '/topluluk');
  await button(page, 'Gönderi paylaş').click();
  // Opens the file chooser and gives it back unanswered, so that a test can do other things before
  // the photos arrive. The wait begins before the tap, or a chooser that opens at once could be
  // missed.
  const add = async (opener: string) => {
    const chooser = page.waitForEvent('filechooser');
    await button(page, opener).click();
    return chooser;
  };
  const photo = await cameraPhoto(page, 'a.jpg');
  const first = await add('Galeri');
  // Going back with a photo still on its way brings up the question about the unshared post.
  // Escape stays on the page, and the chooser from before must still deliver.
  await page.goBack();
  await expect(text(page, 'Gönderi paylaşılmadı')).toBeVisible();
  await page.keyboard.press('Escape');
  await first.setFiles(photo);

  const second = await add('Fotoğraf ekle');
  await button(page, EDIT).first().click();
  const editor = page.frameLocator('iframe');
  await editor.getByRole('button', { name: 'Döndür' }).click();
  // The second photo arrives while the first is turned but not finished. The canvas must stay 600
  // wide, and 'Bitti' must give the new size to photo 1 of 2.
  await second.setFiles(photo);
  // Being attached is enough here, as the editor is still open.
  await expect(page.getByLabel('Fotoğraf 2', { exact: true })).toBeAttached();
  await expect(editor.locator('canvas')).toHaveJSProperty('width', 600);
  await editor.getByRole('button', { name: 'Bitti' }).click();
  await expect(text(page, '1/2 · 600×400')).toBeVisible();

  const third = await add('Fotoğraf ekle');
  // This tap puts the cursor into the description of photo 1, and the later typing goes to
  // whatever has the focus. `fill` would focus the field by itself and so hide it if the third
  // photo had taken the focus away.
  await page.getByLabel('Fotoğraf 1 için açıklayıcı metin').click();
  await third.setFiles(photo);
  await expect(button(page, 'Fotoğraf 3')).toBeVisible();
  await page.keyboard.type('Kedi');
  await expect(button(page, 'Fotoğraf 1: Kedi')).toBeVisible();
});

test('an upload tells how far it is and can be cancelled; a draft waits until tomorrow', async ({ server, openAs }) => {
  server.openCommunity();
  const { community, people } = server;
  const before = community.posts.length;
  const page = await openAs(people.deniz, '/topluluk/yeni');
  await addPhotos(page, 'Galeri', ['a.jpg']);
  await page.getByLabel('Açıklama', { exact: true }).fill('Yarına kalsın');
  // The speed is set through the browser's DevTools protocol, which Chromium offers. It counts in
  // bytes per second, and -1 means no limit.
  const network = await page.context().newCDPSession(page);
  const uploadAt = (uploadThroughput: number) =>
    network.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 0,
      downloadThroughput: -1,
      uploadThroughput,
    });
  // So slow that both taps come before its end, on a busy machine as well.
  await uploadAt(12_000);
  await button(page, 'Paylaş').last().click();
  // The pattern wants a first digit from 1 to 9, so %0 does not pass: some of the upload must
  // really have gone out before it is cancelled.
  await expect(text(page, /^Yükleniyor… %[1-9]/)).toBeInViewport();
  await button(page, 'İptal').click();
  await button(page, 'Yüklemeyi iptal et ve çık').click();
  await expect(page.getByLabel('Açıklama', { exact: true })).toBeHidden();
  // Without this the second upload of the test would crawl as well.
  await uploadAt(-1);

  await page.goto(`${server.url}/topluluk/yeni`);
  await page.getByLabel('Açıklama', { exact: true }).fill('Yarına kalsın');
  await addPhotos(page, 'Galeri', ['a.jpg']);
  await expect(text(page, '1/1 · 400×600')).toBeVisible();
  // Who tries again to keep a draft does not publish it.
  server.script({ method: 'POST', path: '/community/posts', answer: { status: 500, body: {} }, times: 1 });
  // The first try gets the 500 and the second goes through. The second must still ask for a draft,
  // which the status below confirms.
  await button(page, 'Taslağa kaydet').click();
  await button(page, 'Yeniden dene').click();
  await expect(heading(page, 'Taslaklar')).toBeVisible();
  // After a reload the draft can no longer come from the memory of the page.
  await page.reload();
  await expect(text(page, 'Yarına kalsın')).toBeVisible();
  // An array given to `toMatchObject` must also agree in length, so this finds exactly one post
  // with the caption. The cancelled upload had the same words and would show up here as a second.
  expect(community.posts.filter(({ caption }) => caption === 'Yarına kalsın')).toMatchObject([{ status: 'draft' }]);
  expect(community.posts).toHaveLength(before + 1);
});

test('an upload cancelled when the server has it all leaves no post', async ({ server, openAs }) => {
  server.openCommunity();
  const { community, people } = server;
  const before = community.posts.length;
  const page = await openAs(people.deniz, '/topluluk/yeni');
  await page.getByLabel('Açıklama', { exact: true }).fill('Vazgeçtim');
  // `holdBack` keeps the answer until the returned function is called. Meanwhile the app cannot
  // know whether its post was made.
  const answer = server.holdBack({ method: 'POST', path: '/community/posts', times: 1 });
  await button(page, 'Paylaş').last().click();
  await expect(text(page, 'Hazırlanıyor…')).toBeVisible();
  // What would be typed now would be lost.
  const field = page.getByLabel('Açıklama', { exact: true });
  await field.focus();
  // Real key presses are needed, since `fill` waits for a field that can be edited and would run
  // into its timeout here.
  await page.keyboard.type(' bile');
  await expect(field).toHaveValue('Vazgeçtim');
  await button(page, 'İptal').click();
  await button(page, 'Yüklemeyi iptal et ve çık').click();
  await expect(page.getByLabel('Açıklama', { exact: true })).toBeHidden();
  // The answer comes when the form has long been closed. The app must still take it in and delete
  // the post it tells of, with one DELETE.
  answer();
  await expect.poll(() => server.log.filter(({ method }) => method === 'DELETE').length).toBe(1);
  expect(community.posts).toHaveLength(before);
});

test('from the page of a place one posts there, and mends the caption later', async ({ server, openAs }) => {
  server.openCommunity();
  const { community, people } = server;
  const page = await openAs(people.deniz, '/topluluk');
  await page.getByRole('link', { name: 'Konum: Moda Sahili' }).first().click();
  await button(page, 'Burada paylaş').click();
  // The place came along from the page before, without a search.
  await expect(button(page, 'Konum: Moda Sahili. Değiştir')).toBeVisible();
  // A place that was filled in is enough for the question about leaving. Escape keeps the form,
  // place included.
  await back(page);
  await expect(text(page, 'Gönderi paylaşılmadı')).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByLabel('Açıklama', { exact: true }).fill('Dalgalr');
  await button(page, 'Paylaş').last().click();
  await expect(heading(page, 'Gönderi')).toBeVisible();
  const post = community.posts.find(({ caption }) => caption === 'Dalgalr')!;
  expect(community.places.get(post.placeId!)?.name).toBe('Moda Sahili');

  // Opens the caption for editing from the menu of the post. It is used three times, so the post
  // must be in front whenever it is called.
  const edit = async () => {
    await button(page, 'Gönderi seçenekleri').last().click();
    await button(page, 'Açıklamayı düzenle').click();
  };
  await edit();
  const field = page.getByLabel('Açıklama', { exact: true });
  await expect(field).toHaveValue('Dalgalr');
  await field.fill('Dalgalar #deniz');
  // Shared by two scripts: one with a cut answer, one with an answer held back. With `times: 1`
  // neither reaches the save after it.
  const change = { method: 'PATCH', path: `/community/posts/${post.id}`, times: 1 };
  server.script({ ...change, fault: 'cut' });
  await button(page, 'Kaydet').last().click();
  // The change was made though its answer was cut, so the form closes and the new tag is a link.
  await expect(field).toBeHidden();
  await expect(page.getByRole('link', { name: '#deniz' })).toBeVisible();

  // Whoever comes back before the answer goes on from the new words.
  await edit();
  await field.fill('Dalgalar');
  const answer = server.holdBack(change);
  await button(page, 'Kaydet').last().click();
  await back(page);
  await edit();
  answer();
  // The answer came while the form was open for the second time. The field must show 'Dalgalar',
  // not the caption from before that save.
  await expect(field).toHaveValue('Dalgalar');
  await back(page);
  await back(page);
  await page.getByRole('tab', { name: 'Yeni', exact: true }).click();
  await expect(text(page, /Dalgalar/)).toBeVisible();
});

test('a post that goes out while somebody asks for an answer leads nobody away from there', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const { world, people } = server;
  const { deniz, ece } = people;
  const chat = world.addConversation('direct_x', '', deniz.id, [deniz.id, ece.id]);
  world.addMessage(chat, { type: 'text', userId: deniz.id, body: 'Selam' });
  const page = await openAs(deniz, '/topluluk');
  await button(page, 'Gönderi paylaş').click();
  await page.getByLabel('Açıklama', { exact: true }).fill('Akşam oldu');
  // Three seconds leave time to open the chat and start writing before the post is through.
  server.script({ method: 'POST', path: '/community/posts', times: 1, delay: 3000 });
  await button(page, 'Paylaş').last().click();
  world.addMessage(chat, { type: 'text', userId: ece.id, body: 'Neredesin?' });
  await text(page, 'Neredesin?').click();
  const field = page.getByPlaceholder('Mesaj yaz');
  await field.fill('Sahilde');
  await expect(text(page, 'Paylaşıldı')).toBeVisible();
  // The news of the post appears over the chat, and the words begun there are still in their
  // field.
  await expect(field).toHaveValue('Sahilde');
  await back(page);
  // Behind the chat the form has given way to the finished post, so going back leads there.
  await expect(heading(page, 'Gönderi')).toBeVisible();
});
