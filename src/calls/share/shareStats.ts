/*
 * Turns a raw WebRTC report into figures about the shared screen, and those into the record that
 * the server gets. Parsing picks the video entries for the role, finds the network path and works
 * out rates against earlier counters. Nothing is remembered here: the caller keeps `cur` from one
 * result and hands it in as `before` with the next report. Missing values become 0 where a number
 * is computed with or shown, and null where "unknown" must stay distinct.
 */
import type { ShareStatsSample, ShareWireMode } from '@/api/records/calls';

/** An entry of WebRTC's statistics, under its standard names. */
export interface StatsEntry {
  id: string;
  type: string;
  [field: string]: unknown;
}

/**
 * A `Map` of entries fits, too; only the values are read, never the keys.
 */
export interface StatsReport {
  values(): Iterable<StatsEntry>;
}

type ShareRole = ShareStatsSample['role'];

/** The network path of sound and pictures. */
interface SharePath {
  /**
   * Null when no pair is in use yet; the fields below are then absent.
   */
  pair: StatsEntry | null;
  /** Over TCP, which delays what got lost. */
  tcp: boolean;
  /**
   * The kind of candidate at each end, such as "host" or "relay".
   */
  local?: string;
  remote?: string;
  proto?: string;
  relay_proto?: string;
}

/** Counters that only grow. */
export interface ShareCounters {
  /** Milliseconds. */
  ts: number;
  /**
   * Null in any counter means that the report had no usable number, and no rate is computed from
   * it.
   */
  frames: number | null;
  bytes: number | null;
  src: number | null;
  lost: number | null;
  recv: number | null;
  nack: number | null;
  pli: number | null;
  fz: number | null;
}

export interface ShareStats {
  /**
   * To be passed as `before` when the next report is read.
   */
  cur: ShareCounters;
  fps: number;
  srcFps: number;
  kbps: number;
  /** A share from 0 to 1. */
  loss: number;
  /** Seconds, as `jitter`. */
  rtt: number;
  jitter: number;
  /** The rate that the network allows, and the one that the encoder aims at, in kbit/s. */
  aob: number;
  target: number;
  /**
   * Width and height are 0 while unknown.
   */
  w: number;
  h: number;
  codec: string | null;
  impl: string | null;
  hw: boolean | null;
  qlr: string | null;
  nack: number | null;
  pli: number | null;
  fir: number | null;
  keyframes: number | null;
  dropped: number | null;
  freezes: number | null;
  freezeMs: number | null;
  path: SharePath;
}

/**
 * Keeps NaN, infinities and numbers sent as text out of the calculations.
 */
const num = (value: unknown): number | null => (typeof value === 'number' && Number.isFinite(value) ? value : null);
const str = (value: unknown): string | undefined => (typeof value === 'string' && value ? value : undefined);

export function statsPath(report: StatsReport): SharePath {
  const entries = [...report.values()];
  const byId = (id: unknown) => entries.find((entry) => entry.id === id);
  // When a transport names a pair that the report lacks, the path stays unknown; the nominated
  // pair is no substitute then.
  const chosen = entries.findLast((entry) => entry.type === 'transport' && entry.selectedCandidatePairId);
  const pairs = entries.filter((entry) => entry.type === 'candidate-pair');
  const pair = chosen
    ? pairs.find((entry) => entry.id === chosen.selectedCandidatePairId)
    : pairs.find((entry) => entry.nominated === true && entry.state === 'succeeded');
  if (!pair) return { pair: null, tcp: false };

  const local = byId(pair.localCandidateId);
  const isRelay = local?.candidateType === 'relay';
  // A relay protocol counts only for a relay candidate. TLS runs over TCP, so a relay reached by
  // "tls" counts as TCP even if the candidate itself says "udp".
  const relayProtocol = isRelay ? str(local.relayProtocol) : undefined;
  return {
    pair,
    tcp: local?.protocol === 'tcp' || relayProtocol === 'tcp' || relayProtocol === 'tls',
    local: str(local?.candidateType),
    remote: str(byId(pair.remoteCandidateId)?.candidateType),
    proto: str(local?.protocol),
    relay_proto: relayProtocol,
  };
}

/** The entries about the shared screen. */
function videoEntries(entries: readonly StatsEntry[], role: ShareRole, trackId: string | undefined) {
  // Either field may carry the kind, so both are checked. Where several entries share a type, the
  // last one wins.
  const video = entries.filter((entry) => entry.kind === 'video' || entry.mediaType === 'video');
  const last = (type: string) => video.findLast((entry) => entry.type === type);
  if (role === 'sender')
    return { main: last('outbound-rtp'), source: last('media-source'), remote: last('remote-inbound-rtp') };
  // The report has an entry for the camera, too.
  const main = video.findLast((entry) => entry.type === 'inbound-rtp' && entry.trackIdentifier === trackId);
  return { main, source: undefined, remote: undefined };
}

/** Packet loss of a receiver since the last report. */
function lossSince(before: ShareCounters | null | undefined, now: ShareCounters): number {
  if (!before || before.recv === null || now.recv === null) return 0;
  // The lost count can go down when late packets arrive, hence the floor of 0. From 0 lost and 100
  // received to 10 and 190, the result is 10 / (10 + 90) = 0.1.
  const lost = Math.max(0, (now.lost ?? 0) - (before.lost ?? 0));
  const all = lost + Math.max(0, now.recv - before.recv);
  return all > 0 ? lost / all : 0;
}

/**
 * Reads a report about the shared screen; null when it has none. Rates need the counters of an earlier report, and a
 * receiver the id of the screen's track.
 */
