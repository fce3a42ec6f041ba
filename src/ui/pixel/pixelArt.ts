// The app's pixel pictures: rectangles on a square grid, later ones over earlier ones. Each picture is
// drawn as one vector path per colour.

export interface PixelRect {
  x: number;
  y: number;
  w: number;
  h: number;
  fill: string;
}

export interface FillPath {
  fill: string;
  d: string;
}

/** The palette. A pattern's characters name its colours. */
export const K = {
  rice: '#fef3c7',
  line: '#f59e0b',
  nori: '#18181b',
  cheek: '#fca5a5',
  E: '#0f0f13',
  M: '#dc2626',
  D: '#450a0a',
  W: '#ffffff',
  T: '#60a5fa',
  H: '#ef4444',
  h: '#fda4af',
  Y: '#fbbf24',
  y: '#fde68a',
  G: '#52525b',
  g: '#a1a1aa',
  S: '#cbd5e1',
  P: '#f472b6',
  B: '#60a5fa',
  C: '#78350f',
  O: '#94a3b8',
  L: '#94a3b8',
  R: '#fef3c7',
  N: '#fb923c',
  c: '#a16207',
  Z: '#93c5fd',
  K: '#451a03',
  k: '#d97706',
  b: '#b45309',
  V: '#a78bfa',
} as const;

export type ColorMap = Readonly<Record<string, string>>;

const paletteColor = (key: string): string => (K as ColorMap)[key] ?? key;

export function rect(rects: PixelRect[], x: number, y: number, w: number, h: number, fill: string): void {
  rects.push({ x, y, w, h, fill });
}

/** Rows of characters, each a colour of the map or the palette; "." and " " stay empty. */
export function pat(rects: PixelRect[], x: number, y: number, rows: readonly string[], colors?: ColorMap): void {
  rows.forEach((row, j) => {
    for (const run of row.matchAll(/([^. ])\1*/g)) {
      const key = run[1]!;
      rect(rects, x + run.index, y + j, run[0].length, 1, colors?.[key] ?? paletteColor(key));
    }
  });
}

export const MITTEN = ['.LLL.', 'LRRRL', 'LRRRL', 'LRRRL', 'LRRRL', '.LLL.'];
export const MAP_MITTEN: ColorMap = { L: K.line, R: K.rice };
export const SMALL_HEART = ['HH.HH', 'HHHHH', '.HHH.', '..H..'];
export const SPARK = ['.Y.', 'YYY', '.Y.'];

/** x, y, width, height and colour, from the figure's origin. */
type FaceEntry = readonly [number, number, number, number, string];

const ARCHED_EYES: readonly FaceEntry[] = [
  [4, 7, 1, 1, 'E'],
  [5, 6, 1, 1, 'E'],
  [6, 7, 1, 1, 'E'],
  [9, 7, 1, 1, 'E'],
  [10, 6, 1, 1, 'E'],
  [11, 7, 1, 1, 'E'],
];

const TALL_EYES: readonly FaceEntry[] = [
  [5, 6, 1, 2, 'E'],
  [10, 6, 1, 2, 'E'],
];

const FACES = {
  neutral: [...TALL_EYES, [7, 9, 2, 1, 'M']],
  happy: [...ARCHED_EYES, [6, 9, 4, 1, 'M'], [7, 10, 2, 1, 'M']],
  blink: [
    [5, 7, 1, 1, 'E'],
    [10, 7, 1, 1, 'E'],
    [7, 9, 2, 1, 'M'],
  ],
  peek: [
    [5, 7, 1, 1, 'E'],
    [10, 6, 1, 2, 'E'],
    [7, 9, 2, 1, 'M'],
  ],
  dizzy: [
    [4, 6, 1, 1, 'E'],
    [6, 6, 1, 1, 'E'],
    [5, 7, 1, 1, 'E'],
    [4, 8, 1, 1, 'E'],
    [6, 8, 1, 1, 'E'],
    [9, 6, 1, 1, 'E'],
    [11, 6, 1, 1, 'E'],
    [10, 7, 1, 1, 'E'],
    [9, 8, 1, 1, 'E'],
    [11, 8, 1, 1, 'E'],
    [6, 9, 1, 1, 'M'],
    [7, 10, 1, 1, 'M'],
    [8, 9, 1, 1, 'M'],
    [9, 10, 1, 1, 'M'],
  ],
  eat: [
    [5, 6, 1, 1, 'E'],
    [10, 6, 1, 1, 'E'],
    [6, 8, 4, 3, 'M'],
    [7, 9, 2, 1, 'D'],
  ],
  wink: [
    [4, 7, 2, 1, 'E'],
    [10, 6, 1, 2, 'E'],
    [6, 9, 4, 1, 'M'],
    [7, 10, 2, 1, 'M'],
  ],
  laugh: [...ARCHED_EYES, [6, 9, 4, 1, 'D'], [6, 10, 4, 1, 'M']],
  sad: [
    [4, 5, 2, 1, 'E'],
    [10, 5, 2, 1, 'E'],
    [5, 7, 1, 1, 'E'],
    [10, 7, 1, 1, 'E'],
    [7, 9, 2, 1, 'D'],
    [6, 10, 1, 1, 'D'],
    [9, 10, 1, 1, 'D'],
    [5, 8, 1, 2, 'T'],
    [10, 8, 1, 2, 'T'],
  ],
  surprised: [
    [4, 6, 2, 2, 'E'],
    [10, 6, 2, 2, 'E'],
    [4, 6, 1, 1, 'W'],
    [10, 6, 1, 1, 'W'],
    [7, 8, 2, 2, 'D'],
  ],
  sleep: [
    [4, 7, 2, 1, 'E'],
    [10, 7, 2, 1, 'E'],
    [7, 9, 2, 1, 'D'],
  ],
  love: [
    [4, 6, 1, 1, 'H'],
    [6, 6, 1, 1, 'H'],
    [4, 7, 3, 1, 'H'],
    [5, 8, 1, 1, 'H'],
    [9, 6, 1, 1, 'H'],
    [11, 6, 1, 1, 'H'],
    [9, 7, 3, 1, 'H'],
    [10, 8, 1, 1, 'H'],
    [6, 9, 4, 1, 'M'],
  ],
  worried: [
    [4, 4, 2, 1, 'E'],
    [10, 4, 2, 1, 'E'],
    ...TALL_EYES,
    [6, 10, 1, 1, 'D'],
    [7, 9, 1, 1, 'D'],
    [8, 10, 1, 1, 'D'],
    [9, 9, 1, 1, 'D'],
  ],
  grin: [...TALL_EYES, [6, 9, 4, 1, 'M'], [7, 10, 2, 1, 'D']],
} satisfies Record<string, readonly FaceEntry[]>;

