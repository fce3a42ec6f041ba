import { StyleSheet, View } from 'react-native';
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg';

/** Light of the film on the dark screen. */
export const WatchGlow = () => (
  <View aria-hidden style={styles.glow}>
    <Svg width="100%" height="100%">
      <Defs>
        <RadialGradient id="watchGlow" cx="50%" cy="22%" r="60%">
          <Stop offset="0" stopColor="#6366f1" stopOpacity={0.22} />
          <Stop offset="1" stopColor="#6366f1" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Rect width="100%" height="100%" fill="url(#watchGlow)" />
    </Svg>
  </View>
);

const styles = StyleSheet.create({ glow: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
