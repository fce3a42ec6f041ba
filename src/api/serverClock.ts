import { ApiError } from './errors';

/**
 * The least and the most milliseconds that the server's clock can be ahead of the phone's. Where a page of another origin
 * may not read the server's time, nothing narrows them down: a phone's clock can then be minutes off.
 */
let ahead = { least: -5 * 60_000, most: 5 * 60_000 };

/** Servers write their time into an answer's head by the second, and are a little late with the next one. */
const SECOND_MS = 1000;
const LATE_MS = 100;

/** Takes the time from the head of an answer to what was asked at `asked`. Each one can narrow down the difference. */
export function readServerTime(head: string | null, asked: number): void {
  const second = Date.parse(head ?? '');
  if (!second) return;
  const now = { least: second - Date.now(), most: second + SECOND_MS + LATE_MS - asked };
  const both = { least: Math.max(ahead.least, now.least), most: Math.min(ahead.most, now.most) };
  // Somebody has set the phone's clock when the two exclude one another.
  ahead = both.least <= both.most ? both : now;
}

interface Dated {
  at: string;
}

/** Some servers date their records in whole seconds, too. */
const isWhole = (at: number) => at % SECOND_MS === 0;

/** How long a request may still be on its way after the phone has given up waiting. */
const ON_ITS_WAY_MS = 60_000;

/** When something was sent. Several phones may use one account: its name alone does not tell whose a record is. */
export class Attempt {
  private readonly spans: { from: number; to: number; late: number }[] = [];

  async run<Answer>(send: () => Promise<Answer>): Promise<Answer> {
    const span = { from: Date.now(), to: Number.POSITIVE_INFINITY, late: 0 };
    this.spans.push(span);
    try {
      return await send();
    } catch (error) {
      if (error instanceof ApiError && error.code === 'timeout') span.late = ON_ITS_WAY_MS;
      throw error;
    } finally {
      span.to = Date.now();
    }
  }

  /** Whether the server dates a record within the attempt. */
  made(record: Dated): boolean {
    const first = Date.parse(record.at);
    const last = isWhole(first) ? first + SECOND_MS : first;
    return this.spans.some(({ from, to, late }) => last - ahead.least >= from && first - ahead.most <= to + late);
  }
}
