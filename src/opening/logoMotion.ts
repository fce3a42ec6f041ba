import { outBack, outCubic, seg } from '@/ui/easing';

/** Side of the square in which the logo stands at rest. */
export const BOX = 98;
export const BAR_W = 61.25;
export const BAR_H = 18.375;

export interface Bar {
  left: number;
  top: number;
  colors: readonly [string, string];
  /** Where it comes from and the curve's control point, in parts of the window, from its place at rest. */
  sx: number;
  sy: number;
  cx: number;
  cy: number;
  /** Degrees at take-off. */
  rot: number;
}

export const BARS: readonly Bar[] = [
  { left: 9.1875, top: 13.78125, colors: ['#c4b5fd', '#f5d0fe'], sx: -1, sy: -0.42, cx: -0.15, cy: -0.5, rot: -32 },
  { left: 27.5625, top: 39.8125, colors: ['#7c4dff', '#d946ef'], sx: 1.05, sy: 0.3, cx: 0.48, cy: -0.24, rot: 26 },
  { left: 9.1875, top: 65.84375, colors: ['#4f1dd8', '#8b5cf6'], sx: -0.92, sy: 0.55, cx: -0.56, cy: 0.04, rot: -20 },
];

export interface Flight {
  bar: Bar;
  start: number;
  duration: number;
  /** The window's size. */
  W: number;
  H: number;
}

interface Place {
  x: number;
  y: number;
  rotate: string;
  hasTakenOff: boolean;
}

/** Where a flying bar is at an instant: on a curve, a little past its place, and back on it when it lands. */
export function flightAt({ bar, start, duration, W, H }: Flight, t: number): Place {
  'worklet';
  const raw = seg(t, start, duration);
  const e = outBack(raw, 1.3);
  const u = 1 - e;
  return {
    x: W * (u * u * bar.sx + 2 * u * e * bar.cx),
    y: H * (u * u * bar.sy + 2 * u * e * bar.cy),
    rotate: `${bar.rot * (1 - Math.min(e, 1.04))}deg`,
    hasTakenOff: raw > 0,
  };
}

/** The logo at rest as it falls into itself. */
export function implodeStyle(p: number): { opacity: number; transform: { scale: number }[] } {
  'worklet';
  const e = p ** 3;
  return { opacity: 1 - e, transform: [{ scale: 1 - 0.5 * e }] };
}

/** The light of an impact: up within 50 ms, down within 340. */
export function flashAmount(t: number, hit: number): number {
  'worklet';
  return seg(t, hit - 20, 50) * (1 - outCubic(seg(t, hit + 30, 340)));
}
