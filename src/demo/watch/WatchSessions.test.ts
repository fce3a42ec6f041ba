import { inDemo, startDemo } from '@test/demo';
import type { WatchAction } from '@/api/records/watch';
import { MockApi } from '../MockApi';
import { MOCK_ME_ID } from '../people/demoPeople';
import { CHEF, OWNER } from '../personas';
import { WatchSessions } from './WatchSessions';

const LINK = 'https://youtu.be/aaaaaaaaaaa?t=90';

/** Sessions on a clock that only the test moves. */
function withClock() {
  let now = 1_000_000;
  const sessions = new WatchSessions(
    () => {},
    () => now,
  );
  sessions.start(3, LINK, { id: MOCK_ME_ID, name: 'Ben' });
  return {
    sessions,
    act: (action: WatchAction) => sessions.control(3, action),
    after: (seconds: number) => {
      now += seconds * 1000;
    },
  };
}

beforeEach(startDemo);

test('a session plays on by its own clock, at its own speed', () => {
  const { sessions, act, after } = withClock();
  expect(sessions.forRealtime(3)).toMatchObject({ state: 'paused', position: 90, version: 1 });
  act({ action: 'play' });
  after(10);
  // Reading tells where playback stood, and since when.
  expect(sessions.forRealtime(3)).toMatchObject({ position: 90, server_ms: 1_010_000, updated_ms: 1_000_000 });
  expect(act({ action: 'rate', rate: 2 })).toMatchObject({ position: 100, rate: 2 });
  after(5);
  expect(act({ action: 'pause' })).toMatchObject({ state: 'paused', position: 110, version: 4 });
  after(60);
  expect(act({ action: 'next' })).toMatchObject({ position: 110, version: 5 });
  expect(act({ action: 'seek', position: -5 })).toMatchObject({ position: 0 });
  expect(act({ action: 'rate', rate: 0 })).toMatchObject({ rate: 1 });
  expect(act({ action: 'play', position: 7, countdown: true })).toMatchObject({ state: 'playing', position: 7 });
});

test('another film starts paused; a link of another provider changes nothing', () => {
  const { act, after } = withClock();
  act({ action: 'play' });
  after(10);
  expect(() => act({ action: 'video', url: 'https://a.example/film' })).toThrow('yalnızca YouTube');
  expect(act({ action: 'control', control: 'all' })).toMatchObject({ position: 100, version: 3, control: 'all' });
  const changed = act({ action: 'video', url: 'https://www.youtube.com/watch?v=bbbbbbbbbbb' });
  expect(changed).toMatchObject({ video_id: 'bbbbbbbbbbb', state: 'paused', position: 0, version: 4 });
});

test('of many reactions the newest twenty are told, for ten seconds', () => {
  const { sessions, after } = withClock();
  sessions.react(3, MOCK_ME_ID, '👍');
  for (let sent = 0; sent < 20; sent += 1) sessions.react(3, MOCK_ME_ID, '🔥');
  const told = sessions.forRealtime(3)!.reactions;
  expect(told.map(({ emoji }) => emoji)).toEqual(Array(20).fill('🔥'));
  expect(new Set(told.map(({ id }) => id)).size).toBe(20);
  after(10);
  expect(sessions.forRealtime(3)!.reactions).toEqual([]);
});

test('one session for each conversation; whoever comes second learns of the first', async () => {
  const demo = new MockApi();
  const start = (key: number, link = LINK) => inDemo(demo.startWatch(key, link));
  await expect(start(3, 'https://a.example')).rejects.toMatchObject({
    status: 422,
    fields: { url: [expect.any(String)] },
  });
  const { id, host } = await start(3);
  expect(host).toEqual({ id: MOCK_ME_ID, name: OWNER.firstName });
  await expect(start(3)).rejects.toMatchObject({ name: 'WatchConflictError', status: 409, watch: { id } });
  expect((await start(-11)).id).toBe(id + 1);

  expect(await inDemo(demo.watchControl(3, { action: 'end' }))).toBeNull();
  await expect(inDemo(demo.watchControl(3, { action: 'play' }))).rejects.toMatchObject({ status: 404 });
  await expect(inDemo(demo.watchReact(3, '👍'))).rejects.toMatchObject({ status: 404 });
  expect(await inDemo(demo.watchPresence(3))).toBeNull();
  expect((await inDemo(demo.watch(-11))).watch).toMatchObject({ conversation_id: -11 });
});

test('somebody joins after a while, and the open conversation hears of it', async () => {
  const demo = new MockApi();
  const { watching } = demo.identity;
  const start = () => watching.start(3, LINK, { id: MOCK_ME_ID, name: 'Ben' });
  // The company of a session that is over comes to none.
  start();
  watching.control(3, { action: 'end' });
  const { version } = start();
  const news = demo.wait({ c: 3, v: String(demo.s.version) });
  await jest.advanceTimersByTimeAsync(4300);
  expect((await news).watch).toMatchObject({
    version: version + 1,
    viewers: [{ id: MOCK_ME_ID }, { id: CHEF.id }],
    reactions: [{ user_id: CHEF.id, emoji: '😂' }],
  });
  const alone = await inDemo(demo.watchPresence(3, true));
  expect(alone).toMatchObject({ version: version + 1, viewers: [{ id: CHEF.id }] });
});
