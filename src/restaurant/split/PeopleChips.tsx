/*
 * Lays out the people of a split as a grid of equally wide chips with colour, initial, name and
 * amount. The number of columns follows from the window's width, the size of the letters and the
 * number of people. A person is known by index alone: it picks name, amount and colour and is what
 * a tap gives back, so names and amounts have to be in the same order.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { inRows } from '../core/inRows';
import { amountText, initialOf, nameOf, person } from './splitRules';

/** Larger letters than these would leave no room for the bill. */
const LARGEST = 1.5;
/** With less room, the names of four side by side would be cut off. */
const WIDTH_FOR_FOUR = 390;

interface PeopleChipsProps {
  names: readonly string[];
  /**
   * Needs an entry for each name, as it is read at the name's index without a check.
   */
  amounts: readonly number[];
  /** Nobody is marked where everybody pays the same. */
  marked: number | null;
  onPress(index: number): void;
}

/**
 * With room for four, five people need two rows and get 3 columns, three and two; six get three
 * and three. There has to be at least one name, as none would make the columns 0 / 0.
 */
export function PeopleChips({ names, amounts, marked, onPress }: PeopleChipsProps) {
  const { width } = useWindowDimensions();
  // In large letters two to a row, so that names can be told apart.
  const most = useLargeLetters() ? 2 : width < WIDTH_FOR_FOUR ? 3 : 4;
  // Rows as even as they can be: two and two rather than three and one.
  const columns = Math.ceil(names.length / Math.ceil(names.length / most));
  // Rows are made of indices, not names, since two people may have the same name; the first index
  // of a row is also its key.
  const people = names.map((_, index) => index);
  return (
    <View style={styles.people}>
      {inRows(people, columns).map((row) => (
        <View key={row[0]} style={styles.row}>
          {Array.from({ length: columns }, (_, place) => {
            // Undefined in the unfilled places of the last row. Their empty cells are still drawn,
            // so five people in 3 columns keep the same width in both rows.
            const index = row[place];
            return (
              <View key={place} style={layout.fill}>
                {index !== undefined && (
                  <PersonChip
                    index={index}
                    names={names}
                    amount={amountText(amounts[index]!)}
                    isMarked={index === marked}
                    onPress={() => onPress(index)}
                  />
                )}
              </View>
            );
          })}
        </View>
      ))}
    </View>
  );
}

interface PersonChipProps {
  index: number;
  names: readonly string[];
  amount: string;
  isMarked: boolean;
  onPress(): void;
}

/**
 * The initial ignores the phone's letter size because its circle is fixed at 24; name and amount
 * grow with it up to LARGEST.
 */
function PersonChip({ index, names, amount, isMarked, onPress }: PersonChipProps) {
  const { bg, fg } = person(index);
  const name = nameOf(names, index);
  return (
    <PlainButton
      onPress={onPress}
      accessibilityLabel={`${name}, ${amount} lira`}
      accessibilityHint={isMarked ? 'Adını yazmak için dokunun' : 'Seçmek için dokunun'}
      accessibilityState={{ selected: isMarked }}
      style={[styles.chip, isMarked && { borderColor: bg, backgroundColor: alpha(bg, 0.16) }]}
      fade={0.7}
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
    </PlainButton>
  );
}

/**
 * An unmarked chip has a border of the same width, so marking one changes colours and moves
 * nothing.
 */
const styles = StyleSheet.create({
  people: { gap: 6 },
  row: { flexDirection: 'row', gap: 6 },
  chip: {
    gap: 2,
    paddingHorizontal: 8,
    paddingVertical: 7,
    borderWidth: 1.5,
    borderRadius: radius.md,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  who: { ...layout.row, gap: 6 },
  circle: { ...layout.centred, width: 24, height: 24, borderRadius: 12 },
  initial: { fontSize: 13, fontWeight: '800' },
  name: { ...type.caption, flex: 1, color: colors.textMuted },
  amount: { ...type.number, fontSize: 16 },
});
