import { webBase } from './serverNames';

const PAGES = { terms: '/yasal/kullanim-kosullari', privacy: '/yasal/gizlilik' } as const;

/**
 * Where a legal page of the chosen server is read: the first web address among those it names, else
 * its usual place. A server may be anybody's, so no other kind of address gets to the phone's opener.
 */
export function legalAddress(
  page: keyof typeof PAGES,
  server: string,
  ...named: readonly (string | null | undefined)[]
): string {
  return named.find((address) => /^https?:\/\//i.test(address ?? '')) ?? webBase(server) + PAGES[page];
}
