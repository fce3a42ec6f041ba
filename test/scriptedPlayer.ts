import { type PlayerEvents, PlayerState, type WatchPlayer } from '@/watch/player/watchPlayer';

const REPORT_MS = 500;
/** What a message takes between app and player. */
const MESSAGE_MS = 5;

export interface PlayerScript {
  /** Milliseconds until the player is ready, and until it plays once it is told to. */
  load: number;
  start: number;
  /** Milliseconds that the first start takes besides. */
  firstStart: number;
  /** Milliseconds that a jump takes over more, or less, than ten seconds of the film. */
  longJump: number;
  shortJump: number;
  rates: number[];
  /** Seconds; endless for a broadcast. */
  duration: number;
  /** Tells its length only once it has played or jumped. */
  hidesLength: boolean;
  /** Says that it plays while it jumps, and stands still or plays on in the old place until then. */
  hidesJumps: 'standing' | 'playing' | false;
  /** What the phone does not start without a tap. */
  refuses: 'nothing' | 'sound' | 'everything';
  /** Milliseconds for which the line fails after each jump, half a second later. */
  stall: number;
}

const GOOD: PlayerScript = {
  ...{ load: 300, start: 80, firstStart: 0, longJump: 100, shortJump: 50, stall: 0, duration: 3600 },
  ...{ hidesLength: false, hidesJumps: false, refuses: 'nothing' },
  rates: [0.5, 0.75, 0.95, 1, 1.05, 1.25, 1.5, 1.75, 2],
};

/** A player without a film: it does what its script says, on the clock that the test moves. */
export class ScriptedPlayer implements WatchPlayer {
  readonly script: PlayerScript;
  /** What it was told, as "seek 12.50". */
  readonly told: string[] = [];
  isMuted = false;
  private state: number = PlayerState.paused;
  private speed = 1;
  /** Where it was at `since`. */
  private from: number;
  private since = performance.now();
  private target = 0;
  private wantsToPlay = false;
  private isReady = false;
  private hasPlayed = false;
  private next: ReturnType<typeof setTimeout> | undefined;
  private readonly clock = setInterval(() => this.report(), REPORT_MS);

  constructor(
    private readonly events: PlayerEvents,
    start = 0,
    script: Partial<PlayerScript> = {},
  ) {
    this.script = { ...GOOD, ...script };
    this.from = start;
    this.next = setTimeout(() => {
      this.isReady = true;
      events.onState(this.state);
      if (this.knowsLength) this.report();
      setTimeout(() => events.onReady(this.script.rates), MESSAGE_MS);
    }, this.script.load);
  }

  close(): void {
    clearTimeout(this.next);
    clearInterval(this.clock);
  }

  get isPlaying(): boolean {
    return this.state === PlayerState.playing;
  }

  /** The second of the film that it shows. */
  get position(): number {
    const played = this.isPlaying ? ((performance.now() - this.since) / 1000) * this.speed : 0;
    return Math.min(this.from + played, this.script.duration);
  }

  private get knowsLength(): boolean {
    const { duration, hidesLength } = this.script;
    return Number.isFinite(duration) && (!hidesLength || this.hasPlayed || this.count('seek') > 0);
  }

  private get coldness(): number {
    return this.hasPlayed ? 0 : this.script.firstStart;
  }

  count = (command: string): number => this.told.filter((told) => told.startsWith(command)).length;

  /** The line fails for a while. */
  stall(ms: number): void {
    this.target = this.position;
    this.become(PlayerState.buffering);
    this.next = setTimeout(() => this.become(PlayerState.playing), ms);
  }

  private moveTo(position: number): void {
    this.from = position;
    this.since = performance.now();
  }

  private become(state: number): void {
    this.moveTo(this.position);
    this.state = state;
    if (state === PlayerState.ended) this.wantsToPlay = false;
    this.hasPlayed ||= state === PlayerState.playing;
    if (state !== PlayerState.buffering || !this.script.hidesJumps) {
      setTimeout(() => this.events.onState(state), MESSAGE_MS);
    }
    this.report();
  }

  private report(): void {
    if (!this.isReady) return;
    const { rates, duration, hidesJumps } = this.script;
    if (this.isPlaying && this.position >= duration) this.become(PlayerState.ended);
    const isJumping = this.state === PlayerState.buffering;
    const time = {
      t: isJumping && !hidesJumps ? this.target : this.position,
      d: this.knowsLength ? duration : 0,
      r: this.speed,
      rates,
      s: isJumping && hidesJumps ? PlayerState.playing : this.state,
      muted: this.isMuted,
    };
    setTimeout(() => this.events.onTime(time), MESSAGE_MS);
  }

  private hear(command: string, act: () => void): void {
    this.told.push(command);
    setTimeout(() => {
      if (!this.isReady) return;
      act();
      this.report();
    }, MESSAGE_MS);
  }

  load = (_videoId: string, at: number, autoplay: boolean): void =>
    this.hear('load', () => {
      this.wantsToPlay = false;
      this.from = at;
      this.become(PlayerState.cued);
      if (autoplay) this.play();
    });

  play = (): void =>
    this.hear('play', () => {
      const { refuses, start } = this.script;
      if (this.wantsToPlay || refuses === 'everything' || (refuses === 'sound' && !this.isMuted)) return;
      this.wantsToPlay = true;
      if (this.state === PlayerState.buffering) return;
      if (this.state === PlayerState.ended) this.from = 0;
      this.next = setTimeout(() => this.become(PlayerState.playing), start + this.coldness);
    });

  pause = (): void =>
    this.hear('pause', () => {
      this.wantsToPlay = false;
      if (this.state === PlayerState.buffering) return;
      clearTimeout(this.next);
      this.become(PlayerState.paused);
    });

  seek = (at: number): void =>
    this.hear(`seek ${at.toFixed(2)}`, () => {
      const { longJump, shortJump, stall } = this.script;
      const takes = (Math.abs(at - this.position) > 10 ? longJump : shortJump) + this.coldness;
      // A jump that comes while another one is under way begins all over.
      clearTimeout(this.next);
      this.target = at;
      if (this.script.hidesJumps !== 'playing' || !this.isPlaying) this.become(PlayerState.buffering);
      this.next = setTimeout(() => {
        this.moveTo(at);
        this.become(this.wantsToPlay ? PlayerState.playing : PlayerState.paused);
        if (stall) this.next = setTimeout(() => this.stall(stall), 500);
      }, takes);
    });

  rate = (rate: number): void =>
    this.hear(`rate ${rate}`, () => {
      this.moveTo(this.position);
      if (this.script.rates.length > 1) this.speed = rate;
    });

  mute = (on: boolean): void =>
    this.hear(`mute ${on}`, () => {
      this.isMuted = on;
    });
}
