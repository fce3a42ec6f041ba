import type { Lifetime } from './lifetime';

/** Runs steps one after another while `life` lasts. One that fails does not hold up the next. */
export class StepQueue {
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly life: Lifetime) {}

  /** Gives back the step's own outcome. Nobody has to look at it: whether a connection works, its path tells. */
  add<T>(step: () => Promise<T>): Promise<T> {
    const outcome = this.life.ifWanted(this.last).then(step);
    this.last = outcome.catch(() => {});
    return outcome;
  }
}
