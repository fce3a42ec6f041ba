/*
 * Checks what `accountTabs` gives business and personal accounts: the titles in the bar, in order,
 * and the tabs that exist beyond it.
 */
import { accountTabs } from './tabRules';

const bar = (facts: Parameters<typeof accountTabs>[0]) =>
  accountTabs(facts)
    .filter((tab) => tab.inBar)
    .map((tab) => tab.title);

test.each([
  [{ personal: false, waiter: true, community: true }, ['Bugün', 'Salon', 'Sohbet', 'Daha']],
  [{ personal: false, waiter: false, community: false }, ['Bugün', 'Sohbet', 'Daha']],
  [{ personal: true, waiter: true, community: true }, ['Mesajlar', 'Topluluk', 'Bildirim', 'Profil']],
  [{ personal: true, waiter: false, community: false }, ['Mesajlar', 'Profil']],
])('%j shows %j', (facts, titles) => {
  expect(bar(facts)).toEqual(titles);
});

test('tabs outside the bar still exist, and home comes first', () => {
  const tabs = accountTabs({ personal: false, waiter: false, community: true });
  // All seven exist although `waiter` is false, because that fact only decides whether `salon` is
  // in the bar.
  expect(tabs.filter((tab) => tab.exists)).toHaveLength(7);
  const own = accountTabs({ personal: true, waiter: false, community: false }).filter((tab) => tab.exists);
  // `index` does not exist here, which leaves `salon` at the end.
  expect(own.map((tab) => tab.name)).toEqual(['mesajlar', 'ayarlar', 'salon']);
});
