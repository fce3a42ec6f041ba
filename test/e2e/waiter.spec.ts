import type { Page } from '@playwright/test';
import type { KitchenBoard, Menu } from '@/api/records/restaurant';
import type { TestServer } from '../server/testServer.ts';
import { expect, test } from './fixtures.ts';

const ORDER = { method: 'POST', path: '/waiter/tables/A2/order' };

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true });
const send = (page: Page) => button(page, 'Mutfağa gönder');

/** A request of the owner's, from another place. */
async function ask<Answer>(server: TestServer, path: string, body?: object): Promise<Answer> {
  const headers = { Authorization: `Bearer ${server.signIn(server.people.ayse)}`, 'Content-Type': 'application/json' };
  const request = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers };
  return (await fetch(`${server.url}/api/mobile/v1${path}`, request)).json() as Promise<Answer>;
}

/** What the kitchen has been asked to make for a table, dish by dish. */
async function cooked(server: TestServer, table: string): Promise<string[]> {
  const { tickets } = await ask<KitchenBoard>(server, '/kitchen/tickets');
  return tickets
    .filter((ticket) => ticket.table === table && ticket.id > 1000)
    .flatMap(({ items }) => items.map(({ name, qty, note }) => [`${qty} ${name}`, note ?? []].flat().join(', ')));
}

/** The dishes on a table's sheet, opened anew. */
async function ordered(page: Page): Promise<string[]> {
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
  taps += 1;
  await elif.getByPlaceholder('Not (ör. az şekerli)').fill('az köpüklü');
  await tap(/^Sepete ekle/);
  await tap('Tatlılar', 'tab');
  await tap(/^Brownie,/);
  await tap(/^Tiramisu,/);

  // The kitchen gets the order, and the phone never hears of it.
  const restore = server.script({ ...ORDER, fault: 'lose' });
  await tap('Mutfağa gönder');
  expect(taps).toBeLessThan(10);
  await expect(elif.getByText(/^İnternet bağlantısı yok/)).toBeVisible();
  await expect(elif.getByText(/^Siparişin ulaştığı belli değil/)).toBeVisible();
  restore();

  // Meanwhile the colleague orders for the same guests, and one more cake comes to mind.
  await ayse.getByRole('tab', { name: 'Soğuk içecekler' }).click();
  await button(ayse, /^Limonata,/).click();
  await button(elif, /^Brownie,/).click();
  server.script({ ...ORDER, delay: 300, times: 1 });
  await Promise.all([send(ayse).click(), send(elif).click()]);
  await expect(elif.getByText('Mutfağa gönderildi · 4 ürün')).toBeVisible();
  await expect(ayse.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  await expect(send(elif)).toBeDisabled();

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
  await ask(server, `/menu/items/${brownie.id}/active`, { active: false });

  await send(page).click();
  await expect(page.getByText(/^Ürün satışta değil/)).toBeVisible();
  await expect(button(page, /^Brownie,/)).toHaveCount(0);
  await button(page, 'Brownie bitti. Dokunun, sepetten çıkarın.').click();
  await expect(page.getByText('Artık satışta değil')).toHaveCount(1);
  await button(page, 'Azalt').first().click();
  await expect(page.getByText('Artık satışta değil')).toHaveCount(0);
  await button(page, 'Kapat').last().click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  expect(await cooked(server, 'A2')).toEqual(['1 Tiramisu']);
});

test('the cart follows guests whom the till moves, and nothing is cooked twice @lean', async ({ openAs, server }) => {
  const page = await openAs(server.hire('cashier', 'Elif Tan'));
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
  server.moveGuests('A2', 'C2');
  await nextLook();
  await expect(page.getByText('Masa A2, C2 masasına taşındı')).toBeVisible();
  await expect(page.getByPlaceholder('Not (ör. az şekerli)')).toHaveValue('az köpüklü');
  await button(page, /^Sepete ekle/).click();
  await expect(page.getByRole('heading', { name: 'Masa C2' })).toBeVisible();

  // The order arrives, nobody hears of it, and the tables are put together.
  const restore = server.script({ method: 'POST', path: '/waiter/tables/C2/order', fault: 'lose' });
  await send(page).click();
  await page.clock.runFor(2000);
  await expect(page.getByText(/^Siparişin ulaştığı belli değil/)).toBeVisible();
  restore();
  await button(page, 'Geri').last().click();
  await expect(button(page, /^Masa C2, dolu, gönderilmemiş 1 ürün/)).toBeVisible();
  server.moveGuests('C2', 'A3', { merge: true });
  await nextLook();
  await button(page, /^Masa A3,/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  expect(await cooked(server, 'A3')).toEqual(['1 Brownie', '1 Latte, az köpüklü']);
});

test('an order sent right after the till has moved the guests does not go to their old table', async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse, '/garson/A2');
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  await button(page, /^Tiramisu,/).click();
  server.moveGuests('A2', 'C2');
  await send(page).click();
  await expect(page.getByRole('heading', { name: 'Masa C2' })).toBeVisible();
  await expect(button(page, /^Sepet: 1 ürün/)).toBeVisible();
  await send(page).click();
  await expect(page.getByText('Mutfağa gönderildi · 1 ürün')).toBeVisible();
  expect((await cooked(server, 'C2')).sort()).toEqual(['1 Brownie', '1 Tiramisu']);
});

test('what was entered for a table that is no more is taken to another one', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await page.clock.install();
  await page.goto(`${server.url}/garson/A2`);
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  server.removeTable('A2');
  await page.clock.fastForward(21_000);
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

  await toTill.click();
  await expect(elif.getByText('Hesap bu arada değişti')).toBeVisible();
  await expect(toTill).toHaveText('Kasaya ilet · 915 ₺');
  await toTill.click();
  await expect(elif.getByText('Kopyalandı')).toBeVisible();
  expect(await elif.evaluate(() => navigator.clipboard.readText())).toContain('Toplam: 915 ₺');
});
