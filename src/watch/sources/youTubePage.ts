import { pageOf } from './pageFrame';
import { PLAYER_ORIGIN } from './playerOrigin';

// Runs inside the page, with VIDEO, SETTINGS and the frame's `post` and `load`.
const SCRIPT = `
let player, ready = false;
const ratesOf = () => { try { return player.getAvailablePlaybackRates() || [1]; } catch { return [1]; } };
// A broadcast tells how long it has been on, though everybody sees what is on now.
const isLive = () => { try { return player.getVideoData().isLive === true; } catch { return false; } };
function time() {
  try {
    post({ type: 'time', t: player.getCurrentTime() || 0, d: isLive() ? 0 : player.getDuration() || 0,
      r: player.getPlaybackRate() || 1, rates: ratesOf(), s: player.getPlayerState(), m: player.isMuted() });
  } catch {}
}
const commands = {
  load: ({ id, at = 0, play }) =>
    player[play ? 'loadVideoById' : 'cueVideoById']({ videoId: id, startSeconds: at }),
  play: () => player.playVideo(),
  pause: () => player.pauseVideo(),
  seek: ({ at }) => player.seekTo(isLive() ? player.getDuration() : at, true),
  rate: ({ r }) => player.setPlaybackRate(r),
  mute: ({ on }) => on ? player.mute() : player.unMute(),
};
window.__m = (command) => {
  if (!ready) return;
  try { commands[command.c](command); } catch {}
  time();
};
window.onYouTubeIframeAPIReady = () => {
  player = new YT.Player('box', {
    width: '100%', height: '100%', videoId: VIDEO, playerVars: SETTINGS,
    events: {
      onReady() {
        ready = true;
        // The app has to know the length before it sends the film anywhere: one that is over would begin anew.
        time();
        post({ type: 'ready', rates: ratesOf() });
        setInterval(time, 500);
      },
      onStateChange({ data }) { post({ type: 'state', s: data }); time(); },
      onPlaybackRateChange: time,
      onError({ data }) { post({ type: 'error', code: data }); },
    },
  });
};
load('https://www.youtube.com/iframe_api', () => {}, () => post({ type: 'error', code: -1 }));
`;

/** A page that plays one YouTube video after the other. */
export const youTubePage = (videoId: string, start: number): string =>
  pageOf('<div id="box"></div>', SCRIPT, {
    VIDEO: videoId,
    SETTINGS: {
      controls: 0,
      disablekb: 1,
      playsinline: 1,
      rel: 0,
      modestbranding: 1,
      fs: 0,
      iv_load_policy: 3,
      autoplay: 0,
      enablejsapi: 1,
      start: Math.max(0, Math.floor(start)),
      origin: PLAYER_ORIGIN,
      widget_referrer: PLAYER_ORIGIN,
    },
  });
