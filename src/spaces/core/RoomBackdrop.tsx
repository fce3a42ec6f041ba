import { StyleSheet, View } from 'react-native';
import Svg, { Defs, Path, Pattern, RadialGradient, Rect, Stop } from 'react-native-svg';
import type { Room } from '@/api/records/spaces';
import { useDrawingId } from '@/ui/atmosphereGlows';
import type { RoomTheme } from './roomTheme';
import { rgba } from './spaceColors';

interface RoomBackdropProps {
  /** Only "plain" is nothing; an unknown pattern is the glow. */
  pattern?: Room['pattern'] | null;
  theme: Pick<RoomTheme, 'main'>;
}

/** A room's pattern, behind everything else on its screen. */
export function RoomBackdrop({ pattern, theme }: RoomBackdropProps) {
  const id = `rb-${useDrawingId()}`;
  if (pattern === 'plain') return null;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      <Svg width="100%" height="100%">
        <Defs>
          <Paint id={id} pattern={pattern} main={theme.main} />
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

function Paint({ id, pattern, main }: { id: string; pattern?: Room['pattern'] | null; main: string }) {
  const stroke = rgba(main, 0.06);
  if (pattern === 'hex') {
    return (
      <Pattern id={id} width={28} height={24} patternUnits="userSpaceOnUse">
        <Path d="M7 0h14l7 12-7 12H7L0 12z" fill="none" stroke={stroke} />
      </Pattern>
    );
  }
  if (pattern === 'lines') {
    return (
      <Pattern id={id} width={14} height={14} patternUnits="userSpaceOnUse">
        <Path d="M0 14L14 0" stroke={stroke} strokeWidth={1} />
      </Pattern>
    );
  }
  return (
    <RadialGradient id={id} cx="80%" cy="10%" r="70%">
      <Stop offset="0" stopColor={main} stopOpacity={0.16} />
      <Stop offset="1" stopColor={main} stopOpacity={0} />
    </RadialGradient>
  );
}

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
