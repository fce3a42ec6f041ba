import { ApiError } from '@/api/errors';
import type { Lifetime } from './lifetime';

const FAILURES_MAX = 25;

interface PollOptions<Answer> {
  ask(): Promise<Answer>;
  take(answer: Answer): void;
  /** The pause until the next poll, in milliseconds. */
  pause(): number;
  /** Called after every poll: whether the server has answered. */
  onReach(isReached: boolean): void;
  /** The server has no such call, or not for this user. */
  onGone(): void;
  /** The server has not answered for long. */
  onLost(): void;
}

/** Asks the server again and again how a call stands. */
export class PollLoop<Answer> {
  private failures = 0;
  /** Polls are numbered, because their answers may overtake each other. */
  private lastAsked = 0;
  private lastTaken = 0;
  private cancelNext = () => {};

  constructor(
    private readonly life: Lifetime,
    private readonly options: PollOptions<Answer>,
  ) {}

  after(ms: number): void {
    this.cancelNext();
    this.cancelNext = this.life.after(ms, () => void this.now());
  }

  async now(): Promise<void> {
    const { life, options } = this;
    if (life.isOver) return;
    this.cancelNext();
    this.lastAsked += 1;
    const number = this.lastAsked;
    try {
      const answer = await life.ifWanted(options.ask());
      this.failures = 0;
      options.onReach(true);
      if (number > this.lastTaken) {
        this.lastTaken = number;
        options.take(answer);
      }
    } catch (error) {
      this.fail(error);
    }
    this.after(options.pause());
  }

  private fail(error: unknown): void {
    if (error instanceof ApiError && (error.status === 404 || error.status === 403)) {
      this.options.onGone();
      return;
    }
    this.failures += 1;
    this.options.onReach(false);
    // A call that outlasts it, since it only rings, gets as many again.
    if (this.failures % FAILURES_MAX === 0) this.options.onLost();
  }
}
