import { clamp } from 'react-native-reanimated';

export const MAX_ZOOM = 5;
export const DOUBLE_TAP_ZOOM = 2.5;

/** Keeps an enlarged picture from being moved so far that the background shows beside it. */
export const withinBounds = (offset: number, zoom: number, side: number): number => {
  'worklet';
  const most = ((zoom - 1) * side) / 2;
  return clamp(offset, -most, most);
};

/** Where the picture has to lie for the tapped point to stay where it is. */
export const offsetAt = (tapped: number, side: number): number => {
  'worklet';
  return withinBounds((side / 2 - tapped) * (DOUBLE_TAP_ZOOM - 1), DOUBLE_TAP_ZOOM, side);
};

/** The resting place nearer to the tile's middle. A tile right between the two goes to the second. */
export const nearerRest = (at: number, size: number, side: number, first: number, second: number): number => {
  'worklet';
  return at + size / 2 < side / 2 ? first : second;
};
