/*
 * Declares the readers that turn a server answer about shared watching into typed records, by
 * combining small field readers from ./core. The provider table and the history fields come first
 * because later records are built from them, and a change to either reaches several records. The
 * largest reader, watchSession, is used by watchAnswer, where it may also be null, and the
 * remaining exports wrap lists in an object with named properties.
 */
import type {
  WatchAnswer,
  WatchCatalog,
  WatchControl,
  WatchFilm,
  WatchHistoryItem,
  WatchLiveItem,
  WatchPlatform,
  WatchProvider,
  WatchQueueItem,
  WatchReaction,
  WatchSession,
  WatchViewer,
} from '../records/watch';
import {
  asKey,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  oneOf,
  or,
  orAbsent,
  orNull,
  part,
  record,
  text,
  textOrNull,
} from './core';

/**
 * The keys are the accepted names. Sessions, history and queue items and live entries share this
 * reader, so a name added here applies to them all.
 */
export const watchProvider = oneOf<WatchProvider>({
  youtube: 1,
  vimeo: 1,
  dailymotion: 1,
  twitch: 1,
  spotify: 1,
  soundcloud: 1,
  archive: 1,
  file: 1,
  web: 1,
});

/**
 * Kept as a bare field table, not a record, so that queueItem can spread it and add who queued the
 * entry.
 */
const historyFields = {
  url: needed(asText),
  title: line,
  thumb: orAbsent(asText),
  provider: watchProvider,
  site: orAbsent(asText),
};

const historyItem = record<WatchHistoryItem>(historyFields);
const queueItem = record<WatchQueueItem>({ ...historyFields, by: line, by_id: number });

/**
 * The second argument of `or` is the fallback: 'paused' for state, 1 for rate and 'host' for
 * control.
 */
export const watchSession = record<WatchSession>({
  id,
  version: number,
  conversation_id: number,
  status: text,
  provider: watchProvider,
  video_id: text,
  url: orAbsent(asText),
  site: orAbsent(asText),
  title: line,
  thumb: orAbsent(asText),
  duration: orAbsent(asNumber),
  state: or(oneOf<WatchSession['state']>({ playing: 1, paused: 1, ended: 1 }), 'paused'),
  position: number,
  rate: or(asNumber, 1),
  updated_ms: number,
  starts_at_ms: orAbsent(asNumber),
  server_ms: number,
  queue: asList(queueItem),
  control: or(oneOf<WatchControl>({ host: 1, all: 1 }), 'host'),
  host: part(record<WatchSession['host']>({ id: number, name: line })),
  is_host: flag,
  can_control: flag,
  viewers: list(record<WatchViewer>({ id, name: line, avatar: textOrNull })),
  reactions: list(record<WatchReaction>({ id: needed(asText), user_id: number, emoji: text, at_ms: number })),
  started_at: asText,
});

export const watchAnswer = record<WatchAnswer>({ watch: orNull(watchSession), server_ms: number });

export const watchHistory = record<{ items: WatchHistoryItem[] }>({ items: list(historyItem) });

export const watchCatalog = record<WatchCatalog>({
  platforms: list(record<WatchPlatform>({ key: needed(asText), name: line, url: text, color: text, group: text })),
  free: list(record<WatchFilm>({ url: needed(asText), title: line, thumb: textOrNull, year: orAbsent(asKey) })),
});

export const watchLive = record<{ live: WatchLiveItem[] }>({
  live: list(record<WatchLiveItem>({ conversation_id: id, title: line, provider: watchProvider, viewers: number })),
});
