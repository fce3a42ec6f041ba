/*
 * Walks through the life of an account in a real browser: opening one, signing in with a password
 * and a second factor, choosing a server, ending sessions and deleting the account. Each test
 * drives the app against a test server and looks at two sides, what the screen says and what the
 * server's own records hold. Faults, delays and odd answers are scripted by path, and that has to
 * happen before the tap that sends the request. Held-back answers work the other way round: the
 * test releases them once the person has moved on.
 */
import type { Page } from '@playwright/test';
import { PASSWORD } from '../server/testServer.ts';
import { expect, fillSignIn, openSignedOut, passwordField, signIn, test } from './fixtures.ts';
import { tabBar } from './parts.ts';

const signInHeading = (page: Page) => page.getByRole('heading', { name: 'Tekrar hoş geldin' });
/**
 * The exact match matters because names are otherwise matched as parts and without regard to case:
 * 'Adın' would also find 'Kullanıcı adın'.
 */
const textbox = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
/**
 * Held in memory, so that the file chooser can be answered without a file on disk.
 */
const photo = {
  name: 'ben.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a newcomer opens a personal account, with a username of their own and a photo', async ({ page, server }) => {
  await openSignedOut(page, server, { newcomer: true });
  await page.getByRole('button', { name: 'Kendim için' }).click();
  await page.getByRole('button', { name: /Hesap aç|Ücretsiz/ }).click();

  // A locator looks its element up anew at each use, so this one serves all three attempts below:
  // the empty form, the taken address and the lost answer.
  const go = page.getByRole('button', { name: 'Devam' });
  await go.click();
  // One tap on the empty form has to bring up all four messages together, not just the first.
  for (const message of [
    'Bir kullanıcı adı seçin — başkaları seni @kullanıcı adınla bulur.',
    'Geçerli bir e-posta adresi yazın.',
    'Şifre en az 8 karakter olmalı.',
    'Devam etmek için koşulları kabul edin.',
  ]) {
    await expect(page.getByText(message)).toBeVisible();
  }

  await textbox(page, 'Adın').fill('Gülşah Öztürk');
  // Neither the leading @ nor the capital letter may hide that the name is taken.
  await textbox(page, 'Kullanıcı adın').fill('@Ece');
  await expect(page.getByText('Bu kullanıcı adı alınmış.')).toBeVisible();
  await textbox(page, 'Kullanıcı adın').fill('@Gülşah');
  await expect(textbox(page, 'Kullanıcı adın')).toHaveValue('gulsah');
  await expect(page.getByRole('img', { name: 'Kullanılabilir' })).toBeVisible();
  // This address belongs to Ece. The form shows that only after it has been sent, and what was
  // filled in before must survive the refusal.
  await textbox(page, 'E-posta').fill(server.people.ece.email);
  await passwordField(page).fill('gizli-Soz1');
  // Focus and the space bar instead of a click show that the terms can be accepted from the
  // keyboard.
  await page.getByRole('checkbox').focus();
  await page.keyboard.press('Space');
  await go.click();
  await expect(page.getByText('Bu e-posta adresiyle bir hesap var.')).toBeVisible();
  await expect(textbox(page, 'Adın')).toHaveValue('Gülşah Öztürk');
  await textbox(page, 'E-posta').fill('gulsah@mirelo.test');
  // The account is opened, but the answer gets lost.
  server.script({ path: '/auth/register', times: 1, fault: 'cut' });
  // A single tap has to be enough. The account exists by now, so the app must come through to the
  // welcome page without telling its owner that the address is taken.
  await go.click();

  await expect(page.getByRole('heading', { name: 'Hoş geldin, Gülşah!' })).toBeVisible();
  // The wait starts before the taps and is awaited only after them, otherwise the chooser could
  // open before anybody listens.
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Profil fotoğrafı ekle' }).click();
  await page.getByText('Galeriden seç').click();
  await (await choosing).setFiles(photo);
  await expect(page.getByLabel('1. adım: Fotoğraf, tamamlandı')).toBeVisible();
  // The welcome page lets the name be changed once more, from 'gulsah' to 'gulsah.o'. Its label
  // lacks the final n of the one on the registration form.
  await textbox(page, 'Kullanıcı adı').fill('gulsah.o');
  await page.getByRole('button', { name: 'Kaydet ve başla' }).click();
  await expect(page.getByText('Arkadaşların seni @gulsah.o ile bulabilir.')).toBeVisible();
  await expect(page).toHaveURL(/mesajlar$/);

  // The screen could show a name and a photo that were never saved, so the server's own record is
  // asked.
  expect(server.world.byUsername('gulsah.o')).toMatchObject({ confirmed: true, avatar: expect.any(String) });
  await page.reload();
  await expect(tabBar(page)).toBeVisible();
  // The address already matches here, so a check without a pause would pass at once and miss a
  // late jump back to the welcome page.
  await page.waitForTimeout(800);
  await expect(page).toHaveURL(/mesajlar$/);
});

