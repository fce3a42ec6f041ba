import { useId } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg';

/** One glow in the background. */
export interface Glow {
  color: string;
  /** The centre, in fractions of the window. */
  x: number;
  y: number;
  /** In fractions of the window's diagonal. */
  r?: number;
  /** At the centre. */
  opacity?: number;
}

export const GLOWS = {
  brand: [
    { color: '#7c3aed', x: 0.18, y: 0.04, r: 0.6, opacity: 0.3 },
    { color: '#db2777', x: 1, y: 0.22, r: 0.45, opacity: 0.12 },
  ],
  money: [
    { color: '#10b981', x: 0.9, y: 0.05, r: 0.6, opacity: 0.24 },
    { color: '#7c3aed', x: 0, y: 0.4, r: 0.5, opacity: 0.12 },
  ],
  warm: [
    { color: '#f97316', x: 0.5, y: 0, r: 0.55, opacity: 0.16 },
    { color: '#7c3aed', x: 0, y: 1, r: 0.45, opacity: 0.12 },
  ],
  calm: [{ color: '#7c3aed', x: 0.9, y: 0, r: 0.6, opacity: 0.22 }],
} satisfies Record<string, Glow[]>;

/**
 * Gradient ids must be unique on a web page, where several screens stay mounted, and valid in a URL.
 */
export function useDrawingId(): string {
  return useId().replace(/\W/g, '');
}

/** Coloured glows behind a screen's content. */
export function Atmosphere({ glows = GLOWS.brand }: { glows?: readonly Glow[] }) {
  const { width, height } = useWindowDimensions();
  const id = useDrawingId();
  const diagonal = Math.hypot(width, height);
  return (
    <View aria-hidden accessibilityElementsHidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      <Svg width={width} height={height}>
        <Defs>
          {glows.map(({ color, x, y, r = 0.5, opacity = 0.2 }, index) => (
            <RadialGradient
              key={index}
              id={`glow-${id}-${index}`}
              gradientUnits="userSpaceOnUse"
              cx={x * width}
              cy={y * height}
              r={r * diagonal}
            >
              <Stop offset="0" stopColor={color} stopOpacity={opacity} />
              <Stop offset="1" stopColor={color} stopOpacity={0} />
            </RadialGradient>
          ))}
        </Defs>
        {glows.map((_, index) => (
          <Rect key={index} width={width} height={height} fill={`url(#glow-${id}-${index})`} />
        ))}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
