/**
 * Turns a position into the map tiles around it and a template into a tile's address, using the
 * Web Mercator tile scheme. `TILE` is both the drawn size and the unit of the offsets, so the two
 * must stay equal.
 */
export const TILE = 256;
const DEFAULT_TILES = 'https://tile.openstreetmap.org/{z}/{x}/{y}.png';

export interface MapView {
  lat: number;
  lng: number;
  zoom: number;
  width: number;
  height: number;
}

interface MapTile {
  x: number;
  y: number;
  left: number;
  top: number;
}

/** The nine tiles around a position, laid so that it is in the middle of the view. */
export function mapTiles({ lat, lng, zoom, width, height }: MapView): MapTile[] {
  // The world is `count` tiles wide and high, and x and y are fractional tile positions. Their
  // whole part names the tile, the rest shifts it.
  const count = 2 ** zoom;
  const angle = (lat * Math.PI) / 180;
  const x = ((lng + 180) / 360) * count;
  const y = ((1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2) * count;
  const steps = [-1, 0, 1];
  // Rows run first, then columns, so the middle tile is at index 4. At least one full tile lies on
  // each side of the position, which covers views up to 512 wide or high.
  return steps.flatMap((down) =>
    steps.map((right) => ({
      x: Math.floor(x) + right,
      y: Math.floor(y) + down,
      left: width / 2 + (Math.floor(x) + right - x) * TILE,
      top: height / 2 + (Math.floor(y) + down - y) * TILE,
    })),
  );
}

export const tileAddress = (template: string | null | undefined, zoom: number, { x, y }: MapTile): string =>
  (template || DEFAULT_TILES)
    .replace('{z}', String(zoom))
    .replace('{x}', String(x))
    .replace('{y}', String(y))
    .replace('{s}', 'a')
    .replace('{r}', '');
