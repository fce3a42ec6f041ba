/** The telling line of a native crash report: lines that name a thread say nothing of the cause. */
export function crashMessage(report: string): string {
  return report.split(/\r?\n/).find((line) => line.trim() && !line.startsWith('thread=')) ?? 'Yerel çökme';
}
