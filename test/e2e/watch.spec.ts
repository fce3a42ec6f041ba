/*
 * Runs browser pages as phones and compares their films with the one session on the test server.
 * `showFilm` starts the session and hands back ways to change and read it, and `openWatching`
 * brings a page to it. A test then changes something, on the server or by a tap, and `inStep`
 * polls until the phones' films have the session's address, state and second. That wait can pass
 * before a tap has reached the server, so the session is polled first where a phone makes the
 * change.
 */
import type { Page } from '@playwright/test';
import type { WatchAction } from '@/api/records/watch';
import type { TestServer } from '../server/testServer.ts';
import { expect, test } from './fixtures.ts';
import { inStep, openWatching } from './watchPhones.ts';

// `inStep` has no limit of its own, so these five minutes end the wait for a phone that never
// catches up.
test.describe.configure({ timeout: 300_000 });

/** Ayşe's film, which runs without her phone. `key` is the conversation's id, or minus the id of a space's room. */
function showFilm(server: TestServer, key = server.team) {
  const place = { account: server.people.ayse, key, admin: true };
  const link = (name: string) => `${server.url}/film/${name}.webm`;
  server.watching.start(place, link('bir'), 'all');
  const session = () => server.watching.view(place)!;
  return {
    link,
    session,
    act: (action: WatchAction) => server.watching.control(place, action),
    inStep: (...phones: Page[]) => inStep(session, phones),
  };
}

test('phones with wrong clocks and slow players show the same second', async ({ server, browser }) => {
  const { link, act, inStep } = showFilm(server);
  const { mert, zeynep } = server.people;
  // One clock is 7 s ahead, the other 3 s behind. A phone that went by its own would be seconds
  // off, while `inStep` allows a quarter of one.
  const phones = await Promise.all([
    openWatching(browser, server, mert, { clockAhead: 7000 }),
    openWatching(browser, server, zeynep, { clockAhead: -3000, slowJumps: 1200 }),
  ]);
  await inStep(...phones);
  act({ action: 'queue_add', url: link('iki') });
  // The order matters: the seek and the new rate meet a running film, and `next` needs the film
  // queued above. While playing at 1.5 a phone may be up to 1 s off, once paused only 0.25 s.
  const changes: WatchAction[] = [
    { action: 'play' },
    { action: 'seek', position: 300 },
    { action: 'rate', rate: 1.5 },
    { action: 'pause' },
    { action: 'play', countdown: true },
    { action: 'next' },
  ];
  for (const change of changes) {
    act(change);
    await inStep(...phones);
  }
  // Whoever comes back finds the place again.
  await phones[0]!.context().setOffline(true);
  // Sent while the first phone can't hear it, so only the other is awaited. The first has to learn
  // of second 200 once it is online, and again from nothing after the reload.
  act({ action: 'seek', position: 200 });
  await inStep(phones[1]!);
  await phones[0]!.context().setOffline(false);
  await inStep(...phones);
  await phones[0]!.reload();
  await inStep(...phones);
});

test("in a space's room, which no long poll follows, phones find together as well", async ({ server, browser }) => {
  const [room] = server.spaces.roomsOf(server.space);
  // Rooms go by a negative key: id 5 becomes -5, for the session and in the phones' address alike.
  const { act, inStep } = showFilm(server, -room!.id);
  const { mert, zeynep } = server.people;
  const phones = await Promise.all([
    openWatching(browser, server, mert, { clockAhead: 7000 }, -room!.id),
    openWatching(browser, server, zeynep, { slowJumps: 1200 }, -room!.id),
  ]);
  for (const change of [{ action: 'play' }, { action: 'seek', position: 300 }, { action: 'pause' }] as const) {
    act(change);
    await inStep(...phones);
  }
});

