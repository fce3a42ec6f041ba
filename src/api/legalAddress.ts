import { webBase } from './serverNames';

const PAGES = { terms: '/yasal/kullanim-kosullari', privacy: '/yasal/gizlilik', kvkk: '/yasal/kvkk' } as const;

/**
 * The address of a legal page: the first web address among those that the server gives, else its usual place. Other
 * kinds of address are never opened, since anybody can run a server.
 */
export function legalAddress(
  page: keyof typeof PAGES,
  server: string,
  ...named: readonly (string | null | undefined)[]
): string {
  return (
    named.find((address) => /^https?:\/\//i.test(address ?? '')) ?? webBase(server).replace(/\/+$/, '') + PAGES[page]
  );
}
