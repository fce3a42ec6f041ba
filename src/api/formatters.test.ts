/** @jest-environment ./test/timeZoneEnvironment.js */
import { inTimeZones } from '@test/inTimeZones';
import * as f from './formatters';

type Row = [format: (...args: never[]) => unknown, args: unknown[], result: unknown];

const rows: Row[] = [
  [f.formatNumber, [null], '–'],
  [f.formatNumber, [Number.POSITIVE_INFINITY], '–'],
  [f.formatNumber, [Number.NaN], '–'],
  [f.formatNumber, [0], '0'],
  [f.formatNumber, [0, 2], '0,00'],
  [f.formatNumber, [1234.5], '1.235'],
  [f.formatNumber, [-1234.5], '-1.235'],
  [f.formatNumber, [-0.2], '-0'],
  [f.formatNumber, [1234.5, 2], '1.234,50'],
  [f.formatNumber, [2345678.912, 2], '2.345.678,91'],
  [f.formatNumber, [1.005, 2], '1,00'],
  [f.formatMoney, [undefined], '–'],
  [f.formatMoney, [0], '0,00 ₺'],
  [f.formatMoney, [-12.3], '-12,30 ₺'],
  [f.formatMoneyShort, [999.5], '999,50 ₺'],
  [f.formatMoneyShort, [12345.6], '12.346 ₺'],
  [f.formatMoneyShort, [99999.99], '100.000 ₺'],
  [f.formatMoneyShort, [100000], '100 B ₺'],
  [f.formatMoneyShort, [999999], '1.000 B ₺'],
  [f.formatMoneyShort, [2345678], '2,35 Mn ₺'],
  [f.formatMoneyShort, [-2500000], '-2,50 Mn ₺'],
  [f.formatPercent, [12.345], '%12,3'],
  [f.formatPercent, [12], '%12'],
  [f.formatPercent, [-3], '%3'],
  [f.formatPercent, [-3, true], '−%3'],
  [f.formatPercent, [0, true], '%0'],
  [f.formatPercent, [0.04, true], '+%0'],
  [f.formatPercent, [7.96, true], '+%8'],
  [f.formatQty, [2.5, 'kg'], '2,5 kg'],
  [f.formatQty, [3], '3'],
  [f.formatQty, [2345.67891], '2.345,6789'],
  [f.formatHours, [7.25], '7,3 sa'],
  [f.formatHours, [8], '8 sa'],
  [f.parseDecimal, ['1.234,5'], 1234.5],
  [f.parseDecimal, [' 12,5 '], 12.5],
  [f.parseDecimal, ['1.5'], 1.5],
  [f.parseDecimal, ['1.234'], 1.234],
  [f.parseDecimal, ['1 234'], 1234],
  [f.parseDecimal, ['-,5'], -0.5],
  [f.parseDecimal, [''], null],
  [f.parseDecimal, ['  '], null],
  [f.parseDecimal, ['1,2,3'], null],
  [f.parseDecimal, ['+5'], null],
  [f.parseDecimal, ['abc'], null],
  [f.parseDecimal, ['9'.repeat(400)], null],
  [f.badgeCount, [99], '99'],
  [f.badgeCount, [100], '99+'],
  [f.formatBytes, [0], '0 B'],
  [f.formatBytes, [1536], '2 KB'],
  [f.formatBytes, [1048575], '1024 KB'],
  [f.formatBytes, [1048576], '1,0 MB'],
  [f.formatBytes, [-1], ''],
  [f.formatClock, [59.9], '0:59'],
  [f.formatClock, [3600], '1:00:00'],
  [f.formatClock, [-5], '0:00'],
  [f.formatDurationText, [null], ''],
  [f.formatDurationText, [0], '0 sn'],
  [f.formatDurationText, [59.6], '1 dk'],
  [f.formatDurationText, [125], '2 dk 5 sn'],
  [f.formatDurationText, [3660], '1 sa 1 dk'],
  [f.formatDurationText, [7200], '2 sa'],
  [f.formatWaiting, [599], '9 dk 59 sn'],
  [f.formatWaiting, [600], '10 dk'],
  [f.formatWaiting, [605], '10 dk'],
  [f.trLower, ['IŞIK İNCİ'], 'ışık inci'],
  [f.trUpper, ['ışık inci'], 'IŞIK İNCİ'],
  [f.searchKey, ['İSTANBUL Şişli'], 'istanbul sisli'],
  [f.searchKey, ['Ağır Çöğür é â'], 'agir cogur e a'],
  [f.initials, ['ali veli can'], 'AC'],
  [f.initials, ['irem'], 'İ'],
  [f.initials, ['@@deniz_su.k'], 'DK'],
  [f.initials, ['😀yüz'], '😀'],
  [f.initials, ['🇹🇷 milli maç'], '🇹🇷M'],
  [f.initials, ['❤️ s\u0327ef'], '❤️S\u0327'],
  [f.initials, ['  '], '?'],
  [f.initials, ['@@'], '?'],
  [f.initials, [null], '?'],
  [f.normalizePhone, [' +90 (532) 000 00 00 '], '+905320000000'],
  [f.isPhoneLike, ['123 456 789'], false],
  [f.isPhoneLike, ['1234567890'], true],
  [f.isPhoneLike, ['1234567890123'], true],
  [f.isPhoneLike, ['12345678901234'], false],
];

