/*
 * Pins down the rules that decide how a shared screen is sent, captured and graded, by running
 * pure functions on small tables of numbers. Profiles and limits give the bitrates and the capture
 * size, and those rates are then written into the SDP. The quality functions carry their history
 * from one measurement to the next, so those tests feed each result back in. User-facing labels
 * and the reading of the other side's message close the list.
 */
import { isLandscapeShare, shareInfoOf } from './peerShare';
import { sdpWithBitrate } from './sdpBitrate';
import { captureScale, profileEncoding, type ShareLimits, type ShareProfile, shareProfileFor } from './shareProfiles';
import {
  holdQuality,
  receiverQuality,
  type SenderHist,
  senderHistInitial,
  senderLabel,
  senderQuality,
  shareLabel,
  uiHoldInitial,
} from './shareQuality';

/**
 * Joins a profile's rates as top/start/minimum, so that a whole row of profiles compares as plain
 * strings.
 */
const rates = ({ kbps, start, min }: ShareProfile) => [kbps, start, min].join('/');

// A cap lowers the start rate as well: 6000/4500/2000 under 3000 becomes 3000/3000/2000. A base of
// 2000 moves film to 2000 and smooth to 3000, but leaves text at 2500. A cap of 0 counts as none.
test.each<[string, ShareLimits, string[]]>([
  ['no limits', {}, ['4000/3000/1200', '6000/4500/2000', '2500/2000/600', '2500/1500/600', '1500/1200/400']],
  ['a cap of 3000', { maxKbps: 3000 }, ['3000/3000/1200', '3000/3000/2000', '2500/2000/600', '2500/1500/600']],
  ['a base of 2000', { baseKbps: 2000 }, ['2000/2000/1200', '3000/3000/2000', '2500/2000/600']],
  ['a cap of 0', { maxKbps: 0 }, ['4000/3000/1200']],
])('with %s the screen is sent at these rates', (_name, limits, expected) => {
  const profiles = [
    shareProfileFor('film', false, limits),
    shareProfileFor('smooth', false, limits),
    shareProfileFor('text', false, limits),
    shareProfileFor('smooth', true, limits),
    shareProfileFor('text', true, limits),
  ];
  // Rows may list fewer results than there are profiles; only the leading ones are compared, in
  // the order above.
  expect(profiles.map(rates).slice(0, expected.length)).toEqual(expected);
});

test('a small screen is not made smaller still', () => {
  // The flag alone makes the difference here: with it, 864 is divided by 1.2, which leaves 720.
  expect(profileEncoding(shareProfileFor('film', false), 864).scaleResolutionDownBy).toBe(1);
  expect(profileEncoding(shareProfileFor('film', true), 864).scaleResolutionDownBy).toBe(1.2);
});

test.each([
  [1080, 2400, 864, 1920],
  [2400, 1080, 1920, 864],
  [1080, 2408, 860, 1918],
  [720, 1600, 720, 1600],
  [0, 1600, 0, 1600],
])('a screen of %i × %i is captured with even sides', (width, height, capturedWidth, capturedHeight) => {
  const scale = captureScale(width, height);
  // Single precision and cutting off can cost a pixel, so the scale has to survive both. For 1080
  // × 2408, plain 1920 / 2408 would give an odd 861; the expected scale yields 860 × 1918.
  const side = (pixels: number) => Math.trunc(Math.fround(pixels * scale));
  expect([side(width), side(height)]).toEqual([capturedWidth, capturedHeight]);
});

test('the encoder reads its start rate in each video codec, and nowhere else', () => {
  // H264 has an fmtp line whose old maximum must go, VP8 has none and needs a new one, and opus
  // and rtx must stay as they are. The empty last entry gives the text its final line break.
  const sdp = [
    'v=0',
    'm=audio 9 UDP/TLS/RTP/SAVPF 111',
    'a=rtpmap:111 opus/48000/2',
    'a=fmtp:111 minptime=10',
    'm=video 9 UDP/TLS/RTP/SAVPF 102 96 97',
    'a=rtpmap:102 H264/90000',
    'a=fmtp:102 packetization-mode=1;x-google-max-bitrate=900',
    'a=rtpmap:96 vp8/90000',
    'a=rtpmap:97 rtx/90000',
    'a=fmtp:97 apt=96',
    '',
  ].join('\r\n');
  const hint = 'x-google-start-bitrate=3000;x-google-min-bitrate=1200';
  expect(sdpWithBitrate(sdp, 3000, 1200)).toBe(
    sdp
      .replace('packetization-mode=1;x-google-max-bitrate=900', `packetization-mode=1;${hint}`)
      .replace('vp8/90000', `vp8/90000\r\na=fmtp:96 ${hint}`),
  );
  // Rates of 0 leave the description unchanged.
  expect(sdpWithBitrate(sdp, 0, 0)).toBe(sdp);
});

