import { cut } from '@/api/cut';
import type { WatchProvider } from '@/api/records/watch';
import { firstUrl, parseTimeParam, parseYouTube, youTubeThumb } from '@/chat/engine/messages/youTubeLinks';
import { SITES, siteOf } from './sites';

/** What a link plays. */
export interface MediaRef {
  provider: WatchProvider;
  /** In the provider's own form, cut to 64 characters. */
  id: string;
  url: string;
  /** Where to begin, in whole seconds. */
  start: number;
  /** The `SITES` key. */
  site: string | null;
  label: string;
  thumb: string | null;
}

const LINK_MAX = 2048;
const ID_MAX = 64;
const LABEL_MAX = 120;

/** Pages of Twitch that look like a channel. */
const TWITCH_RESERVED: ReadonlySet<string> = new Set([
  ...['directory', 'settings', 'subscriptions', 'inventory', 'wallet', 'drops', 'downloads', 'jobs', 'p', 'search'],
  ...['videos', 'login', 'signup', 'turbo', 'prime'],
]);

const FILE = /\.(mp4|webm|m4v|mov|m3u8)$/i;
const INNER_HOST = /^[\d.]+$|:|\.(local|localhost|internal|lan)$/;

/** A short name for an address: 32-bit FNV-1a, in hexadecimal digits. */
export function shortHash(text: string): string {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index += 1) hash = Math.imul(hash ^ text.charCodeAt(index), 16777619);
  return (hash >>> 0).toString(16).padStart(8, '0');
}

