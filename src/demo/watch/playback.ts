import type { WatchAction, WatchReaction, WatchSession } from '@/api/records/watch';

/** What a back end changes of a session when people play, pause and seek together. */
type Playback = Pick<WatchSession, 'state' | 'position' | 'rate' | 'updated_ms' | 'starts_at_ms' | 'control'>;

const REACTION_KEPT_MS = 10_000;
const REACTIONS_KEPT = 20;

/** Brings the position up to now. While a countdown runs, nothing has played yet. */
function advance(session: Playback, now: number): void {
  if (now < (session.starts_at_ms ?? 0)) return;
  if (session.state === 'playing') session.position += ((now - session.updated_ms) / 1000) * session.rate;
  session.updated_ms = now;
}

/**
 * Does what concerns the playback itself; the other actions only bring the position up to now. A back end without a
 * countdown starts at once.
 */
export function controlPlayback(session: Playback, action: WatchAction, now: number, countdownMs = 0): void {
  advance(session, now);
  switch (action.action) {
    case 'play': {
      const wait = action.countdown ? countdownMs : 0;
      session.state = 'playing';
      session.position = action.position ?? session.position;
      session.updated_ms = now + wait;
      if (countdownMs) session.starts_at_ms = wait ? now + wait : null;
      break;
    }
    case 'pause':
      session.state = 'paused';
      session.position = action.position ?? session.position;
      session.updated_ms = now;
      if (countdownMs) session.starts_at_ms = null;
      break;
    case 'seek':
      if (session.state === 'ended') session.state = 'paused';
      session.position = Math.max(0, action.position ?? session.position);
      break;
    case 'rate':
      session.rate = action.rate > 0 ? action.rate : 1;
      break;
    case 'control':
      session.control = action.control === 'all' ? 'all' : 'host';
      break;
  }
}

export const freshReactions = (reactions: readonly WatchReaction[], now: number): WatchReaction[] =>
  reactions.filter(({ at_ms }) => now - at_ms < REACTION_KEPT_MS).slice(-REACTIONS_KEPT);

export const newReaction = (user_id: number, emoji: string, at_ms: number): WatchReaction => ({
  id: `r${at_ms}${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`,
  user_id,
  emoji,
  at_ms,
});
