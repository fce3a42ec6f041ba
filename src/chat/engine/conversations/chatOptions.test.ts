import {
  canEditNow,
  disappearLabel,
  expiresIn,
  formatWhen,
  isMutedNow,
  mutedText,
  schedulePresets,
  validateSendAt,
} from './chatOptions';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
// Wednesday.
const NOW = new Date(2026, 11, 16, 17, 40);
const from = (ms: number) => new Date(NOW.getTime() + ms);

const shortcuts: [day: string, now: Date, keys: string[]][] = [
  ['Wednesday 17:40', NOW, ['1h', 'tom09', 'tom13', 'mon09']],
  ['Wednesday 17:20', from(-20 * MINUTE), ['1h', 'today18', 'tom09', 'tom13', 'mon09']],
  ['Sunday 20:00', new Date(2026, 11, 20, 20), ['1h', 'tom09', 'tom13']],
  ['Monday 20:00', new Date(2026, 11, 21, 20), ['1h', 'tom09', 'tom13', 'mon09']],
];

test.each(shortcuts)('on %s the shortcuts fit the day', (_day, now, keys) => {
  const presets = schedulePresets(now);
  expect(presets.map(({ key }) => key)).toEqual(keys);
  const monday = presets.find(({ key }) => key === 'mon09')?.date;
  if (monday) expect([monday.getDay(), monday.getHours(), monday > now]).toEqual([1, 9, true]);
});

test('a shortcut of the last evening of the year reaches into the next', () => {
  const [hour, tomorrow] = schedulePresets(new Date(2026, 11, 31, 23, 30));
  expect(hour!.label).toBe('1 saat sonra · 00:30');
  expect(tomorrow!.date).toEqual(new Date(2027, 0, 1, 9));
});

const sendTimes: [ahead: number, limits: object | undefined, message: string | null][] = [
  [Number.NaN, undefined, 'Geçerli bir zaman seçin.'],
  [2 * MINUTE, { min_seconds: 300 }, 'En az 5 dakika sonrası seçilmeli.'],
  [MINUTE / 2, undefined, 'En az 1 dakika sonrası seçilmeli.'],
  [MINUTE, undefined, null],
  [366 * 24 * HOUR, undefined, 'En fazla 365 gün sonrası seçilebilir.'],
];

test.each(sendTimes)('a time %d ms ahead within %j', (ahead, limits, message) => {
  expect(validateSendAt(from(ahead), NOW, limits)).toBe(message);
});

test('times are told from today', () => {
  const times = [from(0), new Date(2026, 11, 17, 9), new Date(2026, 11, 19, 9), new Date(2026, 11, 15, 18)];
  expect(times.map((time) => formatWhen(time, NOW))).toEqual([
    'Bugün 17:40',
    'Yarın 09:00',
    'Cumartesi 09:00',
    '15 Ara 18:00',
  ]);
  expect(formatWhen(new Date(2027, 0, 3, 9).toISOString(), NOW)).toBe('3 Oca 2027 09:00');
  expect(formatWhen('yakında', NOW)).toBe('');
});

test('a disappearing message counts its time down', () => {
  const left = [-HOUR, MINUTE / 2, 58.5 * MINUTE, 61 * MINUTE, 47 * HOUR + MINUTE, 49 * HOUR];
  expect(left.map((ms) => expiresIn(from(ms).toISOString(), NOW))).toEqual([
    'az kaldı',
    'az kaldı',
    '59 dk',
    '2 sa',
    '48 sa',
    '3 g',
  ]);
  expect(expiresIn(null, NOW)).toBeNull();
  expect([undefined, 0, 86_400, 7200].map(disappearLabel)).toEqual(['Kapalı', 'Kapalı', '24 saat', '2 saat']);
});

test('a mute ends by itself', () => {
  const until = (ms: number) => ({ muted: true, muted_until: from(ms).toISOString() });
  expect(mutedText(until(-MINUTE), NOW)).toBeNull();
  expect(mutedText(until(HOUR), NOW)).toBe('Sessiz (Bugün 18:40)');
  expect(mutedText({ muted: true, muted_until: null }, NOW)).toBe('Sessiz');
  expect(isMutedNow({ muted: false, muted_until: from(HOUR).toISOString() }, NOW)).toBe(false);
});

test('only a text can be edited, and only for a time', () => {
  const text = { deleted: false, type: 'text' as const, editable_until: from(MINUTE).toISOString() };
  expect(canEditNow(text, NOW)).toBe(true);
  expect(canEditNow(text, from(MINUTE))).toBe(false);
  expect(canEditNow({ ...text, type: 'image' }, NOW)).toBe(false);
  expect(canEditNow({ ...text, editable_until: null }, NOW)).toBe(false);
});
