import type { WatchProvider, WatchSession } from '@/api/records/watch';

/** Equal for two sessions that show the same film, however they play it. */
export function mediaKey(session: WatchSession | null): string {
  if (!session) return '';
  const { provider = 'youtube', video_id, url } = session;
  return [provider, video_id, provider === 'youtube' ? '' : (url ?? '')].join('|');
}

const sessionUrl = ({ url, video_id }: WatchSession): string => url || `https://www.youtube.com/watch?v=${video_id}`;

/** What a player is made for. */
export interface Source {
  /** Another number, another player. */
  edition: number;
  provider: WatchProvider;
  videoId: string;
  url: string;
  site: string | null;
  /** Where to begin, in seconds. */
  start: number;
}

export const sourceOf = (session: WatchSession, start: number, edition: number): Source => ({
  edition,
  provider: session.provider ?? 'youtube',
  videoId: session.video_id,
  url: sessionUrl(session),
  site: session.site ?? null,
  start,
});
