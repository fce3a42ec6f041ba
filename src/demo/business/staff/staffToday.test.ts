import { cashier, istanbul, kitchen, owner, staff, viewer } from '@test/demoCallers';
import { MockBiz } from '../MockBiz';
import { staffToday } from './staffToday';

const businessAt = (moment: string) => new MockBiz(() => istanbul(moment));

test.each([
  ['2026-01-02 16:30', [7, 8, 12, 14, 20, 21], { present: 5, overtime: 1, partial: 1 }, 1],
  ['2026-01-03 00:30', [22], { present: 1 }, 7],
  ['2026-01-02 05:30', [], {}, 8],
  ['2026-01-31 23:59', [14, 22], { present: 5, overtime: 2, partial: 1 }, 0],
])('who works at %s', (moment, onNow, summary, unmarked) => {
  const { plan, attendance, till } = staffToday(businessAt(moment), null, owner);
  expect(plan?.working.filter((person) => person.on_now).map((person) => person.employee_id)).toEqual(onNow);
  expect(plan).toMatchObject({ working_count: 8, off_count: 2, on_now_count: onNow.length });
  expect(attendance).toMatchObject({ summary, unmarked });
  expect(till).toHaveLength(2);
});

test('staff, tills and attendance are shown to those who need them', () => {
  const biz = businessAt('2026-01-02 16:30');
  const parts = (caller: typeof owner) => {
    const { plan, attendance, till } = staffToday(biz, null, caller);
    return [plan?.working_count, attendance?.items.length, till?.length];
  };
  expect(parts(viewer)).toEqual([5, undefined, undefined]);
  expect(parts(cashier)).toEqual([undefined, undefined, 1]);
  for (const caller of [kitchen, staff]) expect(() => parts(caller)).toThrow('Bu işlem için yetkiniz yok.');
  expect(staffToday(biz, 4, owner)).toMatchObject({ date: '2026-01-02', weekday: 5, now: '16:30', branch: { id: 4 } });
});
