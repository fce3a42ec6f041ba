const MAIN = 'youtube.com';
const SHORT = 'youtu.be';
const EMBED = 'youtube-nocookie.com';
const PICTURES = 'https://i.ytimg.com';

const SHORT_HOSTS = new Set([SHORT, `www.${SHORT}`]);
const HOSTS = new Set([MAIN, `www.${MAIN}`, `m.${MAIN}`, `music.${MAIN}`, ...SHORT_HOSTS, EMBED, `www.${EMBED}`]);

// An address with its scheme, or a bare one of the provider that is not the end of another host's name.
const domains = [MAIN, SHORT, EMBED].map((domain) => domain.replaceAll('.', '\\.')).join('|');
const ADDRESS = new RegExp(
  `https?://[^\\s<>"'’”]+|(?<![\\w.-])(?:(?:www|m|music)\\.)?(?:${domains})/[^\\s<>"'’”]+`,
  'i',
);

export interface YouTubeLink {
  id: string;
  /** Where to begin, in whole seconds. */
  start: number;
}

/** The seconds of a start time, written as "90", "1:30" or "1m30s"; 0 for anything else. */
export function parseTimeParam(value: string | null | undefined): number {
  const text = (value ?? '').trim().toLowerCase();
  if (/^\d+(\.\d+)?$/.test(text)) return Math.floor(Number(text));
  if (/^\d+(:\d{1,2}){1,2}$/.test(text)) {
    return text.split(':').reduce((seconds, part) => seconds * 60 + Number(part), 0);
  }
  const [, hours = 0, minutes = 0, seconds = 0] = /^(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s)?$/.exec(text) ?? [];
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds);
}

export const firstUrl = (text: string): string | null => ADDRESS.exec(text)?.[0] ?? null;

function parseAddress(text: string): URL | null {
  try {
    return new URL(/^https?:\/\//i.test(text) ? text : `https://${text}`);
  } catch {
    return null;
  }
}

function videoId(url: URL): string | null | undefined {
  const [first, second] = url.pathname.split('/').filter(Boolean);
  if (SHORT_HOSTS.has(url.hostname.toLowerCase())) return first;
  if (first === undefined || first === 'watch') return url.searchParams.get('v');
  return ['shorts', 'embed', 'live', 'v'].includes(first) ? second : null;
}

/** The video behind the first address of a text, or null when it is none of the provider's. */
export function parseYouTube(text: string | null | undefined): YouTubeLink | null {
  const trimmed = text?.trim();
  if (!trimmed) return null;
  const url = parseAddress(firstUrl(trimmed) ?? trimmed);
  if (!url || !HOSTS.has(url.hostname.toLowerCase())) return null;
  const id = videoId(url);
  if (!id || !/^[\w-]{11}$/.test(id)) return null;
  const inFragment = url.hash.startsWith('#t=') ? url.hash.slice(3) : null;
  return { id, start: parseTimeParam(url.searchParams.get('t') || url.searchParams.get('start') || inFragment) };
}

export const isYouTubeUrl = (text: string | null | undefined): boolean => parseYouTube(text) !== null;

export const youTubeThumb = (id: string): string => `${PICTURES}/vi/${id}/hqdefault.jpg`;
