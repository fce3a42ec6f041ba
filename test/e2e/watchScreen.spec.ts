/*
 * Goes through the watching screen as its users do: choosing and queueing a film, chatting under
 * it, leaving it for another chat, using full screen, and meeting a film that can't be shown. The
 * phones act by taps, and the tests check what a phone shows or what the server's session holds.
 * Where a film's address is typed in, `openWatch` swaps it on the way to the server; the
 * full-screen tests start the session on the server themselves.
 */
import type { Browser, Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { expect, newPhone, signIn, test } from './fixtures.ts';
import { inStep } from './watchPhones.ts';

test.describe.configure({ timeout: 300_000 });

/**
 * It has 70 letters and no space or hyphen, so a line that shows the film's name finds no place to
 * break.
 */
const LONG = 'muvaffakiyetsizlestiricilestiriveremeyebileceklerimizdenmissinizcesine';
const linkTo = (name: string) => `https://film.mirelo.test/${name}.webm`;

/** A phone whose links to films lead to the server's small one. */
async function openWatch(browser: Browser, server: TestServer, account: Account, query = ''): Promise<Page> {
  const phone = await newPhone(browser);
  await phone.route(/\/watch(\/control)?$/, (route) => {
    const postData = route.request().postData()?.replace('https://film.mirelo.test', `${server.url}/film`);
    return route.continue({ postData });
  });
  await signIn(phone, server, account, `/izle/${server.team}${query}`);
  return phone;
}

/**
 * Without `exact`, a name matches any part of a label in upper or lower case, and 'Bitir' would
 * also find 'Oturumu bitir'.
 */
const button = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true });

test('two people choose a film, watch, pause, write, queue and end it', async ({ server, browser }) => {
  const { ayse, mert } = server.people;
  const team = server.world.conversations.get(server.team)!;
  // More than the chat can show at once, so seeing number 40 later proves that it opened at the
  // end.
  for (let i = 1; i <= 40; i += 1)
    server.world.addMessage(team, { type: 'text', userId: ayse.id, body: `${i}. mesaj` });
  const mine = await openWatch(browser, server, ayse, '?yeni=1');
  const theirs = await openWatch(browser, server, mert);
  await theirs.getByText('Şu anda birlikte izlenen bir video yok.').waitFor();

  await mine.getByRole('textbox', { name: 'Bağlantı' }).fill(linkTo(LONG));
  // Lets Mert steer too, which his tap on 'Oynat' below relies on.
  await mine.getByRole('radio', { name: 'Herkes' }).click();
  await button(mine, 'Başlat').click();
  const session = () => server.watching.view({ account: ayse, key: server.team, admin: true })!;

  await button(theirs, 'Oynat').click();
  await expect.poll(() => session().state).toBe('playing');
  await inStep(session, [mine, theirs]);
  await button(mine, 'Duraklat').click();
  await expect.poll(() => session().state).toBe('paused');
  await inStep(session, [mine, theirs]);

  // Both chats are the conversation's own, and open at its newest message.
  await expect(theirs.getByText('40. mesaj')).toBeInViewport();
  await mine.getByRole('textbox', { name: 'Mesaj' }).fill('Bu sahneye bak: ||katil uşak||');
  // Another button comes beneath the finger.
  await button(mine, 'Gönder').dblclick();
  await expect(mine.getByRole('dialog')).toHaveCount(0);
  // The chat under a film keeps hidden text hidden.
  await expect(theirs.getByText('Bu sahneye bak: ▒▒▒')).toBeVisible();

  await button(theirs, 'Sıraya video ekle').click();
  await theirs.getByRole('textbox', { name: 'Bağlantı' }).fill(linkTo('iki'));
  await button(theirs, 'Sıraya ekle').click();
  await expect(mine.getByText('Sırada · Mert', { exact: false })).toBeVisible();

  await button(mine, 'Diğer seçenekler').click();
  await button(mine, 'Oturum seçenekleri').click();
  await button(mine, 'Oturumu bitir').click();
  // These notices soon go away again.
  const notices = [mine.getByText('Birlikte İzle bitirildi'), theirs.getByText('Birlikte İzle sona erdi')];
  // The waits start before the tap that confirms the end, so a notice can't come and go unseen.
  await Promise.all([...notices.map((notice) => notice.waitFor()), button(mine, 'Bitir').click()]);
  await expect(theirs).not.toHaveURL(/izle/);
});

