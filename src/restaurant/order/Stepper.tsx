import { StyleSheet, Text, View } from 'react-native';
import { Minus, Plus } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';

interface StepperProps {
  qty: number;
  onMinus(): void;
  onPlus(): void;
}

/** Whoever uses it keeps the limits. */
export const Stepper = ({ qty, onMinus, onPlus }: StepperProps) => (
  <View style={styles.row}>
    <IconButton label="Azalt" size={44} onPress={onMinus}>
      <Minus size={20} color={colors.text} />
    </IconButton>
    <Text maxFontSizeMultiplier={1.4} style={styles.qty}>
      {qtyText(qty)}
    </Text>
    <IconButton label="Artır" size={44} onPress={onPlus}>
      <Plus size={20} color={colors.text} />
    </IconButton>
  </View>
);

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    alignSelf: 'flex-start',
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  qty: { ...type.number, minWidth: 30, textAlign: 'center' },
});
