import { useWindowDimensions } from 'react-native';

/** The widest column of feeds, lists and forms. */
const FEED_MAX = 600;
/** The widest column of photo grids. */
export const GRID_MAX = 900;

export interface Column {
  width: number;
  /** The margin on each side. */
  side: number;
  /** The window's width. */
  screen: number;
}

/** The centred column that holds a screen's content. */
export function useColumn(max: number = FEED_MAX): Column {
  const { width: screen } = useWindowDimensions();
  const width = Math.min(screen, max);
  return { width, side: Math.max(0, Math.floor((screen - width) / 2)), screen };
}
