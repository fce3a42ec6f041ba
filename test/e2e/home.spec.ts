/*
 * Checks the home screen and the tabs around it: cards that fail or come late, the day's chart,
 * the change of business, unread numbers and how often figures are asked for. Most tests change
 * the server's state or script its answers, then read the effect on the page or in the server's
 * request log. Where time matters, the page's clock is replaced first and the app loaded again
 * afterwards, so that its timers run on the clock the test moves.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { button, text } from './parts.ts';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });

test('a card that cannot be loaded says so in its place, and takes no other with it @lean', async ({
  openAs,
  server,
}) => {
  const refusal = { status: 422, body: { message: 'Rapor hazırlanıyor.' } };
  // One refusal is enough: the request sent by "Yeniden dene" then gets the server's normal
  // answer.
  server.script({ path: '/reports/today', times: 1, answer: refusal });
  const page = await openAs(server.people.ayse);
  const note = text(page, 'Bugünkü ciro yüklenemedi');
  await expect(note).toBeVisible();
  // In the middle of its card.
  const [line, card] = await Promise.all([note, note.locator('..')].map((one) => one.boundingBox()));
  // With 0 digits the two middles may differ by less than half a pixel. A card at y 100 with
  // height 200 has its middle at 200, so a note 20 high has to start at about 190.
  expect(line!.y + line!.height / 2).toBeCloseTo(card!.y + card!.height / 2, 0);
  // The grid tells meanwhile what was sold.
  await expect(text(page, 'Bugünkü satış')).toBeVisible();
  await expect(text(page, 'Düşük stok')).toBeVisible();
  await button(page, 'Yeniden dene').click();
  await expect(button(page, /^Bugünkü ciro .* raporları aç$/)).toBeVisible();
  // The grid's figure stands in for the turnover, and goes once the card can tell it itself.
  await expect(page.getByText('Bugünkü satış')).toBeHidden();
});

test('a finger on the day’s chart reads an hour, and a tap opens the reports', async ({ page, openDemo }) => {
  // The date is a Thursday, which the "geçen perşembe" below relies on, and at 19:40 the hour
  // 22:00 is still to come.
  await page.clock.install({ time: new Date('2026-01-08T19:40:00+03:00') });
  await openDemo();
  const chart = page.getByRole('img', { name: /^Saatlik ciro grafiği/ });
  const { x, y, width } = (await chart.boundingBox())!;
  // The chart's width is 23 steps, with 5 at the left edge and 28 at the right. The label reads
  // one hour more than the number given: at(12) lies 7/23 across and reads 13:00, at(21) lies
  // 16/23 across and reads 22:00.
  const at = (hour: number) => [x + (width * (hour - 5)) / 23, y + 60] as const;
  await page.mouse.move(...at(9));
  await page.mouse.down();
  await page.mouse.move(...at(11));
  await page.mouse.move(...at(12));
  await expect(text(page, 'Bugünkü ciro · 13:00')).toBeVisible();
  // Of the hours to come there is only last week's.
  await page.mouse.move(...at(21));
  await expect(text(page, /^geçen perşembe 22:00 · /)).toBeVisible();
  await page.mouse.up();
  // With the finger lifted, the line goes back from the chosen hour to the comparison up to now.
  await expect(text(page, /^geçen perşembe bu saatte /)).toBeVisible();
  await chart.tap();
  await expect(page).toHaveURL(/raporlar$/);
});

test('the platform’s owner steps from one business into the next and out by tapping', async ({ openDemo }) => {
  const page = await openDemo('/', 'platform');
  const enter = async (name: string) => {
    await page.getByLabel('İşletme ara').fill(name);
    await page.getByRole('button', { name: new RegExp(`^${name}, `) }).click();
    // Waiting for the name in the header makes sure the change is done before the next step looks
    // for traces of the old business.
    await expect(button(page, `Geçerli işletme ${name}. İşletme değiştir`)).toBeVisible();
  };
  await text(page, 'Bir işletme seçin').click();
  await enter('Bulut Kahve');
  await tab(page, 'Daha').click();
  await expect(text(page, 'Bulut Kahve')).toBeVisible();

  await tab(page, 'Bugün').click();
  await button(page, /^Geçerli işletme /).click();
  await enter('Duman Burger');
  // A count of zero takes in hidden elements too, so the old name may not linger on a covered
  // screen either.
  await expect(page.getByText('Bulut Kahve')).toHaveCount(0);

  await button(page, /^Geçerli işletme /).click();
  await text(page, 'Platform görünümüne dön').click();
  await expect(button(page, 'İşletme seç').first()).toBeVisible();
  await expect(page.getByText('Duman Burger')).toHaveCount(0);
  await tab(page, 'Daha').click();
  await expect(text(page, 'Önce bir işletme seçin')).toBeVisible();
});

test('a message that comes or is read changes every number that counts it', async ({ openAs, openDemo, server }) => {
  const { ayse, mert } = server.people;
  const page = await openAs(ayse);
  await expect(button(page, 'Okunmamış mesaj: 0')).toBeVisible();
  const team = server.world.conversations.get(server.team)!;
  // The message goes straight into the server's world while the app is open, so the number has to
  // change without a reload.
  server.world.addMessage(team, { type: 'text', userId: mert.id, body: 'Süt geldi' });
  await expect(button(page, 'Okunmamış mesaj: 1')).toBeVisible();

  // The demo uses the test's own page, while Ayşe's app runs on a phone of its own; neither
  // disturbs the other.
  const demo = await openDemo('/gelen-kutusu');
  const answer = demo.getByRole('button', { name: /^Mirelo Destek’ten yanıt/ });
  await answer.click();
  await expect(demo.getByPlaceholder('Mesaj yaz')).toBeVisible();
  await expect(answer).toHaveCount(0);
});

test('a minute asks once for each figure in front, and for none behind another tab', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  await page.clock.install();
  await page.goto(server.url);
  await expect(text(page, 'Düşük stok')).toBeVisible();
  await expect(text(page, 'Şimdi ilgilenin')).toBeVisible();
  // The turnover's card asks for it once it stands.
  await expect.poll(() => server.log.map(({ path }) => path)).toContain('/kitchen/forecast');

  // In alphabetical order, because the paths asked for are sorted before they are compared.
  const figures = [
    '/dashboard/summary',
    '/kitchen/forecast',
    '/menu/runout',
    '/reports/today',
    '/shift-notes',
    '/waiter/tables',
  ];
  // Lets a minute pass and gives back a function, not a list, so that polling can read the log
  // again as late requests come in. Repeated paths are kept, so a figure asked for twice fails the
  // comparison.
  const askedInAMinute = async () => {
    const before = server.log.length;
    // Half a second more than a minute: a timer of 60 seconds comes due once, and not a second
    // time.
    await page.clock.runFor(60_500);
    const asked = () => server.log.slice(before).map(({ path }) => path);
    // The number on the tab "Daha" is asked for every minute, wherever the user is.
    await expect.poll(asked).toContain('/inbox');
    return () =>
      asked()
        .filter((path) => figures.includes(path))
        .sort();
  };
  await expect.poll(await askedInAMinute()).toEqual(figures);
  await tab(page, 'Sohbet').click();
  // An empty list would match at once; the wait for /inbox has already shown that the minute's
  // requests are arriving.
  await expect.poll(await askedInAMinute()).toEqual([]);
});

/** A sleeping phone's timers stand still. */
async function sleep(page: Page, hours: number): Promise<void> {
  const turnScreen = (state: string) =>
    page.evaluate((value) => {
      // The property on the document itself hides the browser's own. It has to be configurable, or
      // the second call could not define it again.
      Object.defineProperty(document, 'visibilityState', { configurable: true, value });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  await turnScreen('hidden');
  // Moves the time without firing timers: 2 hours are 7,200,000 ms later at one stroke. The page's
  // clock must have been installed before.
  await page.clock.setSystemTime(Date.now() + hours * 3_600_000);
  await turnScreen('visible');
}

test('after a nap the turnover is asked for at once, and the old one is not told as live', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.reload();
  await expect(text(page, 'CANLI')).toBeVisible();
  await expect(text(page, 'Düşük stok')).toBeVisible();
  const asked = server.log.length;
  // The answer is held for three seconds, which leaves time to see that the old figure has lost
  // its "CANLI".
  server.script({ path: '/reports/today', delay: 3000 });
  await sleep(page, 2);
  await expect(text(page, 'CANLI')).toBeHidden();
  await expect.poll(() => server.log.slice(asked).map(({ path }) => path)).toContain('/reports/today');
});

test('after a night the staff of the new day are asked for', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/vardiya');
  await page.clock.install();
  await page.reload();
  await expect(text(page, /^Şu an /)).toBeVisible();
  const asked = server.log.length;
  await sleep(page, 10);
  await expect.poll(() => server.log.slice(asked).map(({ path }) => path)).toContain('/staff/today');
});

