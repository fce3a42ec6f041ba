/*
 * Follows one person through the search of the community and another through the editing of a
 * profile. What the screen says is compared with the server's record of the member, mostly after
 * an answer was cut, held back or refused, because the two could drift apart there. A text that is
 * still being written must survive whatever else is answered meanwhile, so fields are filled
 * before a picture is sent or its answer let go. Order therefore matters: each script must be set
 * before the tap it is meant for.
 */
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';
import { addPhotos, TRACES } from './photos.ts';

test('somebody finds people, a tag and a business, and follows them', { tag: '@lean' }, async ({ server, openAs }) => {
  server.openCommunity();
  const { community, people } = server;
  const page = await openAs(people.ece, '/topluluk');
  await button(page, 'Kişi ara').click();
  const field = page.getByRole('textbox', { name: 'Toplulukta ara' });
  await expect(field).toBeFocused();
  await expect(text(page, /^En az 2 harf yaz/)).toBeVisible();

  // Collects the searches that really go out, as type and words. Listening starts before the first
  // key, so a request sent too early would be noticed.
  const asked: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith('/community/search')) asked.push(`${searchParams.get('type')} ${searchParams.get('q')}`);
  });
  await field.pressSequentially(' @Tolga ');
  await button(page, 'Takip et').click();
  await expect(button(page, 'Takiptesin')).toBeVisible();
  // What was found before says so, too, when it comes back.
  await page.getByRole('tab', { name: 'Kişiler' }).click();
  await page.getByRole('tab', { name: 'Tümü' }).click();
  await expect(button(page, 'Takiptesin')).toBeVisible();
  // Coming back to 'Tümü' sends no third request. The result shown there is the earlier one,
  // brought up to date with the follow.
  expect(asked).toEqual(['all @Tolga', 'people @Tolga']);

  await field.fill('hiç böyle bir şey');
  await expect(text(page, '“hiç böyle bir şey” için bir şey bulamadık. Başka bir sözcük dene.')).toBeVisible();
  // Fails one search, so that 'Yeniden dene' has to repeat it with the words still in the field.
  server.script({ path: '/community/search', times: 1, answer: { status: 422, body: {} } });
  await field.fill('kahve');
  await button(page, 'Yeniden dene').click();
  await button(page, /^#kahve, 1 gönderi/).click();
  await expect(heading(page, '#kahve').last()).toBeVisible();
  await expect(text(page, /^Bu hafta sonu filtre kahve/)).toBeVisible();
  await back(page);

  // After going back the results for 'kahve' are still there, and the business is chosen without a
  // new search.
  await button(page, /^Moda Kahve/).click();
  // Tells from the server's record whether she follows the page. It answers yes or no, not how
  // many follow.
  const followers = () => community.memberOf(people.ece.id).pages.has('moda-kahve');
  // Only the answer gets lost.
  server.script({ path: '/community/pages/moda-kahve/follow', fault: 'cut', times: 1 });
  await button(page, 'Takip et').click();
  await expect(text(page, 'Takip ediyorsun')).toBeVisible();
  await expect(button(page, 'Takip ediliyor')).toBeVisible();
  expect(followers()).toBe(true);
  // Two quick taps would count as one.
  await page.waitForTimeout(350);
  await button(page, 'Takip ediliyor').click();
  await expect(button(page, 'Takip et')).toBeVisible();
  expect(followers()).toBe(false);

  // A business that does not exist, opened by its address. The button must lead to the feed.
  await page.goto(`${server.url}/topluluk/isletme/yok`);
  await button(page, 'Akışa dön').click();
  await expect(heading(page, 'Topluluk')).toBeVisible();
});

