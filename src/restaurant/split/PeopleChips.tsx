import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, radius, type } from '@/ui/theme';
import { amountText, initialOf, nameOf, person } from './splitRules';

/** Larger letters than these would leave no room for the bill. */
const LARGEST = 1.5;

interface PeopleChipsProps {
  names: readonly string[];
  amounts: readonly number[];
  /** Nobody is marked where everybody pays the same. */
  marked: number | null;
  onPress(index: number): void;
}

export function PeopleChips({ names, amounts, marked, onPress }: PeopleChipsProps) {
  const large = useLargeLetters();
  return (
    <View style={styles.people}>
      {names.map((_, index) => {
        const { bg, fg } = person(index);
        const name = nameOf(names, index);
        const amount = amountText(amounts[index]!);
        const isMarked = index === marked;
        return (
          <Pressable
            key={index}
            onPress={() => onPress(index)}
            accessibilityRole="button"
            accessibilityLabel={`${name}, ${amount} lira`}
            accessibilityHint={isMarked ? 'Adını yazmak için dokunun' : 'Seçmek için dokunun'}
            accessibilityState={{ selected: isMarked }}
            style={({ pressed }) => [
              styles.chip,
              large && styles.wide,
              isMarked && { borderColor: bg, backgroundColor: alpha(bg, 0.16) },
              pressed && styles.pressed,
            ]}
          >
            <View style={styles.who}>
              <View style={[styles.circle, { backgroundColor: bg }]}>
                <Text allowFontScaling={false} style={[styles.initial, { color: fg }]}>
                  {initialOf(names, index)}
                </Text>
              </View>
              <Text maxFontSizeMultiplier={LARGEST} numberOfLines={1} style={styles.name}>
                {name}
              </Text>
            </View>
            <FitText maxFontSizeMultiplier={LARGEST} style={styles.amount}>
              {amount}
            </FitText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  people: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    flexGrow: 1,
    flexBasis: '23%',
    minWidth: 84,
    gap: 2,
    paddingHorizontal: 8,
    paddingVertical: 7,
    borderWidth: 1.5,
    borderRadius: radius.md,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  // Two to a row, so that names can be told apart.
  wide: { flexBasis: '45%' },
  pressed: { opacity: 0.7 },
  who: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  circle: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  initial: { fontSize: 13, fontWeight: '800' },
  name: { ...type.caption, flex: 1, color: colors.textMuted },
  amount: { ...type.number, fontSize: 16 },
});
