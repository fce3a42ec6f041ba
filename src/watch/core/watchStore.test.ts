/*
 * Checks a film store shared by a conversation against a simulated server: what the user does
 * shows at once, outlasts older answers and is taken back when it failed. A fresh stage is opened
 * before each test; its `way` delays questions and answers, its `refusals` make calls fail, its
 * `rooms` hold the server's side and its `asked` lists the questions that were put. The tests then
 * compare the store's record with the server's view. Time is faked, so a promise that waits on a
 * timer is awaited only after `pass` has moved the clock.
 */
import { FILM, openStage, pass, SECOND_FILM, signInAs, signOut, type WatchStage } from '@test/watchFixture';
import { ApiError } from '@/api/errors';
import type { WatchAction } from '@/api/records/watch';
import { realtime, watchBus } from '@/chat/engine/realtime/realtime';
import { toast } from '@/services/toastStore';
import { attachPlayer } from './watchPresence';
import { controlWatch, fetchWatch, reactWatch, startWatch } from './watchRequests';
import { clockFor, dropFloating, serverNow, useWatch } from './watchStore';

let stage: WatchStage;
let key: number;
/**
 * The `!` only quiets the type checker: until something was stored under the key there is no
 * record, and reading a field of it throws.
 */
const shown = () => useWatch.getState().convs[key]!;
/**
 * Matches by prefix, so that the heartbeats and the "watchPresence leave" come back in one list,
 * in the order they were asked.
 */
