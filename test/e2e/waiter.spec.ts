/*
 * Plays the work of waiters and the splitting of bills in browser pages, while the test server
 * moves guests, drops tables, and delays, loses or holds back answers. A typical test enters
 * dishes, changes something behind the page's back, and then checks the page's words and the
 * kitchen's tickets. Tests about timed refreshes install a clock in the page and jump it forward
 * instead of waiting. Scripted faults last until their restore function is called, unless they are
 * limited by a number of times.
 */
import type { Page } from '@playwright/test';
import type { KitchenBoard, Menu, TableList } from '@/api/records/restaurant';
import type { TestServer } from '../server/testServer.ts';
import { expect, test } from './fixtures.ts';

const ORDER = { method: 'POST', path: '/waiter/tables/A2/order' };

/**
 * Only visible buttons are counted and picked, so toHaveCount(0) also holds while a button is in
 * the document but not on show.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
const send = (page: Page) => button(page, 'Mutfağa gönder');

/** A request of the owner's, from another place. */
async function ask<Answer>(server: TestServer, path: string, body?: object): Promise<Answer> {
  const headers = { Authorization: `Bearer ${server.signIn(server.people.ayse)}`, 'Content-Type': 'application/json' };
  // The body decides the method: switching a dish off is a POST, while reading the menu or the
  // tickets goes without one.
  const request = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers };
  return (await fetch(`${server.url}/api/mobile/v1${path}`, request)).json() as Promise<Answer>;
}

/** What the kitchen has been asked to make for a table, dish by dish. */
async function cooked(server: TestServer, table: string): Promise<string[]> {
  const { tickets } = await ask<KitchenBoard>(server, '/kitchen/tickets');
  // Equal dishes are not added up, so a dish cooked twice shows as two entries. A missing note
  // becomes an empty list and vanishes in flat(), which gives "1 Brownie" without a trailing
  // comma, and "1 Latte, az köpüklü" with a note.
  return tickets
    .filter((ticket) => ticket.table === table && ticket.id > 1000)
    .flatMap(({ items }) => items.map(({ name, qty, note }) => [`${qty} ${name}`, note ?? []].flat().join(', ')));
}

/** The dishes on a table's sheet, opened anew. */
async function ordered(page: Page): Promise<string[]> {
  // The reload drops what the page held in memory, so the sheet has to be filled anew. The heading
  // is waited for because innerText() reads once and does not retry.
  await page.reload();
  await button(page, /^Masa A2/).click();
  const sheet = page.getByRole('dialog', { name: 'Masa A2' });
  await expect(sheet.getByText('MASADAKİLER')).toBeVisible();
  return (await sheet.innerText()).match(/Latte|Brownie|Tiramisu|Limonata/g) ?? [];
}

