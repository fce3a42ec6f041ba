import type { TodayHour, TodayReport } from '@/api/records/business';
import type { DiningTable, MenuRunout, ShiftNoteList } from '@/api/records/restaurant';
import {
  attentionItems,
  chartSeries,
  dayForecast,
  dayLabel,
  dayReading,
  receiptSpark,
  weekdayOf,
} from './homeForecasts';

/** A day whose hours before now took `today`, and last week's 40 and then 60. */
function report(net: number, begun = 10, changes: Partial<TodayHour>[] = []): TodayReport {
  const hours = Array.from({ length: 24 }, (_, index): TodayHour => {
    const past = index < begun;
    return {
      hour: (index + 5) % 24,
      today: past ? net / begun : null,
      today_receipts: past ? index : null,
      last_week: past ? 40 / begun : 60 / (24 - begun),
      last_week_receipts: 1,
      ...changes[index],
    };
  });
  const figures = (amount: number) => ({ net: amount, receipts: 0, avg_ticket: 0 });
  return {
    business_day: '2026-01-08',
    timezone: '',
    generated_at: '',
    branch: null,
    today: figures(net),
    last_week: { business_day: '2026-01-01', same_time: figures(38), full_day: figures(100) },
    change_pct: 12,
    hours,
  };
}

test.each([
  [50, 10, 125],
  [160, 10, 340],
  [4, 10, 16],
  [50, 1, null],
  [50, 24, 50],
  [0, 0, null],
])('%d ₺ after %d hours makes %s by closing time', (net, begun, forecast) => {
  expect(dayForecast(report(net, begun))).toBe(forecast);
});

test('a day without anything to go by has no forecast, and still a scale', () => {
  const empty = { ...report(0), hours: [] };
  expect(dayForecast(empty)).toBeNull();
  expect(chartSeries(empty)).toEqual({ today: [], lastWeek: [], forecast: [], max: 1 });
});

test('the chart runs from the first hour to the last, and the forecast starts where today ends', () => {
  const { today, lastWeek, forecast, max } = chartSeries(report(50));
  expect(today).toHaveLength(10);
  expect(today.at(-1)).toEqual({ x: 9 / 23, value: expect.closeTo(50) });
  expect(lastWeek.at(-1)).toEqual({ x: 1, value: expect.closeTo(100) });
  expect(forecast).toEqual([today.at(-1), { x: 1, value: 125 }]);
  expect(max).toBe(125);
});

test('an hour that took nothing may be left out by the server, and has begun all the same', () => {
  const gaps = report(50, 10, [{ today: null, today_receipts: null }]);
  expect(dayForecast(gaps)).toBe(125);
  expect(chartSeries(gaps).today).toHaveLength(10);
  expect(receiptSpark(gaps)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
});

test('a finger on the chart reads the day at that hour', () => {
  const day = report(50);
  const now = { at: null, toCome: false, net: 50, lastWeek: 38, changePct: 12 };
  expect(dayReading(day, null)).toEqual(now);
  expect(dayReading(day, 9)).toEqual(now);
  expect(dayReading(day, 4)).toEqual({ at: '10:00', toCome: false, net: 25, lastWeek: 20, changePct: 25 });
  expect(dayReading(day, 23)).toEqual({
    at: '05:00',
    toCome: true,
    net: 50,
    lastWeek: expect.closeTo(100),
    changePct: null,
  });
});

describe('what needs a hand', () => {
  beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 0, 8, 21, 15) }));
  afterEach(() => jest.useRealTimers());

  const table = (code: string, fields: Partial<DiningTable>) => ({ code, status: 'occupied', items: 1, ...fields });
  const runout = (items: Partial<MenuRunout['items'][number]>[]) =>
    ({ items: items.map((item, id) => ({ id, name: `Ürün ${id}`, portions_left: 6, ...item })) }) as MenuRunout;
  const notes = (open: number, rows: { resolved: boolean; summary: string }[] = []) =>
    ({ open, notes: rows }) as unknown as ShiftNoteList;
  const rows = (input: Partial<Parameters<typeof attentionItems>[0]>) =>
    attentionItems({ tableHref: (code) => `/garson/${code}`, menuHref: '/menu', notesHref: '/notlar', ...input });

  test('tables go before dishes and notes, and four rows are enough', () => {
    const tables = [
      table('A1', { items: 0, idle_min: 12 }),
      table('A2', { items: 0, idle_min: 30 }),
      table('A3', { items: 0, idle_min: 11 }),
      table('A4', { idle_min: 90 }),
      table('A5', { ready: 1, ready_wait_min: 8 }),
      table('A6', { ready: 1, ready_wait_min: 9 }),
    ] as DiningTable[];
    const items = rows({ tables, runout: runout([{ eta_min: 5 }]), notes: notes(3) });
    expect(items.map(({ title, href }) => [title, href])).toEqual([
      ["A6: tabak 9 dk'dır bekliyor", '/garson/A6'],
      ["A5: tabak 8 dk'dır bekliyor", '/garson/A5'],
      ["A2: 30 dk'dır sipariş alınmadı", '/garson/A2'],
      ["A1: 12 dk'dır sipariş alınmadı", '/garson/A1'],
    ]);
  });

  test('the first two dishes that run out within four hours, in the order of the answer', () => {
    const items = rows({
      runout: runout([
        { eta_min: null },
        { eta_min: 241 },
        { eta_min: 240, per_hour: 4.5 },
        { eta_min: 30, per_hour: 3 },
        { eta_min: 1 },
      ]),
    });
    expect(items.map(({ title, sub }) => [title, sub])).toEqual([
      ["Ürün 2 01:15'da biter", '6 porsiyon kaldı · saatte 4,5 satıyor'],
      ["Ürün 3 21:45'da biter", '6 porsiyon kaldı · saatte 3 satıyor'],
    ]);
    expect(rows({ runout: runout([{ eta_min: 5, per_hour: 0 }]) })[0]?.sub).toBe('6 porsiyon kaldı');
  });

  test('open notes show the first that is not settled', () => {
    const settled = { resolved: true, summary: 'Eski' };
    expect(rows({ notes: notes(2, [settled, { resolved: false, summary: 'Fırın ısınmıyor' }]) })).toMatchObject([
      { title: '2 vardiya notu açık', sub: 'Fırın ısınmıyor' },
    ]);
    expect(rows({ notes: notes(2, [settled]) })[0]?.sub).toBe('Ekibin notları');
    expect(rows({ notes: notes(0) })).toEqual([]);
  });
});

test('days are named', () => {
  expect(dayLabel(new Date(2023, 0, 1))).toBe('Pazar · 1 Ocak');
  expect(weekdayOf('2026-01-08')).toBe('perşembe');
  expect(weekdayOf('8 Ocak')).toBe('hafta');
});
