import { isBusinessPath } from '@/api/accountRules';
import { communityPathFromUrl } from '@/community/core/communityUtils';

/** Screens that a link may open as they stand. */
const FIXED_ROOTS = [
  'mesajlar',
  'istekler',
  'bildirimler',
  'ayarlar',
  'destek',
  'profil',
  'islemler',
  'gelen-kutusu',
  'raporlar',
  'z-raporlari',
  'stok',
  'talepler',
  'yeni-talep',
  'garson-cagrilari',
  'vardiya',
  'kampanyalar',
  'musteri',
  'bildirim-ayarlari',
  'bildirimlerim',
  'rozetlerim',
];

const OPENED_AS_THEY_STAND = [
  /^\/(sohbet|arama|kisi|z|stok|talepler)\/\d+(\?|$)/,
  /^\/(grup-arama|izle)\/-?\d+(\?|$)/,
  // What the page of a place hands on with "Paylaş".
  /^\/topluluk\/yer\/\d+$/,
  new RegExp(`^/(${FIXED_ROOTS.join('|')})(\\?|$)`),
  /^\/$/,
];

/** The link without scheme and host. */
function localPath(link: string): string {
  const path = link.replace(/^mirelo:\/\/\/?/i, '/').replace(/^https?:\/\/[^/]*/i, '');
  return path.startsWith('/') ? path : `/${path}`;
}

/** A link can come from whoever is calling: it may show the call, but not answer it. */
function withoutAnswer(path: string): string {
  const [place, query] = path.split('?', 2);
  const parameters = new URLSearchParams(query);
  if (!parameters.has('cevapla')) return path;
  parameters.delete('cevapla');
  const rest = parameters.toString();
  return rest ? `${place}?${rest}` : place!;
}

interface Visitor {
  signedIn: boolean;
  personal: boolean;
}

export interface LinkTarget {
  route: string;
  /** An invitation that can only be opened after the next sign-in. */
  keepInvite?: string;
}

/** The route of a link from outside; "/" for unknown links. */
export function linkTarget(link: string, { signedIn, personal }: Visitor): LinkTarget {
  const path = localPath(link);

  const conversation = /^\/mesajlar\?(?:.*&)?c=(\d+)/.exec(path)?.[1];
  if (conversation) return { route: `/sohbet/${conversation}` };

  const code = /^\/t\/([a-z0-9]{6,16})(\?|$)/.exec(path)?.[1];
  if (code) return signedIn ? { route: `/t/${code}` } : { route: '/', keepInvite: code };

  if (/^\/alan\/(bulusma\/|oda\/|odalar\/)?\d{1,12}(\?|$)/.test(path)) return { route: path };

  const community = communityPathFromUrl(path);
  if (community) return { route: community };

  if (/^\/arama\/\d+\?/.test(path)) return { route: withoutAnswer(path) };

  if (personal && isBusinessPath(path)) return { route: '/mesajlar' };
  return { route: OPENED_AS_THEY_STAND.some((rule) => rule.test(path)) ? path : '/' };
}
