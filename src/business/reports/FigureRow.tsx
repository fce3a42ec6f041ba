import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { colors, space, type } from '@/ui/theme';

interface FigureRowProps {
  /** Stands before the label. */
  lead?: ReactNode;
  label: string;
  sub?: string;
  value: string;
  valueSub?: string;
  /** Of the value. */
  color?: string;
  strong?: boolean;
  /** Draws the line that parts it from the row above. */
  ruled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A name and its figure, one below the other where a line does not hold both. */
export function FigureRow({ lead, label, sub, value, valueSub, color, strong, ruled, style }: FigureRowProps) {
  return (
    <View style={[styles.row, ruled && styles.ruled, style]}>
      {lead}
      <View style={styles.body}>
        <View style={styles.name}>
          <Text style={strong ? type.bodyStrong : styles.label}>{label}</Text>
          {sub ? <Text style={type.caption}>{sub}</Text> : null}
        </View>
        <View style={styles.figure}>
          <Text style={[type.number, strong && styles.strong, color ? { color } : null]}>{value}</Text>
          {valueSub ? <Text style={type.caption}>{valueSub}</Text> : null}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, minHeight: 32, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  body: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.md },
  name: { flexGrow: 1, flexShrink: 1 },
  label: { ...type.body, color: colors.textMuted },
  figure: { marginLeft: 'auto', alignItems: 'flex-end', maxWidth: '100%' },
  strong: { fontWeight: '800' },
});
