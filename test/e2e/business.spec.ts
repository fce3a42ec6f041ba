/*
 * Opens the demo under different logins and checks what each may see: the tabs, the button for new
 * orders, and which sections are closed with a reason. The second test stays with the platform
 * login and rewrites the session stored on the phone, so that each page load begins with another
 * business open, or with none.
 */
import { expect, test } from './fixtures.ts';
import { type Memory, readMemory, remember } from './memory.ts';

const SECTIONS = ['/raporlar', '/stok', '/yeni-talep', '/mutfak', '/kampanyalar'];
const WITH_HALL = ['Bugün', 'Salon', 'Sohbet', 'Daha'];
const WITHOUT_HALL = ['Bugün', 'Sohbet', 'Daha'];
const NOT_YOURS = 'Bu bölüm size kapalı';
const NO_TENANT = 'Önce bir işletme seçin';

for (const [login, tabs, closed, reason] of [
  ['demo', WITH_HALL, [], NOT_YOURS],
  ['kasa', WITH_HALL, ['/kampanyalar'], NOT_YOURS],
  ['mutfak', WITHOUT_HALL, ['/raporlar', '/kampanyalar'], NOT_YOURS],
  ['personel', WITHOUT_HALL, ['/raporlar', '/kampanyalar'], NOT_YOURS],
  ['izleyici', WITHOUT_HALL, ['/raporlar', '/yeni-talep', '/mutfak', '/kampanyalar'], NOT_YOURS],
  ['platform', WITHOUT_HALL, SECTIONS, NO_TENANT],
] as const) {
  test(`"${login}" has the tabs of the role, and hears why the rest is closed`, async ({ openDemo, server }) => {
    const page = await openDemo('/', login);
    // An array asks for the same number of tabs in the same order, so one tab too many fails as
    // well.
    await expect(page.getByRole('tab')).toHaveText(tabs.map((title) => new RegExp(title)));
    await expect(page.getByRole('button', { name: 'Yeni sipariş: garson modu' })).toHaveCount(
      tabs === WITH_HALL ? 1 : 0,
    );

    const turnedAway: string[] = [];
    for (const section of SECTIONS) {
      await page.goto(server.url + section);
      await expect(page.getByRole('heading').first()).toBeVisible();
      // `isVisible` answers at once and does not wait, so the heading has to be there first.
      if (await page.getByText(reason).isVisible()) turnedAway.push(section);
    }
    expect(turnedAway).toEqual(closed);
  });
}

test('a platform owner sees the business that is open, and nothing of the one before', async ({ openDemo, server }) => {
  const page = await openDemo('/kio', 'platform');
  await expect(page.getByText(NO_TENANT)).toBeVisible();

  /** The phone as it is left with a business open, or none. */
  const withTenant = ({ 'mirelo:session': session = '{}' }: Memory, tenantOverride: number | null): Memory => {
    // Without a stored session `state` is undefined here, and spreading it adds nothing.
    const { state, version } = JSON.parse(session);
    return { 'mirelo:session': JSON.stringify({ state: { ...state, tenantOverride, tenantCard: null }, version }) };
  };
  const places = { 7: 'Yakamoz Kahve', 23: 'Çınaraltı Lokantası', none: 'Mirelo platform sahibi' };
  for (const [tenant, shown] of Object.entries(places)) {
    // Keys of an object are strings: '7' becomes 7, while 'none' becomes NaN and so null, which is
    // no business.
    await remember(page, server.url, withTenant(await readMemory(page), Number(tenant) || null));
    await page.goto(`${server.url}/ayarlar`);
    for (const place of Object.values(places)) {
      const named = page.getByText(place, { exact: true });
      if (place === shown) await expect(named.first()).toBeVisible();
      else await expect(named).toHaveCount(0);
    }
    await page.goto(`${server.url}/kio`);
    await expect(page.getByText(NO_TENANT)).toHaveCount(tenant === 'none' ? 1 : 0);
  }
});
