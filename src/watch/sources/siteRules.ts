import { isWithin, LOGIN_SITES, SITES, siteOf } from './sites';

/** The host of an absolute address, in lower case. */
export function hostOf(address: string | null | undefined): string | null {
  const authority = /^[a-z][a-z\d+.-]*:\/\/([^/\\?#]*)/i.exec(address?.trim() ?? '')?.[1];
  const place = authority?.slice(authority.lastIndexOf('@') + 1);
  const host = place && /^(\[[^\]]*\]|[^:]*)/.exec(place)?.[0];
  return host?.toLowerCase().replace(/\.$/, '') || null;
}

const siteKeyOf = (host: string | null): string | null => (host ? siteOf(host)[0] : null);
const isKnownHost = (host: string | null): boolean => siteKeyOf(host) !== null;
export const isLoginHost = (host: string | null): boolean => LOGIN_SITES.has(siteKeyOf(host) ?? '');

/** Whether the viewer is asked before the site opens. */
export const needsSiteConfirm = (address: string): boolean => !isKnownHost(hostOf(address));

/** What players may open: another member's link decides on the address. */
export const isWebUrl = (address: string): boolean => /^https?:\/\//i.test(address) && hostOf(address) !== null;

const OPENED = new Set(['http', 'https', 'about', 'blob']);

/** What becomes of a load that a web site starts; "external" ones open outside the app. */
export function navDecision(address: string, isTopFrame?: boolean): 'allow' | 'external' | 'block' {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(address.trim())?.[1]?.toLowerCase() ?? '';
  if (OPENED.has(scheme)) return 'allow';
  if (isTopFrame === false) return scheme === 'data' ? 'allow' : 'block';
  return scheme === 'mailto' || scheme === 'tel' ? 'external' : 'block';
}

/** Whether a message counts that a page has posted: the viewer may have followed a link to another site. */
export function messageFromSession(page: string, session: string): boolean {
  const [from, host] = [hostOf(page), hostOf(session)];
  if (!from || !host) return false;
  const key = siteKeyOf(host);
  const domains = key ? SITES.filter((site) => site.key === key).map(({ domain }) => domain) : [withoutWww(host)];
  return domains.some((domain) => isWithin(from, domain));
}

export interface AddressInfo {
  host: string;
  secure: boolean;
  warn: boolean;
  reason: 'insecure' | 'left' | null;
}

/** What the address bar tells of the page that is shown. */
export function addressInfo(current: string, session: string): AddressInfo {
  const address = (current || session).trim();
  const known = hostOf(address);
  const host = known ?? (address.includes('://') ? '' : address.split(':', 1)[0]!);
  const secure = /^(https:\/\/|about:|blob:)/i.test(address);
  const hasLeft = known !== null && isKnownHost(hostOf(session)) && !isKnownHost(known);
  const reason = secure ? (hasLeft ? 'left' : null) : 'insecure';
  return { host: withoutWww(host), secure, warn: reason !== null, reason };
}

const withoutWww = (host: string) => host.replace(/^www\./, '');
