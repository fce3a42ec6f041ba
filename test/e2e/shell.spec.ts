/*
 * Tests what surrounds the single screens: home addresses, tab bars, the way back, invitations,
 * and how taps and long presses are taken. Several tests step between the browser and the app's
 * code files to break, swap or hold back the code of one screen, and then check that the visitor
 * can get out or try again. Others prepare browser storage or server answers before a page load,
 * because the app reads them as it starts.
 */
import type { Page, Route } from '@playwright/test';
import { APP, expect, fillSignIn, openSignedOut, test } from './fixtures.ts';
import { button } from './parts.ts';

/**
 * A screen can have tab lists of its own, so the bar is recognised by the home tab inside it.
 */
const tabBar = (page: Page, home: string) =>
  page.getByRole('tablist').filter({ has: page.getByRole('tab', { name: home, exact: true }) });

test('every account starts at its own home, also from the address of a screen that is not for it', async ({
  openAs,
  server,
}) => {
  const { ayse, deniz } = server.people;
  const worlds = [
    { account: ayse, home: '/', tabs: ['Bugün', 'Salon', 'Sohbet', 'Daha'], closed: ['/giris', '/topluluk'] },
    {
      account: deniz,
      home: '/mesajlar',
      tabs: ['Mesajlar', 'Profil'],
      closed: ['/stok/5', '/mutfak', '/islemler', '/kayit'],
    },
  ];
  for (const { account, home, tabs, closed } of worlds) {
    const page = await openAs(account);
    const bar = tabBar(page, tabs[0]!);
    // The root, the addresses closed to this account and one that does not exist must all end at
    // the same home.
    for (const address of ['/', ...closed, '/boyle-bir-yer-yok']) {
      await page.goto(server.url + address);
      // A list of patterns asks for exactly that many tabs in that order, while each pattern
      // leaves room for more text in a tab, such as a number.
      await expect(bar.getByRole('tab')).toHaveText(tabs.map((title) => new RegExp(title)));
      await expect(bar.getByRole('tab', { selected: true })).toHaveAccessibleName(tabs[0]!);
      await expect(page).toHaveURL(server.url + home);
    }
  }
});

test('with the community a private person has its tabs, too', async ({ openAs, server }) => {
  // Set before the page opens, so that the answer is ready when the app asks for its
  // configuration.
  server.script({ path: '/community/config', answer: { body: { enabled: true } } });
  const page = await openAs(server.people.deniz);
  await expect(tabBar(page, 'Mesajlar').getByRole('tab')).toHaveText(['Mesajlar', 'Topluluk', 'Bildirim', 'Profil']);
});

test('signed out, every closed address leads to the first screen', async ({ page, server }) => {
  await openSignedOut(page, server);
  for (const address of ['/', '/sohbet/1', '/raporlar', '/garson', '/boyle-bir-yer-yok']) {
    await page.goto(server.url + address);
    await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
    await expect(page).toHaveURL(/giris$/);
  }
});

test('back leads home, and from there out of the app only when pressed on and on', async ({ openAs, server }) => {
  const page = await openAs(server.people.deniz, '/cihazlar');
  await expect(page.getByText('(bu cihaz)')).toBeVisible();
  // Escape stands for the back button. This screen was opened by its address, with no screen of
  // the app before it, so back leads home.
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/mesajlar$/);
  await page.getByRole('tab', { name: 'Profil' }).click();
  await expect(page).toHaveURL(/ayarlar$/);
  // Sooner, it would count as one press with the last.
  await page.waitForTimeout(350);
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/mesajlar$/);
  // At home, one press does not leave the app but tells how many more are needed.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Çıkmak için 7 kez daha basın')).toBeVisible();
});

test('a screen that throws says so and lets its visitor go back, or home', async ({ openAs, server }) => {
  const page = await openAs(server.people.deniz, '/ayarlar');
  // The list of devices has a mistake in its code.
  await page.route(/cihazlar-\w+\.js/, async (route) => {
    const code = await (await route.fetch()).text();
    // The text ends a template literal in the served code. The replacement closes that literal
    // earlier and calls a method that strings do not have, so the file still loads and the screen
    // throws when it is drawn.
    await route.fulfill({ contentType: 'text/javascript', body: code.replace('(bu cihaz)`', '`.broken()') });
  });
  const failed = page.getByText('Bir şey ters gitti');
  const back = page.getByRole('button', { name: 'Geri dön' });
  await page.getByText('Oturumlar ve cihazlar').click();
  await expect(failed).toBeVisible();
  await back.click();
  await expect(failed).toBeHidden();
  await expect(page).toHaveURL(/ayarlar$/);

  // Opened directly, the broken screen has no settings screen behind it, so the same button now
  // leads home instead.
  await page.goto(`${server.url}/cihazlar`);
  await expect(failed).toBeVisible();
  await back.click();
  await expect(page).toHaveURL(/mesajlar$/);
});

