import { Attempt, readServerTime } from './serverClock';

const MINUTE = 60_000;
const at = (ms: number) => ({ at: new Date(ms).toISOString() });

test.each([0, -7 * MINUTE, 3 * 60 * MINUTE])(
  'a record belongs to an attempt, on a clock that is %d ms off',
  async (off) => {
    readServerTime(new Date(Date.now() + off).toUTCString());
    const sent = new Attempt();
    await sent.run(async () => {});
    const now = Date.now() + off;
    expect([now, now + MINUTE, now - MINUTE].map((ms) => sent.made(at(ms)))).toEqual([true, false, false]);
  },
);
