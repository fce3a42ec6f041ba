/*
 * Checks which records an `Attempt` takes for its own, given what `readServerTime` has learnt of
 * the server's clock. That knowledge is module state which carries over from test to test, so the
 * first test must run before any answer has narrowed the five minutes either way.
 */
import { ApiError } from './errors';
import { Attempt, readServerTime } from './serverClock';

const at = (ms: number) => ({ at: new Date(ms).toISOString() });

test('where no answer tells the time, clocks may differ by minutes', async () => {
  const sent = new Attempt();
  await sent.run(async () => {});
  const minutes = (count: number) => sent.made(at(Date.now() + count * 60_000));
  expect([-30, -3, 3, 30].map(minutes)).toEqual([false, true, true, false]);
});

test.each([0, -7 * 60_000, 3 * 3_600_000])(
  'a record belongs to an attempt, on a clock that is %d ms off',
  async (off) => {
    // Twenty answers 70 ms apart cross a full second. With no offset, the one just after it gives
    // a least of 0, the one at .930 a most of 210 ms; so 400 still fits a span of 400 ms, and 1000
    // does not.
    jest.useFakeTimers({ now: Date.parse('2026-01-05T09:00:00.300Z') });
    // Some answers within a second tell more than one.
    for (let answers = 0; answers < 20; answers += 1) {
      readServerTime(new Date(Date.now() + off).toUTCString(), Date.now() - 40);
      jest.advanceTimersByTime(70);
    }
    const sent = new Attempt();
    const now = Date.now() + off;
    const sending = sent.run(() => new Promise((wake) => setTimeout(wake, 400)));
    await jest.advanceTimersByTimeAsync(400);
    await sending;
    expect([-600, 0, 400, 1000].map((ms) => sent.made(at(now + ms)))).toEqual([false, true, true, false]);
    jest.useRealTimers();
  },
);

test.each([
  ['timeout', true],
  ['network', false],
])('a record made half a minute after a %s is the own one: %s', async (code, isOwn) => {
  readServerTime(new Date().toUTCString(), Date.now());
  const sent = new Attempt();
  await sent.run(() => Promise.reject(new ApiError('', 0, code))).catch(() => {});
  expect(sent.made(at(Date.now() + 30_000))).toBe(isOwn);
});
