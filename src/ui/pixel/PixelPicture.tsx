import type { ReactNode } from 'react';
import { PixelRatio, Platform } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import type { FillPath } from './pixelArt';
import { onDevicePixels } from './pixelEdges';

interface PixelPictureProps {
  paths: readonly FillPath[];
  /** Cells on each side. */
  grid: number;
  /** Points on each side. */
  size: number;
  label?: string;
  /** Drawn over the picture, in its cells. */
  children?: ReactNode;
}

/** Tells browsers not to blur pixel edges. Phones have no such option. */
export const crisp: object = Platform.OS === 'web' ? { shapeRendering: 'crispEdges' } : {};

/** Makes a drawing one labelled image for screen readers. Phones and browsers need different props. */
export const spokenAs = (label: string): object =>
  Platform.OS === 'web'
    ? { role: 'img', 'aria-label': label }
    : { accessible: true, accessibilityRole: 'image', accessibilityLabel: label };

/** A square pixel picture with sharp edges at every size. */
export function PixelPicture({ paths, grid, size, label, children }: PixelPictureProps) {
  const side = Platform.OS === 'web' ? size : PixelRatio.roundToNearestPixel(size);
  const scale = PixelRatio.getPixelSizeForLayoutSize(side) / grid;
  return (
    <Svg width={side} height={side} viewBox={`0 0 ${grid} ${grid}`} {...crisp} {...(label ? spokenAs(label) : null)}>
      {paths.map(({ fill, d }, i) => (
        <Path key={i} fill={fill} d={Platform.OS === 'web' ? d : onDevicePixels(d, scale)} />
      ))}
      {children}
    </Svg>
  );
}
