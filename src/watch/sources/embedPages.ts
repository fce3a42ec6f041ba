import type { WatchProvider } from '@/api/records/watch';
import { pageOf } from './pageFrame';
import { PAGE_RATES } from './playerMessages';
import { PLAYER_ORIGIN } from './playerOrigin';
import { hostOf } from './siteRules';

// All of this runs inside the page. The bridge speaks with the app; each provider gives it an adapter, which plays,
// pauses, seeks, mutes, and perhaps sets the speed and looks up the position.
const BRIDGE = `
let adapter = null, ready = false, state = -1, muted = false, at = 0, duration = 0, rate = 1, rates = [1];
let heardAt = 0;
const ignore = () => {};
const quietly = (answer) => { if (answer && answer.catch) answer.catch(ignore); };
const fail = (code) => post({ type: 'error', code });
// Providers tell their position now and then. In between it goes on; after a jump it waits for news.
const position = () => state === 1 && heardAt ? at + (Date.now() - heardAt) / 1000 * (rate || 1) : at;
function hear(to) { at = to; heardAt = Date.now(); }
function time() {
  if (ready) post({ type: 'time', t: position(), d: duration, r: rate || 1, rates, s: state, m: muted });
}
function become(next) {
  if (next === state) return;
  if (heardAt) hear(position());
  state = next;
  post({ type: 'state', s: state });
  time();
}
const look = () => { try { if (adapter.poll) adapter.poll(); } catch {} };
function begin(offered = [1]) {
  if (ready) return;
  ready = true;
  rates = offered;
  look();
  // The app has to know the length before it sends the film anywhere: one that is over would begin anew.
  if (duration) time();
  post({ type: 'ready', rates });
  setInterval(() => { look(); time(); }, 500);
}
const commands = {
  play: () => adapter.play(),
  pause: () => adapter.pause(),
  seek(command) { at = command.at; heardAt = 0; return adapter.seek(at); },
  rate: ({ r }) => adapter.rate && adapter.rate(r),
  mute({ on }) { muted = on; return adapter.mute(on); },
};
window.__m = (command) => {
  if (!ready || !adapter) return;
  try { quietly(commands[command.c](command)); } catch {}
  time();
};
const box = document.getElementById('box');
`;

const VIMEO = `
load('https://player.vimeo.com/api/player.js', () => {
  let player;
  try {
    player = new Vimeo.Player(box, { id: ID, autopause: false, playsinline: true, controls: false, title: false,
      byline: false, portrait: false, dnt: true, width: 640 });
  } catch { return fail(-1); }
  adapter = {
    play: () => player.play(),
    pause: () => player.pause(),
    seek: (to) => player.setCurrentTime(to),
    rate: (r) => player.setPlaybackRate(r).then(() => { rate = r; }),
    mute: (on) => player.setMuted(on),
  };
  const states = { play: 1, playing: 1, pause: 2, ended: 0, bufferstart: 3 };
  for (const name in states) player.on(name, () => become(states[name]));
  player.on('bufferend', () => { if (state === 3) become(1); });
  player.on('timeupdate', (news) => { hear(news.seconds); duration = news.duration; });
  player.on('playbackratechange', (news) => { rate = news.playbackRate; });
  // A refused request is told here as well, with its method. The film is none the worse for it.
  player.on('error', (news) => { if (!news || !news.method) fail(100); });
  player.ready().then(() => {
    at = START;
    if (START > 0) quietly(player.setCurrentTime(START));
    return player.getDuration().then((length) => { duration = length; }, ignore);
  }).then(() => { become(2); begin(RATES); }, () => fail(100));
});
`;