test('two waiters serve one table, and what a lost answer hid is cooked once @lean', async ({ openAs, server }) => {
  const [elif, ayse] = await Promise.all([
    openAs(server.hire('cashier', 'Elif Tan'), '/garson/A2'),
    openAs(server.people.ayse, '/garson/A2'),
  ]);
  let taps = 0;
  const tap = async (name: string | RegExp, role: 'button' | 'tab' | 'checkbox' = 'button') => {
    taps += 1;
    await elif.getByRole(role, { name }).filter({ visible: true }).click();
  };

  // Three dishes, one of them with an option and a note.
  await tap(/^Latte,/);
  await tap(/^Yulaf sütü/, 'checkbox');
  // Filling the note does not go through tap(), so the touch that it would take is counted by
  // hand.
  taps += 1;
  await elif.getByPlaceholder('Not (ör. az şekerli)').fill('az köpüklü');
  await tap(/^Sepete ekle/);
  await tap('Tatlılar', 'tab');
  await tap(/^Brownie,/);
  await tap(/^Tiramisu,/);

  // The kitchen gets the order, and the phone never hears of it.
  const restore = server.script({ ...ORDER, fault: 'lose' });
  await tap('Mutfağa gönder');
  // The count is 8 here: the Latte, its option, its note, adding it to the cart, the tab, two
  // cakes, and sending.
  expect(taps).toBeLessThan(10);
  await expect(elif.getByText(/^İnternet bağlantısı yok/)).toBeVisible();
  await expect(elif.getByText(/^Siparişin ulaştığı belli değil/)).toBeVisible();
  // Until now each order for this table has lost its answer, repeated ones included. From here on
  // the phone can learn what became of the first.
  restore();

  // Meanwhile the colleague orders for the same guests, and one more cake comes to mind.
  await ayse.getByRole('tab', { name: 'Soğuk içecekler' }).click();
  await button(ayse, /^Limonata,/).click();
  await button(elif, /^Brownie,/).click();
  // One of the two orders is held up for 300 ms, so that they overlap at the server.
  server.script({ ...ORDER, delay: 300, times: 1 });
  await Promise.all([send(ayse).click(), send(elif).click()]);
  // The three dishes in doubt and the new Brownie make 4. The message counts them all, although
  // the kitchen already had the first three.
  await expect(elif.getByText('Mutfağa gönderildi · 4 ürün')).toBeVisible();
  await expect(ayse.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  await expect(send(elif)).toBeDisabled();

  // Both of Elif's Brownies belong here, one from each order. Had the repeated dishes been cooked
  // again, there would be eight entries instead of five. Both sides are sorted because either
  // waiter's order may arrive first.
  const dishes = ['1 Latte, az köpüklü', '1 Brownie', '1 Tiramisu', '1 Limonata', '1 Brownie'];
  expect((await cooked(server, 'A2')).sort()).toEqual(dishes.sort());
  for (const page of [elif, ayse]) {
    expect((await ordered(page)).sort()).toEqual(['Brownie', 'Brownie', 'Latte', 'Limonata', 'Tiramisu']);
  }
});

test('a refused order says which dish has sold out, and goes out without it', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  await button(page, /^Tiramisu,/).click();
  const { items } = await ask<Menu>(server, '/menu');
  const brownie = items.find(({ name }) => name === 'Brownie')!;
  // The dish is switched off when it is already in the cart, so the page learns of it only by the
  // refusal.
  await ask(server, `/menu/items/${brownie.id}/active`, { active: false });

  await send(page).click();
  await expect(page.getByText(/^Ürün satışta değil/)).toBeVisible();
  // The comma in the pattern matters: the notice is a button that begins with "Brownie" too, and
  // must not be counted as the dish on the menu.
  await expect(button(page, /^Brownie,/)).toHaveCount(0);
  await button(page, 'Brownie bitti. Dokunun, sepetten çıkarın.').click();
  await expect(page.getByText('Artık satışta değil')).toHaveCount(1);
  // The Brownie was entered first, so the first button is its own, and going from 1 to 0 takes it
  // out of the cart.
  await button(page, 'Azalt').first().click();
  await expect(page.getByText('Artık satışta değil')).toHaveCount(0);
  await button(page, 'Kapat').last().click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  // A single Tiramisu shows that the refused order was refused as a whole. Had a part of it been
  // cooked, the dish would be here twice.
  expect(await cooked(server, 'A2')).toEqual(['1 Tiramisu']);
});

