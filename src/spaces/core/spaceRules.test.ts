import { ago, clipTime, countdown, eventWhen, groupRooms, newLabel, num, SK } from './spaceRules';

const NOW = new Date(2026, 2, 10, 20, 0);
const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const from = (ms: number) => new Date(NOW.getTime() + ms).toISOString();

test.each([
  [30 * SECOND, '1dk'],
  [59 * MINUTE, '59dk'],
  [61 * MINUTE, '1s 1dk'],
  [25 * HOUR, '1g 1s'],
  [0, null],
  [-MINUTE, null],
])('%d ms ahead is %s away', (ahead, text) => {
  expect(countdown(from(ahead), NOW.getTime())).toBe(text);
});

test.each([
  [-MINUTE, 'şimdi'],
  [30 * SECOND, 'şimdi'],
  [31 * SECOND, '1 dk'],
  [90 * SECOND, '2 dk'],
  [90 * MINUTE, '2 sa'],
  [47 * HOUR, 'Dün'],
  [3 * DAY, '7 Mar'],
])('%d ms ago reads %s', (passed, text) => {
  expect(ago(from(-passed), NOW.getTime())).toBe(text);
});

test.each([
  [new Date(2026, 2, 10, 21, 0), new Date(2026, 2, 10, 23, 30), 'Bugün · 21:00–23:30'],
  [new Date(2026, 2, 11, 9, 5), null, 'Yarın · 09:05'],
  [new Date(2026, 2, 9, 23, 59), null, 'Pazartesi · 23:59'],
  [new Date(2026, 2, 20, 12, 0), null, 'Cuma · 12:00'],
])('an event at %s', (start, end, text) => {
  expect(eventWhen(start, end, NOW)).toBe(text);
});

test('records without a time have no time to tell', () => {
  expect([countdown(null), ago(undefined), eventWhen('', null)]).toEqual([null, '', '']);
});

test('counters and lengths', () => {
  expect([0, null, 99, 100].map(newLabel)).toEqual(['', '', '99', '99+']);
  expect([-5, 59_500, 65_400].map(clipTime)).toEqual(['0:00', '1:00', '1:05']);
  expect(num(12480)).toBe('12.480');
});

test('rooms stand under their headings, in the order of the first', () => {
  const rooms = ['Yayın', '', 'Sohbet', 'Yayın', 'ilan'].map((section, id) => ({ section, id }));
  expect(groupRooms(rooms).map(({ section, rooms: under }) => [section, under.map(({ id }) => id)])).toEqual([
    ['YAYIN', [0, 3]],
    ['ODALAR', [1]],
    ['SOHBET', [2]],
    ['İLAN', [4]],
  ]);
});

test('the views of a room share the beginning of their keys', () => {
  expect(SK.room(5, null, 'top')).toEqual(['spaces', 'room', 5, 0, 'top']);
  expect(SK.room(5)).toEqual([...SK.roomViews(5), 0, '']);
});
