/*
 * Reads the community feed in the browser while the server's records are changed or its answers
 * spoiled beneath it. The tests cover what two people see of each other's actions, how a very long
 * feed is drawn and kept in place, and how reading goes on after a failure. `cards` and `card`
 * find the posts on the screen, and the wheel moves through them. Where the end of a scroll
 * depends on loading, turning the wheel and looking are repeated together until the look succeeds.
 */
import type { Page } from '@playwright/test';
import { fillFeed } from '../server/community/seeds.ts';
import { expect, test } from './fixtures.ts';
import { button, text } from './parts.ts';

/**
 * Hidden articles are left out, so `first` and `count` speak of the page in front.
 */
const cards = (page: Page) => page.getByRole('article').filter({ visible: true });
const card = (page: Page, words: string | RegExp) => cards(page).filter({ hasText: words }).first();

test('one publishes, the other sees, likes and saves it, and is blocked @lean', async ({ openAs, server }) => {
  server.openCommunity();
  const { community, people } = server;
  const { deniz, ece } = people;
  // This is the server's own object, not a copy: publishing on the page changes it, and the likes,
  // saves and views below are read from it.
  const draft = community.posts.find(({ authorId, status }) => authorId === deniz.id && status === 'draft')!;
  const his = await openAs(deniz, `/topluluk/p/${draft.id}`);
  await button(his, 'Taslağı yayınla').click();
  await expect(text(his, 'Yayınlandı')).toBeVisible();
  // Given the present time and sorted newest first, the post stands at the top of her feed.
  draft.at = Date.now();
  community.posts.sort((a, b) => b.at - a.at);

  const hers = await openAs(ece, '/topluluk');
  const post = card(hers, 'Bitmemiş taslak');
  // A bad line, and somebody who cannot decide: the last press counts.
  server.script({ method: 'POST', path: /like$/, fault: 'lose', times: 1 });
  // From not liked, five presses alternate and end on liked. The pattern has no end, so it also
  // finds the button once its label has become 'Beğenildi'.
  for (let press = 0; press < 5; press += 1) {
    await post.getByRole('button', { name: /^Beğen/ }).click();
    // Two quick taps would count as one.
    await hers.waitForTimeout(350);
  }
  await post.getByRole('button', { name: 'Kaydet' }).click();
  await expect(text(hers, 'Kaydedildi')).toBeVisible();
  // The screen may be ahead of the server, so the three sets are asked until her id is in them.
  await expect
    .poll(() => [draft.likes, draft.saves, draft.views].map((people) => people.has(ece.id)))
    .toEqual([true, true, true]);

  await his.reload();
  // The word boundary keeps a count of 1 from matching 12.
  await expect(his.getByRole('button', { name: new RegExp(`^Beğen, ${draft.likes.size}\\b`) })).toBeVisible();
  // He has opened the post himself, yet one view is expected: hers.
  await expect(text(his, '1 görüntülenme · 1 kaydetme · yalnızca sen görürsün')).toBeVisible();

  await post.getByRole('button', { name: 'Gönderi seçenekleri' }).click();
  await button(hers, 'Deniz Aksoy engelle').click();
  await button(hers, 'Engelle').click();
  // The open feed loses the cards without a reload, not just the one whose menu was used.
  await expect(post).toHaveCount(0);
  await expect(card(hers, 'Ev yapımı simit')).toHaveCount(0);
});

test('of hundreds of posts only those near the eye are drawn, and the feed waits where one left it', async ({
  openAs,
  server,
}) => {
  server.openCommunity();
  const { community, people } = server;
  fillFeed(community, people.ece, 500);
  const page = await openAs(people.deniz, '/topluluk');
  // The wheel acts on what lies under the mouse, so the mouse must first be over the feed.
  await card(page, 'Moda’da gün doğumu').hover();
  /** How far down the feed is. */
  const place = () =>
    cards(page)
      .first()
      .evaluate((one) => {
        // Climbs from the first card to the nearest ancestor that scrolls by itself. That element
        // holds the position, not the window.
        let list: Element = one;
        while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement!;
        return list.scrollTop;
      });
  // At 4000 a turn, 30,000 takes at least eight turns, and more where the feed must first load
  // further.
  await expect(async () => {
    await page.mouse.wheel(0, 4000);
    expect(await place()).toBeGreaterThan(30_000);
  }).toPass();
  // Cards just outside the window count as visible too, so this limits what is drawn and not just
  // what is seen.
  expect(await cards(page).count()).toBeLessThan(12);

  // Rows that were passed too quickly to be measured may still change how far down it is.
  const shown = card(page, await text(page, /^\d+\. gün /).innerText());
  // Brought into view before measuring, because the click would otherwise scroll to the button
  // itself and move the card after `left` was taken.
  await shown.getByRole('button', { name: /^Yorumlar/ }).scrollIntoViewIfNeeded();
  const top = async () => Math.round((await shown.boundingBox())!.y);
  const left = await top();
  await shown.getByRole('button', { name: /^Yorumlar/ }).click();
  await expect(page).toHaveURL(/yorumlar/);
  await page.goBack();
  await expect(shown).toBeVisible();
  expect(await top()).toBe(left);
});

test('a lost connection is told where the reader is, and the feed goes on from there', async ({ openAs, server }) => {
  server.openCommunity();
  const page = await openAs(server.people.deniz, '/topluluk');
  await card(page, 'Moda’da gün doğumu').hover();
  // Without `times` this lasts until `clearScripts`, so the feed cannot get past its end by
  // itself.
  server.script({ path: '/community/feed', answer: { status: 429, body: {} } });
  const again = page.getByRole('button', { name: 'Yeniden dene' }).last();
  await expect(async () => {
    await page.mouse.wheel(0, 4000);
    // The short timeout lets a failed look end quickly, and the wheel turns again.
    await expect(again).toBeInViewport({ timeout: 200 });
  }).toPass();
  server.clearScripts();
  await again.click();
  await expect(async () => {
    await page.mouse.wheel(0, 4000);
    await expect(text(page, 'Hepsi bu kadar')).toBeInViewport({ timeout: 200 });
  }).toPass();
});

test('what got no answer is fetched by itself as soon as anything else is answered', async ({ openAs, server }) => {
  server.openCommunity();
  const { people, world } = server;
  const chat = world.addConversation('direct_x', '', people.deniz.id, [people.deniz.id, people.ece.id]);
  const page = await openAs(people.deniz, '/mesajlar');
  // The messages must be there before the community is made unreachable.
  await expect(page.getByRole('heading', { name: 'Mesajlar' })).toBeVisible();
  // The long poll is an older connection, and survives.
  server.script({ path: /^\/community/, fault: 'refuse' });
  await page.getByRole('tab', { name: 'Topluluk' }).click();
  await expect(page.getByRole('button', { name: 'Yeniden dene' }).last()).toBeVisible();
  server.clearScripts();
  world.addMessage(chat, { type: 'text', userId: people.ece.id, body: 'Hat geldi mi?' });
  // Nobody has pressed 'Yeniden dene'. The chat message, answered on the long poll, is what shows
  // that the line is back.
  await expect(card(page, 'Moda’da gün doğumu')).toBeVisible();
});
