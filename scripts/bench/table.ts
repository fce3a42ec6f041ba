/** A figure. Without a limit it is only told. */
export interface Row {
  what: string;
  figure: string;
  limit?: string;
  ok?: boolean;
}

/** Prints figures as soon as they are there. One above its limit makes the whole run fail. */
export function report(...rows: Row[]): void {
  for (const { what, figure, limit, ok = true } of rows) {
    console.log(`${ok ? '    ' : 'SLOW'} ${what}: ${figure}${limit ? `; limit: ${limit}` : ''}`);
    if (!ok) process.exitCode = 1;
  }
}

export const ms = (value: number): string => `${Math.round(value)} ms`;

/** The fastest of several runs counts, because other processes only add time. */
export const least = (values: number[]): number => Math.min(...values);