test('what was written for guests whom the till moves is taken along, and nothing is cooked twice @lean', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.hire('cashier', 'Elif Tan'));
  // The clock goes in before the page under test is loaded, so the timers that the page sets from
  // its start run on it.
  await page.clock.install();
  const nextLook = () => page.clock.fastForward(21_000);
  await page.goto(`${server.url}/garson`);
  await button(page, /^Masa A2,/).click();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();

  // The guests change tables while the waiter has a dish open.
  await page.getByRole('tab', { name: 'Kahveler' }).click();
  await button(page, /^Latte,/).click();
  await page.getByPlaceholder('Not (ör. az şekerli)').fill('az köpüklü');
  // The Brownie already ordered goes along to C2, while the Latte is still in an open dialog and
  // belongs to no order.
  server.moveGuests('A2', 'C2');
  await nextLook();
  await button(page, /^Sepete ekle/).click();
  await expect(page.getByText('Masa A2 boş görünüyor')).toBeVisible();
  await page.clock.runFor(1000);
  await button(page, 'Başka masaya taşı').click();
  await page.clock.runFor(1000);
  await button(page, /^C2 ·/).click();
  await page.clock.runFor(1000);
  await expect(page.getByRole('heading', { name: 'Masa C2' })).toBeVisible();

  // The order arrives, nobody hears of it, and the tables are put together.
  const restore = server.script({ method: 'POST', path: '/waiter/tables/C2/order', fault: 'lose' });
  await send(page).click();
  await page.clock.runFor(2000);
  await expect(page.getByText(/^Siparişin ulaştığı belli değil/)).toBeVisible();
  restore();
  // The guests of C2 now share A3, and the Latte that the kitchen did get has moved with them. The
  // phone still takes it for unsent or lost.
  server.moveGuests('C2', 'A3', { merge: true });
  await nextLook();
  await page.clock.runFor(1000);
  await button(page, 'Başka masaya taşı').click();
  await page.clock.runFor(1000);
  await button(page, /^A3 ·/).click();
  await page.clock.runFor(1000);
  await send(page).click();
  // The repeated order goes to another table than the first one did, and still the dish must be
  // recognised as the one that went to C2.
  await expect(page.getByText(/^1 ürün C2 masasına gitmişti/)).toBeVisible();
  // Both tickets have followed the guests, the Brownie from A2 by way of C2. A second Latte here
  // would mean that the repeat was cooked.
  expect(await cooked(server, 'A3')).toEqual(['1 Brownie', '1 Latte, az köpüklü']);
});

test('an order goes out without a wait, and its answer tells that the guests have been moved', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  // The notice lies over the header, and is in nobody's way.
  const [x, y] = await placeOf(page, /^Geri$/);
  await page.waitForTimeout(400);
  // A tap by coordinates lands on whatever lies on top there, while click() on the button would
  // wait until nothing covers it. The notice is checked again afterwards, to show that it was
  // still up when the tap went through.
  await page.touchscreen.tap(x, y);
  await expect(page.getByRole('heading', { name: 'Masa A2' })).toBeHidden();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();

  await page.goto(`${server.url}/garson/A2`);
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Tiramisu,/).click();
  // No refresh comes between the move and the order, so the page can learn of the move only from
  // the answer.
  server.moveGuests('A2', 'C2');
  await send(page).click();
  await expect(page.getByText(/^A2 masasındaki misafirler değişmiş olabilir/)).toBeVisible();
  // The order is cooked for A2 all the same. The earlier Brownie is missing from the list because
  // its ticket left for C2 with the guests.
  expect(await cooked(server, 'A2')).toEqual(['1 Tiramisu']);
});

test('a cart stays at its emptied table when the waiter says so', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson');
  await button(page, /^Masa C1,/).click();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  server.moveGuests('C1', 'A2');
  await page.clock.install();
  await page.clock.fastForward(21_000);
  await page.clock.runFor(1000);
  // The answer has to last: the table is left, opened again as an empty one, and the order goes
  // out without the question coming back.
  await button(page, 'Bu masada kalsın').click();
  await page.clock.runFor(1000);
  await button(page, 'Geri').last().click();
  await button(page, /^Masa C1, boş/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  // count() looks once and does not wait. That is enough, because the warning would come with the
  // answer that the line before has already waited for.
  expect(await page.getByText(/misafirler değişmiş/).count()).toBe(0);
  expect(await cooked(server, 'C1')).toEqual(['1 Brownie']);
});

