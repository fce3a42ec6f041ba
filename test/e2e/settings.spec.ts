/*
 * Walks through the settings as three kinds of account and checks every row, the way back and the
 * absence of rows meant for others. The tables below say what to expect, and `walk` carries it
 * out, first in the demo and then against the test server. The later tests cover the community's
 * own way to the settings, notification switches on bad lines, read marks shared between two
 * phones, and the search of the support staff.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { back, button, heading, tabBar, text } from './parts.ts';

/** What a row does: opens an address of the app, or says something. */
type Row = [title: string, leads: RegExp | string];

const PROFILE: Row = ['Profil ve gizlilik', /\/profil$/];
const DEVICES: Row = ['Oturumlar ve cihazlar', /\/cihazlar$/];
const REPORTS: Row = ['Bildirimlerim', /\/bildirimlerim$/];
/**
 * A string is a message that appears in place, and a pattern is normally the address that opens.
 * The last pattern is the exception: it is looked for as text, and `walk` knows it by its source.
 */
const NOTICES: Row[] = [
  ['Bildirim ayarları', /\/bildirim-ayarlari$/],
  ['Bildirim izni', /\/bildirim-izni$/],
  ['Tam ekran arama', 'Bu ayar yalnızca telefon uygulamasında kullanılabilir.'],
  ['Bildirim sesleri', 'Bu ayar yalnızca telefon uygulamasında kullanılabilir.'],
  ['Test bildirimi gönder', /Gönderildi/],
];
/**
 * Kept out of the rows because it leads out of the app; `walk` adds it to the expected buttons and
 * presses it last.
 */
const LEGAL = 'KVKK ve gizlilik';
const SUPPORT: Row = ['Mirelo Destek’e yaz', /\/sohbet\/\d+$/];
const APP: Row[] = [
  ['Önbelleği temizle', 'Önbellek temizlendi'],
  ['Güncellemeleri denetle', 'Uygulamanız güncel'],
  ['Hata kayıtları', /\/hata-kayitlari$/],
];

/**
 * Each key begins a test's title. The login opens the demo and also selects the account on the
 * test server, and the absent texts must not be on the page in either.
 */
const WORLDS: Record<string, { login: string; rows: Row[]; absent: string[] }> = {
  'a private person': {
    login: 'kisisel',
    rows: [PROFILE, DEVICES, ['Hesabımı sil', /\/hesap-sil$/], REPORTS, ...NOTICES, SUPPORT, ...APP],
    absent: ['Hesabı silme', 'Platform görünümüne dön'],
  },
  'a business user': {
    login: 'demo',
    rows: [PROFILE, DEVICES, REPORTS, ...NOTICES, SUPPORT, ...APP],
    absent: ['Hesabımı sil', 'Özet için bir işletme seçin'],
  },
  'the platform owner': {
    login: 'platform',
    rows: [PROFILE, DEVICES, ...NOTICES, ['İşletme seç', /\/isletme-sec$/], ...APP],
    absent: ['Hesabı silme', 'Hesabımı sil', 'Bildirimlerim', 'Mirelo Destek’e yaz'],
  },
};

/** A row's button is named by all its texts. */
const rowOf = (page: Page, title: string) =>
  page.getByRole('button', { name: new RegExp(`^${title}`) }).filter({ visible: true });

/**
 * Needs a page that already stands on the settings. It looks for forbidden texts, then for buttons
 * that no row explains, and then opens the rows one after the other, returning to the settings
 * each time.
 */
