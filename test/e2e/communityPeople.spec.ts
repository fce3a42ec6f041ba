/*
 * Puts two or more open pages, or two tabs of one page, side by side and checks that they agree on
 * who follows whom, who is blocked and what is new. One page acts, then the other is reloaded or
 * looked at again, and `followState` or `unread` gives the server's own view. The steps build on
 * each other: a request must exist before it can be accepted, and a follower before he can be sent
 * away.
 */
import { expect, test } from './fixtures.ts';
import { back, button, HOLD, heading, tabBar, text } from './parts.ts';

test('people find each other: follow, ask, accept, take back and block', { tag: '@lean' }, async ({
  server,
  openAs,
}) => {
  const { gizem } = server.openCommunity();
  const { deniz, ece } = server.people;
  const [hers, his] = [await openAs(gizem, '/topluluk/bildirimler'), await openAs(deniz, '/topluluk/u/gizem')];
  // Reads how the first person stands to the second; it is not the same the other way round. The
  // tests meet 'none', 'pending' and 'active'. Without arguments it means Deniz towards Gizem.
  const state = (from = deniz, to = gizem) => server.community.followState(from.id, to.id);

  // A private profile is asked.
  await expect(text(his, 'Bu hesap gizli')).toBeVisible();
  await button(his, 'Geri takip et').click();
  await expect(button(his, 'İstek gönderildi')).toBeVisible();

  // Her page was opened before he asked, so it is loaded again to show the request.
  await hers.reload();
  await text(hers, '1 kişi seni takip etmek istiyor').click();
  await button(hers, 'Onayla').click();
  await expect(text(hers, 'Artık seni takip ediyor')).toBeVisible();
  await expect(button(hers, 'Onayla')).toBeHidden();
  expect(state()).toBe('active');
  await back(hers);
  // Going back must not bring up the old line about a waiting request.
  await expect(text(hers, /takip etmek istiyor/)).toBeHidden();

  await his.reload();
  await expect(button(his, 'Takiptesin')).toBeVisible();
  // A post of hers can be seen now, where the private profile showed none before.
  await expect(button(his, 'Gönderi: Tepelerin üstünde güneş')).toBeVisible();

  // Her followers are hers to send away.
  await hers.goto(`${server.url}/topluluk/kisiler?tur=takipciler&u=Gizem`);
  await button(hers, 'Deniz Aksoy takipçilerinden çıkar').click();
  await button(hers, 'Takipçilerden çıkar').click();
  await expect(text(hers, 'Henüz takipçi yok.')).toBeVisible();
  // She has ended his following from her side, with nothing done on his page.
  expect(state()).toBe('none');

  // Somebody blocked is gone from both sides, and stands among the blocked.
  await his.goto(`${server.url}/topluluk`);
  await button(his, 'Ece Şahin profilini aç').first().click();
  await button(his, 'Diğer seçenekler').click();
  await button(his, 'Engelle').click();
  // The same words twice: the first tap is in the menu, the second confirms. The locator is looked
  // up anew for each.
  await button(his, 'Engelle').click();
  // Blocking also ends his following of her, and the server is asked until that has arrived.
  await expect.poll(() => state(deniz, ece)).toBe('none');
  await tabBar(his).getByRole('tab', { name: 'Profil' }).click();
  await button(his, 'Ayarlar').click();
  await button(his, /^Profil ve gizlilik/).click();
  await expect(heading(his, 'ENGELLEDİKLERİM')).toBeVisible();
  await his.goto(`${server.url}/topluluk/u/ece`);
  await expect(text(his, 'Kullanıcı bulunamadı')).toBeVisible();
});

test('a profile shows how one stands to its owner, also when the answer got lost', async ({ server, openAs }) => {
  const { gizem } = server.openCommunity();
  const { ayse } = server.people;
  const page = await openAs(ayse, '/topluluk/u/gizem');
  const state = () => server.community.followState(ayse.id, gizem.id);
  // No `times` here, so the answers to following and to taking back are both cut until the end of
  // the test. The app must learn the outcome from the profile instead.
  server.script({ path: /follow$/, fault: 'cut' });
  await button(page, 'Takip et').click();
  await expect(button(page, 'İstek gönderildi')).toBeVisible();
  // The profile is private, so the tap leads to a request and not yet to following.
  expect(state()).toBe('pending');
  // The second tap of a double tap takes nothing back.
  await expect(async () => {
    // A tap too soon after the last one may count as its double and open nothing. Both steps are
    // repeated until the way to take it back appears, with a short timeout so that a vain attempt
    // ends after a second.
    await button(page, 'İstek gönderildi').click();
    await button(page, 'İsteği geri çek').click({ timeout: 1000 });
  }).toPass();
  await expect(button(page, 'Takip et')).toBeVisible();
  expect(state()).toBe('none');

  // Where the server is out of reach for a while, the profile asks again.
  const restore = server.script({ path: /users\/gizem$/, fault: 'refuse', times: 2 });
  // The follow itself arrives, since its path ends in 'follow' and not in 'gizem'. Its answer is
  // cut, and the profile is refused twice, so the app first reports a failure. A later question
  // gets through and corrects the button.
  await button(page, 'Takip et').click();
  await expect(text(page, 'Takip edilemedi')).toBeVisible();
  await expect(button(page, 'İstek gönderildi')).toBeVisible();
  restore();
});

