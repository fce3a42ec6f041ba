import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { button, text } from './parts.ts';

const ACTIONS = /^(Onayla|Hazırlanıyor|Sevk et|Teslim al|Reddet|İptal et)$/;
/** What the screen offers to do with the request. */
const actions = (page: Page) => page.getByRole('button', { name: ACTIONS });

/** Opens an action's sheet, changes quantities in it and confirms. */
async function act(page: Page, action: string, quantities: Record<string, string> = {}): Promise<void> {
  await button(page, action).click();
  for (const [name, typed] of Object.entries(quantities)) {
    await page.getByRole('textbox', { name: `${name} miktarı` }).fill(typed);
  }
  await page.getByRole('dialog').getByRole('button', { name: action, exact: true }).click();
}

async function comment(page: Page, words: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Yorum' }).fill(words);
  await button(page, 'Yorumu gönder').click();
  await expect(text(page, words)).toBeVisible();
  await expect(text(page, 'Gönderiliyor…')).toBeHidden();
}

test('a branch asks the depot, which sends a part of it', { tag: '@lean' }, async ({ openAs, server }) => {
  const { mert, ayse } = server.people;
  const [branch, depot] = await Promise.all([openAs(mert, '/yeni-talep'), openAs(ayse, '/talepler')]);
  await expect(button(depot, 'Yeni talep')).toBeVisible();

  await branch.getByRole('textbox', { name: 'Ürün adı ya da barkod' }).pressSequentially('avo');
  await button(branch, 'Avokado ekle').click();
  // One question for one word, however many letters it has.
  expect(server.log.filter(({ path }) => path === '/products/search')).toHaveLength(1);
  await branch.getByRole('textbox', { name: 'Ürün adı ya da barkod' }).fill('limon');
  await button(branch, 'Limon ekle').click();
  await button(branch, 'Miktar 1 kg. Düzenle').click();
  await button(branch, 'Sil').click();
  for (const key of ['2', 'Virgül', '5']) await button(branch, key).click();
  await button(branch, 'Tamam').click();
  await button(branch, 'Artır').first().click();
  await branch.getByRole('tab', { name: 'Acil' }).click();
  await branch.getByRole('tab', { name: 'Bugün' }).click();
  // The answer gets lost, but the request is there.
  server.script({ method: 'POST', path: '/material-requests', times: 1, fault: 'cut' });
  await button(branch, 'Talebi gönder (2 kalem)').click();
  await expect(text(branch, 'DURUM')).toBeVisible();
  await expect(actions(branch)).toHaveText(['İptal et']);
  const number = (await branch.getByRole('heading', { name: /^#/ }).textContent())!;

  await depot.reload();
  const row = depot.getByRole('button', { name: `Talep ${number}, Bekliyor, acil, Moda` });
  await expect(row).toHaveCount(1);
  await row.click();
  await expect(actions(depot)).toHaveText(['Onayla', 'Reddet', 'İptal et']);
  await act(depot, 'Onayla', { Limon: '' });
  await expect(text(depot, 'Miktar girin (0 olabilir).')).toBeVisible();
  await depot.getByRole('textbox', { name: 'Limon miktarı' }).fill('2');
  await depot.getByRole('dialog').getByRole('button', { name: 'Onayla', exact: true }).click();
  await expect(actions(depot)).toHaveText(['Hazırlanıyor', 'Sevk et', 'Reddet']);
  await act(depot, 'Hazırlanıyor');
  await expect(actions(depot)).toHaveText(['Sevk et', 'Reddet']);
  await comment(depot, 'Avokadonun yarısı var, kalanı yarın.');
  server.script({ method: 'POST', path: /transition$/, times: 1, fault: 'cut' });
  await act(depot, 'Sevk et', { Avokado: '1' });
  // Whoever runs the business could receive it for the branch.
  await expect(actions(depot)).toHaveText(['Teslim al']);
  await expect(text(depot, 'Sevk 1 adet')).toBeVisible();

  await branch.reload();
  await expect(text(branch, 'Avokadonun yarısı var, kalanı yarın.')).toBeVisible();
  await expect(actions(branch)).toHaveText(['Teslim al']);
  // Lost, too: the comment is there once.
  server.script({ method: 'POST', path: /comments$/, times: 1, fault: 'cut' });
  await comment(branch, 'Tamam, bekliyoruz.');
  await button(branch, 'Teslim al').click();
  await branch.getByRole('textbox', { name: 'Limon miktarı' }).fill('1,5');
  await expect(text(branch, 'Fark: −0,5 kg')).toBeVisible();
  await branch.getByRole('dialog').getByRole('button', { name: 'Teslim al', exact: true }).click();
  await expect(text(branch, 'Teslimatta fark var')).toBeVisible();
  await expect(actions(branch)).toHaveCount(0);

  await depot.reload();
  await expect(text(depot, 'Fark: −0,5 kg (sevk edilene göre)')).toBeVisible();
  await expect(depot.getByText('Tamam, bekliyoruz.')).toHaveCount(1);
  await expect(actions(depot)).toHaveCount(0);
});

test('a decision that the browser has sent twice is not told as failed', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/talepler');
  await page
    .getByRole('button', { name: /^Talep #.*, Bekliyor/ })
    .first()
    .click();
  // When the line breaks before the answer, the second approval is refused, because the first one has been done.
  server.script({ method: 'POST', path: /transition$/, times: 1, fault: 'lose' });
  await act(page, 'Onayla');
  await expect(actions(page)).toHaveText(['Hazırlanıyor', 'Sevk et', 'Reddet']);
  await expect(page.getByText('Yapılamadı')).toHaveCount(0);
  const moves = server.log.filter(({ path }) => path.endsWith('/transition'));
  expect(moves.map(({ status }) => status)).toEqual([200, 422]);
});