const DAILYMOTION = `
load('https://geo.dailymotion.com/libs/player.js', () => {
  if (!window.dailymotion) return fail(-1);
  const start = (player) => {
    adapter = {
      play: () => player.play(),
      pause: () => player.pause(),
      seek: (to) => player.seek(to),
      mute: (on) => player.setMute(on),
      poll: () => quietly(player.getState().then((news) => {
        hear(news.videoTime || 0);
        duration = news.videoDuration || 0;
        if (news.playerIsBuffering) become(3);
        else if (news.playerIsPlaying) become(1);
        else if (state !== 0 && state !== -1) become(2);
      })),
    };
    const names = dailymotion.events || {};
    player.on(names.VIDEO_PLAY || 'video_play', () => become(1));
    player.on(names.VIDEO_PAUSE || 'video_pause', () => become(2));
    player.on(names.VIDEO_END || 'video_end', () => become(0));
    become(2);
    begin();
  };
  try {
    dailymotion.createPlayer('box', { video: ID, params: { startTime: Math.floor(START), mute: false } })
      .then(start).catch(() => fail(100));
  } catch { fail(100); }
});
`;

const TWITCH = `
load('https://player.twitch.tv/js/embed/v1.js', () => {
  let player;
  const film = ID.startsWith('v:') ? { video: 'v' + ID.slice(2) } : { channel: ID.slice(2) };
  try {
    player = new Twitch.Player('box', { ...film, parent: [HOST], autoplay: false, muted: false,
      width: '100%', height: '100%' });
  } catch { return fail(-1); }
  adapter = {
    play: () => player.play(),
    pause: () => player.pause(),
    seek: (to) => player.seek(to),
    mute: (on) => player.setMuted(on),
    poll() { hear(player.getCurrentTime() || 0); duration = player.getDuration() || 0; },
  };
  const { READY, PLAY, PLAYING, PAUSE, ENDED } = Twitch.Player;
  player.addEventListener(READY, () => { become(2); begin(); });
  for (const [name, next] of [[PLAY, 1], [PLAYING, 1], [PAUSE, 2], [ENDED, 0]])
    player.addEventListener(name, () => become(next));
});
`;

// Of an album, a playlist or a set, each song tells its own place and length. Together they have none, and stay where
// they are, as a broadcast.
const SPOTIFY = `
const isOne = /^(track|episode):/.test(ID);
let hasPlayed = false, songLength = 0;
window.onSpotifyIframeApiReady = (api) => {
  const options = { uri: 'spotify:' + ID, width: '100%', height: '100%' };
  api.createController(box, options, (controller) => {
    adapter = {
      play() {
        if (hasPlayed) return controller.resume();
        hasPlayed = true;
        return controller.play();
      },
      pause: () => controller.pause(),
      seek: (to) => isOne && controller.seek(to),
      mute: ignore,
    };
    controller.addListener('ready', () => { become(2); begin(); });
    controller.addListener('playback_update', ({ data }) => {
      const wasAtEnd = songLength > 0 && songLength - position() <= 1;
      hear((data.position || 0) / 1000);
      songLength = (data.duration || 0) / 1000;
      duration = isOne ? songLength : 0;
      if (data.isBuffering) return become(3);
      // An album that is over may stand at its beginning again. It must not play for ever.
      const isBack = !isOne && (state === 0 || (wasAtEnd && !at));
      if (data.isPaused) return become(isBack || (songLength > 0 && songLength - at <= 0.5) ? 0 : 2);
      hasPlayed = true;
      become(1);
    });
  });
};
load('https://open.spotify.com/embed/iframe-api/v1', ignore, () => fail(-1));
`;

