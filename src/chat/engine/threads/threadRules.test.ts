import { message } from '@test/chatFixtures';
import type { Message, ThreadEvents } from '@/api/records/chat';
import { applyThreadEvents, firstUnread } from './threadEvents';
import { canClearForBoth, catchUpPlan, deleteChoice, everyoneHint, withoutIds } from './threadRules';
import { emptyThread, type ThreadState } from './threadState';

const thread = (fields: Partial<ThreadState> = {}): ThreadState => ({
  ...emptyThread,
  status: 'ready',
  messages: [message(1), message(2), message(3), message(-1, { pending: 'failed' })],
  knownUpto: 3,
  ...fields,
});

test.each<[what: string, before: ThreadState, events: ThreadEvents]>([
  ['nothing', thread(), { messages: [], changed: [], removed: [], now: 'x' }],
  ['a message known already', thread(), { messages: [message(3)] }],
  ['a change of a message not shown', thread(), { changed: [message(9, { edited: true })], removed: [8] }],
  ['an old clearing', thread(), { cleared_upto: 0 }],
  [
    'the same typing and presence',
    thread({ typing: ['Ayşe'], presence: { online: true, last_seen: null } }),
    { typing: ['Ayşe'], presence: { online: true, last_seen: null } },
  ],
  ['new messages behind a window that ends earlier', thread({ hasAfter: true }), { messages: [message(9)] }],
  ['"not gone"', thread({ gone: true }), { gone: false }],
])('%s changes nothing', (_what, before, events) => {
  expect(applyThreadEvents(before, events, 1)).toBe(before);
});

test.each<[what: string, before: ThreadState, events: ThreadEvents, expected: Partial<ThreadState>]>([
  ['the read mark that covers all wins', thread(), { peer_read: 1, read_upto: 2 }, { peerRead: 2 }],
  ['a read mark can be withdrawn', thread({ peerRead: 3 }), { peer_read: null }, { peerRead: null }],
  ['receipts', thread(), { peer_delivered: 3 }, { peerDelivered: 3 }],
  ['gone', thread(), { gone: true }, { gone: true }],
  ['nobody types any more', thread({ typing: ['Ayşe'] }), { typing: [] }, { typing: [] }],
])('%s', (_what, before, events, expected) => {
  expect(applyThreadEvents(before, events, 1)).toEqual({ ...before, ...expected });
});

test('messages come, go, are cleared and change in this order', () => {
  const ids = (events: ThreadEvents) => applyThreadEvents(thread(), events, 1).messages.map(({ id }) => id);
  expect(ids({ messages: [message(4), message(5)], removed: [2, 4], cleared_upto: 1 })).toEqual([3, 5, -1]);
  expect(ids({ messages: [message(4)], removed: [4], changed: [message(4, { edited: true })] })).toEqual([1, 2, 3, -1]);
});

test('the unread divider stands before the first of the unread messages of others', () => {
  const page = [message(40, { type: 'system', user_id: null }), 41, message(42, { user_id: 1 }), 43, 44].map((one) =>
    typeof one === 'number' ? message(one) : one,
  );
  expect([1, 3, 10].map((unread) => firstUnread(page, unread, 1))).toEqual([44, 41, 41]);
  expect(firstUnread([], 3, 1)).toBeNull();
});

test.each<[expected: 'skip' | 'load' | number, held: ThreadState | undefined, isBusy: boolean]>([
  ['skip', undefined, true],
  ['load', undefined, false],
  ['load', thread({ status: 'error' }), false],
  ['skip', thread({ hasAfter: true }), false],
  ['load', thread({ messages: [], knownUpto: 0 }), false],
  [3, thread(), false],
])('catching up: %s', (expected, held, isBusy) => {
  expect(catchUpPlan(held, isBusy)).toBe(expected);
});

describe('deleting', () => {
  const own = (id: number, fields: Partial<Message> = {}) => message(id, { can_delete: true, ...fields });
  const failed = message(-1, { pending: 'failed' });

  test.each<[what: string, chosen: Message[], everyone: boolean, me: boolean]>([
    ['own messages', [own(1), own(2)], true, true],
    ["somebody else's too", [own(1), message(2)], false, true],
    ['a deleted one too', [own(1), own(2, { deleted: true })], false, true],
    ['a system line too', [own(1), own(2, { type: 'system' })], false, true],
    ['a failed one too', [own(1), failed], true, true],
    ['a failed one alone', [failed], false, false],
  ])('%s', (_what, chosen, everyone, me) => {
    expect(deleteChoice(chosen)).toMatchObject({ everyone, me, tooMany: false });
  });

  test('takes 100 messages at most', () => {
    const many = Array.from({ length: 150 }, (_, index) => own(index + 1));
    const choice = deleteChoice([failed, ...many]);
    expect(choice).toMatchObject({ tooMany: true, localOnly: [failed] });
    expect(choice.ids).toEqual(many.slice(0, 100).map(({ id }) => id));
  });

  test('says whom it concerns', () => {
    expect(everyoneHint('direct_x', 'Ece')).toBe('Ece için de silinir.');
    expect(everyoneHint('group', 'Moda ekibi')).toBe('Sohbetteki herkes için silinir.');
    expect(canClearForBoth('group')).toBe(false);
    const { messages } = thread();
    expect(withoutIds(messages, [77])).toBe(messages);
  });
});
