/*
 * Plays calls between two or three phones against a test server, from ringing to hanging up, with
 * lost lines, refused devices and several phones of one account. A test puts a conversation into
 * the server's world, opens phones through `openPhone`, and then works with the buttons and texts
 * that a user has. That a call really runs is measured in the page, by sound and pictures that
 * keep arriving. After each test `openPhone` waits until every page still open has no connection,
 * track or call timer left, so a test has to end its calls.
 */
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { allowEverything, camerasOf, expectMore, received, test } from './callPhones.ts';
import { expect } from './fixtures.ts';
import { tabBar } from './parts.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * A text can stand on the page more than once, as a note of an earlier call may; the last one in
 * the page is checked.
 */
const sees = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();
/**
 * Matches the clock during the first ten seconds of a call: 0:07 fits, 0:12 does not. Use it soon
 * after the answer.
 */
const runs = (page: Page) => sees(page, /^0:0\d$/);

/** Two people who know each other, and the address of their conversation. */
function addChat(server: TestServer, one: Account, other: Account): string {
  const chat = server.world.addConversation('direct', '', null, [one.id, other.id]);
  // The message also gives the conversation a line to be found by: the test of signing out opens
  // it by clicking this text.
  server.world.addMessage(chat, { type: 'text', userId: one.id, body: 'Selam' });
  return `/sohbet/${chat.id}`;
}

test('two people talk, see each other, and either of them hangs up', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  // The callee opens without a path and so stands at /mesajlar, while the caller is in the
  // conversation. Each has to come back to its own place after the call.
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];

  await press(caller, 'Sesli ara');
  await sees(caller, 'Çalıyor…');
  await sees(callee, 'Gelen sesli arama');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  // Waits for growth over a first reading on each side, so sound that arrived earlier does not
  // count, and a talk that works in one direction only fails.
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);
  await press(callee, 'Sessiz');
  await sees(caller, 'Karşı tarafın mikrofonu kapalı');
  await press(callee, 'Bitir');
  await sees(caller, 'Arama sona erdi');
  await expect(caller).toHaveURL(server.url + chat);
  await expect(callee).toHaveURL(`${server.url}/mesajlar`);

  await press(caller, 'Görüntülü ara');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  await Promise.all([expectMore(caller, 'pictures'), expectMore(callee, 'pictures')]);
  await press(caller, 'Bitir');
  await sees(callee, 'Arama sona erdi');
});

test('cameras come on later, both at once, and each sees the other', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  // The caller's browser refuses any wish that includes video, so this video call has to go on
  // with sound alone.
  const [caller, callee] = [await openPhone(ayse, chat, ['video']), await openPhone(mert)];
  await press(caller, 'Görüntülü ara');
  // In place of this button comes the one that ends the call.
  await callee.getByRole('button', { name: 'Kamerasız' }).dblclick();
  // The clock runs on both sides only if the second click of the pair has not ended the call.
  await Promise.all([runs(caller), runs(callee)]);
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);
  expect((await received(caller)).pictures + (await received(callee)).pictures).toBe(0);

  // The list of refused devices is read at each wish for a camera, so the change holds without
  // loading the page again.
  await allowEverything(caller);
  // Both press together, so that the change from one side can cross the change from the other.
  await Promise.all([press(caller, 'Kamera aç'), press(callee, 'Kamera aç')]);
  await Promise.all([expectMore(caller, 'pictures'), expectMore(callee, 'pictures')]);
  await press(caller, 'Bitir');
});

test('who call each other at the same moment have one call', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [one, other] = [await openPhone(ayse, chat), await openPhone(mert, chat)];
  // Slows the realtime path by three seconds, so that the second person can start a call before
  // hearing of the first one.
  server.script({ path: /^\/realtime/, delay: 3000 });
  await press(one, 'Sesli ara');
  await sees(one, 'Çalıyor…');
  await press(other, 'Görüntülü ara');
  // The second person's own call gives way: an incoming voice call shows in its place, and
  // answering that one joins the two.
  await sees(other, 'Gelen sesli arama');
  await press(other, 'Cevapla');
  await Promise.all([runs(one), runs(other)]);
  await Promise.all([expectMore(one, 'sound'), expectMore(other, 'sound')]);
  // The other camera was on for the own call, and nobody has agreed to be seen in this one.
  expect((await received(one)).pictures).toBe(0);
  await press(other, 'Bitir');
});

