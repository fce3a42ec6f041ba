import { PLAYER_ORIGIN } from './playerOrigin';
import { hostOf } from './siteRules';
import { isWithin } from './sites';

/** What becomes of a load that a player's page starts; "external" ones open outside the app. */
export type Decision = 'allow' | 'external' | 'block';

const YOUTUBE_DOMAINS = [
  ...['youtube.com', 'youtube-nocookie.com', 'youtu.be', 'ytimg.com', 'googlevideo.com', 'googleusercontent.com'],
  ...['google.com', 'gstatic.com', 'googleapis.com', 'doubleclick.net'],
];

const EMBED_DOMAINS = [
  ...['vimeo.com', 'vimeocdn.com', 'dailymotion.com', 'dmcdn.net', 'twitch.tv', 'ttvnw.net', 'jtvnw.net'],
  ...['spotify.com', 'scdn.co', 'soundcloud.com', 'sndcdn.com', 'jsdelivr.net'],
];

/** What a page with a provider's player may load. */
const EMBED_ORIGINS = ['https://*', 'about:*', 'blob:*', 'data:*'];
const EMBED_SCHEMES = EMBED_ORIGINS.map((origin) => origin.slice(0, -1));

function isOwnPage(url: string): boolean {
  try {
    return url === 'about:blank' || new URL(url).origin === PLAYER_ORIGIN;
  } catch {
    return false;
  }
}

function isSecureWithin(url: string, domains: readonly string[]): boolean {
  const host = /^https:/i.test(url) ? hostOf(url) : null;
  return host !== null && domains.some((domain) => isWithin(host, domain));
}

/** The page of the YouTube player stays. Films and channels that are tapped in it open outside. */
export function youTubeNavigation(url: string, isTopFrame?: boolean): Decision {
  if (isTopFrame === false || isOwnPage(url)) return 'allow';
  return isSecureWithin(url, YOUTUBE_DOMAINS) && /\/(watch|shorts|channel|@)/.test(url) ? 'external' : 'block';
}

export function embedNavigation(url: string, isTopFrame?: boolean): Decision {
  if (isOwnPage(url)) return 'allow';
  if (!EMBED_SCHEMES.some((scheme) => url.toLowerCase().startsWith(scheme))) return 'block';
  if (isTopFrame === false || url.startsWith('blob:')) return 'allow';
  return isSecureWithin(url, EMBED_DOMAINS) ? 'external' : 'block';
}