test('a damaged account on the phone is fetched anew', async ({ openAs, server }) => {
  const page = await openAs(server.people.deniz);
  await expect(page).toHaveURL(/mesajlar$/);
  await page.addInitScript(() => {
    const session = JSON.parse(localStorage.getItem('mirelo:session') ?? '');
    // The session remains valid JSON and keeps its token, but the account in it is empty, so the
    // app has to ask the server who is signed in.
    session.state.me = {};
    localStorage.setItem('mirelo:session', JSON.stringify(session));
  });
  await page.goto(server.url);
  await expect(page.getByRole('tab', { name: 'Profil' })).toBeVisible();
  await page.getByRole('tab', { name: 'Profil' }).click();
  await expect(page.getByText('Deniz Aksoy').first()).toBeVisible();
});

/**
 * The middle of the file's name may vary from build to build, so the pattern leaves it open.
 */
const DEVICES_CODE = /cihazlar-\w+\.js/;

for (const [what, answer] of [
  ['did not arrive', (route: Route) => route.abort()],
  // After a new version, many hosts answer so for a file that they no longer have.
  ['was answered with the start page', (route: Route) => route.fulfill({ path: `${APP}/index.html` })],
] as const) {
  test(`a screen whose code ${what} can be opened later`, async ({ openAs, server }) => {
    const page = await openAs(server.people.deniz, '/ayarlar');
    await page.route(DEVICES_CODE, answer);
    await page.getByText('Oturumlar ve cihazlar').click();
    await expect(page.getByRole('button', { name: 'Geri dön' })).toBeVisible();
    // The fault has to be gone before the retry, which then loads the real file.
    await page.unroute(DEVICES_CODE);
    await page.getByRole('button', { name: 'Yeniden dene' }).click();
    await expect(page.getByText('(bu cihaz)')).toBeVisible();
  });
}

test('a screen whose code is on its way shows a wheel and the way back', async ({ openAs, server }) => {
  const page = await openAs(server.people.deniz, '/ayarlar');
  // The promise holds the code file back until the test calls `resolve`, so the waiting state
  // lasts as long as it is needed, whatever the speed of the machine.
  const { promise, resolve } = Promise.withResolvers<void>();
  await page.route(DEVICES_CODE, (route) => promise.then(() => route.continue()));
  await page.getByText('Oturumlar ve cihazlar').click();
  await expect(page.getByRole('progressbar', { name: 'Yükleniyor' })).toBeVisible();
  // Leaving must work while the code is still missing. The second visit then waits for the file as
  // well, until it is released.
  await button(page, 'Geri').click();
  await expect(page).toHaveURL(/ayarlar$/);
  await page.getByText('Oturumlar ve cihazlar').click();
  resolve();
  await expect(page.getByText('(bu cihaz)')).toBeVisible();

  // A handler that neither answers nor continues leaves the request open for good, so the wheel
  // stays. The full page load below makes the app need this file again.
  await page.route(/ayarlar-\w+\.js/, () => {});
  await page.goto(`${server.url}/mesajlar`);
  await page.getByRole('tab', { name: 'Profil' }).click();
  await expect(page.getByRole('progressbar', { name: 'Yükleniyor' })).toBeVisible();
});

test('an invitation that met a bad line is tried again, and waits for the next start', async ({ openAs, server }) => {
  const { deniz, ece } = server.people;
  const { code } = server.spaces.invite(server.spaces.placeOf(deniz, server.space.id));
  const page = await openAs(ece, '/mesajlar');
  // Puts the code where the app keeps an invitation that is still to be opened, and the reload
  // below makes it start with one.
  await page.evaluate((kept) => localStorage.setItem('mirelo:invite.pending.v1', kept), code);
  // No number of times is given, so the refusals go on until the scripts are cleared, through the
  // reload and the next start.
  server.script({ path: new RegExp(`/invite/${code}$`), fault: 'refuse' });
  await page.reload();
  await expect(button(page, 'Yeniden dene')).toBeVisible();
  await page.goto(`${server.url}/mesajlar`);
  await expect(button(page, 'Yeniden dene')).toBeVisible();
  server.clearScripts();
  await button(page, 'Yeniden dene').click();
  await expect(button(page, 'Katıl')).toBeVisible();
  // The invitation has been shown now, so a new start must no longer open it. The pause gives a
  // wrong jump time to happen before the address is checked.
  await page.goto(`${server.url}/mesajlar`);
  await page.waitForTimeout(1500);
  await expect(page).toHaveURL(/mesajlar$/);
});