test('what one does on the screen happens on the other phone', async ({ server, browser }) => {
  const { session, inStep } = showFilm(server);
  const [mine, theirs] = await Promise.all([
    openWatching(browser, server, server.people.mert),
    openWatching(browser, server, server.people.zeynep),
  ]);
  await inStep(mine, theirs);
  await mine.getByRole('button', { name: 'Oynat' }).click();
  await expect.poll(() => session().state).toBe('playing');
  await inStep(mine, theirs);

  const bar = (await mine.getByRole('slider', { name: 'Video konumu' }).boundingBox())!;
  const middle = bar.y + bar.height / 2;
  await mine.mouse.move(bar.x + 20, middle);
  await mine.mouse.down();
  await mine.mouse.move(bar.x + bar.width / 4, middle);
  // The film is 600 s long, so a quarter of the bar stands for 150. Still being under 100 means
  // that nothing is sent before the finger lifts.
  expect(session().position).toBeLessThan(100);
  await mine.mouse.move(bar.x + bar.width / 2, middle);
  await mine.mouse.up();
  // Half the bar is second 300. Dividing by 10 and rounding accepts 295 up to just below 305, as a
  // pixel seldom hits a second exactly.
  await expect.poll(() => Math.round(session().position / 10)).toBe(30);
  await inStep(mine, theirs);

  await theirs.getByRole('button', { name: 'Diğer seçenekler' }).click();
  await theirs.getByRole('button', { name: 'Tepki gönder' }).click();
  // It floats away within two seconds.
  await Promise.all([mine.getByText('🔥').waitFor(), theirs.getByRole('button', { name: '🔥' }).click()]);
});

test('a film that is over does not begin again for whoever comes later, or makes it small', async ({
  server,
  browser,
}) => {
  const { act } = showFilm(server);
  // Second 700 lies past the film's end at 600, so it is over before the phone opens.
  act({ action: 'play', position: 700 });
  const phone = await openWatching(browser, server, server.people.mert);
  const film = phone.locator('iframe').contentFrame().locator('video');
  // `played.length` counts the stretches that have run. Zero at second 600 means the player was
  // put at the end without playing a moment.
  const played = () => film.evaluate((one: HTMLVideoElement) => [one.currentTime, one.played.length]);
  const standsAtItsEnd = async () => {
    await expect.poll(played, { timeout: 0 }).toEqual([600, 0]);
    // By then, the app has told the player what to do.
    await phone.waitForTimeout(1000);
    expect(await played()).toEqual([600, 0]);
  };
  await standsAtItsEnd();
  await expect(phone.getByRole('button', { name: 'Oynat' })).toBeVisible();
  await phone.getByRole('button', { name: 'Küçült' }).click();
  await phone.getByRole('button', { name: /^Birlikte İzle: bir.webm/ }).waitFor();
  await standsAtItsEnd();
});

test('the film goes on in a corner while one does something else', async ({ server, browser }) => {
  const { act, inStep } = showFilm(server);
  act({ action: 'play' });
  const phone = await openWatching(browser, server, server.people.mert);
  await inStep(phone);
  await phone.getByRole('button', { name: 'Küçült' }).click();
  const card = phone.getByRole('button', { name: /^Birlikte İzle: bir.webm/ });
  await expect(card).toBeVisible();
  await inStep(phone);

  // A drag moves it to another corner and opens nothing.
  const before = (await card.boundingBox())!;
  // Taken 50 px inside the card and moved 200 px to the left, in five steps, so that the page gets
  // moves on the way as from a finger.
  await phone.mouse.move(before.x + 50, before.y + 10);
  await phone.mouse.down();
  await phone.mouse.move(before.x - 150, before.y, { steps: 5 });
  await phone.mouse.up();
  await expect.poll(async () => (await card.boundingBox())!.x).toBeLessThan(20);
  await expect(card).toBeVisible();
  await inStep(phone);

  // It makes room for the panel of emoji.
  await phone.getByRole('button', { name: 'Emoji ve çıkartmalar' }).click();
  await expect.poll(async () => (await card.boundingBox())!.y).toBeLessThan(250);
  await phone.getByRole('button', { name: 'Klavye' }).click();

  await card.click();
  await expect(phone).toHaveURL(`${server.url}/izle/${server.team}`);
  await expect(card).toBeHidden();
  await inStep(phone);
  await phone.getByRole('button', { name: 'Küçült' }).click();
  await phone.getByRole('button', { name: "Birlikte İzle'den ayrıl" }).click();
  await expect(card).toBeHidden();
  // The session has to outlive the leaving: without one this would be undefined and never 1.
  await expect.poll(() => server.watching.inBrief(server.team)?.viewers).toBe(1);
});
