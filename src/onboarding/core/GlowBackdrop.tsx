import { useId } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import Svg, { Circle, Defs, RadialGradient, Stop } from 'react-native-svg';
import { clamp01 } from '@/ui/easing';
import { useCycle } from './useCycle';

const TURN_MS = 14_000;
const VIOLET = '#7c4dff';
const MAGENTA = '#d946ef';

interface Placed {
  /** Diameter and centre, in points. */
  size: number;
  x: number;
  y: number;
}

function places(focus: string, width: number, height: number): [Placed, Placed] {
  const side = Math.min(width, height);
  if (focus === 'center') {
    return [
      { size: 1.15 * side, x: width / 2 - 46, y: height / 2 - 40 },
      { size: 0.95 * side, x: width / 2 + 54, y: height / 2 + 48 },
    ];
  }
  return [
    { size: 1.35 * width, x: 0.18 * width, y: 0.1 * height },
    { size: 1.05 * width, x: 0.92 * width, y: 0.34 * height },
  ];
}

interface GlowBackdropProps {
  /** From 0 to 1. */
  intensity?: number;
  drift?: boolean;
  focus?: 'top' | 'center';
  style?: StyleProp<ViewStyle>;
}

/** Two large soft lights that move slowly behind a screen. */
export function GlowBackdrop({ intensity = 1, drift = true, focus = 'top', style }: GlowBackdropProps) {
  const { width, height } = useWindowDimensions();
  const strength = clamp01(intensity);
  const [a, b] = places(focus, width, height);

  // Whole turns, so that the animation repeats without a jump.
  const cycle = useCycle(TURN_MS, { running: drift });
  const wanderA = useAnimatedStyle(() => {
    const t = 2 * Math.PI * cycle.get();
    return {
      opacity: 0.85 + 0.15 * Math.sin(2 * t),
      transform: [{ translateX: 26 * Math.sin(t) }, { translateY: 18 * Math.cos(t) }],
    };
  });
  const wanderB = useAnimatedStyle(() => {
    const t = 2 * Math.PI * cycle.get();
    return {
      opacity: 0.8 + 0.2 * Math.cos(2 * t),
      transform: [{ translateX: -30 * Math.cos(t) }, { translateY: 22 * Math.sin(t) }],
    };
  });

  return (
    <View style={[styles.layer, style]}>
      <Animated.View renderToHardwareTextureAndroid shouldRasterizeIOS style={[placeStyle(a), wanderA]}>
        <Light size={a.size} color={VIOLET} strength={strength} />
      </Animated.View>
      <Animated.View renderToHardwareTextureAndroid shouldRasterizeIOS style={[placeStyle(b), wanderB]}>
        <Light size={b.size} color={MAGENTA} strength={0.8 * strength} />
      </Animated.View>
    </View>
  );
}

const placeStyle = ({ size, x, y }: Placed): ViewStyle => ({
  position: 'absolute',
  left: x - size / 2,
  top: y - size / 2,
  width: size,
  height: size,
});

function Light({ size, color, strength }: { size: number; color: string; strength: number }) {
  const id = useId();
  return (
    <Svg width={size} height={size}>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor={color} stopOpacity={0.55 * strength} />
          <Stop offset="0.45" stopColor={color} stopOpacity={0.2 * strength} />
          <Stop offset="1" stopColor={color} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={size / 2} cy={size / 2} r={size / 2} fill={`url(#${id})`} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