export function parseShareStats(
  report: StatsReport,
  role: ShareRole,
  before?: ShareCounters | null,
  trackId?: string,
): ShareStats | null {
  const entries = [...report.values()];
  const { main, source, remote } = videoEntries(entries, role, trackId);
  if (!main) return null;

  const isSender = role === 'sender';
  const path = statsPath(report);
  const cur: ShareCounters = {
    ts: num(main.timestamp) ?? 0,
    frames: num(isSender ? main.framesEncoded : main.framesDecoded),
    bytes: num(isSender ? main.bytesSent : main.bytesReceived),
    src: num(source?.frames),
    lost: num(main.packetsLost),
    recv: num(main.packetsReceived),
    nack: num(main.nackCount),
    pli: num(main.pliCount),
    fz: num(main.freezeCount),
  };
  // Stays 0 without an earlier report or when the clock has not moved on, which keeps `rate` from
  // dividing by zero.
  const seconds = before?.ts && cur.ts > before.ts ? (cur.ts - before.ts) / 1000 : 0;
  const rate = (counter: 'frames' | 'bytes' | 'src') => {
    const [from, to] = [before?.[counter] ?? null, cur[counter]];
    // Null, not 0, when it cannot be computed: `??` below then falls back to the stack's own
    // figure, while a true 0 from a still screen is kept.
    return seconds > 0 && from !== null && to !== null ? (to - from) / seconds : null;
  };
  const codec = entries.find((entry) => entry.type === 'codec' && entry.id === main.codecId);
  const efficient = isSender ? main.powerEfficientEncoder : main.powerEfficientDecoder;
  // Comes in seconds and leaves as whole milliseconds, for a receiver only.
  const frozen = isSender ? null : num(main.totalFreezesDuration);
  return {
    cur,
    fps: rate('frames') ?? num(main.framesPerSecond) ?? 0,
    srcFps: rate('src') ?? num(source?.framesPerSecond) ?? 0,
    kbps: ((rate('bytes') ?? 0) * 8) / 1000,
    loss: isSender ? (num(remote?.fractionLost) ?? 0) : lossSince(before, cur),
    rtt: num(path.pair?.currentRoundTripTime) ?? num(remote?.roundTripTime) ?? 0,
    jitter: num((isSender ? remote : main)?.jitter) ?? 0,
    aob: (num(path.pair?.availableOutgoingBitrate) ?? 0) / 1000,
    target: (num(main.targetBitrate) ?? 0) / 1000,
    w: num(main.frameWidth) ?? 0,
    h: num(main.frameHeight) ?? 0,
    codec: str(codec?.mimeType)?.replace(/^video\//i, '') ?? null,
    impl: str(isSender ? main.encoderImplementation : main.decoderImplementation) ?? null,
    hw: typeof efficient === 'boolean' ? efficient : null,
    qlr: str(main.qualityLimitationReason) ?? null,
    nack: cur.nack,
    pli: cur.pli,
    fir: num(main.firCount),
    keyframes: num(isSender ? main.keyFramesEncoded : main.keyFramesDecoded),
    dropped: isSender ? null : num(main.framesDropped),
    freezes: isSender ? null : cur.fz,
    freezeMs: frozen === null ? null : Math.round(frozen * 1000),
    path,
  };
}

/**
 * What the report itself cannot tell.
 */
interface SampleContext {
  role: ShareRole;
  mode: ShareWireMode;
  /** Seconds since the share began. */
  t: number;
  /** What the screen says about the quality. */
  ui: string | null;
  /**
   * This and `rung` reach the server only from a sender; for a receiver they are replaced by null.
   */
  maxKbps?: number | null;
  rung?: string | null;
}

/**
 * Rounds to one decimal: 29.97 becomes 30, and 3.14 becomes 3.1.
 */
const tenths = (value: number) => Math.round(value * 10) / 10;

/**
 * Changes units on the way: a loss of 0.03 becomes 3 percent, and 0.12 s becomes 120 ms. A time
 * before the start is raised to 0. An allowed rate of 0 means that it was not reported and is sent
 * as null, whereas a sender's target of 0 stays 0.
 */
export function statsSample(stats: ShareStats, { role, mode, t, ui, maxKbps, rung }: SampleContext): ShareStatsSample {
  const isSender = role === 'sender';
  const { path } = stats;
  return {
    role,
    mode,
    t: Math.max(0, Math.round(t)),
    codec: stats.codec,
    impl: stats.impl,
    hw: stats.hw,
    fps: tenths(stats.fps),
    src_fps: isSender ? tenths(stats.srcFps) : null,
    w: stats.w,
    h: stats.h,
    kbps: Math.round(stats.kbps),
    target_kbps: isSender ? Math.round(stats.target) : null,
    aob_kbps: stats.aob ? Math.round(stats.aob) : null,
    max_kbps: isSender ? (maxKbps ?? null) : null,
    rtt_ms: Math.round(stats.rtt * 1000),
    jitter_ms: Math.round(stats.jitter * 1000),
    loss_pct: tenths(stats.loss * 100),
    nack: stats.nack,
    pli: stats.pli,
    fir: stats.fir,
    keyframes: stats.keyframes,
    dropped: stats.dropped,
    freezes: stats.freezes,
    freeze_ms: stats.freezeMs,
    qlr: isSender ? stats.qlr : null,
    rung: isSender ? rung || null : null,
    profile: isSender ? (path.tcp ? 'tcp' : 'udp') : null,
    local: path.local ?? null,
    remote: path.remote ?? null,
    proto: path.proto ?? null,
    relay_proto: path.relay_proto ?? null,
    ui,
  };
}