test('a call is declined, missed, called off, and told that somebody is busy', async ({ server, openPhone }) => {
  const { ayse, mert, deniz } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];

  await press(caller, 'Sesli ara');
  await press(callee, 'Reddet');
  await sees(caller, 'Arama reddedildi');
  await expect(caller).toHaveURL(server.url + chat);

  server.calls.ringSeconds = 2;
  await press(caller, 'Sesli ara');
  await sees(callee, 'Gelen sesli arama');
  // Both are looked for side by side, because the reason for an end stands for a short time. One
  // after the other, the second could be gone already.
  await Promise.all([sees(caller, 'Cevap yok'), sees(callee, 'Cevapsız arama')]);
  await expect(caller).toHaveURL(server.url + chat);
  // The calls that follow must ring long enough for all their steps; with two seconds they could
  // end as missed.
  server.calls.ringSeconds = 45;

  // The server makes the call after its caller has given up: nobody's phone may go on ringing for it.
  const slow = server.script({ path: /\/calls$/, delay: 1500 });
  await press(caller, 'Sesli ara');
  await sees(caller, 'Aranıyor…');
  await press(caller, 'Bitir');
  await sees(caller, 'Arama iptal edildi');
  await sees(callee, 'Cevapsız arama');
  await expect(callee).toHaveURL(`${server.url}/mesajlar`);
  // The delay was set without a number of times, so it is taken back by hand before the next
  // calls.
  slow();

  const third = await openPhone(deniz, addChat(server, deniz, mert));
  // The caller has to be back in the conversation, where the button for the next call is.
  await expect(caller).toHaveURL(server.url + chat);
  await press(caller, 'Sesli ara');
  await sees(callee, 'Gelen sesli arama');
  // The callee has not answered anybody yet: a phone that merely rings counts as busy too.
  await press(third, 'Sesli ara');
  await sees(third, 'Meşgul — başka bir görüşmede');
  await press(caller, 'Bitir');
  await sees(callee, 'Cevapsız arama');
});

test('a line that is gone for ten seconds comes back', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  const network = await callee.context().newCDPSession(callee);
  // A throughput of -1 sets no limit in this command, so `line` by itself slows nothing.
  const line = { latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
  // Connections feel a cut only when they were made under some rule.
  await network.send('Network.emulateNetworkConditions', { ...line, offline: false, downloadThroughput: 1e9 });
  await press(caller, 'Sesli ara');
  await press(callee, 'Cevapla');
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);

  await network.send('Network.emulateNetworkConditions', { ...line, offline: true });
  await sees(caller, 'Bağlantı zayıf, yeniden bağlanıyor…');
  // The cut lasts these five seconds and, before them, the time that the caller needs to notice
  // it.
  await callee.waitForTimeout(5000);
  await network.send('Network.emulateNetworkConditions', { ...line, offline: false });
  // Any clock below one minute will do here, since `runs` would fail once ten seconds of the call
  // have passed.
  await Promise.all([sees(caller, /^0:\d\d$/), sees(callee, /^0:\d\d$/)]);
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);
  await press(caller, 'Bitir');
  await sees(callee, 'Arama sona erdi');
});

test('whoever hangs up without a line and calls again is heard', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await press(caller, 'Sesli ara');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  await caller.context().setOffline(true);
  await press(caller, 'Bitir');
  // Hanging up has to bring the caller back without any answer from the server, as the line is
  // still cut here.
  await expect(caller).toHaveURL(server.url + chat);
  await caller.context().setOffline(false);
  await press(caller, 'Sesli ara');
  await press(callee, 'Cevapla');
  // The clock alone would not show that the new call has a working connection after the old one
  // ended on one side; arriving sound does.
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);
  await press(caller, 'Bitir');
});