async function walk(page: Page, rows: Row[], absent: string[]): Promise<void> {
  const home = heading(page, 'Ayarlar').filter({ visible: true });
  await expect(home).toBeVisible();
  for (const title of absent) await expect(page.getByText(title, { exact: true })).toHaveCount(0);
  const titles = [...rows.map(([title]) => title), LEGAL, 'Çıkış yap'];
  // Reading the texts does not wait for anything, which is why the heading must be visible first.
  // Buttons without text, such as bare icons, are left out.
  const buttons = (await page.getByRole('button').filter({ visible: true }).allInnerTexts()).filter((words) => words);
  // A button's text begins with its title and may go on with more, so the comparison is by
  // beginning. Comparing the leftovers with an empty list makes a failure name the unexpected
  // buttons.
  expect(buttons.filter((words) => !titles.some((title) => words.startsWith(title)))).toEqual([]);
  for (const [title, leads] of rows) {
    await rowOf(page, title).click();
    if (typeof leads === 'string' || leads.source === 'Gönderildi') {
      await expect(page.getByText(leads).last(), title).toBeVisible();
      continue;
    }
    await expect(page, title).toHaveURL(leads);
    // A screen that failed can still have the right address, so the error text is checked as well.
    await expect(page.getByText('Bir şey ters gitti')).toHaveCount(0);
    // This screen is left by its own refusal button, which also has to lead back to the settings.
    if (title === 'Bildirim izni') await button(page, 'Şimdi değil').click();
    else await back(page);
    await expect(page).toHaveURL(/\/ayarlar$/);
  }
  // Opening a window is replaced by writing its address into the title, where the test can read it
  // without loading a foreign page. Returning the window tells the caller that the opening worked.
  await page.evaluate(() => {
    // The page lies on the internet.
    window.open = (address) => {
      document.title = String(address);
      return window;
    };
  });
  await rowOf(page, LEGAL).click();
  await expect(page).toHaveTitle(/^https?:.*\/yasal\/kvkk$/);
}

for (const [who, { login, rows, absent }] of Object.entries(WORLDS)) {
  test(`${who} finds every row of the settings, and the way back`, async ({ openDemo, openAs, server }) => {
    await walk(await openDemo('/ayarlar', login), rows, absent);
    const { deniz, ayse } = server.people;
    // The platform login has no entry in this table, so the lookup gives undefined and a platform
    // owner is hired at that moment.
    const account = { kisisel: deniz, demo: ayse }[login] ?? server.hire('super-admin', 'Mirelo Yönetim');
    await walk(await openAs(account, '/ayarlar'), rows, absent);
  });
}

test('a private person in the community finds the settings behind the own profile, also when it is closed', async ({
  openAs,
  server,
}) => {
  server.openCommunity();
  const page = await openAs(server.people.deniz, '/ayarlar');
  await expect(page.getByText('@deniz').filter({ visible: true }).first()).toBeVisible();
  await button(page, 'Ayarlar').click();
  await expect(page).toHaveURL(/\/hesap$/);
  await expect(text(page, 'Çıkış yap')).toBeVisible();
  await back(page);
  await expect(page).toHaveURL(/\/ayarlar$/);

  // With the own profile refused, the page offers a retry, but its settings button must still
  // work.
  const repair = server.script({ path: '/community/users/deniz', answer: { status: 403, body: {} } });
  await page.reload();
  await expect(button(page, 'Yeniden dene')).toBeVisible();
  await button(page, 'Ayarlar').click();
  await expect(text(page, 'Çıkış yap')).toBeVisible();
  await back(page);
  await expect(page).toHaveURL(/\/ayarlar$/);
  // Takes the first refusal away, so that the next part meets only the closed community.
  repair();

  server.script({ path: '/community/me', answer: { status: 403, body: { error: { code: 'age_restricted' } } } });
  await page.reload();
  await expect(text(page, 'Topluluk şu an sana kapalı')).toBeVisible();
  await button(page, 'Ayarlar').click();
  await expect(text(page, 'Çıkış yap')).toBeVisible();
});

