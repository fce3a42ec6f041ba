import { SITE_AGENT } from './siteAgent';

type Message = Record<string, unknown>;

let posted: Message[];
const globals = globalThis as unknown as Record<string, unknown>;
const tell = (command: Message) => (globals.__m as (command: Message) => void)(command);
const acts = () => posted.filter(({ type }) => type === 'user').map(({ action, t }) => [action, t]);
const last = (type: string) => posted.findLast((message) => message.type === type);
const wait = (ms: number) => jest.advanceTimersByTime(ms);

beforeEach(() => {
  jest.useFakeTimers();
  posted = [];
  document.body.innerHTML = '';
  document.title = 'Film';
  delete globals.__mw;
  globals.ReactNativeWebView = { postMessage: (text: string) => posted.push(JSON.parse(text)) };
});
afterEach(() => jest.useRealTimers());

const start = () => {
  const script = document.createElement('script');
  script.text = SITE_AGENT;
  document.head.append(script);
};

/** A video of a site, whose jumps end when the test says so. */
function addVideo(width = 300) {
  const video = document.createElement('video');
  const now = { currentTime: 10, duration: 100, readyState: 4, paused: true, ended: false, seeking: false };
  const fire = (type: string) => video.dispatchEvent(new Event(type));
  for (const name of Object.keys(now) as (keyof typeof now)[])
    Object.defineProperty(video, name, { get: () => now[name], set: (to) => jump(to), configurable: true });
  function jump(to: number) {
    Object.assign(now, { currentTime: to, seeking: true });
    fire('seeking');
  }
  const set = (paused: boolean) => {
    now.paused = paused;
    fire(paused ? 'pause' : 'play');
  };
  Object.assign(video, { play: () => set(false), pause: () => set(true) });
  video.getBoundingClientRect = () => ({ width, height: 100 }) as DOMRect;
  document.body.append(video);
  const arrive = () => {
    now.seeking = false;
    fire('seeked');
  };
  return { video, now, jump, arrive, set };
}

test('a jump of the app that ends late is not taken for the viewer’s', () => {
  const { jump, arrive, set } = addVideo();
  start();
  wait(2000);
  tell({ c: 'seek', at: 40 });
  expect(last('time')).toMatchObject({ t: 40, s: 3 });
  wait(5000);
  // Sites stop and start their video while it loads.
  set(true);
  set(false);
  arrive();
  expect(acts()).toEqual([]);

  // What the viewer does afterwards counts at once, also when it takes as long.
  set(true);
  jump(70);
  wait(5000);
  arrive();
  expect(acts()).toEqual([
    ['pause', 40],
    ['seek', 70],
  ]);
});

test('acts soon after a command, or on a video that has only just begun, are not the viewer’s', () => {
  const { set } = addVideo();
  start();
  wait(500);
  set(false);
  wait(1000);
  tell({ c: 'pause' });
  wait(800);
  set(false);
  expect(acts()).toEqual([]);
  wait(200);
  set(true);
  expect(acts()).toEqual([['pause', 10]]);
});

test('whoever leaves the app or comes back neither stops nor starts the film for everybody', () => {
  const { set } = addVideo();
  start();
  wait(2000);
  const hidden = jest.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  set(true);
  expect(last('state')).toMatchObject({ s: 2 });
  wait(60_000);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  set(false);
  expect(acts()).toEqual([]);
  wait(1000);
  set(true);
  expect(acts()).toEqual([['pause', 10]]);
});

test('the largest video is held, also inside a component of the page', () => {
  addVideo(200);
  start();
  start();
  wait(500);
  expect(posted.filter(({ type }) => type === 'ready')).toHaveLength(1);
  const { video, now } = addVideo(400);
  now.duration = 55.4;
  const component = document.createElement('div');
  document.body.append(component);
  component.attachShadow({ mode: 'open' }).append(video);
  wait(500);
  expect(posted.filter(({ type }) => type === 'ready')).toHaveLength(2);
  expect(last('meta')).toEqual({ type: 'meta', title: 'Film', d: 55.4 });
  const told = posted.filter(({ type }) => type === 'meta').length;
  now.duration = 55.3;
  wait(2000);
  expect(posted.filter(({ type }) => type === 'meta')).toHaveLength(told);
});

test('a commercial over the film is held while it plays, and the film again afterwards', () => {
  const film = addVideo();
  const over = addVideo();
  film.now.duration = 3600;
  over.now.duration = 20;
  film.set(false);
  start();
  wait(2000);
  expect(last('time')).toMatchObject({ d: 3600 });
  film.set(true);
  over.set(false);
  wait(500);
  // The length comes first: the app must not send the commercial to the film's place.
  expect(posted.slice(-5).map(({ type, d }) => [type, d])).toContainEqual(['time', 20]);
  expect(last('time')).toMatchObject({ d: 20 });
  over.set(true);
  film.set(false);
  wait(500);
  expect(last('time')).toMatchObject({ d: 3600 });
  expect(acts()).toEqual([['pause', 10]]);
});

test('a film that comes back in the place of a commercial is sent to its second by the site, not by the viewer', () => {
  const { video, jump, arrive } = addVideo();
  start();
  wait(5000);
  const count = () => posted.filter(({ type }) => type === 'ready').length;
  video.dispatchEvent(new Event('loadedmetadata'));
  expect(count()).toBe(2);
  jump(60);
  wait(3000);
  arrive();
  expect(acts()).toEqual([]);
});

test('a page without a video says so after a while', () => {
  start();
  wait(8000);
  expect(last('novideo')).toBeUndefined();
  wait(1000);
  expect(last('novideo')).toEqual({ type: 'novideo', none: true });
  const { video } = addVideo();
  wait(500);
  expect(last('novideo')).toEqual({ type: 'novideo', none: false });
  video.remove();
  wait(500);
  expect(last('novideo')).toEqual({ type: 'novideo', none: true });
});