test('on a small phone a form scrolls to what is wrong with it', async ({ page, server }) => {
  // So little height that the form does not fit, which leaves its messages outside the view unless
  // the app scrolls to them.
  await page.setViewportSize({ width: 320, height: 480 });
  await openSignedOut(page, server);
  await page.goto(`${server.url}/kayit`);
  const go = page.getByRole('button', { name: 'Devam' });
  await go.click();
  // Being visible is not enough here, as that also holds for an element scrolled out of view.
  await expect(page.getByText(/^Bir kullanıcı adı seçin/)).toBeInViewport();

  await textbox(page, 'Kullanıcı adın').fill('gulsah');
  await textbox(page, 'E-posta').fill('gulsah@mirelo.test');
  await passwordField(page).fill('gizli-Soz1');
  await page.getByRole('checkbox').click();
  server.script({ path: '/auth/register', answer: { status: 503, body: {} } });
  await go.click();
  // A ratio of 1 asks for the whole alert, not merely an edge of it.
  await expect(page.getByRole('alert')).toBeInViewport({ ratio: 1 });
});

test('a welcome step that is closed while it saves leaves the next page alone', async ({ page, server }) => {
  await signIn(page, server, server.people.deniz, '/hosgeldin');
  // The server has the name, and nobody hears of it.
  const answer = server.holdBack({ path: '/chat/profile/username', fault: 'cut' });
  await textbox(page, 'Kullanıcı adı').fill('deniz.a');
  // The save is now on its way and stays open until answer() is called, which leaves time to close
  // the step and go elsewhere.
  await page.getByRole('button', { name: 'Kaydet ve başla' }).click();
  await page.getByRole('button', { name: 'Kapat' }).click();
  await page.getByText('Kişi bul').click();
  await expect(page).toHaveURL(/yeni-sohbet$/);
  // Released only now, the answer meets an app that has left the welcome step. The name must still
  // be reported as saved, but the usual move to the chats must not follow.
  answer();
  await expect(page.getByText('Arkadaşların seni @deniz.a ile bulabilir.')).toBeVisible();
  // Time for a late change of page to happen, since the address is right already and the check
  // would pass immediately.
  await page.waitForTimeout(300);
  await expect(page).toHaveURL(/yeni-sohbet$/);
});

test('signing in says what is wrong and keeps what was typed', async ({ page, server }) => {
  const { ayse } = server.people;
  await openSignedOut(page, server);
  // 'ayse' is no address and the password is empty, so both messages are due at once.
  await fillSignIn(page, 'ayse', '');
  await expect(page.getByText('Geçerli bir e-posta adresi yazın.')).toBeVisible();
  await expect(page.getByText('Şifrenizi yazın.')).toBeVisible();
  // An empty log proves that the form found both mistakes itself and sent nothing.
  expect(server.log).toHaveLength(0);

  // The spaces around the address must not count as a malformed address: the answer is now about
  // wrong credentials.
  await fillSignIn(page, ` ${ayse.email} `, 'yanlış');
  await expect(page.getByRole('alert')).toHaveText('E-posta adresi ya da şifre hatalı.');
  await expect(passwordField(page)).toHaveValue('yanlış');

  server.script({
    path: '/auth/login',
    times: 1,
    answer: {
      status: 429,
      body: { error: { code: 'too_many_attempts', message: 'Çok fazla deneme yapıldı.', retry_after: 61 } },
    },
  });
  // The wait of 61 seconds is told as 2 minutes. Rounding to the nearest minute would say 1 and
  // send people back too early.
  await passwordField(page).fill(PASSWORD);
  await passwordField(page).press('Enter');
  await expect(page.getByRole('alert')).toHaveText('Çok fazla deneme yapıldı. (2 dk sonra yeniden deneyin)');

  // The scripted refusal was good for one request, so the same password, still in its field, now
  // gets a genuine answer.
  await passwordField(page).press('Enter');
  await expect(tabBar(page)).toBeVisible();
});

