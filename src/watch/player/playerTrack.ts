import type { JumpKind, WatchPlace } from '../core/watchPlaces';
import { extrapolate } from '../core/watchRules';
import { PlayerState, type PlayerTime } from './watchPlayer';

/** A jump that has not arrived by then is lost. Milliseconds. */
const JUMP_LIMIT_MS = 10_000;
/** The same for a player that stands still: it may be waiting for the viewer's tap. */
const STANDING_LIMIT_MS = 2500;
/** Seconds that a player has to play on from where it jumped to, until the jump counts as done. */
const MOVED_S = 0.05;
const NEAR_S = 0.5;
/** Reports that come closer together tell no movement. */
const REPORT_MS = 200;
/** So close to where it would be without the jump, a player has probably not jumped yet. Seconds. */
const UNMOVED_S = 0.12;
/** By then it has: a jump ahead by just the time that it takes leads nowhere else. */
const UNMOVED_LIMIT_S = 3;
/** Up to this many seconds away, most of the film is loaded already. */
const SHORT_JUMP_S = 10;
/** Seconds that a jump is thought to take before there has been one. */
const FIRST_GUESS_S = 0.15;

interface Jump {
  kind: JumpKind;
  /** Where the player was, until it shows that it jumps; null when it did not play. */
  from: number | null;
  /** The player was sent to this second of the film. */
  to: number;
  /** The second at which everybody else was then. */
  aim: number;
  /** How fast everybody else plays on while the player jumps; 0 while the film is paused. */
  speed: number;
  at: number;
  /** The report before. */
  last: { t: number; at: number } | null;
}

/**
 * What is known of a player, from its reports and our commands. Reports are up to half a second old, and a jump takes
 * its time: until it is done the player counts as being where it will be. Its own jump would look like a lag otherwise.
 */
export class PlayerTrack {
  state: number = PlayerState.unstarted;
  rate = 1;
  rates: readonly number[] = [1];
  /** Seconds, 0 while unknown. */
  duration = 0;
  muted = false;
  /** It reports no length: a broadcast has no places that are the same on every phone. */
  isLive = false;
  private position = 0;
  private reportedAt = 0;
  private jump: Jump | null = null;
  private hasPlayed = false;

  constructor(private readonly jumpTimes: WatchPlace['jumpTimes']) {}

  get isJumping(): boolean {
    return this.jump !== null;
  }

  get isPlaying(): boolean {
    return this.state === PlayerState.playing;
  }

  /** Playing, or about to. */
  get isBusy(): boolean {
    return this.isPlaying || this.state === PlayerState.buffering;
  }

  /** The second of the film at which the player is. */
  at(now: number): number {
    if (this.jump) return extrapolate(this.jump.aim, this.jump.at, now, this.jump.speed > 0, this.jump.speed);
    return extrapolate(this.position, this.reportedAt, now, this.isPlaying, this.rate);
  }

  /** A new player waits at this second of another film. */
  begin(position: number, now: number): void {
    const unknown = { state: PlayerState.unstarted, rate: 1, duration: 0, isLive: false, jump: null, hasPlayed: false };
    Object.assign(this, unknown, { position, reportedAt: now });
  }

  /** The same player loads another film. */
  load(position: number, speed: number, now: number): void {
    this.begin(position, now);
    this.jump = { kind: 'load', from: null, to: position, aim: position, speed, at: now, last: null };
  }

  /**
   * Gives the second to send the player to. While it jumps the others play on, so it is sent ahead by the time that
   * its jumps have taken so far.
   */
  startJump(aim: number, speed: number, now: number): number {
    const from = this.at(now);
    const isShort = Math.abs(aim - from) <= SHORT_JUMP_S;
    // The first start of a film waits for the line, too.
    const start = this.hasPlayed ? 'start' : 'load';
    const kind = speed && !this.isBusy ? start : isShort ? 'short' : 'long';
    const { short, long } = this.jumpTimes;
    const takes = this.jumpTimes[kind] ?? short ?? long ?? FIRST_GUESS_S;
    const ahead = aim + takes * speed;
    // Nobody is sent over the end.
    const to = this.duration ? Math.max(aim, Math.min(ahead, this.duration - NEAR_S)) : ahead;
    this.jump = { kind, from: this.isPlaying ? from : null, to, aim, speed, at: now, last: null };
    return to;
  }

  take(time: PlayerTime, now: number): void {
    this.state = time.s;
    if (this.jump && time.s === PlayerState.buffering) this.jump.from = null;
    this.rate = time.r || 1;
    this.duration = time.d;
    // Some players know the length only once they have begun.
    this.isLive = !time.d && time.s !== PlayerState.unstarted && time.s !== PlayerState.cued;
    this.muted = time.muted;
    if (time.rates.length) this.rates = time.rates;
    if (this.jump && !this.isDone(this.jump, time, now)) return;
    this.jump = null;
    this.hasPlayed ||= this.isPlaying;
    this.position = time.t;
    this.reportedAt = now;
  }

  private isDone(jump: Jump, { t, s }: PlayerTime, now: number): boolean {
    const { kind, to, speed, at } = jump;
    if (s === PlayerState.ended || now - at > (this.isBusy ? JUMP_LIMIT_MS : STANDING_LIMIT_MS)) return true;
    if (!speed) return s !== PlayerState.buffering && Math.abs(t - to) < NEAR_S;
    const passed = (now - at) / 1000;
    const played = (t - to) / speed;
    const playsThere = this.isPlaying && played > MOVED_S && played < passed + NEAR_S;
    if (!playsThere || !this.hasMoved(jump, t, now)) return false;
    this.jumpTimes[kind] = Math.max(0, passed - played);
    return true;
  }

  /** Some players say that they play while they jump, and stand still or play on in the old place meanwhile. */
  private hasMoved(jump: Jump, t: number, now: number): boolean {
    const { from, at, last } = jump;
    if (from === null) return true;
    if (last && now - last.at < REPORT_MS) return false;
    jump.last = { t, at: now };
    if (!last || t - last.t < ((now - last.at) / 2000) * this.rate) return false;
    const passed = (now - at) / 1000;
    return passed > UNMOVED_LIMIT_S || Math.abs(t - from - passed * this.rate) > UNMOVED_S;
  }
}
