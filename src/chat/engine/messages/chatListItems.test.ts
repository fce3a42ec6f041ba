import type { Message } from '@/api/records/chat';
import { buildItems, typingText } from './chatListItems';

const at = (day: number, hour: number, minute: number, second = 0) =>
  new Date(2026, 4, day, hour, minute, second).toISOString();

const message = (id: number, created_at: string, changes: Partial<Message> = {}) =>
  ({ id, user_id: 1, type: 'text', created_at, ...changes }) as Message;

/** Each row in short: a day's label, "unread", or the message's id with "<" and ">" where a run opens and closes. */
const rows = (messages: Message[], options: Parameters<typeof buildItems>[1] = {}) =>
  buildItems(messages, { now: new Date(2026, 4, 11, 20), ...options }).map((item) => {
    if (item.kind !== 'msg') return item.kind === 'day' ? item.label : item.kind;
    return `${item.first ? '<' : ''}${item.m.id}${item.last ? '>' : ''}`;
  });

test('days, the unread mark and runs of one sender', () => {
  const thread = [
    message(1, at(10, 23, 58)),
    message(2, at(11, 0, 1)),
    message(3, at(11, 9, 0)),
    message(4, at(11, 9, 2)),
    message(5, at(11, 9, 4)),
    message(6, at(11, 9, 9)),
    message(7, at(11, 9, 10), { type: 'system' }),
    message(8, at(11, 9, 11)),
    message(9, at(11, 9, 12), { user_id: 2 }),
  ];
  expect(rows(thread, { firstUnreadId: 4 })).toEqual([
    'Dün',
    '<1>',
    'Bugün',
    '<2>',
    '<3',
    'unread',
    '4',
    '5>',
    '<6>',
    '<7>',
    '<8>',
    '<9>',
  ]);
});

test('a message without a readable time stands under today and in no run', () => {
  expect(rows([message(1, at(11, 9, 0)), message(2, 'yakında'), message(3, at(11, 9, 1))])).toEqual([
    'Bugün',
    '<1>',
    '<2>',
    '<3>',
  ]);
});

test('the sent message and the server’s copy of it share one key', () => {
  const keys = (sent: Message) =>
    buildItems([sent], { myId: 1 }).flatMap((item) => (item.kind === 'msg' ? [[item.key, item.mine]] : []));
  expect(keys(message(-1, at(11, 9, 0), { client_id: 'abc' }))).toEqual([['c-abc', true]]);
  expect(keys(message(70, at(11, 9, 0), { client_id: 'abc' }))).toEqual([['c-abc', true]]);
  expect(keys(message(71, at(11, 9, 0), { user_id: 2 }))).toEqual([['m-71', false]]);
});

test('who is typing', () => {
  expect([[], ['Ece'], ['Ece', 'Ali'], ['Ece', 'Ali', 'Can']].map(typingText)).toEqual([
    '',
    'Ece yazıyor…',
    'Ece ve Ali yazıyor…',
    '3 kişi yazıyor…',
  ]);
});