test('an answer that never ends is given up', async ({ page, server }) => {
  // The clock is replaced before the app loads, so that the app's own timers run on it.
  await page.clock.install();
  await openSignedOut(page, server);
  server.script({ path: '/auth/login', fault: 'stall' });
  await fillSignIn(page, server.people.ayse.email, PASSWORD);
  // The request has to be under way before time moves. Otherwise the minute could pass before the
  // app has begun to wait for an answer.
  await expect.poll(() => server.log.length).toBe(1);
  // Fires whatever timers fall due within a minute, without the test taking a minute.
  await page.clock.runFor(60_000);
  const address = server.url.replace('http://', '');
  await expect(page.getByRole('alert')).toHaveText(
    `${address} sunucusuna ulaşılamıyor. İnternet bağlantınızı kontrol edin.`,
  );
  // Giving up has to free the form again for another attempt.
  await expect(page.getByRole('button', { name: 'Giriş yap' })).toBeEnabled();
});

test('a second factor: a wrong code, one that came too late, and the right one', async ({ page, server }) => {
  const { zeynep } = server.people;
  await openSignedOut(page, server);
  // The answer comes after she has gone on to another page, which stays.
  const answer = server.holdBack({ path: '/auth/login', times: 1 });
  await fillSignIn(page, zeynep.email, PASSWORD);
  // She leaves while the sign-in is still open, and types on the next page so that there is
  // something to lose.
  await page.getByRole('link', { name: 'Hesap aç' }).click();
  await textbox(page, 'Adın').fill('Zeynep');
  answer();
  // Long enough for the late answer to pull her away, if it were going to.
  await page.waitForTimeout(700);
  await expect(textbox(page, 'Adın')).toBeVisible();
  await page.goBack();

  // Nothing is filled in again: the address and the password must have survived the way to the
  // other page and back.
  await page.getByRole('button', { name: 'Giriş yap' }).click();
  await expect(page.getByText(`${zeynep.email} hesabı için doğrulama uygulamasındaki`)).toBeVisible();
  const code = page.getByRole('textbox', { name: '6 haneli kod' });
  await expect(code).toBeFocused();

  // Typed blindly, which works because the field has the focus. An incomplete code is refused by
  // the form and not sent, as the count at the end confirms.
  await page.keyboard.type('12a');
  await page.getByRole('button', { name: 'Doğrula' }).click();
  await expect(page.getByRole('alert')).toHaveText('6 haneli kodu yazın.');
  // Six digits send themselves, without a tap on the button. A wrong code also empties the field
  // for the next try.
  await code.fill('999999');
  await expect(page.getByRole('alert')).toHaveText('Kod hatalı.');
  await expect(code).toHaveValue('');

  // Lets every open challenge run out on the server, so that even the right code comes too late.
  for (const challenge of server.world.challenges.values()) challenge.expiresAt = 0;
  await code.fill('123456');
  await expect(page.getByRole('alert')).toHaveText('Doğrulama süresi doldu. Lütfen yeniden giriş yapın.');
  await expect(signInHeading(page)).toBeVisible();
  // The password is still there, so one tap is enough to ask for a new challenge.
  await expect(passwordField(page)).toHaveValue(PASSWORD);

  await page.getByRole('button', { name: 'Giriş yap' }).click();
  await expect(code).toBeFocused();
  // Puts the text in at one go, as pasting does. The space in the middle has to be dropped for the
  // code to have its six digits.
  await page.keyboard.insertText('123 456');
  await expect(tabBar(page)).toBeVisible();
  // The three are 999999, the late 123456 and the final one. '12a' is not among them.
  expect(server.log.filter(({ path }) => path === '/auth/two-factor')).toHaveLength(3);
});