export type Face = keyof typeof FACES;

/** The mascot: 12 cells wide and 14 high in a box of 16 by 16, with its shadow. */
export function pemmo(rects: PixelRect[], x: number, y: number, face: Face | (string & {})): void {
  const put = (dx: number, dy: number, w: number, h: number, fill: string) => rect(rects, x + dx, y + dy, w, h, fill);

  put(3, 15, 10, 1, 'rgba(0,0,0,0.35)');

  put(3, 2, 10, 12, K.rice);
  put(2, 3, 12, 10, K.rice);

  put(4, 1, 8, 1, K.line);
  put(3, 2, 1, 1, K.line);
  put(12, 2, 1, 1, K.line);
  put(2, 3, 1, 10, K.line);
  put(13, 3, 1, 10, K.line);
  put(3, 13, 1, 1, K.line);
  put(12, 13, 1, 1, K.line);
  put(4, 14, 8, 1, K.line);

  put(2, 11, 12, 2, K.nori);
  put(2, 10, 1, 1, K.nori);
  put(13, 10, 1, 1, K.nori);

  // The heart eyes leave no room for cheeks.
  if (face !== 'love') {
    put(4, 8, 1, 1, K.cheek);
    put(11, 8, 1, 1, K.cheek);
  }

  const entries: readonly FaceEntry[] = Object.hasOwn(FACES, face) ? FACES[face as Face] : FACES.neutral;
  for (const [dx, dy, w, h, key] of entries) put(dx, dy, w, h, paletteColor(key));
}

const box = (x: number, y: number, w: number, h: number) => `M${x} ${y}h${w}v${h}h${-w}z`;

/** Turns a picture into one path per colour, ordered by first appearance from the top left. */
export function pathsFromRects(rects: readonly PixelRect[], grid: number): FillPath[] {
  const whole = rects.every((r) => [r.x, r.y, r.w, r.h].every(Number.isInteger));
  return whole ? rasterised(rects, grid) : stacked(rects);
}

function rasterised(rects: readonly PixelRect[], grid: number): FillPath[] {
  const cells: (string | undefined)[] = new Array(grid * grid).fill(undefined);
  for (const r of rects) {
    for (let y = Math.max(0, r.y); y < Math.min(grid, r.y + r.h); y++) {
      for (let x = Math.max(0, r.x); x < Math.min(grid, r.x + r.w); x++) cells[y * grid + x] = r.fill;
    }
  }

  const paths = new Map<string, string>();
  for (let y = 0; y < grid; y++) {
    let start = 0;
    while (start < grid) {
      const fill = cells[y * grid + start];
      let end = start + 1;
      while (end < grid && cells[y * grid + end] === fill) end++;
      if (fill !== undefined) paths.set(fill, (paths.get(fill) ?? '') + box(start, y, end - start, 1));
      start = end;
    }
  }
  return Array.from(paths, ([fill, d]) => ({ fill, d }));
}

/** For rectangles that don't fit the grid: they are drawn one after another. */
function stacked(rects: readonly PixelRect[]): FillPath[] {
  const paths: FillPath[] = [];
  for (const r of rects) {
    const piece = box(r.x, r.y, r.w, r.h);
    const last = paths.at(-1);
    if (last?.fill === r.fill) last.d += piece;
    else paths.push({ fill: r.fill, d: piece });
  }
  return paths;
}
