import { formatHours, trCompare } from '@/api/formatters';
import type { AttendanceRecord, AttendanceStatus, StaffDay, WorkingPerson } from '@/api/records/operations';

/** What the app knows of the states of a day's work, in the order in which they are counted. */
const ATTENDANCE_STATUS: Record<AttendanceStatus, { label: string; tone: string }> = {
  present: { label: 'Geldi', tone: 'good' },
  overtime: { label: 'Fazla mesai', tone: 'indigo' },
  partial: { label: 'Eksik gün', tone: 'warn' },
  off: { label: 'İzinli', tone: 'muted' },
  worked_off_day: { label: 'İzin gününde çalıştı', tone: 'violet' },
  unpaid_leave: { label: 'Ücretsiz izin', tone: 'zinc' },
  medical_leave: { label: 'Raporlu', tone: 'sky' },
  absent: { label: 'Gelmedi', tone: 'bad' },
  public_holiday: { label: 'Resmî tatil', tone: 'amber' },
};

const ORDER = Object.keys(ATTENDANCE_STATUS);

/** A state as a chip; the server's own label comes first. */
export function statusChip(status: string, label?: string): { label: string; tone: string } {
  const known = Object.hasOwn(ATTENDANCE_STATUS, status) ? ATTENDANCE_STATUS[status as AttendanceStatus] : null;
  return { label: label || known?.label || status, tone: known?.tone ?? 'zinc' };
}

type Attendance = NonNullable<StaffDay['attendance']>;

/** How many people are in which state. States that the app does not know come last. */
export function attendanceCounts({ summary, items }: Attendance) {
  const place = (status: string) => (ORDER.includes(status) ? ORDER.indexOf(status) : ORDER.length);
  return Object.entries(summary)
    .filter(([, count]) => count > 0)
    .sort(([a], [b]) => place(a) - place(b))
    .map(([status, count]) => {
      const labelled = items.findLast((item) => item.status === status && item.status_label);
      return { status, count, ...statusChip(status, labelled?.status_label) };
    });
}

export const hoursText = ({ worked_hours, overtime_hours, missing_hours }: AttendanceRecord): string =>
  [['Çalışılan', worked_hours] as const, ['Fazla', overtime_hours] as const, ['Eksik', missing_hours] as const]
    .filter(([, hours]) => hours > 0)
    .map(([name, hours]) => `${name} ${formatHours(hours)}`)
    .join(' · ');

/** People whose shift has no beginning come after all others. */
const NO_START = '99';

/** Sorts who is at work now before the others, then by the beginning of the shift. */
export const byShift = (people: readonly WorkingPerson[]): WorkingPerson[] =>
  [...people].sort((a, b) => {
    const [startA, startB] = [a.start || NO_START, b.start || NO_START];
    if (a.on_now !== b.on_now) return a.on_now ? -1 : 1;
    if (startA !== startB) return startA < startB ? -1 : 1;
    return trCompare(a.name, b.name);
  });

export function shiftHours({ start, end }: Pick<WorkingPerson, 'start' | 'end'>): string {
  if (!start) return '–';
  return end ? `${start}–${end}` : start;
}
