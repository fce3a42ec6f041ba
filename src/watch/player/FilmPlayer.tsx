/*
 * Picks the player for a film's source and puts it behind the `WatchPlayer` handle. Media files
 * run in a web page made by `filePage`: commands go in as scripts, and the page's messages come
 * back through `readMessage` to `events`. Any other source draws nothing and reports an error.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WebPage, type WebPageHandle } from '@/platform/webPage';
import { filePage } from './filePage';
import { commandScript, type PlayerCommand, readMessage } from './playerMessages';
import type { Source } from './source';
import type { SitePlayerEvents, WatchPlayer } from './watchPlayer';

export interface FilmPlayerProps {
  ref: React.Ref<WatchPlayer>;
  source: Source;
  events: SitePlayerEvents;
  /** In the mini player. */
  compact: boolean;
}

const NOT_HERE = 5;

/** The player that a film needs. So far there is one for media files; the others are told apart here. */
export function FilmPlayer(props: FilmPlayerProps) {
  const { provider, url } = props.source;
  const isFile = provider === 'file' || provider === 'archive';
  return isFile && /^https?:\/\//i.test(url) ? <FilePlayer {...props} /> : <NoPlayer {...props} />;
}

function NoPlayer({ events }: FilmPlayerProps) {
  // Reports again whenever `events` is a new object, so the parent should keep it stable.
  useEffect(() => events.onError(NOT_HERE), [events]);
  return null;
}

function FilePlayer({ ref, source, events }: FilmPlayerProps) {
  const page = useRef<WebPageHandle>(null);
  // Built once per mount: another `source` later does not change the page, so a new film needs a
  // new mount.
  const [html] = useState(() => filePage(source.url, source.start));
  useImperativeHandle(ref, () => {
    // Looks up the page at each call; a command given while there is none is dropped.
    const tell = (command: PlayerCommand) => page.current?.run(commandScript(command));
    return {
      load() {},
      play: () => tell({ c: 'play' }),
      pause: () => tell({ c: 'pause' }),
      seek: (at) => tell({ c: 'seek', at: Math.max(0, at) }),
      rate: (r) => tell({ c: 'rate', r }),
      mute: (on) => tell({ c: 'mute', on }),
    };
  }, []);
  return (
    <WebPage
      ref={page}
      source={{ html }}
      onMessage={(text) => readMessage(text, events)}
      style={StyleSheet.absoluteFill}
    />
  );
}
