/*
 * Checks the estimate of the server's clock, then the arithmetic that turns a session and a server
 * time into a position, a correction and a label. Times are passed in as plain numbers, so nothing
 * here reads the real clock. A `ClockSync` gathers samples and limits from call to call, so the
 * order of the calls inside a test matters.
 */
import { ClockSync, driftAction, expectedPosition, formatTime } from './serverClock';

test('the clock is the median of the last five answers, each taken half-way', () => {
  const clock = new ClockSync();
  expect(clock.now(7)).toBe(7);
  expect(clock.add(5200, 1000, 1400)).toBe(4000);
  // The phone's clock was set back meanwhile.
  expect(new ClockSync().add(5200, 1400, 1000)).toBe(4200);
  clock.reset();
  // Question and answer share one instant here, so each limit is a single point. The points
  // contradict each other by at most 30 ms: nothing is dropped, and the bare median of 20 and 30
  // counts.
  for (const offset of [10, 20, 30, 40]) clock.add(1000 + offset, 1000, 1000);
  expect(clock.offset).toBe(25);
  for (const nothing of [0, -5, Number.NaN]) clock.add(nothing, 0, 0);
  expect(clock.sampleCount).toBe(4);
  // 900 is an outlier, yet within the 1000 ms that pass without a restart. The sample after it
  // pushes out the oldest, 10, which leaves 20, 30, 40, 50 and 900.
  clock.add(1900, 1000, 1000);
  clock.add(1050, 1000, 1000);
  expect(clock.offset).toBe(40);
});

test.each([30_000, -30_000])('once the phone’s clock was set by %d ms, what was heard before is worthless', (by) => {
  const clock = new ClockSync();
  for (const at of [1000, 2000, 3000]) clock.add(at + 5000, at, at);
  // The new difference is 30 s off the earlier limits, so only this last sample survives.
  clock.add(9000, 4000 + by, 4000 + by);
  expect(clock.offset).toBe(5000 - by);
});

test('a busy phone, which takes in answers late, learns of it from the others', () => {
  const clock = new ClockSync();
  // The true difference is 5000. The answers came at once, and waited.
  for (const waited of [600, 900]) clock.add(6010, 1000, 1020 + waited);
  // The samples are 4700 and 4550, so their median is 4625.
  expect(clock.offset).toBeLessThan(4700);
  // Arrival alone proves a difference of at least 9000 - 4030 = 4970, which lifts the median
  // without adding a sample.
  clock.hear(9000, 4030);
  expect(clock.offset).toBe(4970);
  expect(clock.sampleCount).toBe(2);
});

const session = { state: 'playing' as const, position: 12.5, rate: 1.5, updated_ms: 10_000, duration: null };

test.each([
  ['plays on at its rate', session, 20_000, 27.5],
  ['waits for a countdown', session, 8000, 12.5],
  ['stops at the end', { ...session, duration: 20 }, 99_000, 20],
  ['stays while paused', { ...session, state: 'paused' as const }, 99_000, 12.5],
  ['takes a missing rate for 1', { ...session, rate: 0 }, 20_000, 22.5],
  ['never lies before the start', { ...session, state: 'paused' as const, position: -3 }, 0, 0],
])('the session %s', (_name, playback, now, expected) => {
  expect(expectedPosition(playback, now)).toBeCloseTo(expected);
});

test.each([
  // State, seconds ahead, rate, what to do
  ['paused', 0.4, 1, { kind: 'none' }],
  ['paused', -0.6, 1, { kind: 'seek', to: 50 }],
  ['playing', 1.2, 1, { kind: 'seek', to: 50 }],
  ['playing', 0.3, 1, { kind: 'nudge', rate: 0.95, ms: 3000 }],
  ['playing', -0.3, 1, { kind: 'nudge', rate: 1.05, ms: 3000 }],
  ['playing', -0.25, 1.25, { kind: 'nudge', rate: 1.313 }],
  ['playing', 0.2, 1, { kind: 'none' }],
  ['ended', 30, 1, { kind: 'none' }],
] as const)('%s and %d s off, at rate %d', (state, drift, rate, action) => {
  expect(driftAction({ actual: 50 + drift, expected: 50, state, rate })).toMatchObject(action);
});

test('thresholds are the server’s, and a player may lack the rates', () => {
  // Half a second lies between the default thresholds and would give a nudge, so each override
  // below changes the outcome by itself.
  const drift = { actual: 50.5, expected: 50, state: 'playing', rate: 1 } as const;
  expect(driftAction({ ...drift, rateSupported: false }).kind).toBe('none');
  expect(driftAction({ ...drift, seekThreshold: 0.4 }).kind).toBe('seek');
  expect(driftAction({ ...drift, nudgeThreshold: 0.6 }).kind).toBe('none');
});

test.each([
  [3725, '1:02:05'],
  [65, '1:05'],
  [59.9, '0:59'],
  [-4, '0:00'],
  [null, '0:00'],
])('%s s is %s', (seconds, text) => {
  expect(formatTime(seconds)).toBe(text);
});