test('a server is kept only when it answers as one', async ({ page, server }) => {
  await openSignedOut(page, server);
  await page.goto(`${server.url}/sunucu`);
  const address = textbox(page, 'Adres');
  const save = page.getByRole('button', { name: 'Kaydet ve dene' });
  // Reads the server from the stored session, since the field shows only what was typed and not
  // what the app has kept.
  const chosen = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('mirelo:session') ?? '{}').state.server as string);

  // An answer does arrive, but it is a web page and not the description of a server.
  server.script({ path: '/config', times: 1, answer: { text: '<html>Merhaba</html>' } });
  await save.click();
  await expect(page.getByRole('alert')).toHaveText('Bu adres bir Mirelo sunucusu değil.');

  await address.fill('127.0.0.1:9');
  await save.click();
  await expect(page.getByRole('alert')).toHaveText('İnternet bağlantısı yok ya da sunucuya ulaşılamıyor.');
  await expect(address).toHaveValue('127.0.0.1:9');
  // Two failed attempts have left the earlier choice in place, although the field still shows the
  // new address.
  expect(await chosen()).toBe(server.url);

  // The last one asked decides, also when an earlier one answers after it.
  server.script({ path: '/config', times: 1, delay: 1500 });
  // This check takes 1.5 seconds to answer, and the demo is asked for meanwhile. The choice must
  // end as 'demo', whatever the first check says later.
  await address.fill(server.url);
  await address.press('Enter');
  await address.fill('DEMO');
  await address.press('Enter');
  await expect(page.getByText('Mirelo (tanıtım) sunucusuna bağlanıldı.')).toBeVisible();
  await expect(signInHeading(page)).toBeVisible();
  expect(await chosen()).toBe('demo');

  await page.goto(`${server.url}/sunucu`);
  // Surrounding spaces, a missing scheme and the path of the interface are all put right: what is
  // stored in the end is the plain server.url.
  await address.fill(` ${server.url.replace('http://', '')}/api/mobile/v1/ `);
  await save.click();
  await expect(page.getByText('Mirelo deneme sunucusuna bağlanıldı.')).toBeVisible();
  expect(await chosen()).toBe(server.url);
});

test('devices are listed, and a session is ended here or elsewhere', async ({ page, server }) => {
  const { deniz } = server.people;
  // A second session without a browser, so that the list has another device besides this one.
  server.signIn(deniz);
  await signIn(page, server, deniz, '/cihazlar');
  await expect(page.getByText('(bu cihaz)')).toHaveCount(1);
  const end = page.getByRole('button', { name: 'Kapat', exact: true });
  await expect(end).toHaveCount(2);

  // The first button belongs to the other device, as the warning about 'O cihaz' confirms. What
  // remains is this one, with a warning of its own and the sign-in page at its end.
  await end.first().click();
  await page.getByText('O cihaz yeniden giriş yapmak zorunda kalır.').waitFor();
  await page.getByText('Oturumu kapat', { exact: true }).click();
  await expect(page.getByText('Oturum kapatıldı')).toBeVisible();
  await expect(end).toHaveCount(1);

  await end.click();
  await page.getByText('Bu telefondan çıkış yapılır.').waitFor();
  await page.getByText('Oturumu kapat', { exact: true }).click();
  await expect(signInHeading(page)).toBeVisible();
});

test('an account is deleted with its password, though others hear of it first', async ({ page, server }) => {
  const { deniz, ece } = server.people;
  server.world.addConversation('direct_x', '', deniz.id, [deniz.id, ece.id]);
  await signIn(page, server, deniz, '/hesap-sil');
  const remove = page.getByRole('button', { name: 'Hesabımı kalıcı olarak sil' });
  await passwordField(page, 'Şifren').fill('yanlış');
  // A password alone does not unlock the button; the checkbox has to be ticked as well.
  await expect(remove).toBeDisabled();
  await page.getByRole('checkbox').click();
  await remove.click();
  await expect(page.getByText('Şifre hatalı.')).toBeVisible();
  await passwordField(page, 'Şifren').fill(PASSWORD);
  // Correcting the password takes the old complaint away before anything is sent.
  await expect(page.getByText('Şifre hatalı.')).toBeHidden();
  // Meanwhile the long poll learns that the session has ended, and then the answer gets lost.
  server.script({ method: 'DELETE', path: '/auth/account', times: 1, delay: 1000, fault: 'cut' });
  await remove.click();
  await expect(page.getByText('Hesabın silindi')).toBeVisible();
  await expect(signInHeading(page)).toBeVisible();
  // The notice about an ended session is for people who did not end it themselves. Here it would
  // contradict the message that the account is gone.
  await expect(page.getByText(/^Oturumunuz kapatıldı/)).toBeHidden();
  expect(server.people.deniz.name).toBe('Silinmiş hesap');
});

