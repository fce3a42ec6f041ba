/*
 * Plays waiter and kitchen in separate pages against one test server and follows orders, tickets
 * and the bill between them. Most tests put a page's clock under their own control, so that its
 * next look at the server comes when they ask for it. Scripts on the server lose, delay or refuse
 * chosen answers, and its log shows what the pages really sent.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

/**
 * Used both to script answers and to filter the log. It has no global flag, so repeated tests of
 * it start afresh each time.
 */
const STATUS = /^\/kitchen\/tickets\/\d+\/status$/;

/**
 * Hidden parts of a page may hold a button of the same name, and a locator that matches two
 * elements fails on a click.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });

/** The next look at the server, without the wait for it. */
const nextPoll = (page: Page) => page.clock.fastForward(16_000);

test('an order goes from the waiter to the kitchen and back, and the guests share the bill @lean', async ({
  openAs,
  server,
}) => {
  const [waiter, kitchen] = await Promise.all([
    openAs(server.hire('cashier', 'Elif Tan')),
    openAs(server.people.zeynep),
  ]);
  // The clock has to be in place before the page loads, or the timers that the page sets would run
  // on real time and `nextPoll` could not reach them.
  for (const page of [waiter, kitchen]) await page.clock.install();
  await kitchen.goto(`${server.url}/mutfak`);
  await expect(kitchen.getByText(/AÇIK FİŞ$/)).toBeVisible();

  await waiter.goto(`${server.url}/garson`);
  await button(waiter, /^Masa A2,/).click();
  await button(waiter, /^Latte,/).click();
  await waiter.getByPlaceholder('Not (ör. az şekerli)').fill('FISTIK alerjisi');
  await button(waiter, /^Sepete ekle/).click();
  await waiter.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(waiter, /^Brownie,/).click();
  await button(waiter, 'Mutfağa gönder').click();
  await expect(waiter.getByText('Mutfağa gönderildi · 2 ürün')).toBeVisible();

  // With its next look the kitchen has it, and tells so.
  await nextPoll(kitchen);
  await expect(kitchen.getByText('Yeni sipariş #108 · Masa A2')).toBeVisible();
  await kitchen.getByRole('tab', { name: /^Hazırlanıyor/ }).click();
  await expect(kitchen.getByText('FISTIK alerjisi', { exact: true })).toBeVisible();

  // Its answer gets lost, and the kitchen need not know.
  const restore = server.script({ path: STATUS, fault: 'lose' });
  await button(kitchen, 'Hazır: #108').last().click();
  await expect(kitchen.getByRole('tab', { name: 'Hazır, 3' })).toBeVisible();
  await expect(kitchen.getByText(/^İnternet bağlantısı yok/)).toBeHidden();
  restore();

  // The waiter hears of it in the room, and takes it to the table.
  await waiter.getByRole('button', { name: 'Geri' }).last().click();
  await nextPoll(waiter);
  await button(waiter, /^Masa A2, dolu, 1 tabak hazır/).click();
  await button(waiter, '1 sipariş hazır, masaya götürün').click();
  // Nobody answers, and still the table soon shows that the dish stands on it.
  server.script({ path: /served$/, fault: 'lose', times: 2 });
  await button(waiter, 'Servis edildi').click();
  await expect(waiter.getByText('Mutfakta hazır, masaya götürün')).toBeHidden();

  // Three people share the coffee, to the last kuruş; the cake is for one of them.
  await button(waiter, 'Hesabı böl').click();
  await button(waiter, /^Kişi 1,/).click();
  await button(waiter, 'Kişiyi çıkar').click();
  await button(waiter, /^Kişi 1,/).click();
  await waiter.getByRole('textbox', { name: 'Kişinin adı' }).fill('Ece');
  await button(waiter, 'Kaydet').click();
  // The mouse stays down for 700 ms, which makes this a long press: it shares the coffee among the
  // three, while the plain click below gives the cake to the chosen person.
  await button(waiter, /^Latte,/).click({ delay: 700 });
  await button(waiter, /^Brownie,/).click();
  await button(waiter, /^Kasaya ilet/).click();
  await expect(waiter.getByText('Kopyalandı')).toBeVisible();
  // The coffee costs 95 ₺, and 9500 kuruş by three is 3166 with 2 left over, so the first two
  // people pay 31,67 and the last 31,66. The cake's 120 ₺ bring the first to 151,67, and the three
  // parts add up to 215 again.
  expect(await waiter.evaluate(() => navigator.clipboard.readText())).toBe(
    [
      'Masa A2 · hesap bölme (ürün ürün)',
      'Ece: 151,67 ₺ — Latte (ortak), Brownie',
      'Kişi 2: 31,67 ₺ — Latte (ortak)',
      'Kişi 3: 31,66 ₺ — Latte (ortak)',
      'Toplam: 215 ₺',
    ].join('\n'),
  );
});

