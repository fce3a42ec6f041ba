/*
 * Draws a keypad of four rows that holds no text of its own. A press passes the current `value`
 * and the key to `applyKey` and hands the result to `onChange`; the parent must store it and pass
 * it back, or the next key starts from the old text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Delete } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { applyKey } from './keypadRules';

/**
 * The first key of a row also serves as the React key of that row, so it must differ between rows.
 */
const ROWS = [
  ['1', '2', '3'],
  ['4', '5', '6'],
  ['7', '8', '9'],
  [',', '0', 'del'],
];

/**
 * Keys without an entry here are read out as themselves.
 */
const LABELS: Record<string, string> = { del: 'Sil', ',': 'Virgül' };

interface NumericKeypadProps {
  /** The text entered so far, with a decimal comma. */
  value: string;
  onChange: (text: string) => void;
  /**
   * At 0 or below, an empty box of equal size takes the place of the comma, so that 0 stays in the
   * middle column.
   */
  decimals?: number;
}

export function NumericKeypad({ value, onChange, decimals = 4 }: NumericKeypadProps) {
  // A long press on "del" does not come through here: it sends an empty text straight to
  // `onChange`.
  const press = (key: string) => {
    haptic.select();
    onChange(applyKey(value, key, decimals));
  };
  return (
    <View style={styles.pad}>
      {ROWS.map((row) => (
        <View key={row[0]} style={styles.row}>
          {row.map((key) =>
            key === ',' && decimals <= 0 ? (
              <View key={key} style={styles.blank} />
            ) : (
              <PlainButton
                key={key}
                accessibilityLabel={LABELS[key] ?? key}
                onPress={() => press(key)}
                onLongPress={key === 'del' ? () => onChange('') : undefined}
                style={styles.key}
                lit={colors.surface3}
              >
                {key === 'del' ? <Delete size={22} color={colors.text} /> : <Text style={styles.digit}>{key}</Text>}
              </PlainButton>
            ),
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pad: { gap: 8 },
  row: { flexDirection: 'row', gap: 8 },
  key: { ...layout.centred, flex: 1, height: 54, backgroundColor: colors.surface2, borderRadius: radius.md },
  blank: { flex: 1, height: 54, pointerEvents: 'none' },
  digit: { color: colors.text, fontSize: 22, fontWeight: '600' },
});
