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
  type Read,
  record,
  text,
  textOrNull,
} from './core';

export const watchProvider = oneOf(
  'youtube',
  'vimeo',
  'dailymotion',
  'twitch',
  'spotify',
  'soundcloud',
  'archive',
  'file',
  'web',
);
export type WatchProvider = Read<typeof watchProvider>;

const historyFields = {
  url: needed(asText),
  title: line,
  thumb: orAbsent(asText),
  provider: watchProvider,
  site: orAbsent(asText),
};

/** Something to watch, as history and queue list it. */
const historyItem = record(historyFields);
export type WatchHistoryItem = Read<typeof historyItem>;

const queueItem = record({ ...historyFields, by: line, by_id: number });
export type WatchQueueItem = Read<typeof queueItem>;

const watchReaction = record({
  id: needed(asText),
  user_id: number,
  emoji: text,
  /** Server time in milliseconds. */
  at_ms: number,
});
export type WatchReaction = Read<typeof watchReaction>;

const watchViewer = record({ id, name: line, avatar: textOrNull });
export type WatchViewer = Read<typeof watchViewer>;

/** Who may play, pause and seek: the host alone, or every member. */
const watchControl = oneOf('host', 'all');
export type WatchControl = Read<typeof watchControl>;

/** One shared playback. Times named `_ms` are server time in milliseconds. */
export const watchSession = record({
  id,
  /** Grows with every change. */
  version: number,
  conversation_id: number,
  status: text,
  /** Absent for YouTube. */
  provider: watchProvider,
  video_id: text,
  url: orAbsent(asText),
  site: orAbsent(asText),
  title: line,
  thumb: orAbsent(asText),
  /** Seconds; null while unknown. */
  duration: orAbsent(asNumber),
  state: or(oneOf('playing', 'paused', 'ended'), 'paused'),
  /** Seconds, at the moment `updated_ms`, which lies ahead after a countdown start. */
  position: number,
  rate: or(asNumber, 1),
  updated_ms: number,
  starts_at_ms: orAbsent(asNumber),
  /** The server's clock when it wrote this record. */
  server_ms: number,
  queue: asList(queueItem),
  control: or(watchControl, 'host'),
  host: part(record({ id: number, name: line })),
  is_host: flag,
  can_control: flag,
  viewers: list(watchViewer),
  /** Oldest first. */
  reactions: list(watchReaction),
  started_at: asText,
});
export type WatchSession = Read<typeof watchSession>;

export const watchAnswer = record({ watch: orNull(watchSession), server_ms: number });
export type WatchAnswer = Read<typeof watchAnswer>;

/** Positions are in seconds. */
export type WatchAction =
  | { action: 'play'; position?: number; countdown?: true }
  | { action: 'pause'; position?: number }
  | { action: 'seek'; position: number }
  | { action: 'rate'; rate: number }
  | { action: 'control'; control: WatchControl }
  | { action: 'next' }
  | { action: 'end' }
  | { action: 'video'; url: string }
  | { action: 'queue_add'; url: string }
  | { action: 'queue_remove'; index: number }
  | { action: 'meta'; title?: string; duration?: number };

export const watchHistory = record({ items: list(historyItem) });

const watchFilm = record({ url: needed(asText), title: line, thumb: textOrNull, year: orAbsent(asKey) });

const watchPlatform = record({
  key: needed(asText),
  name: line,
  url: text,
  color: text,
  /** The heading it is listed under. */
  group: text,
});
export type WatchPlatform = Read<typeof watchPlatform>;

export const watchCatalog = record({ platforms: list(watchPlatform), free: list(watchFilm) });
export type WatchCatalog = Read<typeof watchCatalog>;

const watchLiveItem = record({
  conversation_id: id,
  title: line,
  provider: watchProvider,
  /** How many. */
  viewers: number,
});
export type WatchLiveItem = Read<typeof watchLiveItem>;

export const watchLive = record({ live: list(watchLiveItem) });

/** A key is a conversation's id, or minus the id of a space room. */
export interface WatchOperations {
  watch(key: number): Promise<WatchAnswer>;
  /** Fails with a `WatchConflictError` when a session runs already. */
  startWatch(key: number, url: string, control?: WatchControl): Promise<WatchSession>;
  /** Gives null once the session is over. */
  watchControl(key: number, action: WatchAction): Promise<WatchSession | null>;
  watchPresence(key: number, leave?: boolean): Promise<WatchSession | null>;
  watchReact(key: number, emoji: string): Promise<void>;
  watchHistory(key: number): Promise<{ items: WatchHistoryItem[] }>;
  watchCatalog(): Promise<WatchCatalog>;
  watchLive(): Promise<{ live: WatchLiveItem[] }>;
}
