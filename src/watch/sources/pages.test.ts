import { embedHtml } from './embedPages';
import { PAGE_RATES, readMessage } from './playerMessages';
import { youTubePage } from './youTubePage';

jest.mock('@/api/appConfig', () => ({ PRODUCT_SITE: 'https://mirelo.example/tr' }));

type Message = Record<string, unknown>;
type Listener = (news?: unknown) => void;

let posted: Message[];
const globals = globalThis as unknown as Record<string, unknown>;
const tell = (command: Message) => (globals.__m as (command: Message) => void)(command);
const last = (type: string) => posted.findLast((message) => message.type === type);

beforeEach(() => {
  jest.useFakeTimers();
  posted = [];
  globals.ReactNativeWebView = { postMessage: (text: string) => posted.push(JSON.parse(text)) };
});
afterEach(() => jest.useRealTimers());

/** Runs a page, with a stand-in for what its outside script brings along. */
function open(html: string, library: Record<string, unknown> = {}): void {
  document.documentElement.innerHTML = html;
  Object.assign(globals, library);
  const scripts = [...document.scripts];
  expect(scripts).toHaveLength(1);
  // A script runs once it is put in by hand.
  const script = document.createElement('script');
  script.text = scripts[0]!.text;
  scripts[0]!.replaceWith(script);
  document.querySelector<HTMLScriptElement>('script[src]')?.onload?.(new Event('load'));
}

function listeners() {
  const known: Record<string, Listener> = {};
  return { known, on: (name: string, listener: Listener) => Object.assign(known, { [name]: listener }) };
}

test('a YouTube page plays one video after the other', () => {
  const calls: unknown[][] = [];
  const note =
    (name: string, answer?: unknown) =>
    (...given: unknown[]) => {
      calls.push([name, ...given]);
      return answer;
    };
  const player = {
    ...{ loadVideoById: note('load'), cueVideoById: note('cue'), seekTo: note('seek'), unMute: note('unMute') },
    ...{ getCurrentTime: () => 7, getDuration: () => 600, getPlaybackRate: () => 1, getPlayerState: () => 2 },
    ...{ isMuted: () => false, getAvailablePlaybackRates: () => [1, 2] },
  };
  let made: { videoId: string; playerVars: Message; events: Record<string, Listener> } | undefined;
  const Player = jest.fn((_box: string, options: typeof made) => {
    made = options;
    return player;
  });
  open(youTubePage('</script><b>', 12.7), { YT: { Player } });
  (globals.onYouTubeIframeAPIReady as Listener)();
  expect(made).toMatchObject({
    videoId: '</script><b>',
    playerVars: { start: 12, origin: 'https://mirelo.example', controls: 0 },
  });

  tell({ c: 'seek', at: 5 });
  expect(calls).toEqual([]);
  made?.events.onReady?.();
  expect(posted).toEqual([
    { type: 'time', t: 7, d: 600, r: 1, rates: [1, 2], s: 2, m: false },
    { type: 'ready', rates: [1, 2] },
  ]);
  tell({ c: 'load', id: 'b', at: 3, play: false });
  tell({ c: 'seek', at: 5 });
  tell({ c: 'mute', on: false });
  expect(calls).toEqual([['cue', { videoId: 'b', startSeconds: 3 }], ['seek', 5, true], ['unMute']]);
  made?.events.onError?.({ data: 150 });
  expect(last('error')).toEqual({ type: 'error', code: 150 });
  const before = posted.length;
  jest.advanceTimersByTime(1000);
  expect(posted).toHaveLength(before + 2);
});

test('a YouTube broadcast has no length, and shows what is on now', () => {
  const player = {
    ...{ seekTo: jest.fn(), getVideoData: () => ({ isLive: true }), getDuration: () => 50_000 },
    ...{ getCurrentTime: () => 49_990, getPlaybackRate: () => 1, getPlayerState: () => 1, isMuted: () => false },
    getAvailablePlaybackRates: () => [1],
  };
  let ready: Listener = () => {};
  const Player = jest.fn((_box: string, options: { events: Record<string, Listener> }) => {
    ready = options.events.onReady!;
    return player;
  });
  open(youTubePage('aaaaaaaaaaa', 0), { YT: { Player } });
  (globals.onYouTubeIframeAPIReady as Listener)();
  ready();
  tell({ c: 'seek', at: 600 });
  expect(player.seekTo).toHaveBeenCalledWith(50_000, true);
  expect(last('time')).toMatchObject({ d: 0 });
});

