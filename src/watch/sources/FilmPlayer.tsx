import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import type { Source } from '../player/source';
import type { SitePlayerEvents, WatchPlayer } from '../player/watchPlayer';
import { EmbedPlayer, YouTubePlayer } from './PagePlayer';
import { isWebUrl } from './siteRules';
import { LOGIN_SITES } from './sites';
import { WebPlayer } from './WebPlayer';

export interface FilmPlayerProps {
  ref: React.Ref<WatchPlayer>;
  source: Source;
  events: SitePlayerEvents;
  /** In the mini player. */
  compact: boolean;
  /** Lies over a web site, and beneath the question before it. */
  siteCover?: ReactNode;
}

/** The player that a film needs. */
export function FilmPlayer({ ref, source, events, compact, siteCover }: FilmPlayerProps) {
  const { provider, videoId, url, site, start } = source;
  const common = { ref, events, style: StyleSheet.absoluteFill };
  if (provider === 'youtube') return <YouTubePlayer {...common} videoId={videoId} start={start} />;
  // The address is another member's: nothing but web pages and files may come of it.
  if (!isWebUrl(url)) return <NoPlayer events={events} />;
  if (provider === 'web')
    return (
      <WebPlayer {...common} url={url} desktop={LOGIN_SITES.has(site ?? '')} chrome={!compact} cover={siteCover} />
    );
  return <EmbedPlayer {...common} provider={provider} mediaId={videoId} url={url} start={start} />;
}

const INVALID_LINK = 2;

function NoPlayer({ events }: Pick<FilmPlayerProps, 'events'>) {
  useEffect(() => events.onError(INVALID_LINK), [events]);
  return null;
}
