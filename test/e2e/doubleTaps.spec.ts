// People tap twice where one tap is meant, and on a quick line the answer to the first tap is there before the second.
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { button } from './parts.ts';

const BETWEEN_MS = 120;

/** By place: with the first tap a button may take another name. */
async function tapTwice(page: Page, target: Locator): Promise<void> {
  await target.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await target.boundingBox())!;
  const tap = () => page.mouse.click(x + width / 2, y + height / 2);
  // On a busy machine the taps would be too far apart.
  await page.evaluate(() => {
    const now = performance.now();
    performance.now = () => now;
  });
  await tap();
  await page.waitForTimeout(BETWEEN_MS);
  await tap();
  await page.evaluate(() => Reflect.deleteProperty(performance, 'now'));
  // What the second tap would send has time to arrive.
  await page.waitForTimeout(500);
}

test('a vote or a reaction in a conversation stays', async ({ openAs, server }) => {
  const { ayse, mert } = server.people;
  const votes = new Map<number, number[]>();
  server.world.addMessage(server.world.conversations.get(server.team)!, {
    type: 'poll',
    userId: ayse.id,
    reactions: new Map([['👍', new Set([ayse.id])]]),
    poll: {
      id: 9001,
      question: 'Nerede buluşalım?',
      options: [
        { id: 1, text: 'Moda' },
        { id: 2, text: 'Kadıköy' },
      ],
      multiple: false,
      anonymous: false,
      votes,
      closedAt: null,
    },
  });
  const page = await openAs(mert, `/sohbet/${server.team}`);
  await tapTwice(page, button(page, /^👍 tepkisi/));
  await expect(button(page, '👍 tepkisi, 2, sen de verdin')).toBeVisible();

  const moda = page.getByRole('radio', { name: /^Moda/ });
  await tapTwice(page, moda);
  expect(votes.get(mert.id)).toEqual([1]);
  // Later a tap takes it back.
  await moda.click();
  await expect.poll(() => votes.get(mert.id)).toEqual([]);
});

test('a vote in a room stays', async ({ openAs, server }) => {
  const room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!;
  const page = await openAs(server.people.mert, `/alan/oda/${room.id}`);
  const field = page.getByRole('textbox', { name: 'Mesaj' });
  await field.fill('/anket Nerede? | Moda | Kadıköy');
  await field.press('Enter');
  const moda = page.getByRole('radio', { name: /^Moda/ });
  await expect(page.getByText('gönderiliyor')).toBeHidden();
  await tapTwice(page, moda);
  await expect(moda).toBeChecked();
  await expect(moda).toHaveAccessibleName('Moda, 1 oy');
});

test('a post stays liked and saved', async ({ openAs, server }) => {
  server.openCommunity();
  const { deniz, ece } = server.people;
  const post = server.community.posts.find(({ authorId, status }) => authorId === ece.id && status === 'visible')!;
  for (const people of [post.likes, post.saves]) people.clear();
  const page = await openAs(deniz, `/topluluk/p/${post.id}`);
  await tapTwice(page, button(page, /^Beğen/).first());
  await tapTwice(page, button(page, 'Kaydet').first());
  expect([post.likes, post.saves].map((people) => people.has(deniz.id))).toEqual([true, true]);
});

test('a switched campaign is asked for once', async ({ openAs, server }) => {
  const toggle = /^\/loyalty\/campaigns\/\d+\/toggle$/;
  const page = await openAs(server.people.ayse, '/kampanyalar');
  const campaign = page.getByRole('switch', { name: /^Öğle mutlu saati/ });
  await campaign.click();
  await button(page, 'Durdur').click();
  await expect(campaign).toBeEnabled();
  await campaign.dblclick();
  await expect(campaign).toBeChecked();
  await expect(campaign).toBeEnabled();
  const sent = server.log.filter(({ path }) => toggle.test(path)).map(({ body }) => body);
  expect(sent).toEqual([{ active: false }, { active: true }]);
});
