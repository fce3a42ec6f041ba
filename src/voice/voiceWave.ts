import { waveHeights } from '@/api/voiceWaveform';

/** Bars of a drawn voice message. */
const PLAYER_BARS = 30;

const MISSING = 0.2;
const LOWEST = 0.12;

/** A bar's height: at most 1, and never lower than `lowest`. */
const heightOf = (value: number, lowest: number) => Math.min(1, Math.max(lowest, value));

/** Heights for a voice message without levels: the same seed always draws the same wave. */
export function pseudoWave(seed: number, count = PLAYER_BARS): number[] {
  const next = (value: number) => (value * 9301 + 49297) % 233280;
  let state = next(seed);
  return Array.from({ length: count }, (_, i) => {
    state = next(state);
    const shape = 0.5 * Math.sin((i / count) * Math.PI);
    return heightOf((0.2 + (state / 233280) * 0.8) * (0.5 + shape), 0.15);
  });
}

interface Recorded {
  id: number;
  size: number;
  /** Levels from 0 to 255. */
  waveform?: readonly number[] | null;
}

/** The relative heights of a voice message's bars. */
export function playerBars({ id, size, waveform }: Recorded): number[] {
  const heights = waveHeights(waveform);
  if (!heights) return pseudoWave(id || size || 7);
  if (heights.length === PLAYER_BARS) return heights;
  return Array.from({ length: PLAYER_BARS }, (_, i) => {
    const start = Math.floor((i * heights.length) / PLAYER_BARS);
    const part = heights.slice(start, Math.floor(((i + 1) * heights.length) / PLAYER_BARS));
    const mean = part.length ? part.reduce((sum, height) => sum + height, 0) / part.length : MISSING;
    return heightOf(mean, LOWEST);
  });
}