test('a second phone that refuses without a line leaves the talk on the first alone', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  // The callee and the second phone belong to the same account, so one call rings on both.
  const [caller, callee, second] = [await openPhone(ayse, chat), await openPhone(mert), await openPhone(mert)];
  await press(caller, 'Sesli ara');
  await sees(second, 'Gelen sesli arama');
  await second.context().setOffline(true);
  // This refusal cannot reach the server yet, and by the time it can, the first phone has
  // answered.
  await press(second, 'Reddet');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  await second.context().setOffline(false);
  // Within this time it says what it could not say before.
  await second.waitForTimeout(2500);
  // Sound must still grow after the late refusal; a call ended by it would stay at its last value.
  await Promise.all([expectMore(caller, 'sound'), expectMore(callee, 'sound')]);
  await press(caller, 'Bitir');
});

test('a call is answered though the line breaks at that moment', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await press(caller, 'Sesli ara');
  server.script({ path: /\/accept$/, fault: 'lose', times: 1 });
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  // The first request was carried out (200) and its answer lost. The phone asks again and gets
  // 409, which it must not take for a failed call: both clocks already run.
  expect(server.log.filter(({ path }) => path.endsWith('/accept')).map(({ status }) => status)).toEqual([200, 409]);
  await press(caller, 'Bitir');
});

test('a call that rings behind another screen is answered or called off', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await press(caller, 'Sesli ara');
  await sees(callee, 'Gelen sesli arama');
  // Going back leaves the screen of the call but not the call, which goes on ringing behind a
  // button that leads back to it.
  await callee.goBack();
  await callee.getByRole('button', { name: 'Aramaya dön' }).filter({ hasText: 'arıyor' }).click();
  await sees(callee, 'Gelen sesli arama');
  await caller.goBack();
  await caller.getByRole('button', { name: 'Aramaya dön' }).filter({ hasText: 'çalıyor' }).click();
  await press(caller, 'Bitir');
  await sees(callee, 'Cevapsız arama');
});

test('whoever closes the page or loads it anew hangs up', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee, closed] = [await openPhone(ayse, chat), await openPhone(mert), await openPhone(ayse, chat)];
  await press(closed, 'Sesli ara');
  await sees(callee, 'Gelen sesli arama');
  // By default, closing a page skips its handlers for leaving. With this option they run, as when
  // a user closes the tab, and the app can hang up.
  await closed.close({ runBeforeUnload: true });
  await sees(callee, 'Cevapsız arama');

  await press(caller, 'Sesli ara');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  await callee.reload();
  // The phone that was loaded anew must say so too, although nothing in its memory of the page is
  // left from the call.
  await Promise.all([sees(caller, 'Arama sona erdi'), sees(callee, 'Arama sona erdi')]);
});

test('the other camera takes the place of the first, here and at the other side', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await press(caller, 'Görüntülü ara');
  await press(callee, 'Cevapla');
  await expectMore(callee, 'pictures');
  await press(caller, 'Çevir');
  // The list must hold exactly one name, so the first camera has to be closed and not just left
  // out of the picture.
  await expect.poll(() => camerasOf(caller)).toEqual(['fake_device_1']);
  // The second of the browser's cameras measures depth, which no connection carries.
  await press(caller, 'Çevir');
  await expect.poll(() => camerasOf(caller)).toEqual(['fake_device_2']);
  // Pictures are asked for after this second change and not after the first, because the camera in
  // between has none to send.
  await expectMore(callee, 'pictures');
  await press(caller, 'Bitir');
});

test('without a microphone there is no call, and both hear why', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  const chat = addChat(server, ayse, mert);
  const [mute, other] = [await openPhone(ayse, chat, ['audio']), await openPhone(mert, chat)];
  await press(mute, 'Sesli ara');
  await sees(mute, /^Mikrofon izni gerekli/);
  await expect(mute).toHaveURL(server.url + chat);
  await press(other, 'Sesli ara');
  // Answering needs the microphone as well. The failed answer turns into a refusal, so the other
  // side does not go on ringing.
  await press(mute, 'Cevapla');
  await sees(mute, /^Mikrofon izni gerekli/);
  await sees(other, 'Arama reddedildi');
});

test('whoever is signed out is heard no more', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  server.calls.staleMs = 3000;
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await press(caller, 'Görüntülü ara');
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  // Runs over all sessions: those of the caller become revoked, and for everyone else the flag is
  // set to false.
  for (const session of server.world.sessions) session.revoked = session.userId === ayse.id;
  // Why a call is over is said for two seconds only.
  await Promise.all([sees(caller, /^Oturumunuz kapatıldı/), sees(callee, 'Bağlantı koptu')]);
});

