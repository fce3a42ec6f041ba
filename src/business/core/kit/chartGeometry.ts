/** Scale steps within one power of ten. */
const STEPS = [1, 1.2, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10];
const HEADROOM = 1.08;
/** An arc of 360 degrees would draw nothing, because it starts and ends at the same point. */
const MAX_SWEEP = 359.99;

/** The top of the scale, a little above the largest value. */
export function niceMax(value: number): number {
  if (!Number.isFinite(value) || value <= 0) return 1;
  const target = value * HEADROOM;
  const power = 10 ** Math.floor(Math.log10(target));
  const step = STEPS.find((candidate) => candidate >= target / power) ?? 10;
  return Number((step * power).toPrecision(12));
}

/** Rounds to tenths for short paths; adding 0 turns -0 into 0. */
const tenth = (value: number) => Math.round(value * 10) / 10 + 0;
const point = (x: number, y: number) => `${tenth(x)},${tenth(y)}`;

/** A bar with rounded top corners and a square foot. */
export function barPath(x: number, y: number, width: number, height: number, radius = 4): string {
  if (!(width > 0 && height > 0)) return '';
  const corner = Math.min(radius, width / 2, height);
  const right = x + width;
  const foot = y + height;
  return [
    `M${point(x, foot)}`,
    `L${point(x, y + corner)}`,
    `Q${point(x, y)} ${point(x + corner, y)}`,
    `L${point(right - corner, y)}`,
    `Q${point(right, y)} ${point(right, y + corner)}`,
    `L${point(right, foot)}`,
    'Z',
  ].join(' ');
}

/** A ring sector; angles in degrees, clockwise from twelve o'clock. */
export function arcPath(cx: number, cy: number, radius: number, thickness: number, start: number, end: number): string {
  const sweep = Math.min(Math.max(end - start, 0), MAX_SWEEP);
  if (!(sweep > 0)) return '';
  const inner = radius - thickness;
  const large = sweep > 180 ? 1 : 0;
  const at = (distance: number, angle: number) => {
    const turn = ((angle - 90) * Math.PI) / 180;
    return point(cx + distance * Math.cos(turn), cy + distance * Math.sin(turn));
  };
  return [
    `M${at(radius, start)}`,
    `A${point(radius, radius)} 0 ${large} 1 ${at(radius, start + sweep)}`,
    `L${at(inner, start + sweep)}`,
    `A${point(inner, inner)} 0 ${large} 0 ${at(inner, start)}`,
    'Z',
  ].join(' ');
}

export interface SliceAngles {
  start: number;
  end: number;
}

/** Where each share of a ring starts and ends, with a gap between the shares. */
export function donutSlices(values: readonly number[], gap = 2): SliceAngles[] {
  const total = values.reduce((sum, value) => sum + Math.max(0, value), 0);
  if (!(total > 0)) return values.map(() => ({ start: 0, end: 0 }));
  const drawn = values.filter((value) => value > 0).length;
  const space = drawn > 1 ? gap : 0;
  const free = 360 - space * drawn;
  let cursor = 0;
  return values.map((value) => {
    if (!(value > 0)) return { start: cursor, end: cursor };
    const start = cursor + space / 2;
    const span = (value / total) * free;
    cursor += span + space;
    return { start, end: start + span };
  });
}

/** How many bars share one label. */
export function labelStep(bars: number, maxLabels: number): number {
  return Math.max(1, Math.ceil(bars / Math.max(1, maxLabels)));
}

const BASE_SPACE = 18;
const TOP_SPACE = 8;
const MIN_BAR = 2;

export interface BarBox {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface BarLayout {
  /** The height at which the bars stand, from the top of the drawing. */
  base: number;
  /** The upper end of the scale. */
  top: number;
  /** Width of a bar with its gap. */
  slot: number;
  /** Null for a value that is not above 0. */
  bars: (BarBox | null)[];
}

/** Places the bars of a chart in its drawing area. */
export function barLayout(values: readonly number[], width: number, height: number): BarLayout {
  const base = height - BASE_SPACE;
  const plot = base - TOP_SPACE;
  const scale = niceMax(Math.max(1, ...values));
  const slot = values.length > 0 ? width / values.length : width;
  const gap = Math.min(8, Math.max(2, slot * 0.28));
  const barWidth = Math.max(2, slot - gap);
  const bars = values.map((value, index) => {
    if (!(value > 0)) return null;
    const barHeight = Math.max(MIN_BAR, (value / scale) * plot);
    return { x: index * slot + gap / 2, y: base - barHeight, width: barWidth, height: barHeight };
  });
  return { base, top: TOP_SPACE, slot, bars };
}

/** Series colours, in order. */
const SERIES = ['#3987e5', '#d95926', '#199e70', '#c98500', '#d55181', '#9085e9', '#008300', '#e66767'] as const;

const METHOD_COLORS = new Map<string, string>([
  ['card', SERIES[0]],
  ['cash', SERIES[1]],
  ['meal', SERIES[2]],
  ['fx', SERIES[3]],
  ['online', SERIES[4]],
  ['points', SERIES[5]],
  ['account', SERIES[6]],
]);

/** One colour per payment method, the same on every screen. */
export function methodColor(method: string): string {
  return METHOD_COLORS.get(method) ?? '#71717a';
}
