import type { WatchSession } from '@/api/records/watch';
import { DRIFT_NUDGE_S, driftAction, NUDGE_FACTOR, NUDGE_MS } from '../core/serverClock';
import { supportsRate } from '../core/watchRules';
import type { PlayerTrack } from './playerTrack';
import type { WatchPlayer } from './watchPlayer';

/** A jump is judged after this time at the earliest. */
const REST_MS = 2000;
/** Jumps that do not help come ever more rarely, up to this time apart. */
const REST_MAX_MS = 60_000;
/** In its place for so long, a player starts counting anew. */
const CALM_MS = 20_000;
/** After a change of playback, so many jumps may bring the player exactly to its place. On a busy phone some miss it. */
const EXACT_JUMPS = 5;
const SAME_RATE = 0.001;
const NUDGES = [1 + NUDGE_FACTOR, 1 - NUDGE_FACTOR];

/** In seconds, as the server sets them. */
export interface Thresholds {
  /** Further away from its place, the player jumps. */
  driftSeek?: number;
  /** From here on, it goes a little faster or slower. */
  driftNudge?: number;
}

/** Keeps a player in its place, by jumps and by going a little faster or slower for a while. */
export class Steering {
  player: WatchPlayer | null = null;
  /** By `performance.now()`, which nobody sets; 0 while the player goes at the session's speed. */
  private nudgeUntil = 0;
  private jumpedAt = Number.NEGATIVE_INFINITY;
  /** Jumps since the player was last in its place for a while. */
  private jumps = 0;
  /** Playback has changed, and the player is not exactly in its place yet. */
  isSettling = true;

  constructor(private readonly track: PlayerTrack) {}

  /** Playback has changed. */
  settle(): void {
    this.isSettling = true;
    this.jumps = 0;
  }

  /** The player has just been given another film, which counts as a jump. */
  rest(): void {
    this.jumpedAt = performance.now();
  }

  /** The session's speed is 0 while it is paused. */
  jump(to: number, speed: number): void {
    if (this.track.isLive) return;
    this.rest();
    this.player?.seek(this.track.startJump(to, speed, this.jumpedAt));
  }

  /** The session's own speed. */
  setRate(rate: number): void {
    this.nudgeUntil = 0;
    const { track } = this;
    if (track.rates.length > 1 && Math.abs(track.rate - rate) > SAME_RATE) this.player?.rate(rate);
  }

  /** Brings the player closer to where it should be. */
  correct(session: WatchSession, expected: number, { driftSeek, driftNudge = DRIFT_NUDGE_S }: Thresholds): void {
    const { track } = this;
    const { state } = session;
    const now = performance.now();
    const rested = now - this.jumpedAt;
    if (state === 'ended' || track.isLive || track.isJumping || rested < REST_MS) return;

    const rate = session.rate || 1;
    const isMoving = state === 'playing';
    const canNudge = isMoving && NUDGES.every((factor) => supportsRate(track.rates, rate * factor));
    // A player that can come closer without a jump does so until there is room for the clocks' own errors.
    const near = this.isSettling && canNudge ? driftNudge / 2 : driftNudge;
    const action = driftAction({
      ...{ actual: track.at(now), expected, state, rate },
      ...{ rateSupported: canNudge, seekThreshold: driftSeek, nudgeThreshold: near },
    });

    const distance = Math.abs(action.drift);
    if (distance < near) this.isSettling = false;
    if (distance < near && rested > CALM_MS) this.jumps = 0;
    const afterNudge = distance - (canNudge ? (rate * NUDGE_FACTOR * NUDGE_MS) / 1000 : 0);
    const needsExactJump = this.isSettling && this.jumps < EXACT_JUMPS && afterNudge >= driftNudge;
    const mayJump = rested >= Math.min(REST_MAX_MS, REST_MS * 2 ** (this.jumps - 1));

    if (mayJump && (needsExactJump || action.kind === 'seek')) {
      this.jumps += 1;
      this.setRate(rate);
      this.jump(expected, isMoving ? rate : 0);
    } else if (action.kind === 'nudge' && !this.nudgeUntil) {
      this.nudgeUntil = now + action.ms;
      this.player?.rate(action.rate);
    } else if (this.nudgeUntil <= now) {
      this.setRate(rate);
    }
  }
}