test('an invitation that somebody has seen does not open for whoever signs in next', async ({ openAs, server }) => {
  const { deniz, ece } = server.people;
  const { code } = server.spaces.invite(server.spaces.placeOf(deniz, server.space.id));
  const page = await openAs(deniz, `/t/${code}`);
  await expect(button(page, 'Topluluğa git')).toBeVisible();
  // Ending every session sends the page back to signing in, so the next account signs in within
  // the same browser and meets whatever the first one left in its storage.
  for (const session of server.world.sessions) session.revoked = true;
  server.world.wake(deniz.id);
  await fillSignIn(page, ece.email, ece.password);
  // A new personal account is welcomed first.
  await expect(page).toHaveURL(/hosgeldin$/);
  // The address is checked again after a while, since an invitation left behind might open only
  // after the welcome page is there.
  await page.waitForTimeout(1500);
  await expect(page).toHaveURL(/hosgeldin$/);
});

test('a double tap opens one page or panel and chooses nothing in it', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  await button(page, /^Moda ekibi/).dblclick();
  // Hidden buttons are included on purpose: had the double tap opened the conversation twice, the
  // covered copy would be counted and the number would be two.
  const attach = page.getByRole('button', { name: 'Ek ekle', includeHidden: true });
  await expect(attach).toHaveCount(1);
  // The second tap lands where the panel has just appeared and must not choose anything there, so
  // the panel has to be still open afterwards.
  await attach.dblclick();
  const panel = page.getByRole('dialog', { name: 'Paylaş' });
  await expect(panel.getByRole('button', { name: 'Belge' })).toBeVisible();

  // The Tab key goes through the panel and out of it, but never into the page beneath.
  const focused = () =>
    panel.evaluate((view) => {
      // The body has the focus when no element does, which is the case once Tab has gone past the
      // end of the panel.
      if (document.activeElement === document.body) return 'nothing';
      return view.contains(document.activeElement) ? 'panel' : 'page';
    });
  const stops: string[] = [];
  for (let i = 0; i < 12; i += 1) {
    await page.keyboard.press('Tab');
    stops.push(await focused());
  }
  // Comparing sets demands that both places were reached within the twelve presses and that the
  // page beneath was not reached at all.
  expect(new Set(stops)).toEqual(new Set(['panel', 'nothing']));

  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // Closing the panel gives the focus back to the button that opened it, so keyboard users keep
  // their place.
  await expect(attach).toBeFocused();
});

test('a long press that opens a menu presses nothing in it when the finger is lifted', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, `/sohbet/${server.team}`);
  await page.getByPlaceholder('Mesaj yaz').fill('Masa 4 iptal');
  await expect(button(page, 'Gönder')).toBeEnabled();
  // The page has just opened, and takes no tap yet.
  await page.waitForTimeout(400);
  const box = (await button(page, 'Gönder').boundingBox())!;
  // A press and its release must be sent apart, with checks in between, which a normal tap does
  // not allow. The browser's debugging protocol can do that, but only in Chromium.
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  // The finger goes down in the middle of the button and stays there until the menu has opened.
  await touch('touchStart', [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]);
  const quietly = button(page, 'Şimdi sessiz gönder');
  await expect(quietly).toBeVisible();
  // Longer than the panel is shielded from a second tap.
  await page.waitForTimeout(400);
  // The end of a touch is sent with an empty list, since no finger is left on the screen. If
  // lifting it chose an entry of the menu, the menu would close and the click below would find
  // nothing.
  await touch('touchEnd', []);
  await quietly.click();
  // One visible message shows that neither the long press nor its release sent the text as well.
  // The server must also hold exactly one silent message, so the copy that was sent is the quiet
  // one.
  await expect(page.getByText('Masa 4 iptal').filter({ visible: true })).toHaveCount(1);
  expect(server.world.conversations.get(server.team)!.messages.filter(({ silent }) => silent)).toHaveLength(1);
});
