import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { G, Path, Rect } from 'react-native-svg';

/** Draws in a frame of 600 × 380 units, which covers the scene and loses what overflows. */
export const Frame = ({ children }: { children: ReactNode }) => (
  <Svg
    width="100%"
    height="100%"
    viewBox="0 0 600 380"
    preserveAspectRatio="xMidYMid slice"
    style={StyleSheet.absoluteFill}
  >
    {children}
  </Svg>
);

type Spot = readonly [x: number, y: number];

interface SpotsProps {
  at: readonly Spot[];
  color: string;
  width: number;
  height: number;
  opacity?: number;
}

/** Lit windows. */
export const Spots = ({ at, color, width, height, opacity }: SpotsProps) => (
  <G fill={color} fillOpacity={opacity}>
    {at.map(([x, y]) => (
      <Rect key={`${x} ${y}`} x={x} y={y} width={width} height={height} rx={0.8} />
    ))}
  </G>
);

/** One outline for each building, standing on the line at `ground`. */
export const Skyline = ({
  outlines,
  ground,
  color,
}: {
  outlines: readonly string[];
  ground: number;
  color: string;
}) => (
  <G fill={color}>
    {outlines.map((outline) => (
      <Path key={outline} d={`${outline}V${ground}Z`} />
    ))}
  </G>
);