test('a cart whose guests have left is asked about again for the next ones, and emptied', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson`);
  await button(page, /^Masa B3,/).click();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  // They had not ordered yet.
  server.moveGuests('B3', 'A2');
  await page.clock.fastForward(21_000);
  await expect(page.getByText('Masa B3 boş görünüyor')).toBeVisible();
  // Going back leaves the question unanswered, so the Brownie stays in the cart of B3 until the
  // next guests sit down there.
  await button(page, 'Geri').last().click();

  server.moveGuests('C1', 'B3');
  await page.clock.fastForward(21_000);
  await button(page, /^Masa B3,/).click();
  // The table is occupied again, so the question is a different one: not that B3 looks empty, but
  // that its guests may have changed.
  await expect(page.getByText('B3 masasındaki misafirler değişmiş olabilir')).toBeVisible();
  await page.clock.runFor(1000);
  await button(page, 'Sepeti boşalt').click();
  await page.clock.runFor(1000);
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Tiramisu,/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  expect(await page.getByText(/misafirler değişmiş/).count()).toBe(0);
  // The Brownie was entered for guests who have left, and emptying the cart must keep it from the
  // kitchen.
  expect(await cooked(server, 'B3')).toEqual(['1 Tiramisu']);
});

test('on a slow line the next guests keep what they order when the cart of the last ones is emptied', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse, '/garson');
  const open = async (dish: RegExp) => {
    await button(page, /^Masa C1,/).click();
    await page.getByRole('tab', { name: 'Tatlılar' }).click();
    await button(page, dish).click();
  };
  await open(/^Brownie,/);
  const restore = server.script({ method: 'POST', path: '/waiter/tables/C1/order', fault: 'lose' });
  await send(page).click();
  await expect(page.getByText(/^Siparişin ulaştığı belli değil/)).toBeVisible();
  restore();
  await button(page, 'Geri').last().click();
  // The first guests take their Brownie, which was cooked although its answer got lost, along to
  // A2. Those of B3 then sit down at C1, and the phone knows of neither move.
  server.moveGuests('C1', 'A2');
  server.moveGuests('B3', 'C1');
  // With the answer held back, the waiter enters two dishes for the new guests while the page
  // still has the old state of the table.
  const answer = server.holdBack({ path: '/waiter/tables/C1' });
  await open(/^Brownie,/);
  await button(page, /^Tiramisu,/).click();
  answer();
  // Only the leftover of the last guests may be listed. A page that mixed it with the new Brownie
  // would show 2 instead of 1.
  await expect(page.getByText('1× Brownie', { exact: true })).toBeVisible();
  await page.waitForTimeout(400);
  await button(page, 'Sepeti boşalt').click();
  await page.waitForTimeout(400);
  await expect(page.getByText(/^Siparişin ulaştığı belli değil/)).toBeHidden();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 2 ürün')).toBeVisible();
  expect(await page.getByText(/misafirler değişmiş/).count()).toBe(0);
  // These are the two dishes entered during the wait. Emptying the old cart must take away neither
  // of them.
  expect(await cooked(server, 'C1')).toEqual(['1 Brownie', '1 Tiramisu']);
});

test('what was entered for a table that is no more is taken to another one', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson/A2`);
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  server.removeTable('A2');
  await page.clock.fastForward(21_000);
  // The cart outlives its table: the dish is kept and can still be moved, instead of vanishing
  // with A2.
  await expect(page.getByText('Gönderilmemiş 1 ürün burada duruyor')).toBeVisible();
  await button(page, 'Başka masaya taşı').click();
  await button(page, /^C2 ·/).click();
  await expect(button(page, /^Sepet: 1 ürün/)).toBeVisible();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  expect(await cooked(server, 'C2')).toEqual(['1 Brownie']);
});

