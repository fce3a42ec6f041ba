/*
 * Draws a decorative layer in one SVG that fills its parent. The pattern and the two gradients are
 * only definitions, and three full-size rectangles then paint them in order: dots first, the two
 * glows over them.
 */
import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, Pattern, RadialGradient, Rect, Stop } from 'react-native-svg';
import { colors } from '@/ui/theme';

/** Background of a thread: a grid of faint dots and two glows. */
export function ChatBackdrop() {
  // The ids of a drawing are shared by the whole page.
  const own = useId();
  // Each id gets the suffix of this instance, because `url(#…)` looks ids up by name. With fixed
  // names, two mounted backdrops would define the same ids twice.
  const [dots, violet, pink] = ['dots', 'violet', 'pink'].map((part) => `${part}-${own}`) as [string, string, string];
  return (
    <View style={styles.layer}>
      <Svg width="100%" height="100%">
        <Defs>
          <Pattern id={dots} width={22} height={22} patternUnits="userSpaceOnUse">
            <Circle cx={11} cy={11} r={1} fill={colors.white} fillOpacity={0.05} />
          </Pattern>
          <RadialGradient id={violet} cx="100%" cy="100%" r="70%">
            <Stop offset="0" stopColor={colors.brand} stopOpacity={0.2} />
            <Stop offset="1" stopColor={colors.brand} stopOpacity={0} />
          </RadialGradient>
          <RadialGradient id={pink} cx="0%" cy="20%" r="50%">
            <Stop offset="0" stopColor={colors.brand2} stopOpacity={0.09} />
            <Stop offset="1" stopColor={colors.brand2} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        {[dots, violet, pink].map((id) => (
          <Rect key={id} width="100%" height="100%" fill={`url(#${id})`} />
        ))}
      </Svg>
    </View>
  );
}

/**
 * Without `pointerEvents: 'none'` this full-size layer could take touches meant for what lies
 * beneath it.
 */
const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
