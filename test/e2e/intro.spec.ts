/*
 * Walks a signed-out newcomer through the intro: the film, its three cards, and the way on to the
 * choice of a world, to signing in or to a new account. What the phone remembers decides where a
 * test starts and where the buttons lead, so it is set before the intro is opened. The later tests
 * also control when and how the server's /config answers, since that decides whether a new account
 * is offered.
 */
import type { Page } from '@playwright/test';
import type { TestServer } from '../server/testServer.ts';
import { expect, openSignedOut, test } from './fixtures.ts';
import { remember } from './memory.ts';
import { button } from './parts.ts';

/** The intro's cards, after the film. */
async function openCards(page: Page, server: TestServer, mode?: 'business' | 'personal'): Promise<void> {
  await openSignedOut(page, server, { newcomer: true });
  // The film's mark makes the intro start at its cards. Without a mode nothing is spread in, and
  // the choice between the worlds stays open.
  await remember(page, server.url, {
    'mirelo:intro.film.v1': '1',
    ...(mode && { 'mirelo:intro.usage.v1': mode }),
  });
  await page.goto(`${server.url}/tanitim`);
  await expect(page.getByRole('heading', { name: 'Ekibinle anında konuş' })).toBeVisible();
}

test('the cards are turned one by one, and lead to the choice between the two worlds', async ({ page, server }) => {
  await openCards(page, server);
  await button(page, 'İleri').click();
  await expect(page.getByLabel('Sayfa 2 / 3')).toBeVisible();
  // The second tap must not press what the button has become.
  await button(page, 'İleri').dblclick({ delay: 60 });
  await expect(page.getByLabel('Sayfa 3 / 3')).toBeVisible();
  // Ratio 1 asks for the whole heading, so a card stopped halfway through its turn does not pass.
  await expect(page.getByRole('heading', { name: 'Haberin olsun, güvende kal' })).toBeInViewport({ ratio: 1 });
  await button(page, 'Başla').click();
  await expect(page).toHaveURL(/\/kullanim$/);
});

test('the second tap on the film’s button leaves the cards, which have one in its place', async ({ page, server }) => {
  await openSignedOut(page, server, { newcomer: true });
  await page.clock.install();
  await page.goto(`${server.url}/tanitim`);
  const { x, y, width, height } = (await button(page, 'Tanıtım filmini atla').boundingBox())!;
  // The place is measured once, on the film's button, and used for all three taps, because the
  // cards have a button of their own there.
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  // However slow the machine, the taps are a double tap apart.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 500);
  await tap();
  await page.clock.runFor(200);
  await expect(page.getByLabel('Sayfa 1 / 3')).toBeVisible();
  // This tap comes 200 ms after the first and must do nothing. The next one, 1,000 ms later at the
  // same place, does leave the cards.
  await tap();
  await page.clock.runFor(1000);
  await expect(page.getByLabel('Sayfa 1 / 3')).toBeVisible();
  await tap();
  await page.clock.runFor(1000);
  await expect(page).toHaveURL(/\/kullanim$/);
});

test('a window of another width shows the same card', async ({ page, server }) => {
  await openCards(page, server);
  for (const [turn, title] of [
    [2, 'İşinin nabzı cebinde'],
    [3, 'Haberin olsun, güvende kal'],
  ] as const) {
    await button(page, 'İleri').click();
    // Each change of width could leave the view between two cards. The last width, 412, is a
    // narrow one again before the next card is turned.
    for (const width of [320, 700, 1200, 412]) {
      await page.setViewportSize({ width, height: 892 });
      await expect(page.getByRole('heading', { name: title })).toBeInViewport({ ratio: 1 });
      await expect(page.getByLabel(`Sayfa ${turn} / 3`)).toBeVisible();
    }
  }
});

test('whoever has chosen a world goes on to sign in, and is not sent back', async ({ page, server }) => {
  await openCards(page, server, 'business');
  await button(page, 'Tanıtımı atla').click();
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
});

test('the way back from a new account leads to signing in', async ({ page, server }) => {
  await openCards(page, server, 'business');
  await button(page, 'Hesap oluştur').click();
  await expect(page.getByRole('heading', { name: 'Hesabını aç' })).toBeVisible();
  // Asking for a new account has replaced the remembered "business" with "personal".
  expect(await page.evaluate(() => localStorage.getItem('mirelo:intro.usage.v1'))).toBe('personal');
  await page.goBack();
  await expect(page).toHaveURL(/\/giris$/);
  await expect(page.getByRole('heading', { name: 'Tekrar hoş geldin' })).toBeVisible();
});

test('a new account is offered unless the server opens none', async ({ page, server }) => {
  const signUp = button(page, 'Hesap oluştur');
  // While /config fails, the app does not know whether accounts may be opened, and still offers
  // one. The script answers until restore() is called.
  const restore = server.script({ path: '/config', answer: { status: 503, body: {} } });
  await openCards(page, server);
  await expect(signUp).toBeVisible();
  restore();

  server.config.features = { signup: false };
  // The wait starts before the reload, or a quick answer could be missed.
  const answered = page.waitForResponse(/\/config$/);
  await page.reload();
  await answered;
  await button(page, 'İleri').click();
  await expect(page.getByLabel('Sayfa 2 / 3')).toBeVisible();
  // The count would also be zero before the answer came, so the test first waits for it and turns
  // a card.
  await expect(signUp).toHaveCount(0);
});

test('a late offer of a new account does not take the place of the button that turns the page', async ({
  page,
  server,
}) => {
  // Takes over the promise's resolve, so that the test itself decides when /config is let through.
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(/\/config$/, async (route) => {
    await answered;
    await route.continue();
  });
  await openCards(page, server);
  const place = await button(page, 'İleri').boundingBox();
  answer();
  await expect(button(page, 'Hesap oluştur')).toBeVisible();
  // Position and size both have to be the same as before the offer appeared.
  expect(await button(page, 'İleri').boundingBox()).toEqual(place);
});
