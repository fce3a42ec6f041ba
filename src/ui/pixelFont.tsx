export const PIXEL_ROWS = 9;

export interface PixelTextProps {
  text: string;
  /** Points per unit. */
  px?: number;
  color?: string;
  shadow?: string | null;
}

export function PixelText(_props: PixelTextProps): React.ReactNode {
  return null;
}
