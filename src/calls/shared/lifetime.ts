/**
 * How long something is wanted: a call, one phase of it, the start of a screen share. What is opened for it is closed
 * at its end, and a step that had to wait goes on only while it lasts.
 */
export class Lifetime {
  private over = false;
  private readonly closers = new Set<() => void>();

  get isOver(): boolean {
    return this.over;
  }

  /**
   * Waits for an outcome. If this lifetime has ended by then, the step that waits here ends, too: nothing after the
   * `await` runs, no `catch` and no `finally`. `drop` gets the outcome that came too late.
   */
  ifWanted<T>(outcome: Promise<T>, drop?: (late: T) => void): Promise<T> {
    return new Promise((resolve, reject) => {
      outcome.then(
        (value) => (this.over ? drop?.(value) : resolve(value)),
        (error) => this.over || reject(error),
      );
    });
  }

  /** Runs `close` at the end, or at once if that is past. The function given back runs it earlier. */
  own(close: () => void): () => void {
    const closeOnce = () => {
      if (this.closers.delete(closeOnce)) close();
    };
    this.closers.add(closeOnce);
    if (this.over) closeOnce();
    return closeOnce;
  }

  /** Something that ends with this lifetime, or sooner. */
  part(): Lifetime {
    const part = new Lifetime();
    const end = this.own(() => part.end());
    part.own(end);
    return part;
  }

  /** Gives back the function that stops the timer. */
  after(ms: number, act: () => void): () => void {
    const timer = setTimeout(() => {
      stop();
      act();
    }, ms);
    const stop = this.own(() => clearTimeout(timer));
    return stop;
  }

  /** Closes what is open, the newest first. */
  end(): void {
    if (this.over) return;
    this.over = true;
    for (const close of [...this.closers].reverse()) {
      try {
        close();
      } catch {
        // One thing that does not close must not keep the others open.
      }
    }
  }
}
