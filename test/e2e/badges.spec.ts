/*
 * Follows a badge from the moment it is won to what a colleague sees of it. Badges are put
 * straight into the server's record of a person; the app has to notice the new one, save the
 * choices and show them to others.
 */
import { demoBadge } from '@/demo/people/badgeCatalog';
import { expect, test } from './fixtures.ts';
import { button, heading, text } from './parts.ts';

test('a badge is won, celebrated, put into the showcase and seen by others', { tag: '@lean' }, async ({
  server,
  openAs,
}) => {
  const { ayse, mert } = server.people;
  mert.badges.push(demoBadge('early'), demoBadge('veteran', { level: 2 }));
  const page = await openAs(mert, '/rozetlerim');
  await expect(text(page, '2 rozet')).toBeVisible();
  // The first look celebrates nothing, and remembers what is there.
  await expect.poll(() => page.evaluate(() => Object.values(localStorage).join())).toContain('veteran:2');

  // Won between two loads, so the reload finds one badge more than was remembered.
  mert.badges.push(demoBadge('helper'));
  await page.reload();
  await expect(page.getByLabel('YENİ ROZET! Yardımsever')).toBeVisible();

  const choose = async (badge: string | RegExp, option: string) => {
    await button(page, badge).click();
    await button(page, option).click();
    await expect(page.getByRole('dialog')).toBeHidden();
  };
  await choose(/^Kıdemli/, 'Vitrine ekle');
  await choose(/^Yardımsever/, 'Vitrine ekle');
  await choose(/^Erken Kullanıcı/, 'Profilimde gizle');
  // The showcase holds Kıdemli, then Yardımsever. Moving the last one left puts 'helper' before
  // 'veteran'.
  await button(page, 'Sola taşı').last().click();

  server.script({ method: 'PUT', path: '/chat/profile/badges', times: 1, fault: 'cut' });
  await button(page, 'Kaydet').click();
  await expect(text(page, 'Rozet vitrinin kaydedildi')).toBeVisible();
  await expect(button(page, 'Kaydet')).toBeHidden();
  expect(mert.badgeChoice).toEqual({ showcase: ['helper', 'veteran'], hidden: ['early'] });

  const direct = server.world.addConversation('direct', '', ayse.id, [ayse.id, mert.id]);
  const other = await openAs(ayse, `/sohbet-bilgi/${direct.id}`);
  await expect(heading(other, 'ROZETLER')).toBeVisible();
  // Two patterns demand exactly two badges in this order, so the hidden one must be missing.
  await expect(other.getByText(/^(Yardımsever|Kıdemli|Erken Kullanıcı)/)).toHaveText([/^Yardımsever/, /^Kıdemli/]);
});
