import { whenServerIsBack } from '@/api/serverCache';

/** Milliseconds before each further try. After the last one, only a line that was broken gives new hope. */
const PAUSES_MS = [2000, 5000, 10_000, 20_000, 40_000, 60_000];
/** What has worked for so long is a new case when it fails. */
const CALM_MS = 120_000;

/** Opens a film again that has failed: ever more rarely, and at once when the server can be reached again. */
export class SecondTries {
  private made = 0;
  private madeAt = 0;
  private endWait = () => {};

  constructor(private readonly open: () => void) {}

  plan(): void {
    this.cancel();
    if (Date.now() - this.madeAt > CALM_MS) this.made = 0;
    const pause = PAUSES_MS[this.made];
    const timer = pause === undefined ? undefined : setTimeout(() => this.go(this.made + 1), pause);
    const endListening = whenServerIsBack(() => this.go(0));
    this.endWait = () => {
      clearTimeout(timer);
      endListening();
    };
  }

  cancel(): void {
    this.endWait();
    this.endWait = () => {};
  }

  private go(made: number): void {
    this.cancel();
    this.made = made;
    this.madeAt = Date.now();
    this.open();
  }
}
