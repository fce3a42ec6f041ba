import type { SeriesPoint } from './homeForecasts';

export interface Point {
  x: number;
  y: number;
}

/** Height of the plot alone, without the letters above and below. */
const PLOT = 84;
const ABOVE = 26;
const BELOW = 22;
const SIDE = 2;

/** Where things lie in the drawing. */
export interface ChartFrame {
  width: number;
  height: number;
  /** The height of the axis, from the top. */
  zero: number;
  /** How much larger than usual the letters are. */
  letters: number;
}

export function chartFrame(width: number, letters: number): ChartFrame {
  const zero = PLOT + ABOVE * letters;
  return { width, height: zero + BELOW * letters, zero, letters };
}

/** Where a part of the day, from 0 to 1, lies between left and right. */
export const across = ({ width }: ChartFrame, x: number): number => x * (width - 2 * SIDE) + SIDE;

export const place = (frame: ChartFrame, { x, value }: SeriesPoint, max: number): Point => ({
  x: across(frame, x),
  y: frame.zero - (value / max) * PLOT,
});

/** Which of the day's hours lies under a finger. */
export function hourAt({ width }: ChartFrame, x: number, hours: number): number {
  const fraction = (x - SIDE) / (width - 2 * SIDE);
  return Math.min(hours - 1, Math.max(0, Math.round(fraction * (hours - 1))));
}

const tenth = (value: number) => Math.round(value * 10) / 10;
const pair = (x: number, y: number) => `${tenth(x)},${tenth(y)}`;

/** One soft line through all points. */
export function smooth(points: readonly Point[]): string {
  const [first, ...rest] = points;
  if (!first) return '';
  const curves = rest.map((end, index) => {
    const start = points[index]!;
    const before = points[index - 1] ?? start;
    const after = points[index + 2] ?? end;
    return [
      `C${pair(start.x + (end.x - before.x) / 6, start.y + (end.y - before.y) / 6)}`,
      pair(end.x - (after.x - start.x) / 6, end.y - (after.y - start.y) / 6),
      pair(end.x, end.y),
    ].join(' ');
  });
  return [`M${pair(first.x, first.y)}`, ...curves].join(' ');
}

/** The area between the line of `smooth` and the ground. */
export function area(points: readonly Point[], ground: number): string {
  const [first, last] = [points[0], points.at(-1)];
  if (!first || !last || first === last) return '';
  return `${smooth(points)} L${pair(last.x, ground)} L${pair(first.x, ground)} Z`;
}

interface Label {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The label over the present moment: inside the drawing, and clear of the forecast in the corner. */
export function nowLabel(frame: ChartFrame, now: Point, forecastWidth: number): Label {
  const { letters } = frame;
  const [width, height] = [28 + 32 * letters, BELOW * letters];
  const top = Math.max(0, now.y - 10 - height);
  const room = top < ABOVE * letters ? frame.width - forecastWidth : frame.width;
  return { left: Math.min(Math.max(0, now.x - width / 2), room - width), top, width, height };
}
