/** @jest-environment ./test/timeZoneEnvironment.js */
import { inTimeZones } from '@test/inTimeZones';
import * as days from './businessDays';

inTimeZones(() => {
  // Sunday, 10 March 2024, noon in Istanbul; that day New York put its clocks forward.
  const sunday = new Date('2024-03-10T09:00:00Z');

  test('a business day begins at five in the morning, Istanbul time', () => {
    expect(days.businessDay(new Date('2024-03-10T01:59:59Z'))).toBe('2024-03-09');
    expect(days.businessDay(new Date('2024-03-10T02:00:00Z'))).toBe('2024-03-10');
    expect(days.istanbulHour(new Date('2024-03-10T21:30:00Z'))).toBe(0);
    expect(days.BUSINESS_HOURS.slice(0, 2).concat(days.BUSINESS_HOURS.slice(18))).toEqual([5, 6, 23, 0, 1, 2, 3, 4]);
  });

  test.each([
    ['2024-02-28', 1, '2024-02-29'],
    ['2024-03-09', 2, '2024-03-11'],
    ['2024-12-31', 1, '2025-01-01'],
    ['2024-03-01', -1, '2024-02-29'],
    ['2023-02-30', 0, '2023-03-02'],
    ['1.3.2024', 1, '1.3.2024'],
  ])('%s and %i days is %s', (day, n, result) => {
    expect(days.addDays(day, n)).toBe(result);
  });

  test.each([
    ['2024-01-01', '2024-01-01', 1, true],
    ['2024-01-01', '2024-03-31', 91, true],
    ['2024-01-01', '2024-04-01', 92, true],
    ['2024-01-01', '2024-04-02', 93, false],
    ['2024-01-05', '2024-01-01', -3, false],
    ['2024-01-05', 'bugün', 0, false],
  ])('%s to %s is %i days', (from, to, length, valid) => {
    expect(days.rangeDays(from, to)).toBe(length);
    expect(days.isValidRange(from, to)).toBe(valid);
  });

  test('presets', () => {
    const monday = new Date('2024-03-11T09:00:00Z');
    expect(days.presetRange('today', sunday)).toEqual({ from: '2024-03-10', to: '2024-03-10' });
    expect(days.presetRange('yesterday', sunday)).toEqual({ from: '2024-03-09', to: '2024-03-09' });
    expect(days.presetRange('week', sunday)).toEqual({ from: '2024-03-04', to: '2024-03-10' });
    expect(days.presetRange('week', monday)).toEqual({ from: '2024-03-11', to: '2024-03-11' });
    expect(days.presetRange('month', sunday)).toEqual({ from: '2024-03-01', to: '2024-03-10' });
    expect(days.presetRange('custom', sunday)).toBeUndefined();
  });

  test('labels of days and ranges', () => {
    expect(days.formatDay('2024-03-04', sunday)).toBe('4 Mart');
    expect(days.formatDay('2023-03-04', sunday)).toBe('4 Mart 2023');
    expect(days.formatDayLong('2024-03-04', sunday)).toBe('4 Mart Pazartesi');
    expect(days.formatDayShort('2024-08-04')).toBe('4 Ağu');
    expect([days.weekdayShort('2024-03-09'), days.weekdayShort('?')]).toEqual(['Cmt', 'Paz']);
    expect([days.weekdayName(-1), days.weekdayName(8)]).toEqual(['Cumartesi', 'Pazartesi']);
    expect([days.hourLabel(29), days.hourLabel(-1)]).toEqual(['05', '23']);

    // Two in the morning of the 11th: the business still has its Sunday.
    const night = new Date('2024-03-10T23:00:00Z');
    expect(days.rangeLabel('2024-03-10', '2024-03-10', night)).toBe('Bugün');
    expect(days.rangeLabel('2024-03-09', '2024-03-09', night)).toBe('Dün');
    expect(days.rangeLabel('2024-03-08', '2024-03-08', night)).toBe('8 Mart');
    expect(days.rangeLabel('2023-12-30', '2024-01-02', night)).toBe('30 Ara – 2 Oca');
  });

  test('a month in weeks from Monday to Sunday', () => {
    const weeks = days.monthGrid(2024, 1);
    expect(days.monthTitle(2024, 1)).toBe('Şubat 2024');
    expect(weeks).toHaveLength(5);
    expect(weeks[0]).toEqual([null, null, null, '2024-02-01', '2024-02-02', '2024-02-03', '2024-02-04']);
    expect(weeks[4]).toEqual(['2024-02-26', '2024-02-27', '2024-02-28', '2024-02-29', null, null, null]);
    expect(days.monthGrid(2021, 1)).toHaveLength(4);
  });
});
