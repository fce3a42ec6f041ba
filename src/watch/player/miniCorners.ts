const MARGIN = 12;
/** Room for the tab bar, or for the field in which one writes. */
const BELOW = 96;
/** Room for a screen's header. */
const ABOVE = 64;

export const TITLE_HEIGHT = 26;

export interface Size {
  width: number;
  height: number;
}

export interface Place {
  x: number;
  y: number;
}

/** The mini player's picture, in points. */
export function pictureSize(window: Size): Size {
  const width = Math.round(Math.min(240, 0.52 * window.width));
  return { width, height: Math.round((width * 9) / 16) };
}

/** Where the card can rest, by its upper left corner. The first one is where it appears. */
export function cornersOf(window: Size, insets: { top: number; bottom: number }): Place[] {
  const { width, height } = pictureSize(window);
  const top = insets.top + ABOVE;
  const right = window.width - width - MARGIN;
  const bottom = Math.max(top, window.height - insets.bottom - BELOW - TITLE_HEIGHT - height);
  return [
    { x: right, y: bottom },
    { x: MARGIN, y: bottom },
    { x: right, y: top },
    { x: MARGIN, y: top },
  ];
}

/** The index of the corner next to a place. */
export function nearestCorner(corners: readonly Place[], { x, y }: Place): number {
  'worklet';
  const distances = corners.map((corner) => (corner.x - x) ** 2 + (corner.y - y) ** 2);
  return distances.indexOf(Math.min(...distances));
}
