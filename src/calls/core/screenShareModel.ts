/** "smooth" shows more pictures a second than "film"; "text" shows sharper ones. */
export type ShareMode = 'film' | 'smooth' | 'text';

export type ShareQuality = 'iyi' | 'orta' | 'zayıf' | 'sabit';

type SharePhase =
  | 'idle'
  /** The phone asks whether its screen may be seen. */
  | 'consent'
  /** The other side is being told. */
  | 'starting'
  /** The picture is being added to the connection. */
  | 'negotiating'
  | 'live'
  | 'stopping'
  | 'error';

/** The own screen share. */
export interface ShareState {
  phase: SharePhase;
  mode: ShareMode;
  error: string | null;
}

/** The other side's screen share, as its signal describes it. */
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

export type ShareEvent =
  | { type: 'request'; mode?: ShareMode }
  | { type: 'mode'; mode: ShareMode }
  | { type: 'fail'; error: string }
  | { type: 'consent_ok' | 'consent_denied' | 'track_ready' | 'negotiated' }
  | { type: 'stop' | 'track_ended' | 'stopped' | 'call_ended' | 'dismiss' };

export const shareInitial: ShareState = { phase: 'idle', mode: 'film', error: null };

/** Where an event leads, and from which phases. Elsewhere it changes nothing. */
const STEPS: Partial<Record<ShareEvent['type'], { from: readonly SharePhase[]; to: SharePhase }>> = {
  request: { from: ['idle', 'error'], to: 'consent' },
  consent_ok: { from: ['consent'], to: 'starting' },
  consent_denied: { from: ['consent'], to: 'idle' },
  track_ready: { from: ['starting'], to: 'negotiating' },
  negotiated: { from: ['negotiating'], to: 'live' },
  stop: { from: ['consent', 'starting', 'negotiating', 'live'], to: 'stopping' },
  track_ended: { from: ['consent', 'starting', 'negotiating', 'live'], to: 'stopping' },
  stopped: { from: ['stopping', 'starting', 'negotiating', 'live'], to: 'idle' },
  fail: { from: ['consent', 'starting', 'negotiating', 'live', 'stopping', 'error'], to: 'error' },
  dismiss: { from: ['error'], to: 'idle' },
};

export function shareReducer(state: ShareState, event: ShareEvent): ShareState {
  if (event.type === 'mode') return { ...state, mode: event.mode };
  if (event.type === 'call_ended') return { ...state, phase: 'idle', error: null };
  const step = STEPS[event.type];
  if (!step?.from.includes(state.phase)) return state;
  return {
    phase: step.to,
    mode: (event.type === 'request' && event.mode) || state.mode,
    error: event.type === 'fail' ? event.error : null,
  };
}

/** The own screen is being shared, or about to be. */
export const isSharing = ({ phase }: ShareState): boolean =>
  phase === 'starting' || phase === 'negotiating' || phase === 'live';

export const canRequestShare = ({ phase }: ShareState): boolean => phase === 'idle' || phase === 'error';