const SOUNDCLOUD = `
const isSet = URL.includes('/sets/');
load('https://w.soundcloud.com/player/api.js', () => {
  let widget;
  try { widget = SC.Widget(box); } catch { return fail(-1); }
  adapter = {
    play: () => widget.play(),
    pause: () => widget.pause(),
    seek: (to) => isSet || widget.seekTo(Math.max(0, to) * 1000),
    mute: (on) => widget.setVolume(on ? 0 : 100),
  };
  const { READY, PLAY, PAUSE, FINISH, PLAY_PROGRESS, ERROR } = SC.Widget.Events;
  widget.bind(READY, () => widget.getDuration((length) => {
    duration = isSet ? 0 : (length || 0) / 1000;
    become(2);
    begin();
  }));
  // A set tells the end of each of its sounds, and then goes on to the next one.
  let isLast = !isSet;
  const look = (sounds) => widget.getCurrentSoundIndex((index) => { isLast = index >= sounds.length - 1; });
  widget.bind(PLAY, () => { become(1); if (isSet) widget.getSounds(look); });
  widget.bind(PAUSE, () => become(2));
  widget.bind(FINISH, () => { if (isLast) become(0); });
  widget.bind(PLAY_PROGRESS, (news) => hear(news.currentPosition / 1000));
  widget.bind(ERROR, () => fail(100));
});
`;

const FILE = `
adapter = {
  play: () => box.play(),
  pause: () => box.pause(),
  // A broadcast stays where it is.
  seek(to) { if (isFinite(box.duration)) box.currentTime = to; },
  rate(r) { box.playbackRate = r; },
  mute(on) { box.muted = on; },
  poll() {
    hear(box.currentTime || 0);
    duration = isFinite(box.duration) ? box.duration : 0;
    rate = box.playbackRate || 1;
  },
};
const on = (name, act) => box.addEventListener(name, () => { adapter.poll(); act(); });
on('play', () => become(1));
on('playing', () => become(1));
on('pause', () => { if (!box.ended) become(2); });
on('waiting', () => become(3));
on('ended', () => become(0));
on('error', () => fail(100));
on('loadedmetadata', () => {
  if (ready) return;
  if (START > 0) try { adapter.seek(START); } catch {}
  adapter.poll();
  become(2);
  begin(RATES);
});
const playPlain = () => { box.src = URL; };
function playStream() {
  if (!window.Hls || !Hls.isSupported() || box.canPlayType('application/vnd.apple.mpegurl')) return playPlain();
  const stream = new Hls({ liveDurationInfinity: true });
  stream.on(Hls.Events.ERROR, (name, news) => { if (news.fatal) fail(100); });
  stream.loadSource(URL);
  stream.attachMedia(box);
}
if (HLS) load(HLS.src, playStream, playPlain, HLS.integrity);
else playPlain();
`;

const HLS_LIBRARY = {
  src: 'https://cdn.jsdelivr.net/npm/hls.js@1.5.17/dist/hls.min.js',
  integrity: 'sha384-9v3HcdYrO3D+OPDTjZ40RXocgE4GtXVCd3/mCS62JsM93JXgI1afJVuwjFvsu6ni',
};

const PROVIDERS: Partial<Record<WatchProvider, string>> = {
  vimeo: VIMEO,
  dailymotion: DAILYMOTION,
  twitch: TWITCH,
  spotify: SPOTIFY,
  soundcloud: SOUNDCLOUD,
};

function widgetFrame(url: string): string {
  const address = `https://w.soundcloud.com/player/?url=${encodeURIComponent(url)}&auto_play=false&visual=true&show_comments=false&hide_related=true&sharing=false&buying=false&download=false`;
  return `<iframe id="box" allow="autoplay" src="${address.replaceAll('&', '&amp;')}"></iframe>`;
}

/** A page that plays one film, song or stream, from a second on. */
export function embedHtml(provider: WatchProvider, mediaId: string, url: string, start: number): string {
  const script = PROVIDERS[provider];
  const video = '<video id="box" playsinline preload="auto"></video>';
  const body = provider === 'soundcloud' ? widgetFrame(url) : script ? '<div id="box"></div>' : video;
  return pageOf(body, BRIDGE + (script ?? FILE), {
    ID: mediaId,
    URL: url,
    START: Number(start) || 0,
    RATES: PAGE_RATES,
    HOST: hostOf(PLAYER_ORIGIN),
    HLS: /\.m3u8(\?|$)/i.test(url) ? HLS_LIBRARY : null,
  });
}