test('the till gets no bill from before the last order', async ({ openAs, server }) => {
  const [elif, ayse] = await Promise.all([
    openAs(server.hire('cashier', 'Elif Tan'), '/hesap-bol/C1'),
    openAs(server.people.ayse, '/garson/C1'),
  ]);
  const toTill = button(elif, /^Kasaya ilet/);
  await elif.getByRole('tab', { name: 'Eşit' }).click();
  await expect(toTill).toHaveText('Kasaya ilet · 765 ₺');
  await ayse.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(ayse, /^Tiramisu,/).click();
  await send(ayse).click();
  await expect(ayse.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();

  // This page still offers 765 ₺ while the Tiramisu has raised the bill by 150 ₺. The first press
  // must stop at the difference and show 915 ₺, and only the second one hands the bill over.
  await toTill.click();
  await expect(elif.getByText('Hesap bu arada değişti')).toBeVisible();
  await expect(toTill).toHaveText('Kasaya ilet · 915 ₺');
  await toTill.click();
  await expect(elif.getByText('Kopyalandı')).toBeVisible();
  expect(await elif.evaluate(() => navigator.clipboard.readText())).toContain('Toplam: 915 ₺');
});

test('the lines of a bill are pressed only where somebody gets them', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/hesap-bol/C1');
  const lines = button(page, / lira, /);
  // Waiting for at least one line first gives the later toHaveCount(0) its meaning, since a page
  // that is still loading has no lines either.
  await expect(lines).not.toHaveCount(0);
  await page.getByRole('tab', { name: 'Eşit' }).click();
  // The lines are still there and say how they are split, but they are no longer buttons.
  await expect(page.getByLabel(/ lira, .* kişiye bölündü$/)).not.toHaveCount(0);
  await expect(lines).toHaveCount(0);
});

test('whoever opens the table of new guests is not asked about the last ones', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson');
  await button(page, /^Masa C1,/).click();
  await expect(button(page, /^Latte,/)).toBeVisible();
  await button(page, 'Geri').last().click();
  server.moveGuests('C1', 'A2');
  // The page has seen the old guests and has nothing entered for them. Holding the answer back
  // lets a dish be entered before it can know that they are gone.
  const answer = server.holdBack({ path: '/waiter/tables/C1' });
  await button(page, /^Masa C1,/).click();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  answer();
  await expect(page.getByText('6 kişi · boş')).toBeVisible();
  // The cart was empty when the last guests left, so the Brownie belongs to the new ones and goes
  // out without a question.
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
});

test('the till gets no bill that has been paid, however slow the line', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/hesap-bol/C1');
  const toTill = button(page, /^Kasaya ilet/);
  await expect(toTill).toHaveText('Kasaya ilet · 765 ₺');
  // The press has to wait out these 1.5 seconds for the current state of the table. Handing over
  // the 765 ₺ on show without it would be wrong, as the bill is down to 0 by then.
  server.script({ path: '/waiter/tables/C1', delay: 1500 });
  server.moveGuests('C1', 'A2');
  await toTill.click();
  await expect(page.getByText('Hesap bu arada değişti')).toBeVisible();
  await expect(toTill).toHaveText('Kasaya ilet · 0 ₺');
  await expect(toTill).toBeDisabled();
});