const presence = () => stage.asked.filter((question) => question.startsWith('watchPresence'));

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  jest.spyOn(toast, 'error');
  stage = openStage();
  key = stage.key;
});
afterEach(async () => {
  // The store belongs to the module and outlives a test; signing out puts it back to empty. It
  // comes before the last `pass`, which still needs the fake timers.
  signOut();
  // The store's clock stops by itself.
  await pass(1000);
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** The user's own film, playing. */
async function watch(): Promise<void> {
  await startWatch(key, FILM);
  await controlWatch(key, 'play', { position: 0 });
}

describe('an action', () => {
  test('shows at once and stays, whatever older answers tell', async () => {
    await watch();
    // Poll and pause leave together and are answered after 1000 ms, so the poll's answer cannot be
    // newer than the tap. The friend's arrival makes two viewers, which proves that the answer was
    // taken in while the pause stayed.
    stage.way = { there: 500, back: 500 };
    const poll = fetchWatch(key);
    const sent = controlWatch(key, 'pause', { position: 12.34567 });
    const { rev } = shown();
    expect(shown().session).toMatchObject({ state: 'paused', position: 12.34567 });
    stage.rooms.presence(stage.place(stage.friend), false);
    await pass(1000);
    await poll;
    expect(shown()).toMatchObject({ session: { state: 'paused', viewers: [{}, {}] } });
    await sent;
    // The shown position is the user's own 12.34567 until the answer brings the server's 12.346.
    // That small difference is a change of playback too, hence the higher `rev`.
    expect(shown().session).toMatchObject({ state: 'paused', position: 12.346 });
    expect(shown().rev).toBeGreaterThan(rev);
  });

  test('holds against the answers to the taps before it', async () => {
    await watch();
    stage.way = { there: 200, back: 200 };
    // Keeps every position that a store change showed, in order of first sight. Falling back to
    // the film's start would add a 0 to the three.
    const seen = new Set<number>();
    const end = useWatch.subscribe(() => seen.add(shown().session!.position));
    const taps = [10, 20, 30].map((position) => controlWatch(key, 'seek', { position }));
    await pass(2000);
    await Promise.all(taps);
    end();
    expect([...seen]).toEqual([10, 20, 30]);
    expect(stage.rooms.view(stage.place(stage.friend))).toMatchObject({ position: 30 });
  });

  test('that the server refuses is taken back, with its reason', async () => {
    await watch();
    stage.refusals.watchControl = [new ApiError('Sunucu hatası', 500), new ApiError('Sunucu hatası', 500)];
    const { rev } = shown();
    expect(await controlWatch(key, 'pause', { position: 1 })).toBe(false);
    // One step of `rev` is for showing the pause and one for taking it back, so a player that
    // follows `rev` hears of both.
    expect(shown()).toMatchObject({ session: { state: 'playing' }, rev: rev + 2 });
    expect(toast.error).toHaveBeenCalledWith('Yapılamadı', 'Sunucu hatası');
    await controlWatch(key, 'meta', { duration: 60 }, { quiet: true });
    expect(toast.error).toHaveBeenCalledTimes(1);
  });

  test('without a connection is taken back by the first answer that comes', async () => {
    await watch();
    // Nothing has changed for the long poll to tell.
    jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(key);
    const detach = attachPlayer(key, 60);
    await pass(1000);
    const lost = new ApiError('Bağlantı yok', 0, 'network');
    // One lost command and three lost polls: after 3.9 s nothing has been heard, so the pause
    // still stands. Once the losses are used up a poll gets through, and its answer, still
    // playing, settles the matter before 7.9 s.
    Object.assign(stage.refusals, { watchControl: [lost], watch: Array(3).fill(lost) });
    const paused = controlWatch(key, 'pause', { position: 1 });
    await pass(3900);
    expect(shown().session?.state).toBe('paused');
    await pass(4000);
    expect(await paused).toBe(false);
    expect(shown().session?.state).toBe('playing');
    detach();
  });

  // `queue_remove` and `next` need a film in the queue, which is why both tests that use these
  // steps first add one on the server and fetch it.
  const STEPS: WatchAction[] = [
    { action: 'pause', position: 3 },
    { action: 'seek', position: 90 },
    { action: 'rate', rate: 1.5 },
    { action: 'control', control: 'all' },
    { action: 'queue_add', url: SECOND_FILM },
    { action: 'queue_remove', index: 0 },
    { action: 'next' },
    { action: 'video', url: SECOND_FILM },
    { action: 'end' },
  ];

  test.each(STEPS)('whose answer got lost is no failure: $action', async ({ action, ...fields }) => {
    await watch();
    stage.rooms.control(stage.place(stage.me), { action: 'queue_add', url: FILM });
    await fetchWatch(key);
    await pass(2000);
    const ask = stage.api.watchControl!;
    // The command reaches the server and only its answer is lost. Success must therefore be read
    // from the session itself; a second send would, for `queue_add`, put the film in the queue
    // twice.
    stage.api.watchControl = jest.fn(async (...input) => {
      await ask(...input);
      throw new ApiError('Bağlantı yok', 0, 'network');
    });
    expect(await controlWatch(key, action, fields as never)).toBe(true);
    expect(stage.api.watchControl).toHaveBeenCalledTimes(1);
    expect(toast.error).not.toHaveBeenCalled();
  });

  test.each(STEPS)('that never arrived is not done because others watch: $action', async ({ action, ...fields }) => {
    await watch();
    stage.rooms.control(stage.place(stage.me), { action: 'queue_add', url: FILM });
    await fetchWatch(key);
    await pass(2000);
    stage.api.watchControl = async () => {
      // The friend's reaction alters the session while the command is lost. A check that took any
      // change for success would wrongly return true here.
      stage.rooms.react(stage.place(stage.friend), '🔥');
      throw new ApiError('Bağlantı yok', 0, 'network');
    };
    const outcome = controlWatch(key, action, fields as never);
    await pass(5000);
    expect(await outcome).toBe(false);
    expect(toast.error).toHaveBeenCalledTimes(1);
  });

  test('that only sets something arrives at the second try, but never after a later choice', async () => {
    await watch();
    await pass(2000);
    const lost = new ApiError('Bağlantı yok', 0, 'network');
    stage.refusals.watchControl = [lost];
    const paused = controlWatch(key, 'pause', { position: 2 });
    await pass(1500);
    expect(await paused).toBe(true);
    const session = () => stage.rooms.view(stage.place(stage.friend));
    expect(session()).toMatchObject({ state: 'paused', position: 2 });
    await pass(2000);
    stage.refusals.watchControl = [lost];
    const measured = controlWatch(key, 'meta', { duration: 3600 }, { quiet: true });
    await pass(1500);
    expect(await measured).toBe(true);
    expect(session()).toMatchObject({ duration: 3600 });

    const ask = stage.api.watchControl!;
    // The slow call is meant for the first seek alone, as the usual one is put back before the
    // second. For that, `controlWatch` has to reach the api before it returns its promise.
    stage.api.watchControl = async () => {
      await new Promise((resolve) => setTimeout(resolve, 10_000));
      throw lost;
    };
    const first = controlWatch(key, 'seek', { position: 30 });
    stage.api.watchControl = ask;
    const later = controlWatch(key, 'seek', { position: 60 });
    await pass(11_000);
    expect(await Promise.all([first, later])).toEqual([true, true]);
    // The seek to 30 is lost after 10 s, when 60 has already been chosen. Sending it again would
    // move everybody back to 30; it counts as done because the later seek replaced it.
    expect(session()).toMatchObject({ position: 60 });
    expect(toast.error).not.toHaveBeenCalled();
  });

  // The columns are the name, how long the line is gone, the server's session afterwards, the two
  // outcomes and the number of notices.
  test.each([
    ['for a moment is done, and so is the next one', 1100, { state: 'playing', position: 30 }, [true, true], 0],
    ['for longer is told within seconds, as is the next one', 60_000, { state: 'paused' }, [false, false], 2],
  ])('while the line is gone %s', async (_, goneMs, session, outcome, notices) => {
    await watch();
    stage.rooms.control(stage.place(stage.me), { action: 'pause', position: 0 });
    await fetchWatch(key);
    await pass(2000);
    // Polls and commands fail alike until this moment. With 1100 ms both taps still get through
    // after it; with 60 000 ms both have to be given up within the 5000 ms that the test waits.
    const isBack = Date.now() + goneMs;
    for (const name of ['watch', 'watchControl'] as const) {
      const ask = stage.api[name] as (...input: unknown[]) => Promise<never>;
      stage.api[name] = async (...input: unknown[]) => {
        if (Date.now() < isBack) throw new ApiError('Bağlantı yok', 0, 'network');
        return ask(...input);
      };
    }
    const played = controlWatch(key, 'play', { position: 0 });
    await pass(450);
    const moved = controlWatch(key, 'seek', { position: 30 });
    await pass(4550);
    expect(toast.error).toHaveBeenCalledTimes(notices);
    expect(await Promise.all([played, moved])).toEqual(outcome);
    expect(stage.rooms.view(stage.place(stage.friend))).toMatchObject(session);
  });

  test('on a session that is over ends it here, without a word', async () => {
    await watch();
    // Ended on the server only, so the store still shows the film when the pause is sent.
    stage.rooms.control(stage.place(stage.me), { action: 'end' });
    expect(await controlWatch(key, 'pause')).toBe(false);
    expect(shown()).toMatchObject({ session: null, loaded: true });
    expect(toast.error).not.toHaveBeenCalled();
  });
});

test('a session that has ended does not come back with a late answer', async () => {
  await watch();
  // The poll reads the running session at 10 ms but arrives at 3010 ms, while the end is answered
  // at 40 ms. `ingest` drops the poll because it was sent before the session last changed.
  stage.way = { there: 10, back: 3000 };
  const poll = fetchWatch(key);
  await pass(20);
  stage.way = { there: 10, back: 10 };
  const ended = controlWatch(key, 'end');
  await pass(100);
  expect(await ended).toBe(true);
  await pass(3000);
  await poll;
  expect(shown().session).toBeNull();
});

test('news from before the start do not end a film', async () => {
  await watch();
  jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(key);
  const detach = attachPlayer(key, 60);
  await pass(3000);
  // What follows ends 8 s after the player came, before its next heartbeat, so the one question
  // listed is the poll that the doubtful null caused.
  stage.asked.length = 0;
  watchBus.emit(key, null);
  expect(shown().session).not.toBeNull();
  await pass(5000);
  expect(shown().session).not.toBeNull();
  expect(stage.asked).toEqual(['watch']);
  stage.rooms.control(stage.place(stage.me), { action: 'end' });
  watchBus.emit(key, null);
  await pass(1000);
  expect(shown().session).toBeNull();
  detach();
});

test('whoever was removed from the group watches no more', async () => {
  await watch();
  const detach = attachPlayer(key, 20);
  await pass(10_000);
  // The next heartbeat meets the 403, which ends the session here although it goes on for the
  // others.
  stage.refusals.watchPresence = [new ApiError('Bu sohbette değilsiniz.', 403)];
  await pass(10_000);
  expect(shown()).toMatchObject({ session: null, loaded: true });
  detach();
});

test('a refused start brings the running session', async () => {
  const running = stage.rooms.start(stage.place(stage.friend), FILM, 'host')!;
  stage.api.startWatch = async () => {
    const { WatchConflictError } = jest.requireActual<typeof import('@/api/errors')>('@/api/errors');
    throw new WatchConflictError('Zaten sürüyor', running);
  };
  // The caller still gets the error, but the session that came with it is already in the store,
  // where nothing had been fetched before.
  await expect(startWatch(key, SECOND_FILM)).rejects.toThrow('Zaten sürüyor');
  expect(shown().session?.id).toBe(running.id);
});

describe('the clock', () => {
  test('follows timed answers, and a long poll only at first', async () => {
    const session = stage.rooms.start(stage.place(stage.friend), FILM, 'host')!;
    watchBus.emit(key, { ...session, server_ms: Date.now() + 5000 });
    expect(serverNow(key) - Date.now()).toBe(5000);
    // The second piece of news says 9000 and is ignored: an untimed answer may have been held back
    // for long, so it only serves until there is something better.
    watchBus.emit(key, { ...session, server_ms: Date.now() + 9000 });
    expect(clockFor(key).sampleCount).toBe(1);
    stage.way = { there: 300, back: 300 };
    const polls = [fetchWatch(key), fetchWatch(key)];
    await pass(600);
    await Promise.all(polls);
    // With 300 ms each way the server's time belongs to the middle of the trip, which gives 42
    // 000. Set against the arrival it would be 41 700.
    expect(serverNow(key) - Date.now()).toBe(42_000);
  });

  test('is set even where nobody watches', async () => {
    // Without a session `ingest` has no `server_ms` to set the clock by, so the fetch must do it
    // in another way.
    await fetchWatch(key);
    expect(serverNow(key) - Date.now()).toBe(42_000);
  });
});

describe('presence', () => {
  beforeEach(watch);

  test('two players are one viewer, who leaves after the last one', async () => {
    const [first, second] = [attachPlayer(key, 20), attachPlayer(key, 20)];
    await pass();
    expect(presence()).toEqual(['watchPresence']);
    first();
    // A player may detach twice but counts once. Otherwise two players less two would be none, and
    // the viewer would leave while the second still plays.
    first();
    await pass(2000);
    second();
    await pass(1000);
    // Comes 1 s after the last player went, early enough to call off the leave, as when a film
    // moves from one player to another.
    const third = attachPlayer(key);
    await pass(3000);
    expect(presence()).toEqual(['watchPresence']);
    third();
    await pass(1500);
    expect(presence()).toEqual(['watchPresence', 'watchPresence leave']);
    expect(stage.rooms.view(stage.place(stage.friend))?.viewers).toEqual([]);
    await pass(60_000);
    expect(presence()).toHaveLength(2);
  });

  test('asks at most once a second: a heartbeat, or a poll where no long poll brings the news', async () => {
    const active = jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(key);
    const detach = attachPlayer(key, 10);
    await pass(9000);
    // The first two questions are the start and the play of `watch`.
    expect(stage.asked.slice(2)).toEqual(['watchPresence']);
    active.mockReturnValue(null);
    await pass(11_000);
    expect(stage.asked.slice(3)).toEqual(['watchPresence', 'watch', 'watch', 'watch', 'watchPresence']);
    detach();
  });

  test('a tick that comes a little early does not put a poll off', async () => {
    const detach = attachPlayer(key, 60);
    await pass(1500);
    // Turns back the clock but not the timers, so the next tick seems 10 ms early. If it were
    // skipped for that, one of the two polls would be missing.
    jest.setSystemTime(Date.now() - 10);
    await pass(2500);
    expect(stage.asked.slice(2)).toEqual(['watchPresence', 'watch', 'watch']);
    detach();
  });
});

describe('reactions', () => {
  beforeEach(watch);
  const emojis = () => shown().floating.map(({ emoji }) => emoji);

  test('the user’s own float at the tap and once only, others while there is a player', async () => {
    // Comes while there is no player, so it counts as seen and does not float later, when one is
    // attached.
    stage.rooms.react(stage.place(stage.friend), '👏');
    await fetchWatch(key);
    expect(emojis()).toEqual([]);
    reactWatch(key, '🔥');
    expect(emojis()).toEqual(['🔥']);
    const detach = attachPlayer(key);
    stage.rooms.react(stage.place(stage.friend), '😂');
    await fetchWatch(key);
    expect(emojis()).toEqual(['🔥', '😂']);
    dropFloating(key, shown().floating[0]!.id);
    expect(emojis()).toEqual(['😂']);
    detach();
    await pass(1500);
    expect(emojis()).toEqual([]);
  });

  test('the oldest of many go first, and those that were refused or got no answer are told', async () => {
    stage.refusals.watchReact = [new ApiError('Bağlantı yok', 0), new ApiError('Film bitti', 404)];
    reactWatch(key, '1');
    for (let n = 2; n <= 31; n += 1) reactWatch(key, String(n));
    await pass();
    // Of 31 reactions the first gives way to the limit of 30. The refused ones are not taken off
    // the screen, or fewer would be left.
    expect(emojis()).toHaveLength(30);
    expect(emojis()[0]).toBe('2');
    expect(toast.error).toHaveBeenCalledWith('Tepki ulaşmamış olabilir', 'Bağlantı yok');
    expect(toast.error).toHaveBeenCalledWith('Tepki gönderilemedi', 'Film bitti');
  });
});

test('nothing of one account reaches the next', async () => {
  await watch();
  stage.way = { there: 100, back: 100 };
  const detach = attachPlayer(key);
  void fetchWatch(key);
  void controlWatch(key, 'pause');
  void controlWatch(key, 'seek', { position: 9 });
  await pass(50);
  signOut();
  signInAs(stage.friend);
  const detachNext = attachPlayer(key);
  detach();
  await pass(1000);
  // The seek was waiting behind the pause, whose answer needs 200 ms. Signing out after 50 ms must
  // discard it, or it would be sent in the next account's name.
  expect(stage.asked).not.toContain('watchControl seek');
  expect(stage.rooms.view(stage.place(stage.friend))?.position).toBeLessThan(1);
  // The next account's player is still there, and so is its viewer.
  await pass(2000);
  expect(presence()).not.toContain('watchPresence leave');
  detachNext();
});
