// People tap twice where one tap is meant, and on a quick line the answer to the first tap is there before the second.
import type { Locator, Page } from '@playwright/test';
import { demoBadge } from '@/demo/people/badgeCatalog';
import { expect, test } from './fixtures.ts';
import { back, button, heading } from './parts.ts';
import { addPhotos } from './photos.ts';

/** Milliseconds between the taps: quick ones, and slow ones, before which a menu has closed. */
const QUICK = 120;
const SLOW = 240;

// On a busy machine the second tap may come too late for a double tap.
test.describe.configure({ retries: 2 });

/** By place: with the first tap a button may take another name. */
async function tapTwice(page: Page, target: Locator, between = QUICK): Promise<void> {
  // Not before the page takes taps: for a moment, a new one takes none.
  await target.tap({ trial: true });
  const { x, y, width, height } = (await target.boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  const tap = () =>
    Promise.all([touch('touchStart', [{ x: x + width / 2, y: y + height / 2 }]), touch('touchEnd', [])]);
  // On a busy machine an answer to the first tap would come too late for the second.
  const first = tap();
  await new Promise((resolve) => setTimeout(resolve, between));
  await Promise.all([first, tap()]);
  await finger.detach();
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

test('a conversation’s sound stays on, and its place at the top', async ({ openAs, server }) => {
  const { ayse } = server.people;
  const membership = server.world.conversations.get(server.team)!.members.get(ayse.id)!;
  membership.mutedUntil = 'forever';
  const page = await openAs(ayse, `/sohbet-bilgi/${server.team}`);
  await tapTwice(page, button(page, 'Sesi aç'));
  await expect(page.getByText('Ne kadar sessiz kalsın?')).toBeHidden();
  expect(membership.mutedUntil).toBeNull();
  await tapTwice(page, button(page, 'Sohbeti listede sabitle'));
  expect(membership.pinnedAt).not.toBeNull();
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

test('in the community a tap publishes, removes, chooses and unfolds one thing', async ({ openAs, server }) => {
  server.openCommunity();
  const { community, people } = server;
  const { deniz, ece } = people;
  for (const caption of ['Birinci', 'İkinci']) community.addPost(deniz.id, { caption, status: 'draft' });
  const drafts = () => community.posts.filter(({ authorId, status }) => authorId === deniz.id && status === 'draft');
  const before = drafts().length;
  const page = await openAs(deniz, '/topluluk/taslaklar');
  await tapTwice(page, button(page, 'Taslağı yayınla').first(), SLOW);
  expect(drafts()).toHaveLength(before - 1);

  await page.goto(`${server.url}/topluluk/istekler`);
  await tapTwice(page, button(page, 'Onayla').first(), SLOW);
  await expect(page.getByText('Artık seni takip ediyor')).toBeVisible();

  await page.goto(`${server.url}/topluluk/yeni`);
  await addPhotos(page, 'Galeri', ['a.jpg', 'b.jpg', 'c.jpg']);
  await tapTwice(page, button(page, 'Bu fotoğrafı kaldır'));
  await expect(page.getByText(/^1\/2 ·/)).toBeVisible();
  await button(page, 'Konum ekle').click();
  await page.getByLabel('Konum ara').fill('sahil');
  // Before, all places were listed.
  await expect(button(page, /^Haydarpaşa/)).toBeHidden();
  const found = button(page, /^Moda Sahili, /);
  await tapTwice(page, found);
  await expect(heading(page, 'Ne kadarını paylaşalım?')).toBeVisible();
  await back(page);
  // What has been found is still there.
  await expect(found).toBeVisible();

  await page.goto(`${server.url}/topluluk/isletme/kadikoy-firin`);
  await tapTwice(page, button(page, 'Takip et'));
  expect(community.memberOf(deniz.id).pages).toContain('kadikoy-firin');

  const post = community.posts.find(({ authorId, caption }) => authorId === ece.id && caption.startsWith('Moda'))!;
  await page.goto(`${server.url}/topluluk/p/${post.id}?yorum=1`);
  await tapTwice(page, button(page, /yanıtı daha gör$/).first(), SLOW);
  await expect(page).toHaveURL(/yorum/);
});

test('a conversation that has got a post stays where it was', async ({ openAs, server }) => {
  server.openCommunity();
  const { world, people } = server;
  const { ayse, ece, zeynep } = people;
  for (const other of [ece, zeynep]) {
    const chat = world.addConversation('direct_x', '', ayse.id, [ayse.id, other.id]);
    world.addMessage(chat, { type: 'text', userId: other.id, body: 'Selam' });
  }
  const page = await openAs(ayse, `/topluluk/gonder?post=${server.community.posts[0]!.id}`);
  const rows = button(page, /sohbetine gönder$|: gönderildi$/);
  await rows.nth(1).click();
  await expect(button(page, /: gönderildi$/)).toBeVisible();
  // The news of it has time to arrive.
  await page.waitForTimeout(1000);
  await expect(rows.nth(1)).toHaveText('Gönderildi');
});

test('a dish that leaves the cart takes no other one along', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  for (const dish of [/^Brownie,/, /^Tiramisu,/]) await button(page, dish).click();
  await button(page, /^Sepet: 2 ürün/).click();
  const cart = page.getByRole('dialog', { name: 'Sepet' });
  await tapTwice(page, cart.getByRole('button', { name: 'Azalt' }).last(), SLOW);
  await expect(cart.getByText('Tiramisu')).toBeHidden();
  await expect(cart.getByText('Brownie')).toBeVisible();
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

test('a film that was started stays so, and no other one takes its place', async ({ openAs, server }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  const film = (name: string) => `${server.url}/film/${name}.webm`;
  server.watching.start(place, film('bir'), 'all');
  server.watching.control(place, { action: 'queue_add', url: film('iki') });
  const session = () => server.watching.view(place);
  const page = await openAs(place.account, `/izle/${server.team}`);
  await tapTwice(page, button(page, 'Oynat'));
  expect(session()).toMatchObject({ state: 'playing' });
  await button(page, 'Duraklat').click();

  // On its side, the phone shows what plays next right beneath the button, which then goes away.
  await page.setViewportSize({ width: 892, height: 412 });
  const together = button(page, /Birlikte başlat$/);
  const { width, height } = (await together.boundingBox())!;
  for (const part of [0.7, 0.95]) {
    await together.dblclick({ position: { x: part * width, y: height / 2 } });
    await expect(together).toBeHidden();
    await expect.poll(session).toMatchObject({ state: 'playing', title: 'bir.webm' });
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await button(page, 'Duraklat').click();
  }
});

test('what lies beneath a menu or a panel that has closed is left alone', async ({ openAs, server }) => {
  const { ayse } = server.people;
  const room = server.spaces.roomsOf(server.space)[0]!;
  const film = (name: string) => `${server.url}/film/${name}.webm`;
  const places = [-room.id, server.team].map((key) => ({ account: ayse, key, admin: true }));
  for (const place of places) server.watching.start(place, film('bir'), 'all');
  const queues = () => places.map((place) => server.watching.view(place)?.queue?.length);
  server.watching.control(places[0]!, { action: 'queue_add', url: film('iki') });

  const page = await openAs(ayse, `/izle/${-room.id}`);
  await button(page, 'Diğer seçenekler').click();
  await button(page, 'Sıradakiler · 1').click();
  await tapTwice(page, button(page, 'Sıradan çıkar: iki.webm'), SLOW);
  expect(queues()).toEqual([0, 0]);
  expect(server.log.filter(({ path }) => path.endsWith('/watch/reactions'))).toEqual([]);

  await page.goto(`${server.url}/izle/${server.team}`);
  await button(page, 'Sıraya video ekle').click();
  await page.getByRole('textbox', { name: 'Bağlantı' }).fill('https://vimeo.com/123456789');
  await tapTwice(page, page.getByRole('dialog').getByRole('button', { name: 'Sıraya ekle' }), SLOW);
  await expect.poll(queues).toEqual([0, 1]);
  await expect(page.getByRole('textbox', { name: 'Mesaj' })).not.toBeFocused();
});

test('the own name and badges are changed once', async ({ openAs, server }) => {
  const { ayse, mert } = server.people;
  mert.choices.display_name = 'Mert Kaptan';
  mert.blocked.add(ayse.id);
  mert.badges.push(demoBadge('developer'), demoBadge('moderator'), demoBadge('helper'));
  mert.badgeChoice = { showcase: ['developer', 'moderator', 'helper'], hidden: [] };
  const page = await openAs(mert, '/profil');

  // Where "Vazgeç" and "Kaydet" were, there is a button that removes the name.
  const name = page.getByRole('textbox', { name: 'Görünen ad' });
  await name.fill('Mert Reis');
  await tapTwice(page, button(page, 'Vazgeç'), SLOW);
  await expect(name).toHaveValue('Mert Kaptan');
  await name.fill('Mert Reis');
  await tapTwice(page, button(page, 'Kaydet'), SLOW);
  expect(mert.choices.display_name).toBe('Mert Reis');

  // The list of blocked people goes with its last one, and the page moves.
  await tapTwice(page, button(page, 'Kaldır'), SLOW);
  await expect(button(page, 'Kaldır')).toHaveCount(0);
  await expect(page).toHaveURL(/\/profil$/);

  await page.goto(`${server.url}/rozetlerim`);
  await tapTwice(page, button(page, 'Sağa taşı').first());
  await tapTwice(page, button(page, 'Vitrinden çıkar').first());
  await tapTwice(page, button(page, 'Kaydet'), SLOW);
  expect(mert.badgeChoice.showcase).toEqual(['developer', 'helper']);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
