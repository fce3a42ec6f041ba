/*
 * Shows the field for one person's amount and, while something of the bill is left, a button that
 * adds the rest. It keeps no state: what is typed goes up through onType and comes back in typed,
 * and the sum behind the button is worked out by whoever passes onRest.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Plus } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button, PlainInput } from '@/ui/uiKit';
import { amountText } from './splitRules';

interface AmountPanelProps {
  /** The selected person's. */
  name: string;
  /**
   * The text as it was entered, not a number, so half-written input is not reshaped under the
   * fingers.
   */
  typed: string;
  onType(text: string): void;
  /**
   * At 0 or below the button is gone, so there is no rest to add once the bill is covered.
   */
  left: number;
  onRest(): void;
}

/** How much one person pays. */
export const AmountPanel = ({ name, typed, onType, left, onRest }: AmountPanelProps) => (
  <View style={styles.panel}>
    <Text style={type.heading}>{name} ne kadar ödeyecek?</Text>
    <View style={styles.box}>
      <PlainInput
        value={typed}
        onChangeText={onType}
        placeholder="0"
        aria-label={`${name} tutarı`}
        keyboardType="decimal-pad"
        maxFontSizeMultiplier={1.5}
        selectTextOnFocus
        style={styles.amount}
      />
      <Text maxFontSizeMultiplier={1.5} style={styles.sign}>
        ₺
      </Text>
    </View>
    {left > 0 && (
      <Button
        title={`Kalan ${amountText(left)} ₺ ekle`}
        variant="secondary"
        icon={<Plus size={18} color={colors.text} />}
        onPress={onRest}
      />
    )}
  </View>
);

const styles = StyleSheet.create({
  panel: { gap: space.md, paddingTop: space.sm },
  box: {
    ...layout.row,
    minHeight: 76,
    gap: space.sm,
    paddingHorizontal: space.lg,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: colors.borderStrong,
    backgroundColor: colors.surface,
  },
  amount: { fontSize: 36, fontWeight: '700', fontVariant: ['tabular-nums'] },
  sign: { fontSize: 28, color: colors.textSubtle },
});
