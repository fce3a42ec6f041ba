/** One line of the table. A figure without a limit is only told. */
export interface Row {
  what: string;
  figure: string;
  limit?: string;
  ok?: boolean;
}

/** Prints the figures, or hands them to the run that makes one table of all. */
export function report(rows: Row[]): void {
  const end = () => process.exit(rows.some(({ ok }) => ok === false) ? 1 : 0);
  if (process.send) {
    process.send(rows, end);
    return;
  }
  console.table(rows);
  end();
}

export const ms = (value: number): string => `${Math.round(value)} ms`;

/** The fastest of several runs counts, because other processes only add time. */
export const least = (values: number[]): number => Math.min(...values);
