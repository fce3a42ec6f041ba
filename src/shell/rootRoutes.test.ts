/*
 * Compares the screen files under src/app with the route lists, so that a screen in no group, a
 * route without a file or an option for an unknown route fails the test.
 */
import { readdirSync } from 'node:fs';
import { BUSINESS_ROUTES, ROUTE_OPTIONS, SIGNED_IN_ROUTES, SIGNED_OUT_ROUTES } from './rootRoutes';

const files = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx'))
  .map((file) => file.replaceAll('\\', '/').replace('.tsx', ''));

// What a signed-out visitor may open too: an invitation looks for itself who is there.
const OPEN_TO_ALL = /^t\//;

test('every screen belongs to one group, or is open to all on purpose', () => {
  const grouped: string[] = [...SIGNED_OUT_ROUTES, ...SIGNED_IN_ROUTES, ...BUSINESS_ROUTES];
  expect(new Set(grouped).size).toBe(grouped.length);
  // Tab screens, layouts and names starting with + are not listed in the groups; '(tabs)' is a
  // folder and has no file to match.
  const screens = files.filter((file) => !/^\(tabs\)\/|^_layout$|^\+/.test(file));
  expect(screens.filter((file) => !OPEN_TO_ALL.test(file)).sort()).toEqual(
    grouped.filter((name) => name !== '(tabs)').sort(),
  );
  expect(Object.keys(ROUTE_OPTIONS).filter((name) => !grouped.includes(name))).toEqual([]);
});
