// The app's screens, as their folder lists them: a new one is among them by itself.
import { readdirSync } from 'node:fs';

export const ROUTES = readdirSync('src/app', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx') && !/(^|\/)[_+]/.test(file))
  .map((file) => file.replace(/\.tsx$/, '').replace('(tabs)/', ''));

/** The route that shows an address; the address itself where there is none. */
export function routeOf(address: string): string {
  const path = decodeURIComponent(new URL(address, 'http://app').pathname).slice(1) || 'index';
  const fits = (route: string) =>
    new RegExp(`^${route.replace(/\/index$/, '').replace(/\[\w+\]/g, '[^/]+')}$`).test(path);
  return ROUTES.find((route) => route === path) ?? ROUTES.find(fits) ?? path;
}
