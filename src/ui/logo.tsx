import { useId } from 'react';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { gradients } from './theme';

const BARS = [
  { x: 6, y: 9, stops: gradients.soft },
  { x: 18, y: 26, stops: gradients.brand },
  { x: 6, y: 43, stops: gradients.brandDeep },
] as const;

/** The product's logo: three rounded bars. */
export function MireloLogo({ size = 40 }: { size?: number }) {
  // Gradient ids must be unique on a web page, even among hidden logos.
  const id = useId();
  return (
    <Svg width={size} height={size} viewBox="0 0 64 64">
      <Defs>
        {BARS.map(({ y, stops: [left, right] }) => (
          <LinearGradient key={y} id={`${id}${y}`} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor={left} />
            <Stop offset="1" stopColor={right} />
          </LinearGradient>
        ))}
      </Defs>
      {BARS.map(({ x, y }) => (
        <Rect key={y} x={x} y={y} width={40} height={12} rx={6} fill={`url(#${id}${y})`} />
      ))}
    </Svg>
  );
}