test('a cover whose answer comes late changes nothing else, and a request that never came is sent again', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const { deniz } = server.people;
  const page = await openAs(deniz, '/topluluk/ayarlar');
  const bio = page.getByRole('textbox', { name: 'Biyografi' });
  const address = page.getByRole('textbox', { name: 'Web adresi' });
  const answer = server.holdBack({ method: 'POST', path: '/community/profile/cover', times: 1 });
  await addPhotos(page, 'Kapak fotoğrafını değiştir', ['a.jpg']);
  // Once the request is in the log, the server has the cover and just the answer is outstanding.
  // The next save then truly overtakes it.
  await expect.poll(() => server.log.filter(({ path }) => path === '/community/profile/cover').length).toBe(1);

  await bio.fill('Yeni biyografi');
  // The first attempt is turned away, yet 'Kaydet' is pressed once: the app has to send the change
  // again by itself.
  server.script({ method: 'PATCH', path: '/community/profile', fault: 'refuse', times: 1 });
  await button(page, 'Kaydet').click();
  await expect(text(page, 'Kaydedildi')).toBeVisible();
  expect(server.community.memberOf(deniz.id).bio).toBe('Yeni biyografi');
  // Half an address, left unsaved. Neither the late answer nor the removal of the cover may
  // replace it.
  await address.fill('https://yarim');
  answer();
  await expect(text(page, 'Kapak güncellendi')).toBeVisible();
  await expect(bio).toHaveValue('Yeni biyografi');
  server.script({ method: 'DELETE', path: '/community/profile/cover', fault: 'refuse', times: 1 });
  await button(page, 'Kaldır').click();
  // The first 'Kaldır' opens a question and the last one on the page answers it.
  await button(page, 'Kaldır').last().click();
  await expect(text(page, 'Kapak kaldırıldı')).toBeVisible();
  // The label has changed from changing a cover to choosing one, so the page knows that there is
  // none.
  await expect(button(page, 'Kapak fotoğrafı seç')).toBeVisible();
  await expect(address).toHaveValue('https://yarim');
});

test('the profile is edited: texts, cover and photos, also when an answer gets lost', async ({ server, openAs }) => {
  server.openCommunity();
  const { deniz } = server.people;
  const member = server.community.memberOf(deniz.id);
  const page = await openAs(deniz, '/topluluk/u/deniz');
  await button(page, 'Profili düzenle').click();
  const bio = page.getByRole('textbox', { name: 'Biyografi' });
  // With nothing changed there is nothing to save.
  await expect(button(page, 'Kaydet')).toBeDisabled();
  // The space at the end is on purpose. It must stay while the text is being written, and be gone
  // after saving.
  await bio.fill('Yeni biyografi ');

  // A picture changes the profile, and leaves what is being written alone.
  const oldCover = member.cover;
  await addPhotos(page, 'Kapak fotoğrafını değiştir', ['a.jpg']);
  await expect(text(page, 'Kapak güncellendi')).toBeVisible();
  expect(member.cover).not.toBe(oldCover);
  // The photo is stored but its answer is cut. Exactly one must be there afterwards, not a second
  // from another try.
  server.script({ path: '/community/profile/photos', fault: 'cut', times: 1 });
  await addPhotos(page, 'Profil fotoğrafı ekle', ['b.jpg']);
  await expect(text(page, 'Profil fotoğrafı eklendi')).toBeVisible();
  expect(member.photos).toHaveLength(1);
  for (const address of [member.cover, ...member.photos]) {
    // The id of the file is the last part of the address without its ending: '/x/12.jpg' would
    // give 12. A missing cover would become NaN, find no file and fail the test.
    const { bytes } = server.world.files.get(Number(address?.split('/').at(-1)?.split('.')[0]))!;
    expect(Buffer.from(bytes).toString('latin1')).not.toMatch(TRACES);
  }
  await button(page, 'Ek profil fotoğrafı. Kaldırmak için dokun').click();
  // The browser sends it again by itself, and is told that there is no such photo.
  server.script({ method: 'DELETE', path: /profile\/photos/, fault: 'lose', times: 1 });
  await button(page, 'Kaldır').last().click();
  await expect(text(page, 'Fotoğraf kaldırıldı')).toBeVisible();
  expect(member.photos).toEqual([]);
  // One that another phone of the account has added meanwhile stays.
  member.photos.push('/baska-telefondan.jpg');
  await addPhotos(page, 'Profil fotoğrafı ekle', ['c.jpg']);
  // One photo from the other phone and one from here make two, so the addition has not replaced
  // the list with what this page knew.
  await expect(button(page, 'Ek profil fotoğrafı. Kaldırmak için dokun')).toHaveCount(2);
  expect(member.photos).toHaveLength(2);
  await expect(bio).toHaveValue('Yeni biyografi ');

  await page.getByRole('switch', { name: 'Gizli hesap' }).click();
  server.script({ method: 'PATCH', path: '/community/profile', fault: 'cut', times: 1 });
  await button(page, 'Kaydet').click();
  await expect(text(page, 'Kaydedildi')).toBeVisible();
  // The field takes over the text as it was saved, without the space. Field and record agree
  // again, which is why 'Kaydet' is disabled below.
  await expect(bio).toHaveValue('Yeni biyografi');
  expect(member).toMatchObject({ bio: 'Yeni biyografi', isPrivate: true });
  await expect(button(page, 'Kaydet')).toBeDisabled();
  await back(page);
  await expect(text(page, 'Yeni biyografi')).toBeVisible();
});
