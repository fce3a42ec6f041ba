/** Converts recorded loudness to the bars of a voice message. Levels are 0 to 255. */

/** Recordings with fewer levels get no waveform. */
export const WAVE_MIN = 8;
/** Most levels sent with an upload. */
const WAVE_MAX = 512;
/** Bars of a drawn waveform. */
const WAVE_BARS = 48;

/** Decibels below full scale that count as silence. */
const SILENCE_DB = 60;

type Levels = readonly number[] | null | undefined;

function toLevel(value: number): number {
  return Math.min(255, Math.max(0, Math.round(value)));
}

/** The loudest level of each of `count` even slices. With fewer levels than slices, levels repeat. */
function peaks(levels: readonly number[], count: number): number[] {
  return Array.from({ length: count }, (_, i) => {
    const start = Math.floor((i * levels.length) / count);
    const end = Math.max(start + 1, Math.floor(((i + 1) * levels.length) / count));
    return Math.max(0, ...levels.slice(start, end));
  });
}

export function meterToLevel(decibels: number | null | undefined): number {
  if (decibels == null || !Number.isFinite(decibels)) return 0;
  const loudness = Math.min(0, Math.max(-SILENCE_DB, decibels)) + SILENCE_DB;
  return toLevel((loudness / SILENCE_DB) * 255);
}

export function downsampleLevels(levels: readonly number[], count = WAVE_MAX): number[] {
  return (levels.length <= count ? levels : peaks(levels, count)).map(toLevel);
}

/** The form field that goes with an uploaded voice message. */
export function waveformField(levels: Levels): string | undefined {
  return levels && levels.length >= WAVE_MIN ? downsampleLevels(levels).join(',') : undefined;
}

/** Exactly `bars` bars, scaled so that the loudest is 255. */
export function resampleBars(levels: Levels, bars = WAVE_BARS): number[] | null {
  if (!levels || levels.length < WAVE_MIN) return null;
  const heights = peaks(levels, bars);
  const loudest = Math.max(...heights);
  return heights.map((height) => (loudest > 0 ? toLevel((height / loudest) * 255) : 0));
}

/** Relative heights up to 1. Silence still draws a short bar. */
export function waveHeights(bars: Levels, minimum = 0.08): number[] | null {
  if (!bars?.length) return null;
  return bars.map((bar) => Math.max(minimum, Math.min(1, Number.isFinite(bar) ? bar / 255 : 0)));
}
