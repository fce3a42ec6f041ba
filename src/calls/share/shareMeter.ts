import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { ShareStatsSample, ShareWireMode } from '@/api/records/calls';
import type { CallContext } from '../direct/callContext';
import type { ShareProfile } from './shareProfiles';
import {
  holdQuality,
  QUALITY_LABEL,
  receiverQuality,
  senderHistInitial,
  senderLabel,
  senderQuality,
  shareLabel,
  uiHoldInitial,
} from './shareQuality';
import { parseShareStats, type ShareCounters, type ShareStats, type StatsReport, statsSample } from './shareStats';

const EVERY_MS = 2000;
const BATCH = 3;
/** As many as one call uploads at most. */
const SAMPLES_MAX = 2400;

/** A shared screen, and what is needed to measure it on this side. */
export interface MeasuredShare {
  stream: string | null;
  mode: ShareWireMode;
  /** Known only to the side that shares. */
  profile: ShareProfile | null;
  /** When its picture came, in milliseconds since 1970. */
  since: number;
  /** Of a received picture. */
  trackId?: string;
  read(): Promise<StatsReport>;
}

/** What has been measured of one share so far. */
const newHistory = () => ({
  counters: null as ShareCounters | null,
  /** The last two frame rates. */
  fps: [] as number[],
  sender: senderHistInitial,
  shown: uiHoldInitial,
});

/** Measures the shared screen every two seconds, for the label on screen and for the server. */
export class ShareMeter {
  /** The server wants to know. */
  isUploadWanted = false;
  private isRefused = false;
  private sampled = 0;
  private waiting: ShareStatsSample[] = [];
  /** The share that `history` is about. */
  private historyOf: string | null = null;
  private history = newHistory();
  private stopTimer: (() => void) | null = null;

  constructor(
    private readonly call: CallContext,
    private readonly findShare: () => MeasuredShare | null,
  ) {
    call.life.own(() => this.upload());
  }

  /** Goes on until there is no share. */
  startAfter(ms: number): void {
    this.stopTimer ??= this.call.life.after(ms, () => void this.measure());
  }

  private async measure(): Promise<void> {
    this.stopTimer = null;
    const share = this.findShare();
    if (!share) {
      this.upload();
      return;
    }
    const key = `${share.profile ? 'own' : 'peer'} ${share.stream}`;
    if (key !== this.historyOf) {
      this.historyOf = key;
      this.history = newHistory();
    }
    try {
      this.take(share, await this.call.life.ifWanted(share.read()));
    } catch {
      // The next measurement comes soon.
    }
    this.startAfter(EVERY_MS);
  }

  private take(share: MeasuredShare, report: StatsReport): void {
    const { history } = this;
    const before = history.counters;
    const stats = parseShareStats(report, share.profile ? 'sender' : 'receiver', before, share.trackId);
    if (!stats) return;
    history.counters = stats.cur;
    // The first report has counters only: all rates are differences.
    if (!before) return;
    history.fps = [...history.fps, stats.fps].slice(-2);
    const fps = history.fps.reduce((sum, one) => sum + one, 0) / history.fps.length;
    history.shown = holdQuality(history.shown, this.grade(share, stats, before, fps));
    const quality = history.shown.q!;
    const text = share.profile
      ? senderLabel(quality, share.profile.name, fps)
      : shareLabel(quality, stats.w, stats.h, fps);
    const view = this.call.view();
    if (view.quality !== quality || view.qualityText !== text) this.call.show({ quality, qualityText: text });
    this.collect(
      statsSample(stats, {
        role: share.profile ? 'sender' : 'receiver',
        mode: share.mode,
        t: (Date.now() - share.since) / 1000,
        ui: text ?? QUALITY_LABEL[quality],
        maxKbps: share.profile?.kbps,
        rung: share.profile?.name,
      }),
    );
  }

  private grade(share: MeasuredShare, stats: ShareStats, before: ShareCounters, fpsAvg: number) {
    const { loss, rtt, kbps, jitter, srcFps } = stats;
    if (share.profile) {
      const { q, hist } = senderQuality(this.history.sender, { loss, rtt, srcFps, encFps: stats.fps });
      this.history.sender = hist;
      return q;
    }
    const since = (counter: 'pli' | 'nack' | 'fz') => Math.max(0, (stats.cur[counter] ?? 0) - (before[counter] ?? 0));
    const disturbances = { dPli: since('pli'), dNack: since('nack'), dFreeze: since('fz') };
    return receiverQuality({ fpsAvg, kbps, loss, rtt, jitter, ...disturbances });
  }

  private collect(sample: ShareStatsSample): void {
    if (!this.isUploadWanted || this.isRefused) return;
    this.waiting.push(sample);
    if (this.waiting.length >= BATCH) this.upload();
  }

  upload(): void {
    const samples = this.waiting.splice(0);
    const { id } = this.call.view();
    if (!samples.length || !this.isUploadWanted || this.isRefused || id === null) return;
    this.sampled += samples.length;
    if (this.sampled > SAMPLES_MAX) {
      this.isRefused = true;
      return;
    }
    getApi()
      .shareStats(id, { platform: 'android', samples })
      .then(
        ({ n }) => {
          if (n === 0) this.isRefused = true;
        },
        (error) => {
          const status = error instanceof ApiError ? error.status : 0;
          if (status >= 400 && status < 500 && status !== 429) this.isRefused = true;
        },
      );
  }
}
