/** The first useful line of a native crash report; lines with thread names are skipped. */
export function crashMessage(report: string): string {
  return report.split(/\r?\n/).find((line) => line.trim() && !line.startsWith('thread=')) ?? 'Yerel çökme';
}
