import { PAGE_RATES } from './playerMessages';

/**
 * Runs in every page of a web site that people watch together. It finds the site's video, reports it, obeys the app,
 * and tells what the viewer does with the site's own controls.
 */
export const SITE_AGENT = `(() => {
if (window.__mw) return;
window.__mw = true;
const RATES = ${JSON.stringify(PAGE_RATES)}, QUIET_MS = 900, NO_VIDEO_MS = 8000, ELEMENTS_MAX = 4000;
const startedAt = Date.now();
let held = null, ready = false, state = -1, at = 0, duration = 0, hasNone = false, meta = '';
let quietUntil = 0, isJumping = false, isOwnJump = false;
const post = (message) => { try { ReactNativeWebView.postMessage(JSON.stringify(message)); } catch {} };

// Netflix stops when its video element is moved by somebody else, but has an interface for it.
function siteApi() {
  try {
    const players = netflix.appContext.state.playerApp.getAPI().videoPlayer;
    const ids = players.getAllPlayerSessionIds();
    return ids.length ? players.getVideoPlayerBySessionId(ids[ids.length - 1]) : null;
  } catch { return null; }
}
function videosIn(root) {
  const videos = [...root.querySelectorAll('video')];
  const elements = root.querySelectorAll('*');
  for (let i = 0; i < elements.length && i < ELEMENTS_MAX; i += 1)
    if (elements[i].shadowRoot) videos.push(...videosIn(elements[i].shadowRoot));
  return videos;
}
function largestVideo() {
  let best = null, most = -1;
  for (const video of videosIn(document)) {
    if (!(video.duration > 0 || video.readyState > 0)) continue;
    const { width, height } = video.getBoundingClientRect();
    // A commercial mostly lies over the film and is as large: of the two, the one counts that plays.
    const size = width * height * (video.paused ? 1 : 1.1);
    if (size >= most) { best = video; most = size; }
  }
  return best;
}
function stateNow() {
  if (!held) return -1;
  if (held.ended) return 0;
  if (held.seeking || (!held.paused && held.readyState < 3)) return 3;
  return held.paused ? 2 : 1;
}
function tick() {
  if (!held) return;
  const api = siteApi();
  const apiTime = api ? api.getCurrentTime() : NaN, apiLength = api ? api.getDuration() : NaN;
  at = isFinite(apiTime) ? apiTime / 1000 : held.currentTime || 0;
  duration = isFinite(apiLength) ? apiLength / 1000 : isFinite(held.duration) ? held.duration : 0;
  const next = stateNow();
  if (next !== state) { state = next; post({ type: 'state', s: state }); }
  if (ready) post({ type: 'time', t: at, d: duration, r: held.playbackRate || 1, rates: RATES, s: state, m: held.muted });
}

// What the video does by itself must not move everybody else: it follows a command, or the site has only just begun.
// A jump on a slow line ends long after its command. A phone stops the video of an app that is left, and starts it again
// for whoever comes back, though the others may have stopped the film meanwhile.
const isQuiet = () => document.hidden || Date.now() < quietUntil;
document.addEventListener('visibilitychange', () => { quietUntil = Date.now() + QUIET_MS; });
const isViewersAct = (event) => !isQuiet() && !(isOwnJump && (event === 'seeked' || held.seeking));

function onEvent({ type, target }) {
  if (target !== held) return;
  // The site shows something else in the same place.
  if (type === 'loadedmetadata') return hold(held);
  if (type === 'seeking') {
    isOwnJump = isQuiet() || (isJumping && isOwnJump);
    isJumping = true;
    return;
  }
  try { tick(); } catch {}
  const action = { play: 'play', pause: held.ended ? null : 'pause', seeked: 'seek' }[type];
  if (action && isViewersAct(type)) post({ type: 'user', action, t: at });
  if (type === 'seeked') isJumping = isOwnJump = false;
}
const EVENTS = ['play', 'playing', 'pause', 'waiting', 'ended', 'seeking', 'seeked', 'ratechange', 'loadedmetadata'];

function hold(video) {
  held = video;
  quietUntil = Date.now() + QUIET_MS;
  isJumping = isOwnJump = video.seeking;
  for (const name of EVENTS) video.addEventListener(name, onEvent);
  ready = true;
  // The app has to know the length before it sends the video anywhere.
  tick();
  post({ type: 'ready', rates: RATES });
}
function pass() {
  const video = largestVideo();
  if (video && video !== held) hold(video);
  if (!video && held && !held.isConnected) { held = null; ready = false; }
  const none = !held && Date.now() - startedAt > NO_VIDEO_MS;
  if (none !== hasNone) { hasNone = none; post({ type: 'novideo', none }); }
  if (!held) return;
  tick();
  const title = document.title.slice(0, 200), text = title + '|' + Math.round(duration);
  if (text !== meta) { meta = text; post({ type: 'meta', title, d: duration }); }
}
setInterval(() => { try { pass(); } catch {} }, 500);

const commands = {
  play: () => (siteApi() || held).play(),
  pause: () => (siteApi() || held).pause(),
  seek({ at: to }) {
    const api = siteApi();
    if (api) api.seek(Math.round(to * 1000));
    else held.currentTime = to;
  },
  rate({ r }) { held.playbackRate = r; },
  mute({ on }) { held.muted = on; },
};
window.__m = (command) => {
  if (!held) return;
  quietUntil = Date.now() + QUIET_MS;
  try {
    const answer = commands[command.c](command);
    if (answer && answer.catch) answer.catch(() => {});
  } catch {}
  try { tick(); } catch {}
};
})();`;
