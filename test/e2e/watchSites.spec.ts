/*
 * Plays a film inside a web site's page, with `answerSite` in the place of the site's server. It
 * serves the film in parts and `PAGE`, which carries `SITE_AGENT` and passes messages between it
 * and the app. The tests set this route before they open the watching screen, then steer the
 * session on the server and read the videos in the frame. What the app or a commercial does to a
 * video must leave the session alone; what the viewer does must reach it.
 */
import { readFileSync } from 'node:fs';
import type { Page, Route } from '@playwright/test';
import { expectedPosition } from '@/watch/core/serverClock';
import { SITE_AGENT } from '@/watch/sources/siteAgent';
import { expect, test } from './fixtures.ts';

/**
 * Also the prefix by which `answerSite` knows the page, with `?reklam` or without; other addresses
 * get the film.
 */
const SITE = 'https://film.mirelo.test/dizi';

// The phone's web view puts the agent into every site. A browser cannot, so this site brings it along.
const PAGE = `<!doctype html><title>Dizi</title>
<video src="/film.webm" muted playsinline preload="auto" style="width:100%"></video>
<script>
const film = document.querySelector('video');
// As TV channels do: the commercial lies over the film, which stands still until it is over.
window.showCommercial = (seconds) => {
  const over = film.cloneNode();
  film.pause();
  Object.defineProperty(over, 'duration', { value: seconds });
  over.style = 'position:absolute;left:0;top:' + film.offsetTop + 'px;width:' + film.offsetWidth + 'px';
  over.ontimeupdate = () => {
    if (over.currentTime < seconds) return;
    Object.defineProperty(over, 'ended', { value: true });
    over.pause();
    setTimeout(() => { over.remove(); film.play(); }, 600);
  };
  document.body.append(over);
  over.play();
};
// One comes before the film, whenever the page is loaded.
if (location.search) showCommercial(5);
window.ReactNativeWebView = { postMessage: (text) => parent.postMessage({ mireloPage: text }, '*') };
addEventListener('message', ({ data }) => { if (data.mireloRun) (0, eval)(data.mireloRun); });
${SITE_AGENT}
</script>`;

/** The site's own server. A player jumps only in a film that comes in parts. */
async function answerSite(route: Route): Promise<void> {
  const request = route.request();
  if (request.url().startsWith(SITE)) return route.fulfill({ contentType: 'text/html', body: PAGE });
  const film = readFileSync('test/film.webm');
  // `bytes=1000-` gives 1000, and no header gives 0. An end in the header isn't read: of a film of
  // 5000 bytes, the answer is `bytes 1000-4999/5000` with the last 4000.
  const from = Number(/^bytes=(\d+)-/.exec(request.headers().range ?? '')?.[1] ?? 0);
  return route.fulfill({
    status: 206,
    contentType: 'video/webm',
    headers: { 'Accept-Ranges': 'bytes', 'Content-Range': `bytes ${from}-${film.length - 1}/${film.length}` },
    body: film.subarray(from),
  });
}

/**
 * Finds two while a commercial runs: the film first, then the commercial, which is appended after
 * it.
 */
const videosOn = (phone: Page) => phone.locator('iframe').contentFrame().locator('video');

test('a web site plays in step, and what one does with its video happens to all', async ({ server, openAs }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  server.watching.start(place, SITE, 'all');
  const session = () => server.watching.view(place)!;

  const phone = await openAs(server.people.mert);
  await phone.route('https://film.mirelo.test/**', answerSite);
  await phone.goto(`${server.url}/izle/${server.team}`);
  // Another member has chosen the address, so it opens only if one wants it.
  await phone.getByText('Bu site Mirelo dışında bir site: film.mirelo.test.').waitFor();
  // The app's page is the only frame, so nothing of the site has loaded before the tap below.
  expect(phone.frames()).toHaveLength(1);
  await phone.getByRole('button', { name: 'film.mirelo.test sitesine devam et' }).click();
  await expect(phone.getByLabel('Adres: film.mirelo.test', { exact: true })).toBeVisible();

  const video = videosOn(phone);
  const isPlaying = () => video.evaluate((one: HTMLVideoElement) => !one.paused);
  const position = () => video.evaluate((one: HTMLVideoElement) => one.currentTime);
  server.watching.control(place, { action: 'play', position: 120 });
  await expect.poll(isPlaying, { timeout: 0 }).toBe(true);
  // Longer than what the app's own commands do is kept apart from what the viewer does.
  await expect.poll(position, { timeout: 0 }).toBeGreaterThan(124);
  // `position` is where the last command put the film, not where it is now. Still 120 after 4 s
  // means that the jump and start made for the app weren't taken for the viewer's.
  expect(session()).toMatchObject({ state: 'playing', position: 120 });

  // A pause just after a command counts as the app's own, and the film goes on: then the viewer tries again.
  await expect(async () => {
    // Pauses the video directly, past the app. Each try gives the server 3 s to hear of it, then
    // `toPass` begins again.
    await video.evaluate((one: HTMLVideoElement) => one.pause());
    await expect.poll(() => session().state, { timeout: 3000 }).toBe('paused');
  }).toPass();
  expect(Math.abs(session().position - (await position()))).toBeLessThan(0.5);
});

test('commercials on a web site move nobody, and the film goes on where the others are', async ({ server, openAs }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  server.watching.start(place, `${SITE}?reklam`, 'all');
  // If a commercial's end were taken for the film's, this one would come on, and the address
  // checked last would differ.
  server.watching.control(place, { action: 'queue_add', url: 'https://film.mirelo.test/ikinci.webm' });
  server.watching.control(place, { action: 'play', position: 200 });
  const session = () => server.watching.view(place)!;

  const phone = await openAs(server.people.ayse);
  await phone.route('https://film.mirelo.test/**', answerSite);
  await phone.goto(`${server.url}/izle/${server.team}`);
  await phone.getByRole('button', { name: 'film.mirelo.test sitesine devam et' }).click();
  const videos = videosOn(phone);
  await videos.first().waitFor();
  const ahead = () =>
    videos
      .evaluateAll((videos) => {
        const [film, over] = videos as HTMLVideoElement[];
        // There is no position while a commercial is shown or the film stands, and `ahead` is then
        // false. Otherwise less than 1 s is allowed: seven seconds after starting at 200, a film
        // at 206.4 passes against 207.
        return over || film!.paused ? null : film!.currentTime;
      })
      .then((at) => at !== null && Math.abs(at - expectedPosition(session(), server.watching.now())) < 1);
  await expect.poll(ahead, { timeout: 0 }).toBe(true);
  // The film stands still for the commercial and 0.6 s more, so the first leaves it some 2.6 s
  // behind, too far for `ahead`. It has to jump to catch up.
  for (const seconds of [2, 6]) {
    await videos.first().evaluate(`showCommercial(${seconds})`);
    await expect(videos).toHaveCount(2);
    await expect(videos).toHaveCount(1, { timeout: 30_000 });
    await expect.poll(ahead, { timeout: 0 }).toBe(true);
  }
  // No pause, end or jump on the way became a command.
  expect(session()).toMatchObject({ state: 'playing', position: 200, url: `${SITE}?reklam` });
});
