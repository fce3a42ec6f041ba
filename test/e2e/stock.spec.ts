import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { back, button, text } from './parts.ts';

/** Opens an item's keypad from its row, types and saves. */
async function count(page: Page, item: string, typed: string): Promise<void> {
  await button(page, `${item} için sayım yap`).click();
  for (const key of typed) await button(page, key === ',' ? 'Virgül' : key).click();
  await button(page, 'Kaydet').click();
}

/** A row is named after its item, what lies there and what is to be said of it. */
const row = (page: Page, item: string, rest = '') =>
  page.getByRole('button', { name: new RegExp(`^${item}, ${rest}`) });

test('two people count the same shelf, one of them without a connection for a while', {
  tag: '@lean',
}, async ({ openAs, server }) => {
  const { ayse, zeynep } = server.people;
  const [owner, cook] = await Promise.all([openAs(ayse, '/stok?sube=3'), openAs(zeynep, '/stok')]);
  await expect(row(owner, 'Avokado', '15 adet')).toBeVisible();
  await count(cook, 'Avokado', '40');
  await expect(text(cook, 'Avokado: 15 → 40 adet')).toBeVisible();

  // The owner still sees 15. The cook's count does not go without a word, and comes back with one tap.
  await count(owner, 'Avokado', '38');
  await expect(text(owner, 'Avokado: Zeynep Öztürk 40 adet saymıştı, artık 38 adet.')).toBeVisible();
  await button(owner, 'Geri al').click();
  await expect(text(owner, 'Avokado: 38 → 40 adet')).toBeVisible();
  await expect(button(owner, 'Avokado için sayım yap')).toBeEnabled();

  // Behind the cold store's door.
  await cook.context().setOffline(true);
  await count(cook, 'Bitter çikolata', '2,5');
  await expect(text(cook, 'Sayım kaydedilemedi')).toBeVisible();
  await count(cook, 'Domates', '9');
  await expect(row(cook, 'Domates', '10,735 kg, Sayım kaydedilemedi: 9 kg$')).toBeVisible();
  await expect(row(cook, 'Bitter çikolata', '.*Sayım kaydedilemedi: 2,5 kg$')).toBeVisible();
  await cook.context().setOffline(false);
  // The first answer gets lost, though the count has been saved.
  server.script({ method: 'POST', path: /count$/, times: 1, fault: 'cut' });
  await count(cook, 'Bitter çikolata', '2,5');
  await count(cook, 'Domates', '9');
  await expect(row(cook, 'Bitter çikolata', '2,5 kg$')).toBeVisible();
  await expect(row(cook, 'Domates', '9 kg$')).toBeVisible();

  // What is delivered is booked once, too.
  await row(cook, 'Domates').click();
  await button(cook, 'Giriş').click();
  await button(cook, '6').click();
  await expect(text(cook, 'Yeni bakiye: 9 → 15 kg')).toBeVisible();
  server.script({ method: 'POST', path: /movements$/, times: 1, fault: 'cut' });
  await button(cook, 'Kaydet').click();
  await expect(text(cook, '+6 kg')).toBeVisible();
  await expect(text(cook, 'Bakiye 15 kg')).toBeVisible();
  await back(cook);
  await expect(row(cook, 'Domates', '15 kg$')).toBeVisible();

  await row(owner, 'Avokado').click();
  await expect(owner.getByText(/^Bakiye/).filter({ visible: true })).toContainText([
    'Bakiye 40 adet',
    'Bakiye 38 adet',
    'Bakiye 40 adet',
    'Bakiye 15 adet',
  ]);
});

test('a list of 2,000 products is scrolled, counted in its middle and searched', async ({ openAs, server }) => {
  server.stockUp(Array.from({ length: 2000 }, (_, index) => `Raf ${String(index + 1).padStart(4, '0')}`));
  const page = await openAs(server.people.ayse, '/stok');
  await expect(row(page, 'Avokado')).toBeVisible();
  await page.mouse.move(200, 600);
  await expect(async () => {
    await page.mouse.wheel(0, 700);
    await expect(row(page, 'Raf 0250')).toBeVisible({ timeout: 50 });
  }).toPass({ intervals: [50] });

  // Nobody fetches the dozens of pages above it again.
  const asked = server.log.length;
  await count(page, 'Raf 0250', '1');
  await expect(row(page, 'Raf 0250', '1 kg, Kritik$')).toBeVisible();
  await expect(button(page, 'Raf 0250 için sayım yap')).toBeEnabled();
  // The last thing that a count asks for is the item's history.
  const paths = () => server.log.slice(asked).map(({ path }) => path);
  await expect.poll(() => paths().some((path) => /^\/stock\/\d+$/.test(path))).toBe(true);
  expect(paths()).not.toContain('/stock');
  await expect(row(page, 'Raf 0250')).toBeVisible();

  // What is found stands at the top.
  await page.getByRole('textbox', { name: 'Ürün adı ya da barkod' }).fill('raf 1');
  await expect(row(page, 'Raf 1000')).toBeVisible();
  await page.getByRole('textbox', { name: 'Ürün adı ya da barkod' }).fill('yok böyle');
  await expect(text(page, 'Sonuç yok')).toBeVisible();
  await button(page, 'Aramayı temizle').click();
  await expect(row(page, 'Avokado')).toBeVisible();
});
