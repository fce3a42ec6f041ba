import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, Line, Path, Pattern, RadialGradient, Rect, Stop } from 'react-native-svg';
import type { Room } from '@/api/records/spaces';
import { useDrawingId } from '@/ui/atmosphereGlows';

interface PatternFillProps {
  pattern: Room['pattern'];
  /** "#" and six hexadecimal digits. */
  main: string;
  /** Drawn more clearly, for the small tiles. */
  strong?: boolean;
}

/** A room's pattern over the whole of its parent. */
export function PatternFill({ pattern, main, strong = false }: PatternFillProps) {
  const id = `pf-${useDrawingId()}`;
  if (pattern === 'plain') return null;
  return (
    <View style={styles.layer}>
      <Svg width="100%" height="100%">
        <Defs>
          <Paint id={id} pattern={pattern} main={main} strong={strong} />
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

function Paint({ id, pattern, main, strong }: PatternFillProps & { id: string }) {
  if (pattern === 'hex') {
    return (
      <Pattern id={id} width={8} height={8} patternUnits="userSpaceOnUse">
        <Circle cx={2} cy={2} r={1} fill={main} fillOpacity={strong ? 0.4 : 0.2} />
      </Pattern>
    );
  }
  if (pattern === 'lines') {
    return (
      <Pattern id={id} width={8} height={8} patternUnits="userSpaceOnUse">
        <Line x1={0} y1={8} x2={8} y2={0} stroke={main} strokeWidth={2} strokeOpacity={strong ? 0.24 : 0.12} />
      </Pattern>
    );
  }
  return (
    <RadialGradient id={id} cx="30%" cy="20%" r="70%">
      <Stop offset="0" stopColor={main} stopOpacity={strong ? 0.45 : 0.3} />
      <Stop offset="1" stopColor={main} stopOpacity={0} />
    </RadialGradient>
  );
}

const RAINBOW = ['#f87171', '#fbbf24', '#4ade80', '#38bdf8', '#a78bfa', '#f472b6'] as const;

/** The point of a circle around (50, 50), in sixths from its top. */
const onCircle = (sixths: number) => {
  const angle = (Math.PI / 3) * sixths - Math.PI / 2;
  return `${50 + 50 * Math.cos(angle)} ${50 + 50 * Math.sin(angle)}`;
};

/** Stands for any colour. */
export const RainbowDot = ({ size }: { size: number }) => (
  <Svg width={size} height={size} viewBox="0 0 100 100">
    {RAINBOW.map((color, i) => (
      <Path key={color} d={`M50 50L${onCircle(i)}A50 50 0 0 1 ${onCircle(i + 1)}z`} fill={color} />
    ))}
  </Svg>
);

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
