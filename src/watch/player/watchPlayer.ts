/** What a player does, the same numbers for all of them. */
export const PlayerState = { unstarted: -1, ended: 0, playing: 1, paused: 2, buffering: 3, cued: 5 } as const;

/**
 * What every player of the app can be told. Commands are never answered: what they did shows in later reports. Times
 * are in seconds.
 */
export interface WatchPlayer {
  /** Shows another YouTube video. The other players are made anew for each film and do nothing. */
  load(videoId: string, at: number, autoplay: boolean): void;
  play(): void;
  pause(): void;
  seek(at: number): void;
  /** Does nothing where a player has one speed only. */
  rate(rate: number): void;
  mute(on: boolean): void;
}

/** What a player reports about every 500 ms, and after each event and command. */
export interface PlayerTime {
  /** Position in seconds. */
  t: number;
  /** Length in seconds, 0 while unknown. */
  d: number;
  /** Speed. */
  r: number;
  /** The speeds that it offers; `[1]` when there is no choice. */
  rates: number[];
  /** One of `PlayerState`. */
  s: number;
  muted: boolean;
}

export type UserAction = 'play' | 'pause' | 'seek';

export interface PlayerEvents {
  /** The player takes commands, and offers these speeds. */
  onReady(rates: number[]): void;
  onState(state: number): void;
  onTime(time: PlayerTime): void;
  /** `ytErrorMessage` has the text of a code. */
  onError(code: number): void;
}

/** What only the player of a whole web site reports. */
export interface SitePlayerEvents extends PlayerEvents {
  /** The viewer used the site's own controls; the position is in seconds. */
  onUser(action: UserAction, position: number): void;
  /** Title and length of what the page shows; 0 seconds while unknown. */
  onMeta(title: string, duration: number): void;
  /** The page has held no video for a while, or holds one again. */
  onNoVideo(none: boolean): void;
}