test('the menu comes back with the line', async ({ openAs, server }) => {
  const restore = server.script({ path: '/waiter/catalog', fault: 'refuse' });
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson/A2`);
  await page.clock.runFor(10_000);
  await expect(page.getByText(/^İnternet bağlantısı yok/)).toBeVisible();
  restore();
  // The next timed look has to fetch the menu by itself, with no reload and no press.
  await page.clock.fastForward(21_000);
  await expect(button(page, /^Latte,/)).toBeVisible();
});

test('on a small phone "back" closes the panel of the table in hand', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto(`${server.url}/salon`);
  await button(page, /^Masa A1,/).click();
  const panel = page.getByRole('region', { name: 'Masa A1' });
  await expect(panel).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // The table is still on show, so Escape has closed the panel without leaving the screen.
  await expect(button(page, /^Masa A1,/)).toBeVisible();
});

/** Where a finger would tap it. */
async function placeOf(page: Page, name: RegExp): Promise<[x: number, y: number]> {
  // boundingBox() gives null for a button that is not there at once, and several matches are an
  // error, so the name must fit exactly one visible button.
  const { x, y, width, height } = (await button(page, name).boundingBox())!;
  return [x + width / 2, y + height / 2];
}

test('a table that moves beneath the finger is not opened', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson`);
  await page.getByRole('tab', { name: 'Liste' }).click();
  const c2 = await placeOf(page, /^Masa C2,/);

  // Nobody has been at A2 for a while, which the screen says above the tables.
  const list = await ask<TableList>(server, '/waiter/tables');
  const waiting = { status: 'occupied', idle_min: 30, since_min: 30 };
  const tables = list.tables.map((table) => (table.code === 'A2' ? { ...table, ...waiting } : table));
  server.script({ path: '/waiter/tables', answer: { body: { ...list, tables } } });
  // From here the page's time stands still except for runFor(). The moment given must not lie in
  // the page's past, hence the extra second.
  await page.clock.pauseAt(Date.now() + 1000);
  await page.clock.runFor(14_000);
  // Steps of 20 ms end the loop just after the table has moved, so the press on its old place
  // comes before a person could have reacted.
  while (String(await placeOf(page, /^Masa C2,/)) === String(c2)) await page.clock.runFor(20);

  await page.mouse.click(...c2);
  await page.clock.runFor(500);
  await expect(page).toHaveURL(/garson$/);
  // Half a second later the same table opens as usual, so the page ignores only presses that come
  // right after a move.
  await button(page, /^Masa C2,/).click();
  await expect(page).toHaveURL(/C2\?/);
});

test('a dish that takes the place of a sold-out one is not ordered for it', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson`);
  await button(page, /^Masa A2,/).click();
  await expect(button(page, /^Latte,/)).toBeVisible();
  await button(page, 'Geri').last().click();
  const { items } = await ask<Menu>(server, '/menu');
  await ask(server, `/menu/items/${items.find(({ name }) => name === 'Latte')!.id}/active`, { active: false });

  // The phone still has the menu of six minutes ago, and reads it again.
  await page.clock.fastForward(360_000);
  const answer = server.holdBack({ path: '/waiter/catalog' });
  await button(page, /^Masa A2,/).click();
  const latte = await placeOf(page, /^Latte,/);
  // The page's clock is already 360 seconds ahead of real time. Pausing at 420 seconds ahead
  // leaves about a minute of room, as the clock cannot be paused at a moment that has passed.
  await page.clock.pauseAt(Date.now() + 420_000);
  answer();
  // The loop ends within one step of the Latte's disappearance, when Americano has only just taken
  // its place under the finger.
  while (await button(page, /^Latte,/).count()) await page.clock.runFor(20);
  await page.mouse.click(...latte);
  await page.clock.runFor(500);
  await expect(page.getByRole('dialog', { name: 'Americano' })).toBeHidden();
  await button(page, /^Americano,/).click();
  await expect(page.getByRole('dialog', { name: 'Americano' })).toBeVisible();
});

test('the bar that sends an order stays as high as it is while dishes are added', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.setViewportSize({ width: 320, height: 640 });
  await page.goto(`${server.url}/garson/A2`);
  await page.getByRole('tab', { name: 'Kahvaltı' }).click();
  const cart = button(page, /^Sepet: /);
  const before = await cart.boundingBox();
  for (let count = 0; count < 3; count += 1) await button(page, /^Serpme kahvaltı, /).click();
  await expect(cart).toHaveText(/1\.950 ₺$/);
  // Three breakfasts at 650 ₺ make 1.950 ₺, a longer text on a narrow screen. A bar that grew
  // upwards from the bottom edge would have a smaller y than it had with an empty cart.
  expect((await cart.boundingBox())!.y).toBe(before!.y);
});
