import type { WatchSession } from '@/api/records/watch';

/** Seconds off its place above which a playing player jumps. */
export const DRIFT_SEEK_S = 1;
/** Seconds off its place from which a playing player goes a little faster or slower for a while. */
export const DRIFT_NUDGE_S = 0.25;
/** Seconds off its place above which a paused player jumps. */
export const PAUSED_SEEK_S = 0.5;
/** How much faster or slower. */
export const NUDGE_FACTOR = 0.05;
export const NUDGE_MS = 3000;

const SAMPLES_KEPT = 5;
const LIMITS_KEPT = 20;
/** Answers that contradict each other by more come from before and after the phone's clock was set. */
const SET_MS = 1000;

/**
 * Estimates the server's clock from its answers: phones' clocks are seconds apart. All values are milliseconds of server
 * time minus local time.
 */
export class ClockSync {
  /** Oldest first. */
  private samples: number[] = [];
  /**
   * An answer was written after its question was sent and before it arrived, so each one tells the least and the most
   * that the difference can be. A busy phone takes in answers late, and its samples alone would make it lag.
   */
  private limits: { least: number; most: number }[] = [];

  constructor(private readonly size = SAMPLES_KEPT) {}

  /** Takes the server's time from an answer, with the local times of question and answer. */
  add(serverMs: number, sentMs: number, arrivedMs: number): number {
    if (isTime(serverMs)) {
      const halfWay = arrivedMs - Math.max(0, arrivedMs - sentMs) / 2;
      this.samples = [...this.samples, serverMs - halfWay].slice(-this.size);
      this.limit(serverMs - arrivedMs, serverMs - sentMs);
    }
    return this.offset;
  }

  /** Takes it from a long poll's answer, whose question may have waited for minutes. */
  hear(serverMs: number, arrivedMs: number): void {
    if (!isTime(serverMs)) return;
    const least = serverMs - arrivedMs;
    if (!this.samples.length) this.samples = [least];
    this.limit(least, Number.POSITIVE_INFINITY);
  }

  private limit(least: number, most: number): void {
    // Whoever sets the phone's clock makes all worthless that was heard before.
    if (this.limits.some((limit) => least - limit.most > SET_MS || limit.least - most > SET_MS)) {
      this.samples = this.samples.slice(-1);
      this.limits = [];
    }
    this.limits = [...this.limits, { least, most }].slice(-LIMITS_KEPT);
  }

  get sampleCount(): number {
    return this.samples.length;
  }

  /** The median of the samples, within what is possible. */
  get offset(): number {
    const sorted = [...this.samples].sort((a, b) => a - b);
    const middle = sorted.length / 2;
    const upper = sorted[Math.floor(middle)] ?? 0;
    const median = Number.isInteger(middle) ? ((sorted[middle - 1] ?? 0) + upper) / 2 : upper;
    const least = Math.max(...this.limits.map((limit) => limit.least));
    const most = Math.min(...this.limits.map((limit) => limit.most));
    // Clocks do not run equally fast, so they may contradict each other a little.
    return least <= most ? Math.min(most, Math.max(least, median)) : median;
  }

  now(localMs = Date.now()): number {
    return localMs + this.offset;
  }

  reset(): void {
    this.samples = [];
    this.limits = [];
  }
}

const isTime = (ms: number): boolean => Number.isFinite(ms) && ms > 0;

type Playback = Pick<WatchSession, 'state' | 'position' | 'rate' | 'updated_ms' | 'duration'>;

/** The second of the film at which everybody should be. */
export function expectedPosition(session: Playback, serverMs: number): number {
  let position = session.position;
  if (session.state === 'playing')
    position += (Math.max(0, serverMs - session.updated_ms) / 1000) * (session.rate || 1);
  if (session.duration && session.duration > 0) position = Math.min(position, session.duration);
  return Math.max(0, position);
}

interface Drift {
  /** Where the player is, in seconds. */
  actual: number;
  /** Where it should be, in seconds. */
  expected: number;
  state: WatchSession['state'];
  rate: number;
  /** False for a player that cannot go a little faster or slower. */
  rateSupported?: boolean;
  seekThreshold?: number;
  nudgeThreshold?: number;
}

/** `drift` is in seconds, above 0 when the player is ahead. */
type DriftAction = { drift: number } & (
  | { kind: 'none' }
  | { kind: 'seek'; to: number }
  | { kind: 'nudge'; rate: number; ms: number }
);

/** What a player should do that is not where it should be. */
export function driftAction({
  actual,
  expected,
  state,
  rate,
  rateSupported,
  seekThreshold = DRIFT_SEEK_S,
  nudgeThreshold = DRIFT_NUDGE_S,
}: Drift): DriftAction {
  const drift = actual - expected;
  const distance = Math.abs(drift);
  const isPlaying = state === 'playing';
  if (state === 'ended') return { kind: 'none', drift };
  if (distance > (isPlaying ? seekThreshold : PAUSED_SEEK_S)) return { kind: 'seek', to: expected, drift };
  if (!isPlaying || distance < nudgeThreshold || rateSupported === false) return { kind: 'none', drift };
  const nudged = (rate || 1) * (drift < 0 ? 1 + NUDGE_FACTOR : 1 - NUDGE_FACTOR);
  return { kind: 'nudge', rate: Math.round(nudged * 1000) / 1000, ms: NUDGE_MS, drift };
}

type Edition = Pick<WatchSession, 'id' | 'version'>;

/** Whether a session that comes in replaces the one we have. */
export function isNewer(incoming: Edition | null, current: Edition | null): boolean {
  if (!incoming || !current) return incoming !== current;
  return incoming.id !== current.id || incoming.version > current.version;
}

/** A position in the film: "1:05", or "1:02:05" from one hour on. */
export function formatTime(seconds: number | null | undefined): string {
  const whole = Math.max(0, Math.floor(seconds || 0));
  const two = (part: number) => String(part).padStart(2, '0');
  const minutes = Math.floor(whole / 60);
  if (minutes < 60) return `${minutes}:${two(whole % 60)}`;
  return `${Math.floor(minutes / 60)}:${two(minutes % 60)}:${two(whole % 60)}`;
}