test('a song ends in its last half second, and cannot be silenced', () => {
  const { known, on } = listeners();
  const controller = { addListener: on, play: jest.fn(), resume: jest.fn(), pause: jest.fn(), seek: jest.fn() };
  open(embedHtml('spotify', 'track:1', 'https://open.spotify.com/track/1', 0));
  (globals.onSpotifyIframeApiReady as Listener)({
    createController: (_box: unknown, options: unknown, ready: Listener) => {
      expect(options).toMatchObject({ uri: 'spotify:track:1' });
      ready(controller);
    },
  });
  known.ready?.();
  known.ready?.();
  expect(posted.filter(({ type }) => type === 'ready')).toEqual([{ type: 'ready', rates: [1] }]);

  tell({ c: 'play' });
  tell({ c: 'play' });
  expect([controller.play.mock.calls.length, controller.resume.mock.calls.length]).toEqual([1, 1]);
  tell({ c: 'seek', at: 60 });
  expect(last('time')).toMatchObject({ t: 60 });
  // The song goes on between two reports of the provider, once it has arrived.
  jest.advanceTimersByTime(500);
  expect(last('time')).toMatchObject({ t: 60 });
  known.playback_update?.({ data: { position: 61_000, duration: 100_000, isPaused: false, isBuffering: false } });
  jest.advanceTimersByTime(1000);
  expect(last('time')).toMatchObject({ t: 62 });
  tell({ c: 'rate', r: 2 });
  tell({ c: 'mute', on: true });
  expect(last('time')).toMatchObject({ r: 1, m: true });
  // One that begins slowly is told to be silent, and must begin all the same.
  expect(controller.pause).not.toHaveBeenCalled();

  const update = (position: number, more: Message) =>
    known.playback_update?.({ data: { position, duration: 100_000, isPaused: false, isBuffering: false, ...more } });
  const states = [
    ...[{ isBuffering: true }, {}, { isPaused: true }].map((more) => [50_000, more] as const),
    [99_600, { isPaused: true }] as const,
  ].map(([position, more]) => {
    update(position, more);
    return last('state')?.s;
  });
  expect(states).toEqual([3, 1, 2, 0]);
});

test.each(['album:1', 'playlist:1', 'show:1'])('of %s each song tells its own length, and it has none itself', (id) => {
  const { known, on } = listeners();
  const controller = { addListener: on, seek: jest.fn() };
  open(embedHtml('spotify', id, 'https://open.spotify.com/album/1', 0));
  (globals.onSpotifyIframeApiReady as Listener)({
    createController: (_box: unknown, _options: unknown, ready: Listener) => ready(controller),
  });
  known.ready?.();
  tell({ c: 'seek', at: 30 });
  expect(controller.seek).not.toHaveBeenCalled();
  const update = (position: number, isPaused = false) =>
    known.playback_update?.({ data: { position, duration: 100_000, isPaused, isBuffering: false } });
  update(50_000);
  expect(last('time')).toMatchObject({ t: 50, d: 0, s: 1 });
  update(50_000, true);
  expect(last('state')?.s).toBe(2);
  // The last song has ended.
  update(99_800, true);
  update(0, true);
  expect(last('state')?.s).toBe(0);
  update(0);
  expect(last('state')?.s).toBe(1);
  update(99_500);
  update(0, true);
  expect(last('state')?.s).toBe(0);
});

test('a set of sounds has no length either, and ends with its last one', () => {
  const { known, on } = listeners();
  const Events = Object.fromEntries(['READY', 'PLAY', 'PAUSE', 'FINISH', 'PLAY_PROGRESS', 'ERROR'].map((e) => [e, e]));
  let playing = 0;
  const widget = {
    bind: on,
    seekTo: jest.fn(),
    getDuration: (tell: Listener) => tell(100_000),
    getSounds: (tell: Listener) => tell([{}, {}]),
    getCurrentSoundIndex: (tell: Listener) => tell(playing),
  };
  const page = embedHtml('soundcloud', '1', 'https://soundcloud.com/a/sets/b', 0);
  open(page, { SC: { Widget: Object.assign(() => widget, { Events }) } });
  known.READY?.();
  known.PLAY?.();
  expect(last('time')).toMatchObject({ d: 0, s: 1 });
  tell({ c: 'seek', at: 30 });
  expect(widget.seekTo).not.toHaveBeenCalled();
  playing = 1;
  known.FINISH?.();
  expect(last('state')?.s).toBe(1);
  known.PLAY?.();
  known.FINISH?.();
  expect(last('state')?.s).toBe(0);
});

