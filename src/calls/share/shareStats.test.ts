/*
 * Feeds hand-made WebRTC reports through parsing, path lookup and the sample for the server. The
 * counters that one parse gives back go into the next, because rates and a receiver's loss exist
 * only between two reports.
 */
import { parseShareStats, type StatsEntry, statsPath, statsSample } from './shareStats';

/**
 * Gives entries the ids e0, e1 and so on, unless they bring their own, which links between entries
 * need.
 */
const report = (...entries: (Partial<StatsEntry> & { type: string })[]) =>
  new Map(entries.map((entry, i) => [String(i), { id: `e${i}`, ...entry } as StatsEntry]));

const video = { kind: 'video' };
/**
 * The source is always 2 frames ahead of the encoder, so both rates come out equal.
 */
const sent = (timestamp: number, framesEncoded: number, bytesSent: number) =>
  report(
    { type: 'outbound-rtp', ...video, timestamp, framesEncoded, bytesSent, framesPerSecond: 25, codecId: 'c' },
    { type: 'media-source', ...video, frames: framesEncoded + 2 },
    { type: 'remote-inbound-rtp', ...video, fractionLost: 0.03, roundTripTime: 0.12 },
    { type: 'codec', id: 'c', mimeType: 'video/H264' },
  );

test('rates come from two reports; the first has only what the stack measured itself', () => {
  const first = parseShareStats(sent(1000, 100, 50_000), 'sender')!;
  expect(first).toMatchObject({ fps: 25, kbps: 0, loss: 0.03, rtt: 0.12, codec: 'H264' });
  // Two seconds lie between the reports: 60 frames make 30 fps, and 500,000 bytes make 4,000,000
  // bits, or 2000 kbit/s.
  const second = parseShareStats(sent(3000, 160, 550_000), 'sender', first.cur)!;
  expect(second).toMatchObject({ fps: 30, srcFps: 30, kbps: 2000 });
  expect(parseShareStats(report({ type: 'outbound-rtp', kind: 'audio' }), 'sender')).toBeNull();
});

test('whoever looks on measures the shared screen, not the camera', () => {
  const at = (timestamp: number, packetsLost: number, packetsReceived: number) =>
    report(
      { type: 'inbound-rtp', ...video, trackIdentifier: 'camera', frameWidth: 640 },
      {
        type: 'inbound-rtp',
        ...video,
        trackIdentifier: 'screen',
        frameWidth: 1920,
        timestamp,
        packetsLost,
        packetsReceived,
      },
    );
  const before = parseShareStats(at(1000, 0, 100), 'receiver', null, 'screen')!;
  expect(before).toMatchObject({ w: 1920, loss: 0 });
  // 10 packets lost and 90 received since the first report: 10 / 100 = 0.1.
  expect(parseShareStats(at(2000, 10, 190), 'receiver', before.cur, 'screen')!.loss).toBeCloseTo(0.1);
});

// The transport's choice wins even though the other pair is the nominated one. Without a transport
// entry, the nominated pair that succeeded is taken.
test.each([
  ['the chosen pair', { type: 'transport', selectedCandidatePairId: 'p2' }, { proto: 'tcp', tcp: true }],
  ['the nominated pair', { type: 'other' }, { proto: 'udp', tcp: false, relay_proto: 'udp', local: 'relay' }],
])('the path is that of %s', (_name, transport, expected) => {
  const path = statsPath(
    report(
      transport,
      { type: 'candidate-pair', id: 'p1', localCandidateId: 'l1', nominated: true, state: 'succeeded' },
      { type: 'candidate-pair', id: 'p2', localCandidateId: 'l2' },
      { type: 'local-candidate', id: 'l1', candidateType: 'relay', protocol: 'udp', relayProtocol: 'udp' },
      { type: 'local-candidate', id: 'l2', candidateType: 'host', protocol: 'tcp', relayProtocol: 'tls' },
    ),
  );
  expect(path).toMatchObject(expected);
});

test('a sample tells the server what each side knows', () => {
  // This report has no candidate pair, so the allowed rate is unknown and becomes null, while the
  // profile falls back to "udp".
  const stats = parseShareStats(sent(1000, 100, 50_000), 'sender')!;
  const context = { mode: 'film', t: -1, ui: 'x', maxKbps: 4000, rung: '1080p30' } as const;
  expect(statsSample(stats, { ...context, role: 'sender' })).toMatchObject({
    t: 0,
    loss_pct: 3,
    rtt_ms: 120,
    max_kbps: 4000,
    rung: '1080p30',
    profile: 'udp',
    aob_kbps: null,
  });
  // The same figures serve again: the role alone blanks what only a sender can tell.
  expect(statsSample(stats, { ...context, role: 'receiver' })).toMatchObject({
    max_kbps: null,
    rung: null,
    profile: null,
    src_fps: null,
  });
});
