import { ApiError } from '@/api/errors';
import type { Lifetime } from './lifetime';
import { retry } from './retry';
import { StepQueue } from './stepQueue';

const ATTEMPTS = 4;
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
   * A signal waits for a line that is gone: a call that lost one could not be mended when the line is back. One that the
   * server refuses is dropped, and so is one that waits longer than it is `wanted`.
   */
  send(signal: Signal, wanted = this.life): void {
    const postWanted = async () => {
      if (!wanted.isOver) await this.post(signal);
    };
    const send = async (): Promise<void> => {
      try {
        await this.life.ifWanted(retry(postWanted, ATTEMPTS, this.life));
      } catch (error) {
        if (error instanceof ApiError && error.isNetwork) return send();
      }
    };
    void this.steps.add(send);
  }
}
