import { inOneLine } from '@/api/formatters';
import type { ShareQuality } from '../core/screenShareModel';

export const QUALITY_LABEL: Readonly<Record<ShareQuality, string>> = {
  iyi: 'Görüntü iyi',
  orta: 'Görüntü orta',
  zayıf: 'Bağlantı zayıf',
  sabit: 'Görüntü sabit',
};

/** What the sender remembers from one measurement to the next. */
export interface SenderHist {
  /** The last frame rates of the source, the newest last. */
  src: number[];
  /** How many times in a row the encoder fell behind the source. */
  starve: number;
}

export const senderHistInitial: SenderHist = { src: [], starve: 0 };

interface SenderMeasures {
  /** A share from 0 to 1. */
  loss: number;
  /** Seconds. */
  rtt: number;
  srcFps: number;
  encFps: number;
}

/** Of an even count, the lower of the two in the middle. */
const median = (values: readonly number[]) =>
  [...values].sort((a, b) => a - b)[Math.floor((values.length - 1) / 2)] ?? 0;

export function senderQuality(before: SenderHist, { loss, rtt, srcFps, encFps }: SenderMeasures) {
  const source = srcFps || 0;
  const fellBehind = source >= 10 && (encFps || 0) < 0.7 * source;
  const hist = { src: [...before.src, source].slice(-3), starve: fellBehind ? before.starve + 1 : 0 };
  const grade = (): ShareQuality => {
    if (source < 5 && median(hist.src) < 5) return 'sabit';
    if (loss > 0.05 || rtt > 0.5 || hist.starve >= 2) return 'zayıf';
    return loss > 0.02 || rtt > 0.25 ? 'orta' : 'iyi';
  };
  return { q: grade(), hist };
}

interface ReceiverMeasures {
  fpsAvg: number;
  kbps: number;
  loss: number;
  rtt: number;
  jitter: number;
  /** Since the last measurement: requests for whole pictures and for lost packets, and freezes. */
  dPli: number;
  dNack: number;
  dFreeze: number;
}

export function receiverQuality(measures: ReceiverMeasures): ShareQuality {
  const { fpsAvg, kbps, loss, rtt, jitter, dPli, dNack, dFreeze } = measures;
  const undisturbed = loss < 0.01 && !dPli && !dNack && jitter < 0.05;
  if (fpsAvg <= 3 && kbps < 400 && undisturbed) return 'sabit';
  if (loss > 0.05 || (fpsAvg < 10 && (dPli > 0 || dNack > 0 || dFreeze > 0 || loss > 0.01))) return 'zayıf';
  return loss < 0.02 && rtt < 0.2 && fpsAvg >= 20 ? 'iyi' : 'orta';
}

/** The level on screen, and another one that may take its place. */
interface QualityHold {
  q: ShareQuality | null;
  next: ShareQuality | null;
  n: number;
}

export const uiHoldInitial: QualityHold = { q: null, next: null, n: 0 };

/** A new level shows once it was measured twice in a row, so that the label does not flicker. */
export function holdQuality(hold: QualityHold, graded: ShareQuality): QualityHold {
  if (hold.q === null || hold.q === graded) return { q: graded, next: null, n: 0 };
  const n = graded === hold.next ? hold.n + 1 : 1;
  return n >= 2 ? { q: graded, next: null, n: 0 } : { q: hold.q, next: graded, n };
}

const fpsText = (fps: number) => (fps ? `${Math.round(fps)} fps` : '');

/** The label for whoever shares. */
export function senderLabel(q: ShareQuality, name: string, fps: number): string {
  if (q === 'sabit') return QUALITY_LABEL.sabit;
  const text = inOneLine(name, fpsText(fps));
  return q === 'zayıf' ? `${QUALITY_LABEL.zayıf}: ${text}` : text;
}

/** For the viewer. Null when there is nothing to add to `QUALITY_LABEL`. */
export function shareLabel(q: ShareQuality, width: number, height: number, fps: number): string | null {
  if (q === 'sabit') return QUALITY_LABEL.sabit;
  const text = inOneLine(width && height && `${Math.min(width, height)}p`, fpsText(fps));
  if (q === 'zayıf') return text ? `${QUALITY_LABEL.zayıf}: ${text}` : QUALITY_LABEL.zayıf;
  return text || null;
}
