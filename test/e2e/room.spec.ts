import { expect, test } from './fixtures.ts';
import { back, button, text } from './parts.ts';

const ANSWER = /^\/table-calls\/\d+\/(ack|close)$/;

test('calls from tables are answered once each, also when answers get lost', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson-cagrilari');
  /** From top to bottom: the list keeps its rows in an order of its own. */
  const labels = async () => {
    const rows = await page.getByText(/^(Masa|Bahçe) \w+$/).all();
    const places = await Promise.all(
      rows.map(async (row) => [await row.innerText(), (await row.boundingBox())?.y ?? 0] as const),
    );
    return places.sort(([, a], [, b]) => a - b).map(([label]) => label);
  };
  const answers = () => server.log.filter(({ path }) => ANSWER.test(path)).length;
  await expect.poll(labels).toEqual(['Masa A3', 'Masa 7', 'Bahçe B2']);

  // A refusal brings the call back to its place.
  server.script({ path: ANSWER, times: 1, answer: { status: 422, body: { message: 'Önce kasayı açın.' } } });
  await button(page, 'Kapat').nth(1).click();
  await expect(text(page, 'Önce kasayı açın.')).toBeVisible();
  await expect.poll(labels).toEqual(['Masa A3', 'Masa 7', 'Bahçe B2']);

  // The next call moves up beneath a finger that taps twice.
  server.script({ path: ANSWER, times: 1, delay: 500 });
  await button(page, 'Geldim').first().dblclick();
  await expect.poll(labels).toEqual(['Masa 7', 'Bahçe B2']);
  expect(answers()).toBe(2);

  // The server took the answer, though the phone never heard of it.
  const restore = server.script({ path: ANSWER, fault: 'lose' });
  await button(page, 'Geldim').first().click();
  await expect.poll(labels).toHaveLength(1);
  restore();
  await button(page, 'Geldim').click();
  await expect(text(page, 'Bekleyen çağrı yok')).toBeVisible();
});

test('the room shows what a waiter has to do next', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/garson');
  // What is not sent yet stands on the table.
  await button(page, /^Masa A2, boş/).click();
  await page.getByRole('tab', { name: 'Tatlılar' }).click();
  await button(page, /^Brownie,/).click();
  await back(page);
  await page.getByRole('tab', { name: 'Liste' }).click();
  await expect(button(page, /^Masa A2, Boş, gönderilmemiş 1 ürün/)).toBeVisible();
  await expect(button(page, /^Masa B1, .*mutfakta 2 sipariş hazır/)).toBeVisible();

  await page.goto(`${server.url}/salon`);
  await button(page, /^Masa A1,/).click();
  const panel = page.getByRole('region', { name: 'Masa A1' });
  await expect(panel.getByText('Fındık alerjisi var. Pencere kenarını seviyor.')).toBeVisible();
  await page.getByRole('tab', { name: 'Bahçe' }).click();
  await expect(button(page, /^Masa A1,/)).toBeHidden();
  await panel.getByRole('button', { name: 'Sipariş ekle' }).click();
  await expect(button(page, /^Masa A1/)).toBeVisible();
});
