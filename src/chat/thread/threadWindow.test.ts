import { message } from '@test/chatFixtures';
import { buildItems } from '@/chat/engine/messages/chatListItems';
import { isOtherPart, keepRows, settledRows } from './threadWindow';

const thread = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, at) => message(from + at, { user_id: 2 + ((from + at) % 2) }));
const rows = (from: number, to: number) => buildItems(thread(from, to));

test('a message keeps its row while nothing about it changes', () => {
  const held = thread(10, 14);
  const before = buildItems(held);
  // The news continue the last message's run: only that row closes no run any more.
  const after = keepRows(before, buildItems([...held, message(15, { user_id: held.at(-1)!.user_id })]));
  const same = after.filter((row) => before.includes(row)).length;
  expect([before.length, after.length, same]).toEqual([6, 7, 5]);
});

test('rows without a common message are another part', () => {
  const now = rows(50, 60);
  expect([rows(40, 60), rows(55, 70), rows(10, 49), rows(61, 80), []].map((next) => isOtherPart(now, next))).toEqual([
    false,
    false,
    true,
    true,
    false,
  ]);
});

test('the oldest message waits for the page before it, as its day and run are not settled', () => {
  const keys = (hasBefore: boolean, to = 12) => settledRows(rows(10, to), hasBefore).map(({ key }) => key);
  expect(keys(true)).toEqual(['m-11', 'm-12']);
  expect(keys(false)).toEqual([expect.stringMatching(/^day-/), 'm-10', 'm-11', 'm-12']);
  // A list of one message has nothing else to show.
  expect(keys(true, 10)).toHaveLength(2);
});
