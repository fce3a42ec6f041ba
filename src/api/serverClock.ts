/** How far the server's clock is ahead of the phone's, in milliseconds. */
let ahead = 0;

/** Takes the time from the head of an answer, which tells whole seconds. */
export function readServerTime(head: string | null): void {
  const at = Date.parse(head ?? '');
  if (at) ahead = at + 500 - Date.now();
}

/** Between the two clocks, and between a moment and its whole second. */
const SLACK_MS = 1500;

/** When something was sent. Several phones may use one account: its name alone does not tell whose a record is. */
export class Attempt {
  private readonly spans: { from: number; to: number }[] = [];

  async run<Answer>(send: () => Promise<Answer>): Promise<Answer> {
    const span = { from: Date.now(), to: Number.POSITIVE_INFINITY };
    this.spans.push(span);
    try {
      return await send();
    } finally {
      span.to = Date.now();
    }
  }

  /** Whether the server dates a record within the attempt. */
  made(record: { at: string }): boolean {
    const at = Date.parse(record.at) - ahead;
    return this.spans.some(({ from, to }) => at > from - SLACK_MS && at < to + SLACK_MS);
  }
}