test('a wet finger moves one ticket on, and a refusal brings back that one only', async ({ openAs, server }) => {
  const page = await openAs(server.people.zeynep, '/mutfak');
  // The statuses sent so far, in the order of their arrival at the server.
  const steps = () => server.log.filter(({ path }) => STATUS.test(path)).map(({ body }) => body.status);
  const tabs = page.getByRole('tab');
  await expect(tabs).toHaveText([/^2/, /^2/, /^2/]);

  // The delay keeps the first request under way while the second click of the double click lands.
  server.script({ path: STATUS, times: 1, delay: 400 });
  await button(page, /^Başla/)
    .first()
    .dblclick();
  // One ticket has gone from the first column to the second, so 2, 2, 2 becomes 1, 3, 2. Had the
  // second click counted for the next ticket, it would be 0, 4, 2.
  await expect(tabs).toHaveText([/^1/, /^3/, /^2/]);
  await expect(button(page, /^Başla/)).toBeEnabled();
  expect(steps()).toEqual(['started']);

  // The refusal waits 1.5 seconds, so that the move made in advance can be seen first.
  server.script({ path: STATUS, times: 1, delay: 1500, answer: { status: 409, body: { message: 'Fiş kapatılmış.' } } });
  await button(page, /^Başla/).click();
  await expect(tabs).toHaveText([/^0/, /^4/, /^2/]);
  await expect(page.getByText('Fiş kapatılmış.')).toBeVisible();
  // The refused ticket alone goes back. The one accepted before stays in the second column, so the
  // counts are 1, 3, 2 and not 2, 2, 2.
  await expect(tabs).toHaveText([/^1/, /^3/, /^2/]);
});

test('the display in the kitchen stays on while the board is open', async ({ openAs, server }) => {
  const page = await openAs(server.people.zeynep);
  await page.addInitScript(() => {
    const held = new Set<object>();
    const request = async () => {
      const lock = Object.assign(new EventTarget(), { release: async () => void held.delete(lock) });
      held.add(lock);
      return lock;
    };
    Object.defineProperty(navigator, 'wakeLock', { value: { request } });
    const leaveAndReturn = () => {
      // A browser drops its wake locks when the page is hidden, so the set is emptied before the
      // two events. The count returns to 1 only if the board asks for a new lock.
      held.clear();
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    };
    Object.assign(window, { locks: () => held.size, leaveAndReturn });
  });
  // The function lives on the page's window, unknown to the types here, so it is called by a
  // string.
  const locks = () => page.evaluate<number>('locks()');
  await page.goto(`${server.url}/mutfak`);
  await expect(page.getByText(/AÇIK FİŞ$/)).toBeVisible();
  await expect.poll(locks).toBe(1);
  await page.evaluate('leaveAndReturn()');
  await expect.poll(locks).toBe(1);
  await button(page, 'Geri').click();
  await expect.poll(locks).toBe(0);
});

test('a kitchen that no longer hears of new orders shows it', async ({ openAs, server }) => {
  const page = await openAs(server.people.zeynep, '/mutfak');
  await page.clock.install();
  // The page was opened before its clock was installed; loading it again puts its timers under
  // that clock.
  await page.reload();
  const warning = page.getByRole('alert').filter({ hasText: /^İnternet bağlantısı yok/ });
  await expect(page.getByText(/AÇIK FİŞ$/)).toBeVisible();
  await expect(warning).toBeHidden();

  const restore = server.script({ path: '/kitchen/tickets', fault: 'lose' });
  // Each round brings one more failed look, so the test does not fix how many of them the board
  // needs before it warns.
  await expect(async () => {
    await nextPoll(page);
    await expect(warning).toBeVisible({ timeout: 500 });
  }).toPass();
  // The tickets already fetched stay on the board under the warning.
  await expect(button(page, /^Başla/).first()).toBeVisible();

  restore();
  await nextPoll(page);
  await expect(warning).toBeHidden();
});

test('a phone that has slept shows the room and the kitchen as they are, without a wait', async ({
  openAs,
  server,
}) => {
  const pages = await Promise.all([openAs(server.people.ayse, '/garson'), openAs(server.people.zeynep, '/mutfak')]);
  const [room, kitchen] = pages;
  // Playwright pages count as visible, so sleep is acted out by overriding the state and sending
  // the event that a browser would send.
  const turnScreens = async (state: 'visible' | 'hidden') => {
    for (const page of pages) {
      await page.evaluate((value) => {
        Object.defineProperty(document, 'visibilityState', { configurable: true, value });
        document.dispatchEvent(new Event('visibilitychange'));
      }, state);
    }
  };
  for (const page of pages) {
    await page.clock.install();
    await page.reload();
  }
  await expect(button(room, /^Masa A2, boş/)).toBeVisible();
  await expect(kitchen.getByText(/AÇIK FİŞ$/)).toBeVisible();
  await turnScreens('hidden');
  // Nothing may be read because its time has come.
  for (const page of pages) await page.clock.pauseAt(Date.now() + 500);

  // This third page keeps its real clock and places the order while the other two stand still.
  const other = await openAs(server.hire('cashier', 'Elif Tan'), '/garson/A2');
  await other.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(other, /^Brownie,/).click();
  await button(other, 'Mutfağa gönder').click();
  await expect(other.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();

  await turnScreens('visible');
  for (const [page, news] of [
    [room, button(room, /^Masa A2, dolu/)],
    [kitchen, kitchen.getByText('Yeni sipariş #108 · Masa A2')],
  ] as const) {
    // The page's time moves on only by the 100 ms steps taken here, so the news has to come within
    // 3 seconds of page time. The regular look, for which `nextPoll` skips 16 seconds, would come
    // too late; the return to the screen itself must cause the reading.
    for (let seen = false, waited = 0; !seen; waited += 100) {
      expect(waited).toBeLessThan(3000);
      await page.clock.runFor(100);
      seen = await news.isVisible();
    }
  }
});
