/*
 * Follows comments and shared posts in the community, often with two people on pages of their own.
 * Each test opens the community on the test server, acts through the page, and compares the screen
 * with what the server holds. Answers are cut or held back, to show that nothing is written twice
 * or lost from view.
 */
import { expect, test } from './fixtures.ts';
import { button, heading, text } from './parts.ts';

test('two people talk below a post: comments, replies, likes and pins', { tag: '@lean' }, async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const { deniz, ece } = server.people;
  const { community } = server;
  const post = community.addPost(ece.id, { caption: 'Kim gelir?' });
  const his = await openAs(deniz, `/topluluk/p/${post.id}?yorum=1`);
  await expect(text(his, 'Henüz yorum yok. İlk yorumu sen yaz.')).toBeVisible();

  // The answer gets lost on the way: the comment stands there once.
  server.script({ method: 'POST', path: `/community/posts/${post.id}/comments`, fault: 'cut', times: 1 });
  await his.getByLabel('Yorum yaz').fill('Ben gelirim');
  await button(his, 'Gönder').click();
  await expect(text(his, 'Ben gelirim')).toBeVisible();
  await expect(his.getByLabel('Yorum yaz')).toHaveValue('');
  // A comment sent again after the lost answer would make two here.
  expect(community.comments.filter(({ postId }) => postId === post.id)).toHaveLength(1);

  const hers = await openAs(ece, `/topluluk/p/${post.id}?yorum=1`);
  await button(hers, 'Yorumu beğen').click();
  await button(hers, 'deniz kişisine yanıt ver').click();
  const field = hers.getByLabel('Yanıt yaz');
  await expect(field).toBeFocused();
  await expect(field).toHaveValue('@deniz ');
  // Typed at the cursor and not filled in, because `fill` would replace the name that the field
  // begins with.
  await hers.keyboard.type('süper!');
  await button(hers, 'Gönder').click();
  await expect(text(hers, 'süper!')).toBeVisible();
  // The reply is the newest comment and his is the one just before it, so its parent has to be the
  // second from the end.
  expect(community.comments.at(-1)).toMatchObject({ body: '@deniz süper!', parentId: community.comments.at(-2)!.id });

  await hers.getByLabel('Yorum yaz').fill('Saat sekizde');
  await button(hers, 'Gönder').click();
  await expect(hers.getByLabel('Yorum yaz')).toHaveValue('');
  await button(hers, 'Yorum seçenekleri').last().click();
  await button(hers, 'Sabitle').click();
  await expect(text(hers, 'Yorum sabitlendi')).toBeVisible();

  await his.goto(`${server.url}/topluluk/p/${post.id}?yorum=1`);
  const comments = his.getByRole('dialog', { name: 'Yorumlar' });
  // Fixes the order on the screen: the pinned comment comes first although it was written last,
  // then his with its like, then the reply. The `s` flag lets the dots cross line breaks.
  await expect(comments).toContainText(/Sabitlendi.*Saat sekizde.*Ben gelirim.*1 beğenme.*süper!/s);
  // The first of these buttons belongs to the pinned comment, so the second is the one of his own.
  await button(his, 'Yorum seçenekleri').nth(1).click();
  await button(his, 'Sil').click();
  await expect(text(his, 'Bu yorum ve yanıtları silinsin mi?')).toBeVisible();
  await button(his, 'Sil').click();
  await expect(comments.getByText('süper!')).toBeHidden();
  await button(his, 'Kapat').last().click();
  await expect(comments).toBeHidden();
  // Of three comments one is left: deleting his took the reply along, and the pinned one stays.
  await expect(button(his, 'Yorumlar, 1')).toBeVisible();
});

test('a comment whose sheet was closed before the answer is there at the next opening, which begins at the top', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const post = server.community.posts.find(({ caption }) => caption.startsWith('Moda’da'))!;
  const page = await openAs(server.people.deniz, `/topluluk/p/${post.id}?yorum=1`);
  const answer = server.holdBack({ method: 'POST', path: `/community/posts/${post.id}/comments` });
  await page.getByLabel('Yorum yaz').fill('Ben de geliyorum');
  await button(page, 'Gönder').click();
  // The sheet closes while the answer is still held, so the comment has to find its way into the
  // list without the sheet.
  await button(page, 'Kapat').last().click();
  answer();
  const { length } = server.community.comments.filter(({ postId }) => postId === post.id);
  await expect(button(page, `Yorumlar, ${length}`)).toBeVisible();
  await button(page, 'Yorumları gör ve yaz').click();
  await expect(text(page, 'Ben de geliyorum')).toBeInViewport();
  // The first older comment is in view together with the new one, which shows that the list did
  // not open scrolled down.
  await expect(text(page, /^Harika olmuş!/)).toBeInViewport();
});

test('what one writes below many comments stays in view, and the next scroll brings the rest', async ({
  server,
  openAs,
}) => {
  server.openCommunity();
  const post = server.community.posts.find(({ caption }) => caption.startsWith('Moda’da'))!;
  const page = await openAs(server.people.deniz, `/topluluk/p/${post.id}?yorum=1`);
  for (const words of ['Ben de geliyorum', 'Saat kaçta?']) {
    await page.getByLabel('Yorum yaz').fill(words);
    await button(page, 'Gönder').click();
    await expect(text(page, words)).toBeInViewport();
    // Until the list is at rest.
    await page.waitForTimeout(1000);
    // Looks a second time, since a list that settles late could still push the new comment out of
    // view.
    await expect(text(page, words)).toBeInViewport();
  }
  // The wheel turns whatever lies under the mouse, so the mouse has to be over the list first.
  await text(page, 'Saat kaçta?').hover();
  await page.mouse.wheel(0, -5000);
  await expect(text(page, /^Harika olmuş!/)).toBeInViewport();
  // Each try scrolls 300 further and looks again, which gives the list time to load the rest on
  // the way down.
  await expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(text(page, 'Günaydın 12')).toBeInViewport({ timeout: 300 });
  }).toPass({ timeout: 10_000 });
});

test('a post goes into a conversation, and its card opens it there', async ({ server, openAs }) => {
  server.openCommunity();
  const { ayse, mert } = server.people;
  const post = server.community.posts.find(({ caption }) => caption.startsWith('Moda’da'))!;
  const page = await openAs(ayse, `/topluluk/p/${post.id}`);
  await button(page, 'Paylaş').first().click();
  await page.getByLabel('Not', { exact: true }).fill('Buraya gidelim mi?');

  // Without an answer it is not sent again, only looked for.
  server.script({ path: `/community/posts/${post.id}/share`, fault: 'cut', times: 1 });
  // Taken before sending and counted after it, so this must be the server's own list, which grows,
  // and not a copy.
  const { title, messages } = server.world.conversations.get(server.team)!;
  await button(page, `${title} sohbetine gönder`).click();
  await expect(button(page, `${title}: gönderildi`)).toBeVisible();
  // Sending again after the lost answer would leave two cards in the conversation.
  expect(messages.filter(({ type }) => type === 'card')).toHaveLength(1);

  const other = await openAs(mert, `/sohbet/${server.team}`);
  // The note travels with the card, and the other member reads both.
  await expect(text(other, 'Buraya gidelim mi?')).toBeVisible();
  await button(other, /^Topluluk gönderisi: Ece Şahin/).click();
  await expect(heading(other, 'Gönderi')).toBeVisible();
  await expect(text(other, /gün doğumu/)).toBeVisible();
});