test('a request that Vimeo refuses is no failure of the film', async () => {
  const { known, on } = listeners();
  const player = {
    on,
    ready: () => Promise.resolve(),
    getDuration: () => Promise.resolve(90),
    setCurrentTime: jest.fn(() => Promise.resolve()),
    play: () => Promise.reject(new Error('NotAllowedError')),
  };
  const Player = jest.fn(() => player);
  open(embedHtml('vimeo', '123456', 'https://vimeo.com/123456', 30), { Vimeo: { Player } });
  await jest.advanceTimersByTimeAsync(0);
  expect(player.setCurrentTime).toHaveBeenCalledWith(30);
  expect(last('ready')).toEqual({ type: 'ready', rates: PAGE_RATES });
  tell({ c: 'play' });
  await jest.advanceTimersByTimeAsync(0);
  known.error?.({ name: 'NotAllowedError', method: 'play' });
  expect(last('error')).toBeUndefined();
  known.error?.({ name: 'NotFoundError' });
  expect(last('error')).toEqual({ type: 'error', code: 100 });
});

test('a page tells how long the film is before the app may send it anywhere', () => {
  open(embedHtml('file', '1', 'https://a.example/film.mp4', 700));
  const video = document.querySelector('video')!;
  Object.defineProperties(video, { duration: { value: 600 }, currentTime: { value: 600, writable: true } });
  video.dispatchEvent(new Event('loadedmetadata'));
  expect(posted).toMatchObject([{ type: 'state', s: 2 }, { type: 'time', d: 600 }, { type: 'ready' }]);
});

test('a provider whose script does not come is an error', () => {
  globals.SC = undefined;
  open(embedHtml('soundcloud', '1', `https://soundcloud.com/a/b"'&x=1`, 0));
  expect(posted).toEqual([{ type: 'error', code: -1 }]);
  const address = new URL(document.querySelector('iframe')!.src);
  expect(address.searchParams.get('url')).toBe(`https://soundcloud.com/a/b"'&x=1`);
  expect(address.searchParams.get('auto_play')).toBe('false');
});

test.each([
  ['https://a.example/canli.M3U8', true],
  ['https://a.example/canli.m3u8?k=1', true],
  ['https://a.example/canli.m3u8/film.mp4', false],
])('%s is a stream: %s', (url, isStream) => {
  const load = jest.spyOn(HTMLMediaElement.prototype, 'load').mockImplementation();
  open(embedHtml('file', '1', url, 0));
  const library = document.querySelector<HTMLScriptElement>('script[src]');
  expect(Boolean(library)).toBe(isStream);
  // Nothing but exactly the known library may run.
  if (library) expect(library.integrity).toMatch(/^sha384-.{64}$/);
  expect(document.querySelector('video')!.src).toBe(url);
  load.mockRestore();
});

test('what a page tells is read with care', () => {
  const events = { onReady: jest.fn(), onTime: jest.fn(), onUser: jest.fn(), onMeta: jest.fn() };
  const read = (message: unknown) => readMessage(JSON.stringify(message), events);
  readMessage('{', events);
  read(null);
  read({ type: 'ready', rates: 'x' });
  expect(events.onReady).toHaveBeenCalledWith([1]);
  read({ type: 'time', t: 'x', r: 0, s: 1 });
  expect(events.onTime).toHaveBeenCalledWith({ t: 0, d: 0, r: 1, rates: [1], s: 1, muted: false });
  read({ type: 'user', action: 'end', t: 1 });
  expect(events.onUser).not.toHaveBeenCalled();
  read({ type: 'meta', title: 'a'.repeat(300) });
  expect(events.onMeta).toHaveBeenCalledWith('a'.repeat(200), 0);
});
