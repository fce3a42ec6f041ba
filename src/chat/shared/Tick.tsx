/*
 * Draws a bordered circle, filled with the accent and ticked when `on` is true. It holds no state
 * and handles no press: the row around it must do both.
 */
import { StyleSheet, View } from 'react-native';
import { Check } from '@/ui/icons';
import { colors, layout, textOn } from '@/ui/theme';

/** Whether a row of a list is chosen. */
export function Tick({ on, accent }: { on: boolean; accent: string }) {
  return (
    <View style={[styles.circle, on && { backgroundColor: accent, borderColor: accent }]}>
      {on && <Check size={16} strokeWidth={3} color={textOn(accent)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    ...layout.centred,
    width: 26,
    height: 26,
    borderRadius: 13,
    borderWidth: 2,
    borderColor: colors.borderStrong,
  },
});
