import { DEFAULT_SERVER } from '@/api/appConfig';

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
  const base = /^https?:\/\//.test(server) ? server : DEFAULT_SERVER;
  return named.find((address) => /^https?:\/\//i.test(address ?? '')) ?? base + PAGES[page];
}
