/*
 * Draws two small marks for businesses: a decorative letter tile and a badge that screen readers
 * announce.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BadgeCheck } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';

/** The sign of a business on Mirelo. */
export function MireloMark({ size = 18 }: { size?: number }) {
  // Corner and letter follow `size`: 36 gives a radius of 10.8 and a letter of 22.3. Font scaling
  // is off, as the letter would outgrow the fixed square.
  return (
    <View aria-hidden style={[styles.mark, { width: size, height: size, borderRadius: size * 0.3 }]}>
      <Text allowFontScaling={false} style={[styles.letter, { fontSize: size * 0.62 }]}>
        M
      </Text>
    </View>
  );
}

export const VerifiedPlace = ({ size = 16 }: { size?: number }) => (
  <View accessible role="img" aria-label="Doğrulanmış işletme">
    <BadgeCheck size={size} color={colors.info} />
  </View>
);

const styles = StyleSheet.create({
  mark: { ...layout.centred, backgroundColor: colors.brand },
  letter: { color: colors.white, fontWeight: '800' },
});