test.each([
  ['a still screen, once it is still for longer', [30, 30, 4, 4], 4, ['iyi', 'iyi', 'iyi', 'sabit']],
  ['an encoder that stays behind twice', [30, 30], 12, ['iyi', 'zayıf']],
])('whoever shares sees %s', (_name, sources, encFps, expected) => {
  let hist: SenderHist = senderHistInitial;
  const seen = sources.map((srcFps) => {
    // In the first row the encoder keeps pace, 30 of 30 and then 4 of 4; in the second it manages
    // 12 of 30. Either way the grade changes only at the second such measurement.
    const graded = senderQuality(hist, {
      loss: 0,
      rtt: 0,
      srcFps,
      encFps: srcFps === 4 ? 4 : encFps === 4 ? 30 : encFps,
    });
    hist = graded.hist;
    return graded.q;
  });
  expect(seen).toEqual(expected);
});

test.each([
  ['sabit', { fpsAvg: 2, kbps: 80 }],
  ['zayıf', { fpsAvg: 2, kbps: 80, dNack: 3 }],
  ['zayıf', { fpsAvg: 28, kbps: 3000, loss: 0.06 }],
  ['orta', { fpsAvg: 15, kbps: 3000 }],
  ['iyi', { fpsAvg: 28, kbps: 3000 }],
])('whoever looks on sees "%s"', (expected, measures) => {
  // Each row overrides these calm values. The same 2 fps is a still screen without resent packets,
  // but a weak connection with 3 requests for them.
  const calm = { loss: 0, rtt: 0.05, jitter: 0, dPli: 0, dNack: 0, dFreeze: 0 };
  expect(receiverQuality({ ...calm, ...measures })).toBe(expected);
});

test('a level shows after it was measured twice in a row', () => {
  // A different grade in between starts the count anew: the single "orta" and "zayıf" change
  // nothing, the two "orta" in a row do, and the lone "iyi" at the end does not.
  let hold = uiHoldInitial;
  const shown = (['iyi', 'orta', 'zayıf', 'orta', 'orta', 'iyi'] as const).map((graded) => {
    hold = holdQuality(hold, graded);
    return hold.q;
  });
  expect(shown).toEqual(['iyi', 'iyi', 'iyi', 'iyi', 'orta', 'orta']);
});

test('the quality in words', () => {
  expect(senderLabel('iyi', '1080p30', 29.4)).toBe('1080p30 · 29 fps');
  expect(senderLabel('zayıf', '720p30', 12)).toBe('Bağlantı zayıf: 720p30 · 12 fps');
  expect(shareLabel('iyi', 1920, 1080, 30)).toBe('1080p · 30 fps');
  // Without a size there is nothing to show, unless the connection is weak.
  expect(shareLabel('orta', 0, 0, 0)).toBeNull();
  expect(shareLabel('zayıf', 0, 0, 0)).toBe('Bağlantı zayıf');
});

test('the other side tells of its screen in several ways', () => {
  expect(shareInfoOf({ on: false, stream: 's', mode: 'text' })).toMatchObject({
    on: false,
    stream: null,
    mode: 'text',
  });
  // A stream without `on` counts as a running share, and a side of 0 as unknown.
  expect(shareInfoOf({ stream: 's', width: 1920, height: 0 })).toMatchObject({ on: true, width: 1920, height: null });
  expect(shareInfoOf(null).on).toBe(false);
  expect(isLandscapeShare({ width: 1920, height: 1080 })).toBe(true);
  expect(isLandscapeShare({ width: 1000, height: 960 })).toBe(false);
});
