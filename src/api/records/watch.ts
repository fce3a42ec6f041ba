export type WatchProvider =
  'youtube' | 'vimeo' | 'dailymotion' | 'twitch' | 'spotify' | 'soundcloud' | 'archive' | 'file' | 'web';

/** Who may play, pause and seek: the host alone, or every member. */
export type WatchControl = 'host' | 'all';

/** Something to watch, as history and queue list it. */
export interface WatchHistoryItem {
  url: string;
  title: string;
  thumb?: string | null;
  provider?: WatchProvider;
  site?: string | null;
}

export interface WatchQueueItem extends WatchHistoryItem {
  by: string;
  by_id: number;
}

export interface WatchViewer {
  id: number;
  name: string;
  avatar: string | null;
}

export interface WatchReaction {
  id: string;
  user_id: number;
  emoji: string;
  /** Server time in milliseconds. */
  at_ms: number;
}

/** One shared playback. Times named `_ms` are server time in milliseconds. */
export interface WatchSession {
  id: number;
  /** Grows with every change. */
  version: number;
  conversation_id: number;
  status: string;
  /** Absent for YouTube. */
  provider?: WatchProvider;
  video_id: string;
  url?: string | null;
  site?: string | null;
  title: string;
  thumb?: string | null;
  /** Seconds; null while unknown. */
  duration?: number | null;
  state: 'playing' | 'paused' | 'ended';
  /** Seconds, at the moment `updated_ms`, which lies ahead after a countdown start. */
  position: number;
  rate: number;
  updated_ms: number;
  starts_at_ms?: number | null;
  /** The server's clock when it wrote this record. */
  server_ms: number;
  queue?: WatchQueueItem[];
  control: WatchControl;
  host: { id: number; name: string };
  is_host: boolean;
  can_control: boolean;
  viewers: WatchViewer[];
  /** Oldest first. */
  reactions: WatchReaction[];
  started_at?: string;
}

export interface WatchAnswer {
  watch: WatchSession | null;
  server_ms: number;
}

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

export interface WatchPlatform {
  key: string;
  name: string;
  url: string;
  color: string;
  /** The heading it is listed under. */
  group: string;
}

export interface WatchFilm {
  url: string;
  title: string;
  thumb: string | null;
  year?: number | string | null;
}

export interface WatchCatalog {
  platforms: WatchPlatform[];
  free: WatchFilm[];
}

export interface WatchLiveItem {
  conversation_id: number;
  title: string;
  provider?: WatchProvider;
  /** How many. */
  viewers: number;
}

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