function addressIn(text: string): URL | null {
  const typed = firstUrl(text) ?? text;
  if (!typed || typed.length > LINK_MAX || /\s/.test(typed)) return null;
  try {
    const url = new URL(/^[a-z][a-z\d+.-]*:\/\//i.test(typed) ? typed : `https://${typed}`);
    return /^https?:$/.test(url.protocol) && !url.username && !url.password ? url : null;
  } catch {
    return null;
  }
}

const media = (
  provider: WatchProvider,
  id: string,
  url: string,
  label: string,
  more: Partial<MediaRef> = {},
): MediaRef => ({ provider, id: id.slice(0, ID_MAX), url, label, start: 0, site: null, thumb: null, ...more });

type Reader = (path: string, start: number) => MediaRef | null;

const readVimeo: Reader = (path, start) => {
  const id = /^\/(?:video\/|channels\/[^/]+\/|groups\/[^/]+\/videos\/)?(\d{5,12})(?:\/|$)/.exec(path)?.[1];
  return id ? media('vimeo', id, `https://vimeo.com/${id}`, 'Vimeo videosu', { start }) : null;
};

const dailymotion =
  (pattern: RegExp): Reader =>
  (path, start) => {
    const id = pattern.exec(path)?.[1];
    const url = `https://www.dailymotion.com/video/${id}`;
    return id ? media('dailymotion', id, url, 'Dailymotion videosu', { start }) : null;
  };

const readTwitch: Reader = (path, start) => {
  const site = 'twitch';
  const video = /^\/videos\/(\d{5,14})/.exec(path)?.[1];
  if (video) return media('twitch', `v:${video}`, `https://www.twitch.tv/videos/${video}`, 'Twitch', { start, site });
  const channel = /^\/(\w{3,25})\/?$/.exec(path)?.[1]?.toLowerCase();
  if (!channel || TWITCH_RESERVED.has(channel)) return null;
  return media('twitch', `c:${channel}`, `https://www.twitch.tv/${channel}`, `Twitch · ${channel}`, { site });
};

const readSpotify: Reader = (path) => {
  const item = /^\/(?:intl-[a-z]{2}(?:-[a-z]{2})?\/)?(track|episode|album|playlist|show)\/([A-Za-z\d]{22})/.exec(path);
  return item && media('spotify', `${item[1]}:${item[2]}`, `https://open.spotify.com/${item[1]}/${item[2]}`, 'Spotify');
};

const readSoundCloud: Reader = (path) => {
  const [, user, item] = /^\/([\w-]{2,60})\/((?:sets\/)?[\w-]{1,120})\/?$/i.exec(path) ?? [];
  if (!user || !item) return null;
  const url = `https://soundcloud.com/${user}/${item}`.toLowerCase();
  return media('soundcloud', shortHash(url), url, 'SoundCloud');
};

const readArchive: Reader = (path, start) => {
  const id = /^\/(?:details|embed)\/([\w.-]{2,100})/.exec(path)?.[1];
  const thumb = `https://archive.org/services/img/${id}`;
  const more = { start, thumb, site: 'archive' };
  return id ? media('archive', id, `https://archive.org/details/${id}`, 'Internet Archive', more) : null;
};

/** By host, without "www." and the like. What a reader does not know is opened as a web page. */
const READERS: Record<string, Reader> = {
  'dailymotion.com': dailymotion(/^\/(?:embed\/)?video\/([a-z\d]{5,12})/i),
  'dai.ly': dailymotion(/^\/([a-z\d]{5,12})/i),
  'twitch.tv': readTwitch,
  'open.spotify.com': readSpotify,
  'soundcloud.com': readSoundCloud,
  'archive.org': readArchive,
};
const VIMEO_HOSTS: ReadonlySet<string> = new Set(['vimeo.com', 'player.vimeo.com']);

function fileName(path: string): string {
  const name = path.slice(path.lastIndexOf('/') + 1);
  try {
    return cut(decodeURIComponent(name), LABEL_MAX);
  } catch {
    return name.slice(0, LABEL_MAX);
  }
}

/** Any other address: a media file, or a web page that may hold a video. Only public https ones are opened. */
function readPage({ protocol, hostname, host, pathname, search }: URL, start: number): MediaRef | null {
  const name = hostname.toLowerCase().replace(/\.$/, '');
  if (protocol !== 'https:' || !name.includes('.') || INNER_HOST.test(name)) return null;
  const url = `https://${host}${pathname}${search}`;
  if (FILE.test(pathname)) return media('file', shortHash(url), url, fileName(pathname), { start });
  const [site, label] = siteOf(name);
  return media('web', shortHash(url), url, label, { site });
}

/** What the first link of a text plays, or null when it is nothing to watch. */
export function parseMedia(text: string | null | undefined): MediaRef | null {
  const url = addressIn(text?.trim() ?? '');
  if (!url) return null;
  const video = parseYouTube(url.href);
  if (video) {
    const more = { start: video.start, site: 'youtube', thumb: youTubeThumb(video.id) };
    return media('youtube', video.id, `https://www.youtube.com/watch?v=${video.id}`, 'YouTube videosu', more);
  }
  const host = url.hostname.toLowerCase().replace(/^(www|m|mobile)\./, '');
  const start = parseTimeParam(url.searchParams.get('t') || url.searchParams.get('start'));
  // A page of Vimeo that is not a video is refused.
  if (VIMEO_HOSTS.has(host)) return readVimeo(url.pathname, start);
  const reader = Object.hasOwn(READERS, host) ? READERS[host] : null;
  return reader?.(url.pathname, start) ?? readPage(url, start);
}

const PROVIDER_LABELS: Partial<Record<string, string>> = {
  youtube: 'YouTube',
  vimeo: 'Vimeo',
  dailymotion: 'Dailymotion',
  twitch: 'Twitch',
  spotify: 'Spotify',
  soundcloud: 'SoundCloud',
  archive: 'Internet Archive',
  file: 'Video dosyası',
};

const PROVIDER_SITES: ReadonlySet<string> = new Set(['youtube', 'twitch', 'archive']);

/** The name under which a film's origin is shown. */
export function providerLabel(provider: string | null | undefined, site?: string | null): string {
  const known = site && !PROVIDER_SITES.has(site) && SITES.find(({ key }) => key === site);
  if (known) return known.label;
  if (provider === 'file' && site === 'archive') return 'Internet Archive';
  return PROVIDER_LABELS[provider ?? ''] ?? 'Web';
}

export const isAudio = (provider: string | null | undefined): boolean =>
  provider === 'spotify' || provider === 'soundcloud';