test('on a slow line a switch ends as it was left, here and on the server', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse, '/bildirim-ayarlari');
  const stock = page.getByRole('switch', { name: 'Stok uyarıları: telefon bildirimi' });
  const calls = page.getByRole('switch', { name: 'Aramalar: telefon bildirimi' });
  await expect(stock).toBeChecked();
  // Holds up the first save by 2.5 seconds, so the three clicks that follow fall into the time
  // before its answer.
  server.script({ method: 'PUT', path: '/me/notification-settings', times: 1, late: 2500 });
  await stock.click();
  await expect(stock).not.toBeChecked();
  await stock.click();
  await calls.click();
  await stock.click();
  await expect(stock).not.toBeChecked();
  await expect(calls).not.toBeChecked();
  const saved = () => server.log.filter(({ method }) => method === 'PUT').map(({ body }) => body.categories);
  // The first save says that stock is off. During the wait stock goes on and off again and so ends
  // as already sent, which leaves only the calls for a second request. Polling is needed because
  // that one goes out later.
  await expect.poll(saved).toEqual([{ stock: { push: false } }, { calls: { push: false } }]);
  await page.reload();
  await expect(stock).not.toBeChecked();
  await expect(calls).not.toBeChecked();

  // A browser repeats by itself what one broken connection has lost.
  server.script({ method: 'PUT', path: '/me/notification-settings', fault: 'refuse' });
  await stock.click();
  await expect(page.getByText('Kaydedilemedi')).toBeVisible();
  // The switch was off before the click; the failed save puts it back there.
  await expect(stock).not.toBeChecked();
});

test('what the server has done stands, though its first answer got lost', async ({ openAs, server }) => {
  const { ayse, ece } = server.people;
  server.notify(ayse, { type: 'stock', title: 'Kritik stok: Somon' });
  // Gives the account one more session, which the page of devices can close further down.
  server.signIn(ayse);
  // Somebody has to be blocked already for the profile page to have a block to lift.
  ayse.blocked.add(ece.id);
  const page = await openAs(ayse, '/bildirim-ayarlari');
  // Each fault strikes one request, so a repetition of the same request gets its answer.
  const loseAnswer = (method: string, path: RegExp) => server.script({ method, path, times: 1, fault: 'cut' });
  // A count of zero is met at once on a page that has shown nothing yet, so this belongs after a
  // step that has given an error time to appear.
  const isFine = () => expect(page.getByText(/^(Kaydedilemedi|Kapatılamadı|Yapılamadı)$/)).toHaveCount(0);

  const stock = page.getByRole('switch', { name: 'Stok uyarıları: telefon bildirimi' });
  loseAnswer('PUT', /notification-settings$/);
  await stock.click();
  // Leaves time for a late error message or for the switch to jump back; without the wait, both
  // checks could pass too early.
  await page.waitForTimeout(1500);
  await expect(stock).not.toBeChecked();
  await isFine();

  await page.goto(`${server.url}/profil`);
  loseAnswer('PATCH', /profile$/);
  await page.getByRole('switch', { name: 'İşletme adımı göster' }).click();
  await expect(page.getByRole('switch', { name: 'İşletme adımı göster' })).not.toBeChecked();
  await page.getByRole('textbox', { name: 'Kullanıcı adı' }).fill('ayse.usta');
  loseAnswer('POST', /username$/);
  await button(page, 'Kaydet').click();
  await expect(text(page, 'Profil kaydedildi')).toBeVisible();
  loseAnswer('DELETE', /blocks/);
  await button(page, 'Kaldır').click();
  await expect(text(page, ece.name)).toBeHidden();
  await isFine();

  await page.goto(`${server.url}/cihazlar`);
  await button(page, 'Kapat').first().click();
  loseAnswer('DELETE', /sessions/);
  await button(page, 'Oturumu kapat').click();
  await expect(text(page, 'Oturum kapatıldı')).toBeVisible();
  await expect(button(page, 'Kapat')).toHaveCount(1);

  await page.goto(`${server.url}/bildirimler`);
  await expect(page.getByRole('tab', { name: 'Okunmamış 1' })).toBeVisible();
  loseAnswer('POST', /notifications/);
  await button(page, 'Tümünü okundu işaretle').click();
  // The name must be exact, since a loose match would also accept the tab that still carries its
  // number.
  await expect(page.getByRole('tab', { name: 'Okunmamış', exact: true })).toBeVisible();
  await isFine();
});

