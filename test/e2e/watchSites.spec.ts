import { readFileSync } from 'node:fs';
import type { Frame, Route } from '@playwright/test';
import { SITE_AGENT } from '@/watch/sources/siteAgent';
import { expect, test } from './fixtures.ts';

const SITE = 'https://film.mirelo.test/dizi';

// The phone's web view puts the agent into every site. A browser cannot, so this site brings it along.
const PAGE = `<!doctype html><title>Dizi</title>
<video src="/film.webm" muted playsinline preload="auto" style="width:100%"></video>
<script>
window.ReactNativeWebView = { postMessage: (text) => parent.postMessage({ mireloPage: text }, '*') };
addEventListener('message', ({ data }) => { if (data.mireloRun) (0, eval)(data.mireloRun); });
${SITE_AGENT}
</script>`;

/** The site's own server. A player jumps only in a film that comes in parts. */
async function answerSite(route: Route): Promise<void> {
  const request = route.request();
  if (request.url() === SITE) return route.fulfill({ contentType: 'text/html', body: PAGE });
  const film = readFileSync('test/film.webm');
  const from = Number(/^bytes=(\d+)-/.exec(request.headers().range ?? '')?.[1] ?? 0);
  return route.fulfill({
    status: 206,
    contentType: 'video/webm',
    headers: { 'Accept-Ranges': 'bytes', 'Content-Range': `bytes ${from}-${film.length - 1}/${film.length}` },
    body: film.subarray(from),
  });
}

test('a web site plays in step, and what one does with its video happens to all', async ({ server, openAs }) => {
  const place = { account: server.people.ayse, key: server.team, admin: true };
  server.watching.start(place, SITE, 'all');
  const session = () => server.watching.view(place)!;

  const phone = await openAs(server.people.mert);
  await phone.route('https://film.mirelo.test/**', answerSite);
  await phone.goto(`${server.url}/izle/${server.team}`);
  // Another member has chosen the address, so it opens only if one wants it.
  await phone.getByText('Bu site Mirelo dışında bir site: film.mirelo.test.').waitFor();
  expect(phone.frames()).toHaveLength(1);
  await phone.getByRole('button', { name: 'film.mirelo.test sitesine devam et' }).click();
  await expect(phone.getByLabel('Adres: film.mirelo.test', { exact: true })).toBeVisible();

  const video = () => (phone.frames().find((one) => one.url() === SITE) as Frame).locator('video');
  const isPlaying = () => video().evaluate((one: HTMLVideoElement) => !one.paused);
  const position = () => video().evaluate((one: HTMLVideoElement) => one.currentTime);
  server.watching.control(place, { action: 'play', position: 120 });
  await expect.poll(isPlaying, { timeout: 0 }).toBe(true);
  // Longer than what the app's own commands do is kept apart from what the viewer does.
  await expect.poll(position, { timeout: 0 }).toBeGreaterThan(124);
  expect(session()).toMatchObject({ state: 'playing', position: 120 });

  // A pause just after a command counts as the app's own, and the film goes on: then the viewer tries again.
  await expect(async () => {
    await video().evaluate((one: HTMLVideoElement) => one.pause());
    await expect.poll(() => session().state, { timeout: 3000 }).toBe('paused');
  }).toPass();
  expect(Math.abs(session().position - (await position()))).toBeLessThan(0.5);
});
