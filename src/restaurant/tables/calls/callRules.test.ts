import type { TableCall } from '@/api/records/operations';
import { colors } from '@/ui/theme';
import { isTooLate, waitingColor, waitingSeconds, withCall } from './callRules';

const call = (id: number, created_at = '', waiting_seconds = 0): TableCall => ({
  id,
  label: `Masa ${id}`,
  type: 'waiter',
  payment: null,
  branch: { id: 3, name: 'Moda' },
  created_at,
  waiting_seconds,
});

test('waiting goes on from the arrival of the answer, and never backwards', () => {
  expect(waitingSeconds(call(1, '', 50), 10_000, 79_000)).toBe(119);
  expect(waitingSeconds(call(1, '', 50), 10_000, 4000)).toBe(50);
});

test.each([
  [119, colors.textMuted, false],
  [121, colors.warning, false],
  [300, colors.warning, false],
  [301, colors.danger, true],
])('after %p seconds', (seconds, color, late) => {
  expect(waitingColor(seconds)).toBe(color);
  expect(isTooLate(seconds)).toBe(late);
});

test('a call that could not be answered comes back to its place, once', () => {
  const [first, second, third] = [
    call(1, '2026-05-04T10:00:00Z'),
    call(2, '2026-05-04T10:01:00Z'),
    call(3, '2026-05-04T10:02:00Z'),
  ];
  const calls = withCall([first!, third!], second!);
  expect(calls).toEqual([first, second, third]);
  expect(withCall(calls, second!)).toBe(calls);
});