test('a business account is told where it is managed', async ({ page, server }) => {
  await signIn(page, server, server.people.ayse, '/hesap-sil');
  await expect(page.getByText('İşletme hesapları panelden yönetilir')).toBeVisible();
  // Without a checkbox there is no form, only the hint where to go.
  await expect(page.getByRole('checkbox')).toHaveCount(0);
});

test('a session that the server has ended signs out and says so', async ({ page, server }) => {
  await signIn(page, server, server.people.mert, '/mesajlar');
  const menu = page.getByText('Sessize al…');
  await page.getByText('Moda ekibi').hover();
  // The button stays down until the menu appears, which makes this a long press.
  await page.mouse.down();
  await expect(menu).toBeVisible();
  await page.mouse.up();
  // Revoking comes before waking: the request that was waiting must find the session already ended
  // when it looks.
  for (const session of server.world.sessions) session.revoked = true;
  server.world.wake(server.people.mert.id);
  // An open menu belongs to the page beneath and must not stay lying over the sign-in form.
  await expect(menu).toBeHidden();
  await expect(page.getByRole('alert')).toHaveText('Oturumunuz kapatıldı. Lütfen yeniden giriş yapın.');
  await fillSignIn(page, server.people.mert.email, PASSWORD);
  await expect(tabBar(page)).toBeVisible();
});

test('who signs in in one tab is signed in in all, and stays so when the session before ends', async ({
  page: old,
  server,
}) => {
  const { mert, ece } = server.people;
  await signIn(old, server, mert, '/mesajlar');
  await expect(tabBar(old)).toBeVisible();
  // A page of the same context shares its storage, so this is a second tab and not a second
  // browser.
  const page = await old.context().newPage();
  await page.goto(`${server.url}/ayarlar`);
  await page.getByText('Çıkış yap', { exact: true }).click();
  // The dialog repeats the label of the button that opened it, so the search is narrowed to the
  // dialog.
  await page.getByRole('dialog').getByText('Çıkış yap', { exact: true }).click();
  await expect(signInHeading(old)).toBeVisible();
  await fillSignIn(page, ece.email, PASSWORD);
  // Mert had a tab bar too, so its mere presence would prove nothing. The 'Profil' tab shows that
  // the old tab now belongs to Ece.
  await expect(tabBar(old).getByRole('tab', { name: 'Profil' })).toBeVisible();
  await page.goto(`${server.url}/mesajlar`);
  await expect(tabBar(page).getByRole('tab', { name: 'Profil' })).toBeVisible();
});