test('a message tapped over an open panel opens, the film goes along, and what was typed waits', async ({
  server,
  browser,
}) => {
  const { ayse, mert } = server.people;
  const chat = server.world.addConversation('direct', '', null, [ayse.id, mert.id]);
  const phone = await openWatch(browser, server, ayse, '?yeni=1');
  // Looked up anew at each use: first it is the field that starts a film, later the one in the
  // queue's panel.
  const link = phone.getByRole('textbox', { name: 'Bağlantı' });
  await link.fill(linkTo('bir'));
  await button(phone, 'Başlat').click();
  await button(phone, 'Sıraya video ekle').click();
  await link.fill('https://vimeo.com/12');

  server.world.addMessage(chat, { type: 'text', userId: mert.id, body: 'Kapıda biri var' });
  // The notice is looked for inside the open panel's dialog, where it can be tapped without
  // closing the panel first.
  await phone.getByRole('dialog').getByText('Kapıda biri var').click();
  await expect(phone).toHaveURL(new RegExp(`/sohbet/${chat.id}$`));
  await expect(button(phone, "Birlikte İzle'den ayrıl")).toBeVisible();
  await expect(phone.locator('iframe')).toHaveCount(1);

  await phone.goBack();
  await expect(link).toHaveValue('https://vimeo.com/12');
  await expect(button(phone, "Birlikte İzle'den ayrıl")).toBeHidden();
  await expect(phone.locator('iframe')).toHaveCount(1);
});

test('full screen can be used and left, whatever the film does', async ({ server, openAs }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  // This address is a page and not a film file, so the phone asks before it opens, and 'Vazgeç'
  // below says no.
  server.watching.start(place, 'https://film.mirelo.test/dizi', 'all');
  const phone = await openAs(server.people.mert, `/izle/${server.team}`);
  await button(phone, 'Diğer seçenekler').click();
  await button(phone, 'Tam ekran').click();
  await button(phone, 'Vazgeç').click();
  await expect(phone.getByText('Site açılmadı: film.mirelo.test')).toBeVisible();

  server.watching.control(place, { action: 'video', url: `${server.url}/yok.mp4` });
  await expect(phone.getByText('Video bulunamadı ya da gizli.')).toBeVisible();
  // The controls hide by themselves.
  const leave = button(phone, 'Tam ekrandan çık');
  await expect(leave).toBeHidden();
  // A tap on the film brings the controls back, and `leave` has to be pressed before they hide
  // again.
  await phone.mouse.click(180, 300);
  await leave.click();
  await expect(leave).toBeHidden();
  // A hidden `leave` could also mean controls that went away by themselves, so a button of the
  // ordinary screen is looked for as well.
  await expect(button(phone, 'Küçült')).toBeVisible();
});

test('whoever sees a film without sound can leave full screen', async ({ server, openAs }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  server.watching.start(place, `${server.url}/film/bir.webm`, 'all');
  const phone = await openAs(server.people.mert, '/mesajlar');
  // Takes effect from the next page load, hence the sign-in on another screen first and the film's
  // page after it.
  await phone.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      // Acts like a browser that forbids sound before a tap: a film with sound is refused with
      // `NotAllowedError`, a muted one plays. The app has to go on in silence and offer the button
      // awaited below.
      return this.muted ? play.call(this) : Promise.reject(new DOMException('', 'NotAllowedError'));
    };
  });
  await phone.goto(`${server.url}/izle/${server.team}`);
  server.watching.control(place, { action: 'play' });
  const silent = button(phone, 'Ses kapalı, açmak için dokunun');
  await expect(silent).toBeVisible({ timeout: 60_000 });
  await button(phone, 'Diğer seçenekler').click();
  await button(phone, 'Tam ekran').click();
  await expect(silent).toBeVisible();
  await button(phone, 'Tam ekrandan çık').click();
  await expect(button(phone, 'Küçült')).toBeVisible();
});

test('an address of no conversation offers no film', async ({ server, openAs }) => {
  // `yeni=1` asks for the panel that starts a film, so if it stays away, that is due to the
  // unknown id.
  const phone = await openAs(server.people.ayse, '/izle/99999?yeni=1');
  await expect(phone.getByText('Sohbet bulunamadı.')).toBeVisible();
  // The panel that begins a film would have come by now.
  await phone.waitForTimeout(500);
  await expect(phone.getByText('Video seç')).toHaveCount(0);
  await expect(phone.getByRole('textbox')).toHaveCount(0);
});
