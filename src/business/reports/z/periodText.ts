import { daysBefore, formatDate, formatLongDate, formatTime, parseDate } from '@/api/formatters';

/** A till that was open for longer needs dates: "ertesi gün" could mean two different days. */
const LONG_MS = 36 * 3_600_000;

/** When a closing's sales began and ended. */
export function periodText(from: string | undefined, to: string | undefined): string | undefined {
  const start = parseDate(from);
  const end = parseDate(to);
  const times = [start, end].map(formatTime).filter(Boolean).join(' – ');
  if (!start || !end) return times || undefined;
  const nights = daysBefore(start, end);
  if (nights === 0) return times;
  if (nights === 1 && end.getTime() - start.getTime() < LONG_MS) return `${times} (ertesi gün)`;
  return [start, end].map((moment) => `${formatDate(moment)} ${formatTime(moment)}`).join(' – ');
}

/** Empty when the till has written no readable time. */
export const closingText = (closedAt: string | undefined): string =>
  [formatLongDate(closedAt), formatTime(closedAt)].filter(Boolean).join(' ');
