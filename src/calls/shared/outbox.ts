import type { Lifetime } from './lifetime';
import { retry, retryUntilReached } from './retry';
import { StepQueue } from './stepQueue';

const DELIVER_ATTEMPTS = 3;

/** Sends a call's signals one after another, so that they arrive in their order. */
export class Outbox<Signal> {
  private readonly steps: StepQueue;

  constructor(
    private readonly life: Lifetime,
    private readonly post: (signal: Signal) => Promise<void>,
  ) {
    this.steps = new StepQueue(life);
  }

  /** Fails when the signal does. */
  deliver(signal: Signal): Promise<void> {
    return this.steps.add(() => retry(() => this.post(signal), DELIVER_ATTEMPTS, this.life));
  }

  /**
   * Without a network a signal waits, since the call could not be repaired without it. It is dropped when the server
   * refuses it, or when `until` is over before it has left.
   */
  send(signal: Signal, until = this.life): void {
    const post = async () => {
      if (!until.isOver) await this.post(signal);
    };
    this.steps.add(() => retryUntilReached(post, this.life)).catch(() => {});
  }
}