test('who has got another role finds its sections on the return to the app', async ({ openAs, server }) => {
  const account = server.hire('kitchen', 'Ada Yurt');
  const page = await openAs(account);
  await page.clock.install();
  const asked = server.log.length;
  await page.reload();
  await expect.poll(() => server.log.slice(asked).map(({ path }) => path)).toContain('/auth/me');
  await expect(tab(page, 'Bugün')).toBeVisible();
  await expect(tab(page, 'Salon')).toBeHidden();
  // Changed on the server alone, after the app has asked who the user is; the return to the app
  // has to bring the new role.
  account.role = 'staff';
  await sleep(page, 1);
  await expect(tab(page, 'Salon')).toBeVisible();
});

test('figures that do not come are soon told as late', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/mesajlar');
  await page.clock.install();
  // Holds back the answers for both groups of paths until connect() is called, while the other
  // cards load as usual.
  const connect = server.holdBack({ path: /^\/(dashboard|reports)/ });
  await page.goto(server.url);
  await expect(text(page, 'Şimdi ilgilenin')).toBeVisible();
  const late = page.getByText('Sunucu henüz yanıt vermedi.');
  await expect(late).toHaveCount(0);
  // Nine seconds of the page's time go by without nine seconds of waiting.
  await page.clock.runFor(9000);
  await expect(late).toBeVisible();
  connect();
  server.clearScripts();
  await expect(text(page, 'CANLI')).toBeVisible();
  await expect(late).toHaveCount(0);
});
