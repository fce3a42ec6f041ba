/*
 * Draws one line of a bill as a button, with its name, quantity and a note on the left, and a dot
 * for each owner beside the total on the right. An owner's number is turned into a colour by the
 * same function as on the people's chips, so dot and person match. Without onPress the button is
 * disabled and has neither role nor hint, and the line is only there to be read.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TableLine } from '@/api/records/restaurant';
import { noBrowserMenu } from '@/platform/browserTouch';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { amountText, person } from './splitRules';

interface BillLineProps {
  line: TableLine;
  /**
   * Indices of people, which also serve as keys of the dots, so none may occur twice.
   */
  owners: readonly number[];
  sub: string;
  /** Nobody pays for some of it yet. */
  isOpen?: boolean;
  /** Colours the line of somebody who has it alone. */
  tint?: string;
  /** Absent where the line cannot be given to anybody. */
  onPress?: () => void;
  /**
   * Goes together with onPress, since the button is disabled whenever that is absent.
   */
  onLongPress?: () => void;
}

export function BillLine({
  line: { name, qty, total },
  owners,
  sub,
  isOpen,
  tint,
  onPress,
  onLongPress,
}: BillLineProps) {
  // Only a whole number above 1 is written as a count: 3 gives ×3, while 1 and 0.5 show the name
  // alone.
  const many = Number.isInteger(qty) && qty > 1;
  const amount = amountText(total);
  return (
    <PlainButton
      {...noBrowserMenu}
      disabled={!onPress}
      onPress={onPress}
      onLongPress={onLongPress}
      role={onPress && 'button'}
      accessibilityLabel={`${name}${many ? ` ${qty} adet` : ''}, ${amount} lira, ${sub}`}
      accessibilityHint={onPress && 'Seçili kişiye verir; uzun basınca herkese böler'}
      style={[styles.line, tint && { borderColor: alpha(tint, 0.5), backgroundColor: alpha(tint, 0.12) }]}
      fade={0.7}
    >
      <View style={styles.texts}>
        <Text style={type.bodyStrong}>{many ? `${name} ×${qty}` : name}</Text>
        <Text style={isOpen ? styles.open : type.small}>{sub}</Text>
      </View>
      <View style={styles.right}>
        <View style={styles.dots}>
          {owners.map((owner) => (
            <View key={owner} style={[styles.dot, { backgroundColor: person(owner).bg }]} />
          ))}
        </View>
        <Text style={type.number}>{amount}</Text>
      </View>
    </PlainButton>
  );
}

/**
 * Each dot covers 5 of the one before it. The padding of the row makes up for the negative margin
 * of the first.
 */
const styles = StyleSheet.create({
  line: {
    ...layout.row,
    ...layout.card,
    minHeight: 60,
    flexWrap: 'wrap',
    columnGap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    // In a browser a long press would select the text.
    userSelect: 'none',
  },
  texts: { flexGrow: 1, flexBasis: 150, gap: 2 },
  open: { ...type.small, color: colors.warningText },
  right: { ...layout.row, gap: space.sm, marginLeft: 'auto' },
  dots: { flexDirection: 'row', paddingLeft: 5 },
  dot: { width: 16, height: 16, marginLeft: -5, borderRadius: 8, borderWidth: 2, borderColor: colors.surface },
});
