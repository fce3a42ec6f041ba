/** "smooth" shows more pictures a second than "film"; "text" shows sharper ones. */
export type ShareMode = 'film' | 'smooth' | 'text';

export type ShareQuality = 'iyi' | 'orta' | 'zayıf' | 'sabit';

/** The own screen share. */
export interface ShareState {
  phase: 'idle' | 'consent' | 'starting' | 'negotiating' | 'live' | 'stopping' | 'error';
  mode: ShareMode;
  error: string | null;
}

/** The other side's screen share, as it tells of it. */
export interface ShareInfo {
  on: boolean;
  /** The id of the stream that carries the screen. */
  stream: string | null;
  mode: 'film' | 'text';
  width: number | null;
  height: number | null;
  fps: number | null;
  audio: boolean;
}

export const shareInitial: ShareState = { phase: 'idle', mode: 'film', error: null };

/** The own screen is being shared, or about to be. */
export const isSharing = ({ phase }: ShareState): boolean =>
  phase === 'starting' || phase === 'negotiating' || phase === 'live';