test('the own profile keeps up with its owner, though its tab is never closed', async ({ server, openAs }) => {
  server.openCommunity();
  const page = await openAs(server.people.deniz, '/topluluk');
  const open = (tab: string) => tabBar(page).getByRole('tab', { name: tab }).click();
  await open('Profil');
  // The number is part of the label, so the pattern fits before and after posting. Hidden matches
  // on other pages are left out.
  const posts = page.getByLabel(/^\d+ gönderi$/).filter({ visible: true });
  // `parseInt` takes the leading number: '4 gönderi' gives 4, and 5 is expected after the post.
  const before = Number.parseInt((await posts.getAttribute('aria-label'))!, 10);
  await open('Topluluk');
  await button(page, 'Gönderi paylaş').click();
  await page.getByLabel('Açıklama', { exact: true }).fill('Günaydın');
  await button(page, 'Paylaş').last().click();
  await expect(heading(page, 'Gönderi')).toBeVisible();
  await back(page);
  await open('Profil');
  // Neither a reload nor a new page lies between the two counts; the tab that stayed open has to
  // catch up by itself.
  await expect(posts).toHaveAttribute('aria-label', `${before + 1} gönderi`);

  await button(page, 'Ayarlar').click();
  await button(page, /^Profil ve gizlilik/).click();
  await page.getByRole('textbox', { name: 'Kullanıcı adı' }).fill('deniz.aksoy');
  await button(page, 'Kaydet').click();
  await expect(text(page, 'Profil kaydedildi')).toBeVisible();
  await back(page);
  await back(page);
  await expect(text(page, '@deniz.aksoy')).toBeVisible();
  // The new name must not have brought back the old count.
  await expect(posts).toHaveAttribute('aria-label', `${before + 1} gönderi`);
});

test('what one person does reaches the other’s notifications, and reading them clears the badge', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const { deniz, ece } = server.people;
  // Emptied so that the one like below makes the badge exactly 1.
  server.community.notifications = [];
  const page = await openAs(deniz, '/mesajlar');
  const post = server.community.posts.find(({ authorId }) => authorId === deniz.id)!;
  const other = await openAs(ece, `/topluluk/p/${post.id}`);
  await button(other, /^Beğen/)
    .first()
    .click();
  // Waits until the like is shown before the other page is loaded again.
  await expect(button(other, /^Beğenildi/).first()).toBeVisible();
  await page.reload();
  // A second device of the same account. Reading on one must clear the badge on both.
  const tablet = await openAs(deniz, '/mesajlar');
  for (const one of [page, tablet])
    await expect(tabBar(one).getByRole('tab', { name: 'Bildirim, 1 yeni' })).toContainText('1');

  await page.goto(`${server.url}/topluluk/bildirimler`);
  await expect(button(page, /^Yeni\. Ece Şahin gönderini beğendi/)).toBeVisible();
  // Opening the list is enough to mark it as read; nothing has been tapped yet.
  await expect.poll(() => server.community.unread(deniz.id)).toBe(0);
  // The entry is still called new though the server counts it as read, so one can see during this
  // visit what has come in.
  await button(page, /^Yeni\. Ece Şahin/).click();
  await expect(heading(page, 'Gönderi')).toBeVisible();
  await page.goto(`${server.url}/mesajlar`);
  await tablet.reload();
  for (const one of [page, tablet]) {
    // `toBeHidden` also passes when nothing is there at all. The bar must therefore be seen first,
    // or a page still loading would count as cleared.
    await expect(tabBar(one)).toBeVisible();
    await expect(tabBar(one).getByText('1')).toBeHidden();
  }
});

test('profile photos are leafed through, and enlarged by a long press', async ({ server, openAs }) => {
  server.openCommunity();
  const page = await openAs(server.people.deniz, '/topluluk/u/ece');
  await button(page, 'Profil fotoğrafı 1/3. Sıradakine geç').click();
  // A short tap moves on to the next photo, while the long press `HOLD` enlarges the one shown.
  // The viewer must therefore open at the second.
  await button(page, 'Profil fotoğrafı 2/3. Sıradakine geç').click(HOLD);

  const viewer = page.getByRole('dialog', { name: 'Ece Şahin profil fotoğrafı' });
  // Counts from 1 as the labels do, while `nth` counts from 0: photo 2 is `nth(1)`.
  const photo = (place: number) => viewer.getByRole('img').nth(place - 1);
  // A ratio of 1 wants the whole photo on the screen, so a neighbour that is half scrolled in does
  // not pass.
  await expect(photo(2)).toBeInViewport({ ratio: 1 });
  await photo(2).hover();
  await page.mouse.wheel(400, 0);
  await expect(photo(3)).toBeInViewport({ ratio: 1 });
  // A tap on the photo does not close the viewer, but Escape does.
  await photo(3).click();
  await expect(viewer).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(viewer).toBeHidden();
});
