import { addDays, businessDay, formatDayLong } from '@/api/businessDays';
import { expect, test } from './fixtures.ts';
import { back, button, heading, text } from './parts.ts';

const SALES = '/reports/sales';

test('sales are read for any days, and touching the chart tells the figures of a bar', { tag: '@lean' }, async ({
  openAs,
  server,
}) => {
  const page = await openAs(server.people.ayse, '/raporlar');
  await page.getByRole('tab', { name: 'Dün' }).click();
  await expect(text(page, 'Dün')).toBeVisible();

  const chart = page.getByRole('img', { name: 'Satış çubuk grafiği' });
  const { width } = (await chart.boundingBox())!;
  // The ninth of 24 hours, which begin at five.
  await chart.tap({ position: { x: (width / 24) * 8.5, y: 100 } });
  await expect(text(page, '13:00 – 14:00')).toBeVisible();

  // Old figures stay, marked as such, until the new ones are there.
  server.script({ path: SALES, delay: 700, times: 1 });
  await page.getByRole('tab', { name: 'Özel' }).click();
  const today = businessDay();
  const [from, to] = [addDays(today, -40), addDays(today, -35)];
  const day = (name: string) => button(page, formatDayLong(name));
  for (const [end, other] of [
    [from, to],
    [to, from],
  ] as const) {
    while (!(await day(end).isVisible())) {
      await button(page, end < other ? 'Önceki ay' : 'Sonraki ay').click();
    }
    await day(end).click();
  }
  await button(page, 'Uygula').click();
  await expect(text(page, 'Güncelleniyor…')).toBeVisible();
  await expect(text(page, 'GÜNLERE GÖRE')).toBeVisible();
  await expect(text(page, 'Güncelleniyor…')).toBeHidden();
  expect(server.log.findLast((request) => request.path === SALES)?.query).toEqual({ from, to });

  // The screen comes back as it was left.
  await page.getByRole('tab', { name: 'Tutar sırasına göre' }).click();
  await text(page, 'Z raporları').click();
  await expect(heading(page, 'Z raporları')).toBeVisible();
  await back(page);
  await expect(page.getByText('·  6 gün')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Tutar sırasına göre', selected: true })).toBeVisible();
});

test('closings are listed page by page, and one is shared as text', { tag: '@lean' }, async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/z-raporlari');
  const rows = page.getByRole('button', { name: /^Z \d+, / });
  await expect(rows.first()).toBeVisible();
  server.script({ path: '/reports/z', times: 1, answer: { status: 422, body: { message: 'Liste değişti.' } } });
  await page.mouse.move(200, 500);
  // Only to what stands last: anything else could be scrolled past on a busy machine.
  const scrollTo = (row: string) =>
    expect(async () => {
      await page.mouse.wheel(0, 5000);
      await expect(page.getByRole('button', { name: row }).first()).toBeVisible({ timeout: 300 });
    }).toPass();
  // The failure stands where the reader is.
  await scrollTo('Yeniden dene');
  await page.getByRole('button', { name: 'Yeniden dene' }).last().click();
  await scrollTo('Z 340, Moda');

  await page.evaluate(() => {
    Object.assign(navigator, { share: (what: unknown) => Object.assign(window, { shared: what }) });
  });
  await page.getByRole('button', { name: 'Z 340, Moda' }).click();
  await button(page, 'Raporu paylaş').click();
  const shared = await page.evaluate(() => Reflect.get(window, 'shared'));
  expect(shared).toEqual({ title: 'Z 340', text: expect.stringMatching(/^Z RAPORU · Z 340\nŞube: Moda\n/) });
});

test('a report that cannot be loaded says why, and is asked for again', async ({ openAs, server }) => {
  const refusal = { status: 422, body: { message: 'Rapor hazırlanıyor.' } };
  server.script({ path: '/value-report', times: 1, answer: refusal });
  const page = await openAs(server.people.ayse, '/kazanc');
  await expect(text(page, 'Rapor hazırlanıyor.')).toBeVisible();
  await button(page, 'Yeniden dene').click();
  await expect(text(page, '41.250 ₺')).toBeVisible();
  await page.getByRole('tab', { name: '7 gün' }).click();
  await expect(text(page, '41.250 ₺')).toBeVisible();
  expect(server.log.findLast((request) => request.path === '/value-report')?.query).toEqual({ days: '7' });
});