test.each(rows.map(([format, ...rest]) => [format.name, ...rest, format] as const))(
  '%s(%j) is %j',
  (_name, args, result, format) => {
    expect(format(...(args as never[]))).toEqual(result);
  },
);

test('names stand in the order of the Turkish alphabet', () => {
  const names = ['zeynep', 'Şule', 'irem', 'Çınar', 'Sude', 'ışık', 'Can', 'Ümit', 'Umut'];
  expect(names.sort(f.trCompare)).toEqual(['Can', 'Çınar', 'ışık', 'irem', 'Sude', 'Şule', 'Umut', 'Ümit', 'zeynep']);
});

inTimeZones(() => {
  /** A moment on the phone's own clock. */
  const at = (...fields: [number, number, number, number?, number?, number?]) => new Date(...fields);
  const ago = (seconds: number) => (now: Date) => new Date(now.getTime() - seconds * 1000);

  // Wednesday, 13 March 2024, 14:30. Three days before, New York put its clocks forward.
  const now = at(2024, 2, 13, 14, 30);

  test.each<[Date | ((now: Date) => Date), relative: string, list: string, divider: string]>([
    [ago(-90), 'az önce', '14:31', 'Bugün'],
    [at(2024, 2, 14, 9, 5), 'az önce', '09:05', 'Bugün'],
    [ago(59), 'az önce', '14:29', 'Bugün'],
    [ago(60), '1 dk önce', '14:29', 'Bugün'],
    [ago(3599), '59 dk önce', '13:30', 'Bugün'],
    [at(2024, 2, 13), '14 sa önce', '00:00', 'Bugün'],
    [at(2024, 2, 12, 23, 59), 'Dün 23:59', 'Dün', 'Dün'],
    [at(2024, 2, 9, 8), '9 Mar 08:00', 'Cumartesi', 'Cumartesi'],
    [at(2024, 2, 7, 8), '7 Mar 08:00', 'Perşembe', 'Perşembe'],
    [at(2024, 2, 6, 23, 59), '6 Mar 23:59', '6 Mar', '6 Mart Çarşamba'],
    [at(2023, 11, 31, 8), '31.12.2023 08:00', '31.12.2023', '31 Aralık 2023'],
  ])('%s, seen from that Wednesday', (moment, relative, list, divider) => {
    const instant = typeof moment === 'function' ? moment(now) : moment;
    expect([
      f.formatRelative(instant, now),
      f.formatListTime(instant.toISOString(), now.getTime()),
      f.formatDayDivider(instant.getTime(), now),
    ]).toEqual([relative, list, divider]);
  });

  test('minutes count before days', () => {
    expect(f.formatRelative(at(2024, 2, 12, 23, 45), at(2024, 2, 13, 0, 15))).toBe('30 dk önce');
  });

  test('dates and times are those of the phone', () => {
    expect(f.formatTime(at(2024, 2, 3, 4, 5))).toBe('04:05');
    expect(f.formatDate(at(2024, 2, 3))).toBe('03.03.2024');
    expect(f.formatLongDate(at(2024, 2, 3), now)).toBe('3 Mart');
    expect(f.formatLongDate(at(2023, 2, 3), now)).toBe('3 Mart 2023');
    expect(f.sameDay(at(2024, 2, 3), at(2024, 2, 3, 23, 59))).toBe(true);
    expect(f.sameDay(at(2024, 2, 3), at(2024, 1, 3))).toBe(false);
  });

  test('last seen', () => {
    expect(f.formatLastSeen(null)).toBe('');
    expect(f.formatLastSeen({ online: true, last_seen: 'x' })).toBe('çevrimiçi');
    expect(f.formatLastSeen({ online: false, last_seen: null })).toBe('');
    expect(f.formatLastSeen({ online: false, last_seen: ago(5)(now) }, now)).toBe('az önce görüldü');
    expect(f.formatLastSeen({ online: false, last_seen: ago(300)(now) }, now)).toBe('son görülme 5 dk önce');
  });

  test.each([
    [4, 59, 'İyi geceler'],
    [5, 0, 'Günaydın'],
    [11, 59, 'Günaydın'],
    [12, 0, 'İyi günler'],
    [18, 0, 'İyi akşamlar'],
    [22, 59, 'İyi akşamlar'],
    [23, 0, 'İyi geceler'],
  ])('at %i:%i one says %s', (hour, minute, text) => {
    expect(f.greeting(at(2024, 2, 13, hour, minute))).toBe(text);
  });
});

test.each([0, '', null, undefined, 'dün', new Date(Number.NaN)])('%p is no instant', (instant) => {
  expect(f.parseDate(instant)).toBeNull();
  const texts = [f.formatTime, f.formatDate, f.formatLongDate, f.formatRelative, f.formatListTime, f.formatDayDivider];
  expect(texts.map((format) => format(instant)).join('')).toBe('');
});
