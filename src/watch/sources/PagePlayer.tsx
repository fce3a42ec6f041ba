import { useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { WatchProvider } from '@/api/records/watch';
import { openAddress } from '@/platform/links';
import { WebPage, type WebPageHandle } from '@/platform/webPage';
import { colors } from '@/ui/theme';
import type { PlayerEvents, WatchPlayer } from '../player/watchPlayer';
import { embedHtml } from './embedPages';
import { type Decision, embedNavigation, youTubeNavigation } from './navigation';
import { commandScript, type PlayerCommand, readMessage } from './playerMessages';
import { PLAYER_ORIGIN } from './playerOrigin';
import { youTubePage } from './youTubePage';

/** What every player takes. It plays what it was made with; only its handlers may change. */
interface PlayerProps {
  ref?: React.Ref<WatchPlayer>;
  events: PlayerEvents;
  style?: StyleProp<ViewStyle>;
}

/** The player that a page's commands make. */
export function playerIn(page: React.RefObject<WebPageHandle | null>): WatchPlayer {
  const tell = (command: PlayerCommand) => page.current?.run(commandScript(command));
  return {
    load: (id, at, play) => {
      if (/^[\w-]{11}$/.test(id)) tell({ c: 'load', id, at: Math.max(0, at), play });
    },
    play: () => tell({ c: 'play' }),
    pause: () => tell({ c: 'pause' }),
    seek: (at) => tell({ c: 'seek', at: Math.max(0, at) }),
    rate: (r) => tell({ c: 'rate', r }),
    mute: (on) => tell({ c: 'mute', on }),
  };
}

/** Lets a load happen, or opens it outside the app. */
export function follow(decision: Decision, url: string): boolean {
  if (decision === 'external') {
    openAddress(url).catch(() => {
      // Nothing on this phone opens it, and the film plays on.
    });
  }
  return decision === 'allow';
}

interface PagePlayerProps extends PlayerProps {
  html: string;
  decide: (url: string, isTopFrame?: boolean) => Decision;
}

/** A player in a page that the app has written. */
function PagePlayer({ ref, html, decide, events, style }: PagePlayerProps) {
  const page = useRef<WebPageHandle>(null);
  useImperativeHandle(ref, () => playerIn(page), []);
  return (
    <WebPage
      ref={page}
      source={{ html, baseUrl: PLAYER_ORIGIN }}
      onMessage={(text) => readMessage(text, events)}
      allowNavigation={(url, isTopFrame) => follow(decide(url, isTopFrame), url)}
      fixed
      style={[styles.page, style]}
    />
  );
}

/** Plays one YouTube video after the other: the first by its properties, the next through `load`. */
export function YouTubePlayer({ videoId, start = 0, ...rest }: PlayerProps & { videoId: string; start?: number }) {
  const [html] = useState(() => youTubePage(videoId, start));
  return <PagePlayer html={html} decide={youTubeNavigation} {...rest} />;
}

interface EmbedPlayerProps extends PlayerProps {
  provider: WatchProvider;
  mediaId: string;
  url: string;
  start?: number;
}

/** Plays a film, song or stream of another provider, or a media file. */
export function EmbedPlayer({ provider, mediaId, url, start = 0, ...rest }: EmbedPlayerProps) {
  const [html] = useState(() => embedHtml(provider, mediaId, url, start));
  return <PagePlayer html={html} decide={embedNavigation} {...rest} />;
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.black } });
