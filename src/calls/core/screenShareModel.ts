export type ShareMode = 'film' | 'smooth' | 'text';

export interface ShareState {
  phase: 'idle' | 'consent' | 'starting' | 'negotiating' | 'live' | 'stopping' | 'error';
  mode: ShareMode;
  error: string | null;
}

export const shareInitial: ShareState = { phase: 'idle', mode: 'film', error: null };

/** The own screen is being shared, or about to be. */
export const isSharing = ({ phase }: ShareState): boolean =>
  phase === 'starting' || phase === 'negotiating' || phase === 'live';