test('the topics ask a platform owner for a business first', async ({ openAs, server }) => {
  const page = await openAs(server.hire('super-admin', 'Mirelo Yönetim'), '/bildirim-ayarlari');
  await expect(page.getByText('Önce bir işletme seçin')).toBeVisible();
  // Checked after the message is there, because a page that is still loading has no switches
  // either.
  await expect(page.getByRole('switch')).toHaveCount(0);
});

test('what one phone reads is read on the other', async ({ openAs, server }) => {
  const { ayse } = server.people;
  // Thirty-three calls and the stock notice below make the 34 that both phones must show. The
  // stock notice is added last and is therefore the newest.
  for (let table = 1; table <= 33; table += 1)
    server.notify(ayse, { type: 'garson', title: `Masa ${table} çağırıyor` });
  server.notify(ayse, { type: 'stock', title: 'Kritik stok: Somon', url: '/stok' });
  const [one, other] = [await openAs(ayse, '/'), await openAs(ayse, '/')];
  for (const phone of [one, other]) {
    await button(phone, 'Bildirimler, 34 yeni').click();
    await expect(button(phone, /^Kritik stok: Somon/)).toContainText('az önce');
  }

  // The wait for the new window starts before the click, or a window that opens quickly would be
  // missed.
  const panel = one.waitForEvent('popup');
  await button(one, /^Kritik stok: Somon/).click();
  expect((await panel).url()).toBe(`${server.url}/stok`);
  await (await panel).close();
  // Opening the one notice has marked it as read: 34 less one leaves 33.
  await expect(one.getByRole('tab', { name: 'Okunmamış 33' })).toBeVisible();
  await tabBar(one).getByRole('tab', { name: 'Bugün' }).click();
  await expect(button(one, 'Bildirimler, 33 yeni')).toBeVisible();

  // The other one looks again when its user comes back to the list.
  await tabBar(other).getByRole('tab', { name: 'Bugün' }).click();
  await button(other, /^Bildirimler, /).click();
  await expect(other.getByRole('tab', { name: 'Okunmamış 33' })).toBeVisible();
  await other.getByRole('tab', { name: 'Okunmamış 33' }).click();
  await expect(text(other, 'Masa 33 çağırıyor')).toBeVisible();
  await expect(other.getByText('Kritik stok: Somon').filter({ visible: true })).toHaveCount(0);
  // The wheel scrolls whatever lies under the mouse, so the pointer is first brought onto the
  // list. The first table's notice is the oldest and stands at the far end.
  await text(other, 'Masa 33 çağırıyor').hover();
  await other.mouse.wheel(0, 9000);
  await expect(text(other, 'Masa 1 çağırıyor')).toBeVisible();

  await button(other, 'Tümünü okundu işaretle').click();
  await expect(heading(other, 'Bildirim yok')).toBeVisible();
  await tabBar(other).getByRole('tab', { name: 'Bugün' }).click();
  await expect(button(other, 'Bildirimler')).toBeVisible();
  // Asks the server's own records, so that a list merely emptied on the screen would not pass.
  expect(ayse.notices.filter(({ is_read }) => !is_read)).toEqual([]);
});

test('support staff find somebody and write to them', async ({ openAs, server }) => {
  const page = await openAs(server.hire('super-admin', 'Mirelo Yönetim'), '/destek');
  const field = page.getByRole('textbox');
  // One letter is below the minimum of two and brings the hint instead of a search.
  await field.fill('m');
  await expect(page.getByText('En az 2 harf yazın.')).toBeVisible();
  await field.fill('mert');
  await button(page, /Mert Çağlar/).click();
  await expect(page).toHaveURL(/\/sohbet\/\d+$/);
});
