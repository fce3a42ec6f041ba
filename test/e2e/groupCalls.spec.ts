/*
 * Puts three phones on one test server into group calls and checks what each of them hears and
 * shows. One test follows a call in a team chat through a reload, a leaving and a revoked session;
 * the other moves two people from a voice room into a call between two, and one of them back. The
 * steps build on each other, so the voices and head counts expected at a step hold for the state
 * the step before has left.
 */
import type { Page } from '@playwright/test';
import type { Account } from '../server/world.ts';
import { expectToHear, test } from './callPhones.ts';
import { expect } from './fixtures.ts';
import { button, tabBar, text } from './parts.ts';

const press = (page: Page, name: string) => button(page, name).last().click();
const sees = (page: Page, words: string | RegExp) => expect(text(page, words)).toBeVisible();
const all = (pages: Page[], check: (page: Page) => Promise<void>) => Promise.all(pages.map(check));

test('three people talk; one reloads, one leaves, one is signed out', async ({ server, openPhone }) => {
  const { ayse, mert, zeynep } = server.people;
  server.calls.staleMs = 4000;
  const chat = `/sohbet/${server.team}`;
  const pages = await Promise.all([ayse, mert, zeynep].map((one) => openPhone(one, chat)));
  const [one, other, third] = pages as [Page, Page, Page];

  await press(one, 'Sesli grup araması');
  await button(other, 'Grup aramasına katıl').dblclick();
  await press(third, 'Grup aramasına katıl');
  await all(pages, (page) => expectToHear(page, 2));
  // Three people, although one of them clicked twice to join: the second click must not count as
  // another person.
  await all(pages, (page) => sees(page, /^3 kişi · 0:\d\d$/));
  await press(one, 'Mikrofon');
  await expect(other.getByLabel('Mikrofonu kapalı')).toBeVisible();

  await third.reload();
  // The number is left open, so it does not matter whether the server still counts the phone that
  // has just reloaded.
  await sees(third, /^\d kişi görüşmede$/);
  await press(third, 'Katıl');
  await all([other, third], (page) => expect(page.getByText('bağlanıyor…')).toHaveCount(0));
  await all([one, third], (page) => expectToHear(page, 2));

  await press(other, 'Ayrıl');
  await sees(other, 'Aramadan ayrıldınız');
  await expect(other).toHaveURL(server.url + chat);
  await all([one, third], (page) => expectToHear(page, 1));

  // Sets the mark on every session: true for Zeynep's, false for the others, so the call goes on
  // for Ayşe.
  for (const session of server.world.sessions) session.revoked = session.userId === zeynep.id;
  await sees(third, /^Oturumunuz kapatıldı/);
  await sees(one, /^1 kişi · /);
  await press(one, 'Ayrıl');
});

test('a voice room is entered by its own number, and left for a call between two', async ({ server, openPhone }) => {
  const { ayse, mert, deniz } = server.people;
  // The conversation has to exist before the phones open, since Ayşe later picks Mert from her
  // chat list to call him.
  server.world.addConversation('direct', '', null, [ayse.id, mert.id]);
  const room = server.spaces.roomsOf(server.space).find(({ format }) => format === 'voice')!;
  const open = (one: Account) => openPhone(one, `/grup-arama/-${room.id}`);
  const pages = await Promise.all([ayse, mert, deniz].map(open));
  const [one, other, third] = pages as [Page, Page, Page];
  await all(pages, (page) => press(page, 'Sese katıl'));
  await all(pages, (page) => expectToHear(page, 2));

  await press(one, 'Küçült, sohbete dön');
  await tabBar(one).getByRole('tab', { name: 'Sohbet' }).click();
  await button(one, /^Mert Çağlar/).click();
  await press(one, 'Sesli ara');
  await sees(other, 'Gelen sesli arama');
  // The phone is still ringing: Ayşe has left the room by calling, while Mert stays in it until he
  // answers.
  await expectToHear(third, 1);
  await press(other, 'Cevapla');
  await all([one, other], (page) => expectToHear(page, 1));
  await sees(third, /^1 kişi · /);
  await press(one, 'Bitir');
  // Whoever was called away finds the way back.
  await press(other, 'Sese katıl');
  await all([other, third], (page) => expectToHear(page, 1));
  await all([other, third], (page) => press(page, 'Ayrıl'));
  await sees(third, 'Ses kanalından ayrıldınız');
});
