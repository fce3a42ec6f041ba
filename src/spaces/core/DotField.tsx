import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, Pattern, Rect } from 'react-native-svg';
import { useDrawingId } from '@/ui/atmosphereGlows';

interface DotFieldProps {
  color: string;
  opacity: number;
  /** From one dot to the next. */
  step: number;
}

/** Small dots that fill whatever holds them. */
export function DotField({ color, opacity, step }: DotFieldProps) {
  const id = `dots-${useDrawingId()}`;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      <Svg width="100%" height="100%">
        <Defs>
          <Pattern id={id} width={step} height={step} patternUnits="userSpaceOnUse">
            <Circle cx={2} cy={2} r={1.2} fill={color} fillOpacity={opacity} />
          </Pattern>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
