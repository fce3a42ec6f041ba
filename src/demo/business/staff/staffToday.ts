import { businessDay, IST_OFFSET_MIN, weekdayOf } from '@/api/businessDays';
import type { AttendanceRecord, OpenTill, PlannedPerson, StaffDay, WorkingPerson } from '@/api/records';
import type { DemoContext } from '../../demoState';
import { FIRST_BRANCH, MANAGER, SECOND_BRANCH, WAITER } from '../../personas';
import { branchesFor, checkBranch, forbidden, isManager, needTenant } from '../callers';
import { dayFigures } from '../figures';
import type { MockBiz } from '../MockBiz';
import { branchRef, PERSONAS } from '../people';
import { tillKeeper } from '../reports/zReports';

type Shift = [id: number, name: string, position: string, branch: number, start: string | null, end: string | null];

const MODA = FIRST_BRANCH.id;
const KARAKOY = SECOND_BRANCH.id;

const STAFF_ROSTER: Shift[] = [
  [7, WAITER.name, 'Garson', MODA, '09:00', '17:00'],
  [8, PERSONAS.cashier, 'Kasiyer', MODA, '10:00', '18:00'],
  [11, PERSONAS.chef, 'Aşçıbaşı', MODA, '08:00', '16:00'],
  [12, 'Ceren Polat', 'Barista', MODA, '15:00', '23:00'],
  [14, MANAGER.name, 'Garson', MODA, '16:00', '00:00'],
  [20, PERSONAS.waiterM, 'Garson', KARAKOY, '09:00', '17:00'],
  [21, PERSONAS.chefM, 'Aşçı', KARAKOY, '11:00', '19:00'],
  [22, 'Kerem Aktaş', 'Barista', KARAKOY, '17:00', '01:00'],
  [9, 'Yusuf Eren', 'Komi', MODA, null, null],
  [23, 'İrem Güneş', 'Komi', KARAKOY, null, null],
];

type Attendance = Omit<AttendanceRecord, 'employee_id' | 'name' | 'branch'>;

const attendance = (
  status: string,
  status_label: string,
  worked_hours: number,
  overtime_hours = 0,
  missing_hours = 0,
  note: string | null = null,
): Attendance => ({ status, status_label, worked_hours, overtime_hours, missing_hours, note });

/** Given in turn to those whose shift has begun. */
const ATTENDANCE: Attendance[] = [
  attendance('present', 'Geldi', 8),
  attendance('present', 'Geldi', 8),
  attendance('overtime', 'Fazla mesai', 9.5, 1.5),
  attendance('partial', 'Eksik gün', 5.5, 0, 2.5, 'Doktor randevusu'),
  attendance('present', 'Geldi', 8),
];

// Times of day are texts of the form HH:MM, which sort as they follow one another.

const timeOfDay = (now: number): string => new Date(now + IST_OFFSET_MIN * 60_000).toISOString().slice(11, 16);

/** A shift that ends at midnight or later runs on into the morning. */
const isOn = (now: string, start: string, end: string): boolean =>
  start < end ? start <= now && now < end : now >= start || now < end;

const personOf = ([employee_id, name, position, branch]: Shift): PlannedPerson => ({
  employee_id,
  name,
  position,
  branch: branchRef(branch),
});

function planOf(roster: Shift[], now: string): NonNullable<StaffDay['plan']> {
  const working = roster.flatMap((shift): WorkingPerson[] => {
    const [, , , , start, end] = shift;
    return start && end ? [{ ...personOf(shift), start, end, on_now: isOn(now, start, end) }] : [];
  });
  const off = roster.filter(([, , , , start]) => !start).map(personOf);
  return {
    working,
    off,
    working_count: working.length,
    off_count: off.length,
    on_now_count: working.filter((person) => person.on_now).length,
  };
}

function attendanceOf({ working }: NonNullable<StaffDay['plan']>, now: string): StaffDay['attendance'] {
  const items = working
    .filter(({ start, on_now }) => on_now || (start ?? '') <= now)
    .map(({ employee_id, name, branch }, index) => ({
      employee_id,
      name,
      branch,
      ...ATTENDANCE[index % ATTENDANCE.length]!,
    }));
  const summary: Record<string, number> = {};
  for (const { status } of items) summary[status] = (summary[status] ?? 0) + 1;
  return { items, summary, unmarked: working.length - items.length };
}

export const openTills = (biz: MockBiz, branches: readonly number[]): OpenTill[] =>
  branches.map((branch) => ({
    branch: branchRef(branch)!,
    opened_at: biz.timestamp(branch === MODA ? 320 : 250),
    opened_by: tillKeeper(branch),
    opening_cash: 500,
    receipts: dayFigures(businessDay(biz.now()), branch, biz.now()).receipts,
  }));

export function staffToday(biz: MockBiz, branch: number | null, context: DemoContext): StaffDay & { weekday: number } {
  needTenant(context);
  checkBranch(branch, context);
  const manager = isManager(context);
  const sees = { plan: manager || context.role === 'viewer', till: manager || context.role === 'cashier' };
  if (!sees.plan && !sees.till) throw forbidden();

  const branches = branchesFor(branch, context);
  const date = businessDay(biz.now());
  const now = timeOfDay(biz.now());
  const plan = planOf(
    STAFF_ROSTER.filter(([, , , place]) => branches.includes(place)),
    now,
  );
  return {
    date,
    weekday: weekdayOf(date),
    now,
    branch: branchRef(branch),
    plan: sees.plan ? plan : null,
    attendance: manager ? attendanceOf(plan, now) : null,
    till: sees.till ? openTills(biz, branches) : null,
  };
}
