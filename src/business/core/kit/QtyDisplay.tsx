import { StyleSheet, Text, View } from 'react-native';
import { FitText } from '@/platform/fitText';
import { colors, radius, space, type } from '@/ui/theme';

interface QtyDisplayProps {
  /** As typed so far. */
  value: string;
  unit: string | null;
  caption: string;
  /** The number cannot be taken. */
  wrong?: boolean;
}

/** The number that is typed on the keypad beneath. */
export function QtyDisplay({ value, unit, caption, wrong = false }: QtyDisplayProps) {
  const shown = value || '0';
  return (
    <View style={styles.column}>
      <View
        accessible
        accessibilityLiveRegion="polite"
        aria-label={unit ? `${shown} ${unit}` : shown}
        role="img"
        style={[styles.number, wrong && styles.wrong]}
      >
        <FitText maxFontSizeMultiplier={1.3} style={[type.hero, styles.value, !value && styles.empty]}>
          {shown}
        </FitText>
        {unit ? (
          <Text maxFontSizeMultiplier={1.5} style={styles.unit}>
            {unit}
          </Text>
        ) : null}
      </View>
      <Text accessibilityLiveRegion="polite" style={[styles.caption, wrong && styles.fault]}>
        {caption}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', paddingHorizontal: space.lg, paddingBottom: space.md },
  // A long unit moves below its number. The row is as wide as the panel: if it were just as wide as its content, some
  // phones would break it although everything fits.
  number: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'center',
    columnGap: 8,
  },
  wrong: { paddingHorizontal: space.md, borderRadius: radius.md, borderWidth: 1, borderColor: colors.danger },
  value: { maxWidth: '100%' },
  empty: { color: colors.textFaint },
  unit: { ...type.heading, color: colors.textMuted, fontWeight: '600' },
  caption: { ...type.small, textAlign: 'center' },
  fault: { color: colors.dangerText },
});