test('who forbids the browser to store anything can sign in all the same', async ({ page, server }) => {
  await page.addInitScript(() => {
    const get = () => {
      throw new DOMException('Access is denied.', 'SecurityError');
    };
    // Reading either property throws before any script of the page runs, and does so again after
    // each load.
    for (const store of ['localStorage', 'indexedDB']) Object.defineProperty(window, store, { get });
  });
  // Nor can another server be chosen beforehand.
  const site = 'https://mirelo.example';
  // The app asks its preset address, and each request is handed on to the test server with only
  // the origin exchanged.
  await page.route(`${site}/**`, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace(site, server.url) });
    await route.fulfill({ response });
  });
  await page.goto(`${server.url}/giris`);
  await page.getByRole('button', { name: 'Giriş yap' }).click();
  await fillSignIn(page, server.people.mert.email, PASSWORD);
  await expect(tabBar(page)).toBeVisible();
  // The server closes before the page, which is still asking.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('what was being sent ends with the session, and the next person finds nothing of the last', async ({
  page,
  server,
}) => {
  const { deniz, ece, mert } = server.people;
  // Ece is in this conversation but not in the next, so she should find one of Deniz's two on the
  // same browser.
  const shared = server.world.addConversation('group_x', 'Piknik', deniz.id, [deniz.id, ece.id]);
  server.world.addConversation('group_x', 'Ece duymasın', deniz.id, [deniz.id, mert.id]);
  await signIn(page, server, deniz, '/mesajlar');
  await page.getByText('Piknik').click();
  const network = await page.context().newCDPSession(page);
  // Only the upload is slowed, to 100,000 bytes a second; -1 leaves the download without a limit.
  const slow = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 100_000 };
  await network.send('Network.emulateNetworkConditions', slow);
  await page.getByRole('button', { name: 'Ek ekle' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Galeri', exact: true }).click();
  // Spaces after the drawing bring it to 3,000,000 bytes. At the speed above that takes about 30
  // seconds, enough to sign out in the middle.
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>'.padEnd(3_000_000);
  await (await chooser).setFiles([{ name: 'a.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(drawing) }]);
  // A percentage on the screen proves that the upload has begun before the conversation is left.
  await expect(page.getByText(/^%\d+$/)).toBeVisible();
  await page.getByRole('button', { name: 'Geri' }).click();

  // The server does not hear of the sign-out, and would still take the photo.
  server.script({ path: '/auth/logout', fault: 'refuse' });
  // Set up before the sign-out, because the upload may be broken off the moment it happens.
  const stopped = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/attachments'));
  await page.getByRole('tab', { name: 'Profil' }).click();
  await page.getByText('Çıkış yap', { exact: true }).click();
  await page.getByRole('dialog').getByText('Çıkış yap', { exact: true }).click();
  await stopped;

  await fillSignIn(page, ece.email, PASSWORD);
  await page.getByText('Sonra', { exact: true }).click();
  // Seeing 'Piknik' first makes sure that the list has loaded. Before that, the missing name below
  // would mean nothing.
  await expect(page.getByText('Piknik')).toBeVisible();
  await expect(page.getByText('Ece duymasın')).toHaveCount(0);
  // Asked of the server, as a photo that got through after all would have become a message here.
  expect(shared.messages).toEqual([]);
});

test('who cannot sign in learns whether that is the app’s age or a lost answer', async ({ page, server }) => {
  const { mert } = server.people;
  // Gives Mert a second factor, so that a correct password leads to the code and not into the app.
  mert.twoFactor = '123456';
  await openSignedOut(page, server);
  server.script({
    path: '/auth/login',
    times: 1,
    answer: { status: 426, body: { message: 'Uygulamayı güncelleyin.' } },
  });
  await fillSignIn(page, mert.email, PASSWORD);
  await expect(page.getByText('Uygulamayı güncelleyin.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Sayfayı yenile' })).toBeVisible();
  // The refusal was scripted for one request, so this attempt goes through to the code.
  await fillSignIn(page, mert.email, PASSWORD);

  // The server takes the code, and with it the challenge.
  server.script({ path: '/auth/two-factor', times: 1, fault: 'cut' });
  const code = page.getByRole('textbox', { name: '6 haneli kod' });
  await code.fill('123456');
  await expect(code).toHaveValue('');
  // The same correct code fails now, since its challenge is used up. The app has to blame the lost
  // connection and not the code.
  await code.fill('123456');
  await expect(page.getByText('Bağlantı koptu. Lütfen yeniden giriş yapın.')).toBeVisible();
  await expect(signInHeading(page)).toBeVisible();
});

test('an app too old for its server is locked', async ({ page, server }) => {
  // The pattern fits any path that is not empty, so whatever the app asks for, it is told to
  // update.
  server.script({
    path: /./,
    answer: { status: 426, body: { error: { code: 'upgrade_required', message: 'Uygulamayı güncelleyin.' } } },
  });
  await signIn(page, server, server.people.mert);
  await expect(page.getByRole('button', { name: 'Sayfayı yenile' })).toBeVisible();
  // The page beneath may say the same.
  await expect(page.getByText('Uygulamayı güncelleyin.').last()).toBeVisible();
  // The tabs lie beneath and cannot be reached, by a finger or by keys.
  await expect(page.getByRole('tab').first().click({ trial: true, timeout: 1000 })).rejects.toThrow(/inert/);
  const buttons = new Set<string | undefined>();
  // Six presses are more than the two buttons need, so the focus goes round and would show a way
  // out to the tabs.
  for (let i = 0; i < 6; i += 1) {
    await page.keyboard.press('Tab');
    buttons.add(await page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? undefined));
  }
  // undefined stands for the moments when the focused element has no label. The label of any tab
  // would make the sets differ.
  expect(buttons).toEqual(new Set(['Sayfayı yenile', 'Çıkış yap', undefined]));
});
