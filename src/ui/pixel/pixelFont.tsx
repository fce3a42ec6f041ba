import { PixelRatio } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { crisp, spokenAs } from './PixelPicture';
import { PIXEL_ROWS, pixelPath } from './pixelGlyphs';

export interface PixelTextProps {
  text: string;
  /** Points per unit. */
  px?: number;
  color?: string;
  /** Colour of the text's shadow; empty for none. */
  shadow?: string | null;
}

/** A short label in the app's pixel font, in capitals. */
export function PixelText({ text, px = 3, color = '#fff', shadow = 'rgba(46,16,101,0.9)' }: PixelTextProps) {
  const { d, w } = pixelPath(text);
  // Round to whole device pixels, so that all strokes are equally thick.
  const unit = PixelRatio.roundToNearestPixel(px) || px;
  const columns = w + 1;
  const rows = PIXEL_ROWS + 1;
  return (
    <Svg width={columns * unit} height={rows * unit} viewBox={`0 0 ${columns} ${rows}`} {...crisp} {...spokenAs(text)}>
      {shadow ? <Path d={d} fill={shadow} transform="translate(0.6, 1)" /> : null}
      <Path d={d} fill={color} />
    </Svg>
  );
}
