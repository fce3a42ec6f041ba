import type { DiningTable } from '@/api/records/restaurant';

/** Room around the outermost tables, so that their chairs keep clear of the walls. In units of the till's layout. */
const AROUND = 1.9;
/** A few tables standing close together are not blown up to the full width. */
const LEAST_ACROSS = 6;
const LEAST_HEIGHT = 260;

const ROUND_SEATS = 2;
const WIDE_SEATS = 6;
const ROUND_SIZE = 1.5;
const WIDTH = 1.7;
const WIDE_WIDTH = 2.7;
const DEPTH = 1.35;

/** One table on the drawing, in points. */
export interface PlacedTable {
  t: DiningTable;
  /** The centre. */
  cx: number;
  cy: number;
  w: number;
  h: number;
  round: boolean;
}

export interface FloorLayout {
  placed: PlacedTable[];
  height: number;
  /** Points for one unit of the till's layout. */
  unit: number;
}

/** Whether somebody has arranged these tables, so that they can be drawn as a room. */
export function hasLayout(tables: readonly DiningTable[]): boolean {
  const places = new Set(tables.map(({ x, z }) => `${x}|${z}`));
  return places.size >= 2 && tables.every(({ x, z }) => typeof x === 'number' && typeof z === 'number');
}

function reach(places: number[]): { from: number; span: number } {
  const from = Math.min(...places) - AROUND;
  return { from, span: Math.max(...places) + AROUND - from };
}

export function layoutTables(
  tables: readonly DiningTable[],
  width: number,
  { top = 0, bottom = 0, side = 0 }: { top?: number; bottom?: number; side?: number } = {},
): FloorLayout {
  const across = reach(tables.map(({ x }) => x ?? 0));
  const down = reach(tables.map(({ z }) => z ?? 0));
  const unit = (width - 2 * side) / Math.max(across.span, LEAST_ACROSS);
  return {
    unit,
    height: Math.max(LEAST_HEIGHT, down.span * unit + top + bottom),
    placed: tables.map((t) => {
      const round = t.seats <= ROUND_SEATS;
      return {
        t,
        round,
        cx: side + ((t.x ?? 0) - across.from) * unit,
        cy: top + ((t.z ?? 0) - down.from) * unit,
        w: unit * (round ? ROUND_SIZE : t.seats >= WIDE_SEATS ? WIDE_WIDTH : WIDTH),
        h: unit * (round ? ROUND_SIZE : DEPTH),
      };
    }),
  };
}

/** Where the chairs stand around a table: their centres, and which way they are turned. */
export function chairsOf({ t, cx, cy, w, h, round }: PlacedTable, away: number) {
  if (round) return [cx - w / 2 - away, cx + w / 2 + away].map((x) => ({ x, y: cy, upright: true }));
  const perSide = Math.max(1, Math.round(t.seats / 2));
  return [cy - h / 2 - away, cy + h / 2 + away].flatMap((y) =>
    Array.from({ length: perSide }, (_, k) => ({ x: cx - w / 2 + ((k + 0.5) * w) / perSide, y, upright: false })),
  );
}

/** How long a table has been open; the guests of a large one are told, too. */
export function sinceLabel(seats: number, minutes: number): string {
  const time = minutes < 60 ? `${minutes} dk` : `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;
  return seats >= WIDE_SEATS ? `${seats} kişi · ${time}` : time;
}