test('over other screens a call leaves its pill, which covers nothing and keeps its clock', async ({
  server,
  openPhone,
}) => {
  const { ayse, mert } = server.people;
  // A very long name on a screen 320 pixels wide leaves the clock in the pill the least room.
  mert.name = 'Mustafa Abdurrahmanoğullarından Karahisarlı';
  const chat = addChat(server, ayse, mert);
  const [caller, callee] = [await openPhone(ayse, chat), await openPhone(mert)];
  await caller.setViewportSize({ width: 320, height: 640 });
  await press(caller, 'Sesli ara');
  await press(callee, 'Cevapla');
  await runs(caller);
  await caller.goBack();
  const clock = caller.getByText(/^· 0:0\d$/);
  await expect(clock).toBeInViewport({ ratio: 1 });
  // Text that is cut off is wider than its box: 60 pixels in a box of 48 would fail here, even
  // with the box itself fully in view.
  expect(await clock.evaluate((text) => text.scrollWidth <= text.clientWidth)).toBe(true);
  // A click waits until the button itself can receive it, so this fails if the pill lies over it.
  await press(caller, 'Geri');
  await expect(tabBar(caller)).toBeVisible();
  await press(caller, 'Aramaya dön');
  await press(caller, 'Bitir');
});

test('a call is answered over a film and a half-written poll, and both are there afterwards', async ({
  server,
  openPhone,
}) => {
  const { ayse, mert } = server.people;
  const place = { account: ayse, key: server.team, admin: true };
  server.watching.start(place, `${server.url}/film/bir.webm`, 'all');
  server.watching.control(place, { action: 'play' });
  const [caller, callee] = await Promise.all([
    openPhone(ayse, addChat(server, ayse, mert)),
    openPhone(mert, `/izle/${server.team}`),
  ]);
  const isFilmMuted = async () => {
    for (const frame of callee.frames()) {
      const film = frame.locator('video[src*="/film/"]');
      if (await film.count()) return film.evaluate((video: HTMLVideoElement) => video.muted);
    }
    // Null while no frame has the film: neither of the expected values matches it, so the polls go
    // on until the film is there.
    return null;
  };

  await press(callee, 'Küçült');
  await press(callee, 'Ek ekle');
  await press(callee, 'Anket');
  const question = callee.getByLabel('Anket sorusu');
  await question.fill('Cumartesi kim açıyor?');
  await expect.poll(isFilmMuted).toBe(false);

  await press(caller, 'Sesli ara');
  await sees(callee, 'Gelen sesli arama');
  // The call has to hide the question without throwing it away: the same field is read again after
  // hanging up.
  await expect(question).toBeHidden();
  await expect.poll(isFilmMuted).toBe(true);
  await press(callee, 'Cevapla');
  await Promise.all([runs(caller), runs(callee)]);
  await press(callee, 'Bitir');
  await expect(question).toHaveValue('Cumartesi kim açıyor?');
  await expect.poll(isFilmMuted).toBe(false);
});

test('who signs out during a call hangs up, and is told of no fault', async ({ server, openPhone }) => {
  const { ayse, mert } = server.people;
  addChat(server, ayse, mert);
  const [one, other] = [await openPhone(ayse), await openPhone(mert)];
  // Comes to the conversation through the list, so that going back twice later leads from the call
  // to the conversation and then to the tabs.
  await one.getByText('Selam').click();
  await press(one, 'Sesli ara');
  await press(other, 'Cevapla');
  await runs(one);
  await one.goBack();
  await expect(one).toHaveURL(/sohbet/);
  await one.goBack();
  await tabBar(one).getByRole('tab', { name: /^Daha/ }).click();
  await press(one, 'Ayarlar');
  // The phone hears late that the server has ended the session.
  server.script({ path: '/auth/logout', delay: 2000 });
  await press(one, 'Çıkış yap');
  await one.getByRole('dialog').getByRole('button', { name: 'Çıkış yap' }).click();
  await sees(other, 'Arama sona erdi');
  await expect(one.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
  // Looked for after the sign-in screen is up. The words for a session ended by the server must
  // not meet somebody who has signed out by choice.
  await expect(one.getByText(/^Oturumunuz kapatıldı/)).toHaveCount(0);
});
