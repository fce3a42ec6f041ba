import { type PlayerScript, ScriptedPlayer } from '@test/scriptedPlayer';
import { FILM, openStage, pass, SECOND_FILM, signOut, type WatchStage } from '@test/watchFixture';
import { AppState } from 'react-native';
import * as apiFactory from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { WatchAction } from '@/api/records/watch';
import { retryUnanswered } from '@/api/serverCache';
import { realtime } from '@/chat/engine/realtime/realtime';
import { expectedPosition } from '../core/serverClock';
import { attachPlayer } from '../core/watchPresence';
import { controlWatch, fetchWatch } from '../core/watchRequests';
import { watchActions } from '../screen/watchActions';
import { Follower, type PlayerInfo } from './follower';

const mockSound = { isTaken: false };
jest.mock('@/platform/callSound', () => ({ hasTakenSound: () => mockSound.isTaken }));

const IN_STEP_S = 0.25;
const OTHER_FILM = 'https://film.mirelo.test/baska.mp4';

let stage: WatchStage;
let player: ScriptedPlayer;
let follower: Follower;
let close: () => void;

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  // A new phone.
  localStorage.clear();
  stage = openStage();
  stage.way = { there: 60, back: 60 };
  stage.newsAfter = 60;
  close = () => {};
  // This phone has no long poll.
  jest.spyOn(realtime, 'resync').mockReturnValue();
});
afterEach(async () => {
  close();
  // Without a player, the clock that asks for news stops.
  await pass(2000);
  signOut();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

const session = () => stage.rooms.view(stage.place(stage.me))!;
/** Seconds that this phone is away from the session, as the server has it. */
const off = () => Math.abs(player.position - expectedPosition(session(), stage.rooms.now()));

/** This phone shows a film that the friend has started, or the user. */
async function open(script: Partial<PlayerScript> = {}, host = stage.friend): Promise<void> {
  stage.rooms.start(stage.place(host), FILM, 'host');
  void fetchWatch(stage.key);
  await pass(200);
  await show(script);
}

async function show(script: Partial<PlayerScript>): Promise<void> {
  follower = new Follower(stage.key);
  let edition = 0;
  const load = () => {
    const source = follower.view.source!;
    if (source.edition === edition) return;
    edition = source.edition;
    player?.close();
    player = new ScriptedPlayer(follower, source.start, script);
    follower.setPlayer(player);
  };
  load();
  const ends = [follower.subscribe(load), attachPlayer(stage.key), follower.follow()];
  close = () => {
    for (const end of ends) end();
    player.close();
  };
  await pass(3000);
}

/** The film moves from the screen to the mini player, or back. */
async function changePlayer(script: Partial<PlayerScript>): Promise<void> {
  close();
  await show(script);
}

/** The phone hears of everything three seconds later, as in a space's room at the worst. */
function hearLate(): void {
  jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(stage.key);
  stage.newsAfter = 3000;
}

async function play(): Promise<void> {
  stage.friendDoes({ action: 'play', position: 0 });
  await pass(30_000);
  player.told.length = 0;
}

const ACTS: WatchAction[] = [
  { action: 'play', position: 0 },
  { action: 'seek', position: 900 },
  { action: 'seek', position: 60 },
  { action: 'seek', position: 75 },
  { action: 'rate', rate: 1.5 },
  { action: 'pause' },
  { action: 'play' },
  { action: 'rate', rate: 1 },
  { action: 'pause', position: 200 },
  { action: 'play', countdown: true },
  { action: 'next' },
];

describe('five seconds after every change, and a minute later, the phone is where the others are', () => {
  test.each<[string, Partial<PlayerScript>]>([
    ['with a good player', {}],
    ['with one that takes long to jump', { longJump: 1500, shortJump: 1500, start: 400 }],
    ['with one that says nothing of its long jumps', { longJump: 1500, shortJump: 1500, hidesJumps: 'standing' }],
    ['with one that plays on until it has jumped', { longJump: 1200, shortJump: 1200, hidesJumps: 'playing' }],
    ['with one that loads slowly', { longJump: 1200, shortJump: 150, start: 300, load: 1500 }],
    ['with one that has a single speed', { longJump: 800, shortJump: 600, start: 400, rates: [1] }],
  ])('%s', async (_name, script) => {
    await open(script);
    stage.friendDoes({ action: 'queue_add', url: SECOND_FILM });
    const canChangeSpeed = script.rates?.length !== 1;
    for (const act of ACTS.filter(({ action }) => canChangeSpeed || action !== 'rate')) {
      player.told.length = 0;
      stage.friendDoes(act);
      await pass(act.action === 'play' && act.countdown ? 8000 : 5000);
      expect([act, off() < IN_STEP_S]).toEqual([act, true]);
      expect(player.count('seek')).toBeLessThanOrEqual(3);
    }
    player.told.length = 0;
    await pass(60_000);
    expect(off()).toBeLessThan(IN_STEP_S);
    expect(player.count('seek')).toBe(0);
  });

  test('also on the phone of the one who changes it, with a slow line', async () => {
    await open({ longJump: 700, shortJump: 300 }, stage.me);
    stage.way = { there: 400, back: 400 };
    for (const [name, position] of [
      ['play', 0],
      ['seek', 500],
      ['seek', 510],
      ['seek', 520],
      ['pause', 525],
    ] as const) {
      void controlWatch(stage.key, name, { position });
      await pass(5000);
      expect([position, off() < IN_STEP_S]).toEqual([position, true]);
    }
  });
});

test('with news that come seconds late, a slow player is right at the first jump, and so is the next one', async () => {
  const slow = { longJump: 1200, shortJump: 1200, start: 100 };
  await open(slow);
  await play();
  stage.friendDoes({ action: 'seek', position: 300 });
  await pass(10_000);
  hearLate();
  for (const position of [900, 60]) {
    stage.friendDoes({ action: 'pause', position });
    await pass(10_000);
    await changePlayer(slow);
    await pass(3000);
    stage.friendDoes({ action: 'play' });
    await pass(5000);
    expect([position, off() < IN_STEP_S]).toEqual([position, true]);
  }
});

test('what a phone has learned of its jumps is true of the next film as well, also after a new sign-in', async () => {
  const slow = { longJump: 1200, shortJump: 1200 };
  await open(slow);
  await play();
  stage.friendDoes({ action: 'seek', position: 5 });
  await pass(10_000);
  close();
  signOut();
  stage = openStage();
  hearLate();
  await open(slow);
  stage.friendDoes({ action: 'play', position: 0 });
  await pass(5000);
  expect(off()).toBeLessThan(IN_STEP_S);
});

test('a film that was slow to begin is not thought to be slow at every start', async () => {
  await open({ firstStart: 2000 });
  hearLate();
  stage.friendDoes({ action: 'play', position: 100 });
  await pass(10_000);
  stage.friendDoes({ action: 'pause' });
  await pass(10_000);
  stage.friendDoes({ action: 'play' });
  await pass(5000);
  expect(off()).toBeLessThan(IN_STEP_S);
});

describe('corrections', () => {
  test.each(['standing', 'playing'] as const)('%s until it jumps, a player has not jumped yet', async (hidesJumps) => {
    await open({ longJump: 1200, shortJump: 1200, hidesJumps });
    await play();
    stage.friendDoes({ action: 'seek', position: 35 });
    await pass(10_000);
    stage.newsAfter = 2500;
    for (const rate of [1.5, 1, 1.5, 1]) {
      stage.friendDoes({ action: 'rate', rate });
      await pass(5000);
      expect([rate, off() < IN_STEP_S]).toEqual([rate, true]);
    }
  });

  test('a line that fails after every jump does not make the player jump for ever', async () => {
    await open({ stall: 3000 });
    await play();
    stage.friendDoes({ action: 'seek', position: 900 });
    await pass(180_000);
    expect(player.count('seek')).toBeLessThan(12);
    expect(player.count('seek')).toBeGreaterThan(2);
  });

  test('a small lag goes by a little speed for three seconds, whoever joins meanwhile', async () => {
    await open();
    await play();
    player.stall(300);
    await pass(2000);
    expect(player.told).toEqual(['rate 1.05']);
    stage.rooms.presence(stage.place(stage.friend), false);
    stage.rooms.react(stage.place(stage.friend), '🔥');
    void fetchWatch(stage.key);
    await pass(1000);
    expect(player.told).toEqual(['rate 1.05']);
    await pass(2000);
    expect(player.told).toEqual(['rate 1.05', 'rate 1']);
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('the little speed ends in time, though somebody sets the phone’s clock back', async () => {
    await open();
    await play();
    player.stall(300);
    await pass(2000);
    stage.setClock(-600_000);
    await pass(10_000);
    expect(player.told).toEqual(['rate 1.05', 'rate 1']);
  });

  test('a player with a single speed lives with it, up to a second', async () => {
    await open({ rates: [1] });
    await play();
    player.stall(600);
    await pass(20_000);
    expect(player.told).toEqual([]);
    player.stall(600);
    await pass(5000);
    expect(player.count('seek')).toBe(1);
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('a busy phone, whose jumps take now longer and now shorter, gets there as well', async () => {
    await open({ rates: [1] });
    await play();
    // Each jump looks up both.
    const jumps = [900, 900, 100, 100, 900, 900, 100, 100];
    const takes = { get: () => jumps.shift() ?? 100 };
    Object.defineProperties(player.script, { longJump: takes, shortJump: takes });
    stage.friendDoes({ action: 'seek', position: 900 });
    await pass(30_000);
    expect(off()).toBeLessThan(IN_STEP_S);
    player.told.length = 0;
    await pass(60_000);
    expect(player.told).toEqual([]);
  });

  test('a phone that was away for a while finds its place again', async () => {
    await open();
    await play();
    player.pause();
    jest.setSystemTime(Date.now() + 600_000);
    await pass(5000);
    expect(player.isPlaying).toBe(true);
    expect(off()).toBeLessThan(IN_STEP_S);
  });
});

test.each([30_000, -30_000, 3_600_000, -3_600_000])(
  'after the phone’s clock was set by %d ms, the film finds its place',
  async (by) => {
    jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(stage.key);
    await open();
    await play();
    stage.setClock(by);
    await pass(6000);
    expect(off()).toBeLessThan(IN_STEP_S);
    stage.friendDoes({ action: 'seek', position: 900 });
    await pass(5000);
    expect(off()).toBeLessThan(IN_STEP_S);
  },
);

describe('the start', () => {
  test('counts down, and begins on the moment', async () => {
    await open();
    stage.friendDoes({ action: 'play', position: 7, countdown: true });
    const shown = new Set<number | null>();
    follower.subscribe(() => shown.add(follower.view.countdown));
    await pass(2900);
    expect([player.isPlaying, player.position]).toEqual([false, 7]);
    await pass(300);
    expect(player.isPlaying).toBe(true);
    await pass(1000);
    expect([...shown]).toEqual([3, 2, 1, null]);
  });

  test('goes without sound where the phone refuses it, until the viewer taps', async () => {
    await open({ refuses: 'sound' });
    stage.friendDoes({ action: 'play' });
    await pass(5000);
    expect([player.isPlaying, player.isMuted]).toEqual([true, true]);
    expect(follower.view).toMatchObject({ silenced: true, blocked: false });
    follower.unblock();
    await pass(1000);
    expect(player.isMuted).toBe(false);
    expect(follower.view.silenced).toBe(false);
  });

  test('asks for a tap where the phone refuses everything', async () => {
    await open({ refuses: 'everything' });
    stage.friendDoes({ action: 'play' });
    await pass(8000);
    expect(follower.view.blocked).toBe(true);
    const tries = player.count('play');
    await pass(30_000);
    expect(player.count('play')).toBe(tries);
    player.script.refuses = 'nothing';
    follower.unblock();
    await pass(5000);
    expect(follower.view.blocked).toBe(false);
    expect(off()).toBeLessThan(IN_STEP_S);
  });
});

test('after a look at another app during a call, the film goes on with its sound and without a tap', async () => {
  await open();
  await play();
  // The phone stops the page’s film and starts none there; the app itself runs on.
  const app = jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('background');
  player.pause();
  player.script.refuses = 'everything';
  await pass(10_000);
  player.script.refuses = 'nothing';
  app.mockReturnValue('active');
  await pass(5000);
  expect(player).toMatchObject({ isMuted: false, isPlaying: true });
  expect(follower.view.blocked).toBe(false);
  expect(off()).toBeLessThan(IN_STEP_S);
});

test('a film goes on without sound while the viewer talks to somebody else, also the next one', async () => {
  await open();
  await play();
  follower.setQuiet(true);
  await pass(10);
  expect(player.isMuted).toBe(true);
  stage.friendDoes({ action: 'video', url: SECOND_FILM });
  stage.friendDoes({ action: 'play' });
  await pass(2000);
  expect(player).toMatchObject({ isMuted: true, isPlaying: true });
  expect(follower.view.silenced).toBe(false);
  follower.setQuiet(false);
  await pass(10);
  expect(player).toMatchObject({ isMuted: false, isPlaying: true });
});

test('a song that cannot be muted stands still meanwhile, and goes on where the others are', async () => {
  await open();
  stage.friendDoes({ action: 'video', url: 'https://open.spotify.com/track/a1B2c3D4e5F6g7H8i9J0k1' });
  await play();
  follower.setQuiet(true);
  await pass(100);
  expect(player.isPlaying).toBe(false);
  stage.friendDoes({ action: 'seek', position: 200 });
  await pass(20_000);
  expect([player.isPlaying, player.count('play'), follower.view.blocked]).toEqual([false, 0, false]);
  follower.setQuiet(false);
  await pass(5000);
  expect(player).toMatchObject({ isMuted: false, isPlaying: true });
  expect(off()).toBeLessThan(IN_STEP_S);
});

describe('the end of a film', () => {
  const asked = () => stage.asked.filter((question) => question === 'watchControl next').length;
  const queueUp = (count: number) => {
    for (let n = 0; n < count; n += 1) stage.friendDoes({ action: 'queue_add', url: SECOND_FILM });
  };

  test('the host’s player asks once for the next one, even when it is the same again', async () => {
    await open({ duration: 20 }, stage.me);
    queueUp(2);
    void controlWatch(stage.key, 'play', { position: 15 });
    await pass(10_000);
    expect([asked(), session().queue?.length]).toEqual([1, 1]);
    await pass(20_000);
    expect([asked(), session().queue?.length]).toEqual([2, 0]);
  });

  test.each<[string, () => void]>([
    ['a call, in which no song may play that cannot be muted,', () => follower.setQuiet(true)],
    ['a broken line', () => player.stall(1e9)],
  ])('comes for everybody, though %s keeps the host’s player from it', async (_what, hold) => {
    await open({ duration: 20 }, stage.me);
    void controlWatch(stage.key, 'video', { url: 'https://open.spotify.com/track/a1B2c3D4e5F6g7H8i9J0k1' });
    queueUp(1);
    void controlWatch(stage.key, 'play', { position: 10 });
    await pass(5000);
    hold();
    await pass(4000);
    expect([player.isPlaying, asked()]).toEqual([false, 0]);
    await pass(5000);
    expect([asked(), session().url]).toEqual([1, SECOND_FILM]);
  });

  test('comes for one song after the other during a call of the host', async () => {
    await open({ duration: 20, hidesLength: true }, stage.me);
    const song = (id: string) => `https://open.spotify.com/track/${id.repeat(22)}`;
    void controlWatch(stage.key, 'video', { url: song('a') });
    for (const id of ['b', 'c']) stage.friendDoes({ action: 'queue_add', url: song(id) });
    void controlWatch(stage.key, 'play', { position: 0 });
    await pass(5000);
    follower.setQuiet(true);
    await pass(50_000);
    expect([session().url, player.count('play')]).toEqual([song('c'), 0]);
  });

  test('does not come because somebody has set the host’s clock', async () => {
    await open({}, stage.me);
    queueUp(1);
    void controlWatch(stage.key, 'play', { position: 0 });
    await pass(10_000);
    jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(stage.key);
    stage.setClock(3_600_000);
    await pass(10_000);
    expect([asked(), session().url]).toEqual([0, FILM]);
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('does not come while the film is paused there', async () => {
    await open({ duration: 20 }, stage.me);
    queueUp(1);
    void controlWatch(stage.key, 'pause', { position: 20 });
    await pass(10_000);
    expect([asked(), follower.isOver()]).toEqual([0, false]);
    void controlWatch(stage.key, 'play', { position: 20 });
    await pass(5000);
    expect([asked(), session().url]).toEqual([1, SECOND_FILM]);
  });

  test('is over for whoever comes later, too', async () => {
    await open({ duration: 20 });
    stage.friendDoes({ action: 'play', position: 0 });
    await pass(30_000);
    await changePlayer({ duration: 20 });
    await pass(10_000);
    expect([player.count('play'), player.position, follower.isOver()]).toEqual([0, 20, true]);
    stage.friendDoes({ action: 'play', position: 0 });
    await pass(5000);
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test.each<[string, WatchAction, string]>([
    ['asks for the next one', { action: 'next' }, SECOND_FILM],
    ['chooses another one', { action: 'video', url: OTHER_FILM }, OTHER_FILM],
  ])('skips no film when the host %s while the line is gone for a moment', async (_what, act, film) => {
    jest.spyOn(Math, 'random').mockReturnValue(0);
    await open({ duration: 20 }, stage.me);
    queueUp(2);
    void controlWatch(stage.key, 'play', { position: 15 });
    await pass(5500);
    const lost = new ApiError('Bağlantı yok', 0, 'network');
    const { api } = stage;
    const getApi = jest.spyOn(apiFactory, 'getApi');
    getApi.mockReturnValue({
      ...api,
      watch: () => Promise.reject(lost),
      watchControl: () => Promise.reject(lost),
    } as never);
    const { action, ...fields } = act;
    void controlWatch(stage.key, action, fields as never);
    await pass(1500);
    getApi.mockReturnValue(api as never);
    await pass(8000);
    expect([session().url, session().queue?.length]).toEqual([film, action === 'next' ? 1 : 2]);
  });

  test.each([1000, 6000])(
    'skips no film when the host taps "next" while the next one is being asked for (%i ms)',
    async (there) => {
      await open({ duration: 20 }, stage.me);
      for (const url of [SECOND_FILM, OTHER_FILM]) stage.friendDoes({ action: 'queue_add', url });
      void controlWatch(stage.key, 'play', { position: 15 });
      await pass(4500);
      stage.way = { there, back: 1000 };
      while (!asked()) await pass(50);
      watchActions(stage.key, { current: null }).next(session().queue![0]!);
      await pass(20_000);
      expect([asked(), session().url]).toEqual([1, SECOND_FILM]);
    },
  );

  test('a lost answer skips no film', async () => {
    await open({ duration: 20 }, stage.me);
    queueUp(2);
    void controlWatch(stage.key, 'play', { position: 15 });
    await pass(4500);
    stage.loseAnswers = true;
    await pass(8000);
    stage.loseAnswers = false;
    await pass(8000);
    expect([asked(), session().queue?.length]).toEqual([1, 1]);
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('a question that never arrived is asked again, though others react to the film meanwhile', async () => {
    await open({ duration: 20 }, stage.me);
    queueUp(1);
    void controlWatch(stage.key, 'play', { position: 15 });
    await pass(4000);
    stage.refusals.watchControl = [new ApiError('Bağlantı yok', 0, 'network')];
    const reacting = setInterval(() => stage.rooms.react(stage.place(stage.friend), '🔥'), 10);
    await pass(10_000);
    clearInterval(reacting);
    expect([asked(), session().url]).toEqual([2, SECOND_FILM]);
  });

  test('two phones of the host skip no film', async () => {
    // This phone asks a little later than the other one.
    jest.spyOn(Math, 'random').mockReturnValue(0.9);
    await open({ duration: 20 }, stage.me);
    queueUp(3);
    const otherPhone = (action: WatchAction) => stage.rooms.control(stage.place(stage.me), action);
    otherPhone({ action: 'play', position: 15 });
    void fetchWatch(stage.key);
    await pass(5300);
    otherPhone({ action: 'next' });
    await pass(5000);
    expect([asked(), session().queue?.length]).toEqual([0, 2]);
    // The other one has been switched off.
    await pass(20_000);
    expect([asked(), session().queue?.length]).toEqual([1, 1]);
  });

  test('leaves the others waiting for the host, and nothing begins again', async () => {
    await open({ duration: 20 });
    queueUp(1);
    stage.friendDoes({ action: 'play', position: 15 });
    await pass(8000);
    stage.friendDoes({ action: 'control', control: 'all' });
    await pass(5000);
    expect(asked()).toBe(0);
    expect(player.position).toBe(20);
  });

  test('a film that cannot be shown makes room for the next one', async () => {
    await open({ load: 1e9 });
    follower.onError(100);
    expect(follower.view.error).toBe('Video bulunamadı ya da gizli.');
    stage.friendDoes({ action: 'video', url: SECOND_FILM });
    await pass(100);
    expect(follower.view).toMatchObject({ error: null, source: { url: SECOND_FILM, edition: 2 } });
  });
});

describe('a film that fails', () => {
  test('is opened again ever more rarely, and goes on where everybody is', async () => {
    await open();
    await play();
    const editions: number[] = [];
    for (const wait of [2000, 5000, 10_000]) {
      follower.onError(100);
      await pass(wait - 10);
      editions.push(follower.view.source!.edition);
      await pass(10);
    }
    expect(editions).toEqual([1, 2, 3]);
    await pass(5000);
    expect(follower.view.error).toBeNull();
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('waits for the line, and is opened at once when that is whole again', async () => {
    await open();
    await play();
    const isCutOff = jest.spyOn(realtime, 'isCutOff', 'get').mockReturnValue(true);
    follower.onError(-1);
    expect(follower.view.waitsForLine).toBe(true);
    isCutOff.mockReturnValue(false);
    await retryUnanswered();
    expect(follower.view.source?.edition).toBe(2);
    await pass(5000);
    expect(follower.view).toMatchObject({ error: null, waitsForLine: false, source: { edition: 2 } });
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('tells of a dead line long before the long poll notices it', async () => {
    await open();
    await play();
    jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(stage.key);
    stage.way = { there: 1e9, back: 0 };
    player.stall(20_000);
    await pass(10_000);
    expect(follower.view.waitsForLine).toBe(true);
    expect(realtime.resync).not.toHaveBeenCalled();
    stage.way = { there: 60, back: 60 };
    await pass(5000);
    expect(follower.view.waitsForLine).toBe(false);
    expect(realtime.resync).toHaveBeenCalledTimes(1);
  });

  test('plays on over a dead line, and says that nobody knows of the others', async () => {
    await open();
    await play();
    jest.spyOn(realtime, 'activeConversation', 'get').mockReturnValue(stage.key);
    const told = new Set<boolean>();
    follower.setOptions({ onInfo: ({ cutOff }) => told.add(cutOff) });
    await pass(30_000);
    expect([...told]).toEqual([false]);
    stage.way = { there: 1e9, back: 0 };
    await pass(30_000);
    expect([...told]).toEqual([false, true]);
    expect(player.isPlaying).toBe(true);
  });

  test.each([500, 4000])('leaves the next one its sound, also when it takes %d ms to fail', async (ms) => {
    await open();
    const show = (id: string) => {
      stage.friendDoes({ action: 'video', url: `https://youtu.be/${id}` });
      return pass(500);
    };
    await show('aaaaaaaaaaa');
    player.script.refuses = 'everything';
    stage.friendDoes({ action: 'play' });
    await pass(ms);
    follower.onError(101);
    await pass(8000);
    player.script.refuses = 'nothing';
    await show('bbbbbbbbbbb');
    expect(follower.view).toMatchObject({ error: null, blocked: false });
    stage.friendDoes({ action: 'play' });
    await pass(3000);
    expect(player).toMatchObject({ isMuted: false, isPlaying: true });
  });

  test('and plays after all is no failure any more', async () => {
    await open();
    await play();
    follower.onError(150);
    player.stall(100);
    await pass(500);
    expect(follower.view.error).toBeNull();
  });

  test('stays closed when its owner does not allow it', async () => {
    await open({ refuses: 'everything' });
    stage.friendDoes({ action: 'play' });
    await pass(500);
    follower.onError(101);
    player.told.length = 0;
    await pass(200_000);
    expect(player.told).toEqual([]);
    expect(follower.view.source?.edition).toBe(1);
  });
});

describe('the viewer’s own taps on a web site', () => {
  const sent = () => stage.asked.filter((question) => question.startsWith('watchControl'));

  test('count for everybody, but a slow jump of ours does not', async () => {
    await open({ longJump: 4000 });
    stage.friendDoes({ action: 'control', control: 'all' });
    await play();
    stage.friendDoes({ action: 'seek', position: 900 });
    await pass(3900);
    follower.onUser('seek', 900);
    follower.onUser('pause', 900);
    expect(sent()).toEqual([]);
    await pass(10_000);
    follower.onUser('seek', follower.time() + 1);
    follower.onUser('play', follower.time());
    expect(sent()).toEqual([]);
    player.seek(40);
    await pass(200);
    follower.onUser('seek', 40);
    player.pause();
    await pass(10);
    follower.onUser('pause', 40);
    await pass(3000);
    expect(sent()).toEqual(['watchControl seek', 'watchControl pause']);
    expect(session()).toMatchObject({ state: 'paused', position: 40 });
  });

  test.each([
    ['jumps', () => follower.onUser('seek', 40), 40],
    ['shrinks the film', () => close(), 30],
  ])('count as a pause also for who then %s at once', async (_what, act, position) => {
    await open();
    stage.friendDoes({ action: 'control', control: 'all' });
    await play();
    player.pause();
    await pass(10);
    follower.onUser('pause', player.position);
    await pass(600);
    if (position === 40) player.seek(40);
    await pass(200);
    act();
    await pass(3000);
    expect(session().state).toBe('paused');
    expect(Math.abs(session().position - position)).toBeLessThan(1);
  });

  test('are not what a beginning call does to the film', async () => {
    await open();
    stage.friendDoes({ action: 'control', control: 'all' });
    await play();
    mockSound.isTaken = true;
    player.pause();
    await pass(10);
    follower.onUser('pause', player.position);
    await pass(100);
    mockSound.isTaken = false;
    expect(player.isPlaying).toBe(true);
    expect(sent()).toEqual([]);
  });

  test('of somebody without control are taken back', async () => {
    await open();
    await play();
    player.pause();
    await pass(10);
    follower.onUser('pause', player.position);
    await pass(3000);
    expect(player.isPlaying).toBe(true);
    expect(sent()).toEqual([]);
  });
});

describe('a web site with commercials', () => {
  const SITE = 'https://film.mirelo.test/izle';
  const sent = () => stage.asked.filter((question) => question.startsWith('watchControl')).slice(1);

  /** The site shows another video in its page. */
  async function show(duration: number, load = 200): Promise<void> {
    player?.close();
    player = new ScriptedPlayer(follower, 0, { duration, load });
    follower.setPlayer(player);
    await pass(load + 10);
  }

  /** The host's phone, with another film in the queue, plays the site from this second on. */
  async function openSite(position: number, duration: number): Promise<void> {
    stage.rooms.start(stage.place(stage.me), SITE, 'all');
    stage.rooms.control(stage.place(stage.friend), { action: 'queue_add', url: SECOND_FILM });
    await fetchWatchNow();
    follower = new Follower(stage.key);
    const ends = [attachPlayer(stage.key), follower.follow()];
    close = () => {
      for (const end of ends) end();
      player.close();
    };
    void controlWatch(stage.key, 'play', { position });
    await pass(200);
    await show(duration);
    follower.onMeta('Dizi', duration);
  }
  const fetchWatchNow = async () => {
    void fetchWatch(stage.key);
    await pass(200);
  };

  test.each([6, 20])('one of %d s before the film neither ends it nor gives it its length', async (length) => {
    await openSite(0, length);
    await pass((length + 1) * 1000);
    expect(player.position).toBe(length);
    await show(3600);
    follower.onMeta('Dizi', 3600);
    await pass(16_000);
    expect(session()).toMatchObject({ url: SITE, state: 'playing', duration: 3600 });
    expect(off()).toBeLessThan(IN_STEP_S);
    expect(sent()).toEqual(['watchControl meta', 'watchControl meta']);
  });

  test.each([5, 145, 151])('a long one that ends after %d s does not leave its length to the film', async (seconds) => {
    await openSite(0, 150);
    await pass(seconds * 1000);
    await show(3600);
    follower.onMeta('Dizi', 3600);
    await pass(170_000);
    expect(session()).toMatchObject({ url: SITE, duration: 3600 });
  });

  test('one that comes when the page is loaded anew plays undisturbed, and moves nobody', async () => {
    await openSite(209, 20);
    const told: PlayerInfo[] = [];
    follower.setOptions({ onInfo: (info) => told.push(info) });
    await pass(5000);
    player.pause();
    follower.onUser('pause', 5);
    follower.onUser('seek', 8);
    await pass(25_000);
    expect(player.count('seek')).toBe(0);
    expect(player.position).toBe(20);
    expect(told.every(({ time, duration, ended }) => time > 208 && !duration && !ended)).toBe(true);
    await show(3600);
    await pass(5000);
    expect(off()).toBeLessThan(IN_STEP_S);
    expect(sent()).toEqual([]);
  });

  test('a break in the middle stops nobody, while the viewer’s own pause stops everybody', async () => {
    await openSite(1800, 3600);
    await pass(5000);
    player.pause();
    await pass(10);
    follower.onUser('pause', player.position);
    // Nothing starts the film beneath the commercial.
    player.told.length = 0;
    await pass(1500);
    expect(player.told).toEqual([]);
    await show(30);
    await pass(32_000);
    await show(3600);
    await pass(5000);
    expect(off()).toBeLessThan(IN_STEP_S);
    expect(sent()).toEqual(['watchControl meta']);

    player.pause();
    await pass(10);
    follower.onUser('pause', player.position);
    await pass(3000);
    expect(session().state).toBe('paused');
    expect(off()).toBeLessThan(IN_STEP_S);
  });

  test('one in a broadcast is no film either, though another one came before', async () => {
    await openSite(0, 20);
    await pass(21_000);
    await show(Number.POSITIVE_INFINITY);
    await pass(60_000);
    await show(30);
    await pass(40_000);
    expect(player.count('seek')).toBe(0);
    expect([player.position, session().url]).toEqual([30, SITE]);
  });

  test('one after the film does not keep the next one waiting', async () => {
    await openSite(3580, 3600);
    await pass(20_000);
    await show(30);
    await pass(10_000);
    expect(session().url).toBe(SECOND_FILM);
  });

  test('the film’s own end leads to the next one', async () => {
    await openSite(3590, 3600);
    await pass(25_000);
    expect(session().url).toBe(SECOND_FILM);
  });
});

test('a live channel whose site tells how long it is so far has no end, also when the line is gone', async () => {
  stage.rooms.start(stage.place(stage.me), 'https://film.mirelo.test/canli', 'host');
  void fetchWatch(stage.key);
  await pass(200);
  const page = new Follower(stage.key);
  const tell = (duration: number) => {
    page.onTime({ t: duration - 10, d: duration, r: 1, rates: [1], s: 1, muted: false });
    page.onMeta('Canlı yayın', duration);
  };
  tell(600);
  const line = jest.spyOn(realtime, 'isCutOff', 'get').mockReturnValue(true);
  await pass(20_000);
  line.mockReturnValue(false);
  tell(620);
  // It is paused, and then has no more to show for a while.
  for (const [state, length] of [
    [2, 640],
    [3, 660],
  ] as const) {
    page.onState(state);
    await pass(20_000);
    tell(length);
  }
  for (let length = 666; length < 720; length += 6) {
    tell(length);
    await pass(6000);
  }
  // It plays on from what it has loaded.
  await pass(30_000);
  expect(session()).toMatchObject({ title: 'Canlı yayın', duration: null });
});

test('a film has its length also after several clips', async () => {
  stage.rooms.start(stage.place(stage.me), 'https://film.mirelo.test/izle', 'host');
  void fetchWatch(stage.key);
  await pass(200);
  const page = new Follower(stage.key);
  for (const duration of [10, 30, 129, 130, 131]) {
    page.onMeta('Kısa film', duration);
    await pass(2000);
  }
  await pass(15_000);
  expect(session().duration).toBe(131);
});

test('an album whose next song begins after seconds is not over', async () => {
  await open({ duration: Number.POSITIVE_INFINITY }, stage.me);
  stage.friendDoes({ action: 'queue_add', url: SECOND_FILM });
  void controlWatch(stage.key, 'play', { position: 0 });
  await pass(10_000);
  player.close();
  const tell = (s: number) => follower.onTime({ t: 100, d: 0, r: 1, rates: [1], s, muted: false });
  tell(0);
  await pass(3000);
  tell(1);
  await pass(10_000);
  expect(session().url).toBe(FILM);
  tell(0);
  await pass(10_000);
  expect(session().url).toBe(SECOND_FILM);
});

test('a live broadcast, which has no places to compare, is only played and paused', async () => {
  await open({ duration: Number.POSITIVE_INFINITY });
  stage.friendDoes({ action: 'play', position: 600 });
  await pass(30_000);
  expect([player.isPlaying, player.count('seek')]).toEqual([true, 0]);
  stage.friendDoes({ action: 'pause', position: 900 });
  await pass(5000);
  stage.friendDoes({ action: 'play', position: 900 });
  await pass(30_000);
  expect([player.isPlaying, player.count('seek'), player.count('pause')]).toEqual([true, 0, 1]);
});

test('the host’s page names the film, not more often than needed', async () => {
  const sent = () => stage.asked.filter((question) => question === 'watchControl meta').length;
  stage.rooms.start(stage.place(stage.me), 'https://film.mirelo.test/izle', 'host');
  void fetchWatch(stage.key);
  await pass(200);
  const page = new Follower(stage.key);
  page.onMeta('Sessiz sokak', 614.4);
  page.onMeta('Sessiz sokak', 614.2);
  page.onMeta('Gürültülü sokak', 614);
  await pass(8000);
  expect(sent()).toBe(1);
  await pass(8000);
  page.onMeta('Gürültülü sokak', 0);
  await pass(200);
  expect(sent()).toBe(2);
  expect(session()).toMatchObject({ title: 'Gürültülü sokak', duration: 614.4 });
});
