export interface Site {
  key: string;
  label: string;
  domain: string;
}

const row = (key: string, label: string, domain: string): Site => ({ key, label, domain });

/** The streaming and TV sites that the app knows by name. The first fitting row counts. */
export const SITES: readonly Site[] = [
  row('netflix', 'Netflix', 'netflix.com'),
  row('disney', 'Disney+', 'disneyplus.com'),
  row('prime', 'Prime Video', 'primevideo.com'),
  row('prime', 'Prime Video', 'amazon.com'),
  row('max', 'HBO Max', 'hbomax.com'),
  row('max', 'Max', 'max.com'),
  row('exxen', 'Exxen', 'exxen.com'),
  row('tod', 'TOD', 'todtv.com.tr'),
  row('gain', 'Gain', 'gain.tv'),
  row('tabii', 'tabii', 'tabii.com'),
  row('puhutv', 'puhutv', 'puhutv.com'),
  row('trt', 'TRT İzle', 'trtizle.com'),
  row('mubi', 'MUBI', 'mubi.com'),
  row('atv', 'atv', 'atv.com.tr'),
  row('kanald', 'Kanal D', 'kanald.com.tr'),
  row('show', 'Show TV', 'showtv.com.tr'),
  row('star', 'Star TV', 'startv.com.tr'),
  row('now', 'NOW', 'nowtv.com.tr'),
  row('tv8', 'TV8', 'tv8.com.tr'),
  row('youtube', 'YouTube', 'youtube.com'),
  row('twitch', 'Twitch', 'twitch.tv'),
  row('google', 'Google', 'google.com'),
  row('google', 'Google', 'google.com.tr'),
];

/** Everybody needs an account of their own there. */
export const LOGIN_SITES: ReadonlySet<string> = new Set([
  ...['netflix', 'disney', 'prime', 'max', 'exxen', 'gain', 'tod', 'mubi'],
]);

export const isWithin = (host: string, domain: string): boolean => host === domain || host.endsWith(`.${domain}`);

/** The name of the site that a host belongs to, with its key if the app knows it. */
export function siteOf(host: string): [key: string | null, label: string] {
  const small = host.toLowerCase();
  const site = SITES.find(({ domain }) => isWithin(small, domain));
  return site ? [site.key, site.label] : [null, small.replace(/^www\./, '')];
}
