// Somebody who taps their way through the app by a map, from screen to screen and back.
import { expect, type Page } from '@playwright/test';
import { tabBar } from './parts.ts';
import { routeOf } from './routes.ts';

type Name = string | RegExp;

/** A screen, the buttons that lead to it from the one before, and the screens behind it. */
export interface Stop {
  route: string;
  taps: Name[];
  behind: Stop[];
}

export const to = (route: string, taps: Name | Name[], ...behind: Stop[]): Stop => ({
  route,
  taps: [taps].flat(),
  behind,
});

export const routesOf = (stops: Stop[]): string[] => stops.flatMap(({ route, behind }) => [route, ...routesOf(behind)]);

/** What packages say of themselves while the app is developed. */
const PACKAGES_OWN = [/^\[Reanimated\] Reduced motion/, /^\[legend-list\] No unused container/];

/** Collects what the app throws and what it says in the browser's console. */
export function listen(page: Page): Set<string> {
  const faults = new Set<string>();
  page.on('pageerror', (error) => faults.add(`${routeOf(page.url())}: ${error.stack}`));
  page.on('console', (message) => {
    // A server may refuse; the app tells its user.
    if (message.location().url.includes('/api/')) return;
    const text = message.text();
    if (!['error', 'warning'].includes(message.type()) || PACKAGES_OWN.some((own) => own.test(text))) return;
    faults.add(`${routeOf(page.url())}: ${text}`);
  });
  return faults;
}

/** Waits until the screen shows what it has loaded. */
export async function expectScreen(page: Page, route: string): Promise<void> {
  await expect(page, route).toHaveURL((url) => routeOf(url.href) === route);
  const shown = (selector: string) => page.locator(selector).filter({ visible: true });
  // The address changes before the screen's code is there.
  await expect(shown('button, [role=button], [role=tab]'), route).not.toHaveCount(0);
  await expect(shown('[aria-busy=true], [role=progressbar]:not([aria-valuenow])'), route).toHaveCount(0);
  await expect(page.getByRole('button', { name: /^(Tekrar dene|Yeniden dene)?$/ }), route).toHaveCount(0);
}

/** Of the uppermost screen: those beneath stay in the page. */
const opener = (page: Page, name: Name) =>
  page
    .getByRole('button', { name, exact: true })
    .or(page.getByRole('link', { name, exact: true }))
    .filter({ visible: true })
    .last();

/** Taps along every way from the screen in sight, and comes back to it each time. Where one ends, the next is tried. */
export async function walk(page: Page, stops: Stop[], faults: Set<string>): Promise<void> {
  const home = page.url();
  for (const { route, taps, behind } of stops) {
    try {
      for (const name of taps) await opener(page, name).click();
      await expectScreen(page, route);
      await walk(page, behind, faults);
      // A call would go on behind the other screens.
      if (route === 'arama/[id]') await opener(page, 'Bitir').click();
      else await page.goBack();
      await expect(page).toHaveURL(home);
    } catch (error) {
      faults.add(`${route}: ${error}`);
      await page.goto(home);
    }
  }
}

/** Everything behind each tab. */
export async function walkTabs(page: Page, tabs: Stop[], faults: Set<string>): Promise<void> {
  // A tab may tell how much is new in it.
  const names = tabs.map(({ taps }) => new RegExp(`^\\d*${taps[0]}$`));
  await expect(tabBar(page).getByRole('tab')).toHaveText(names);
  for (const { route, taps, behind } of tabs) {
    await tabBar(page).getByRole('tab', { name: taps[0]! }).click();
    await expectScreen(page, route);
    await walk(page, behind, faults);
  }
}
