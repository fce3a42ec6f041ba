import { scriptJson } from './playerMessages';

const RATES = [0.5, 0.75, 0.95, 1, 1.05, 1.25, 1.5, 1.75, 2];

/** The page's own script. It runs inside the page, so it uses nothing from around it. */
const SCRIPT = `
var video = document.querySelector('video'), ready = false, state = -1;
function post(message) { try { ReactNativeWebView.postMessage(JSON.stringify(message)); } catch (e) {} }
function time() {
  if (ready) post({ type: 'time', t: video.currentTime || 0, d: isFinite(video.duration) ? video.duration : 0,
    r: video.playbackRate || 1, rates: RATES, s: state, m: video.muted });
}
function become(next) { if (next !== state) { state = next; post({ type: 'state', s: state }); time(); } }
function on(name, act) { video.addEventListener(name, act); }
on('play', function () { become(1); });
on('playing', function () { become(1); });
on('pause', function () { if (!video.ended) become(2); });
on('waiting', function () { become(3); });
on('ended', function () { become(0); });
on('error', function () { post({ type: 'error', code: 100 }); });
on('loadedmetadata', function () {
  if (ready) return;
  if (START > 0) video.currentTime = START;
  become(2);
  ready = true;
  post({ type: 'ready', rates: RATES });
  setInterval(time, 500);
});
window.__m = function (command) {
  if (!ready) return;
  if (command.c === 'play') video.play().catch(function () {});
  if (command.c === 'pause') video.pause();
  if (command.c === 'seek') video.currentTime = command.at;
  if (command.c === 'rate') video.playbackRate = command.r;
  if (command.c === 'mute') video.muted = command.on;
  time();
};
video.src = URL;
`;

/** A page that plays one media file from a second on. */
export const filePage = (url: string, start: number): string => `<!doctype html>
<html><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, user-scalable=no">
<style>html,body{margin:0;height:100%;background:#000}video{width:100%;height:100%;border:0}</style></head>
<body><video playsinline preload="auto"></video>
<script>(function (URL, START, RATES) {${SCRIPT}})(${scriptJson(url)}, ${Number(start) || 0}, ${scriptJson(RATES)});</script>
</body></html>`;
