// Easing functions for frame-by-frame animations. They also run on the UI thread.

export function clamp01(x: number): number {
  'worklet';
  return Math.min(1, Math.max(0, x));
}

/** Progress from 0 to 1 through the time from `start` to `start + dur`. */
export function seg(t: number, start: number, dur: number): number {
  'worklet';
  // Without a duration, it is complete at once.
  return dur === 0 ? (t < start ? 0 : 1) : clamp01((t - start) / dur);
}

export function mix(a: number, b: number, p: number): number {
  'worklet';
  return a + (b - a) * p;
}

export function outCubic(p: number): number {
  'worklet';
  return 1 - (1 - p) ** 3;
}

export function outQuart(p: number): number {
  'worklet';
  return 1 - (1 - p) ** 4;
}

export function inCubic(p: number): number {
  'worklet';
  return p ** 3;
}

export function inOutCubic(p: number): number {
  'worklet';
  return p < 0.5 ? 4 * p ** 3 : 1 - (-2 * p + 2) ** 3 / 2;
}

/** Overshoots 1 and returns to it; `s` sets how far. */
export function outBack(p: number, s = 1.5): number {
  'worklet';
  const q = p - 1;
  return 1 + (s + 1) * q ** 3 + s * q ** 2;
}

/** 0 at both ends, 1 in the middle. */
export function bell(p: number): number {
  'worklet';
  return Math.sin(Math.PI * clamp01(p));
}

/** A swing that fades out. */
export function wobble(p: number, cycles = 2.5): number {
  'worklet';
  const c = clamp01(p);
  return Math.sin(2 * Math.PI * cycles * c) * (1 - c) ** 2;
}
