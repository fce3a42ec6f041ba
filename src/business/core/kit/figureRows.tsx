import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { FitText } from '@/platform/fitText';
import { colors, layout, space, type } from '@/ui/theme';

interface SplitRowProps {
  /** Stands at the left of the row. */
  lead?: ReactNode;
  right: ReactNode;
  /** Stands beneath both, and leaves them the line. */
  under?: ReactNode;
  /** Draws a line between this row and the one above. */
  ruled?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A row of a card. Where one line does not hold it all, `right` moves below. */
export const SplitRow = ({ lead, right, under, ruled, style, children }: SplitRowProps) => (
  <View style={[styles.row, ruled && styles.ruled, style]}>
    {lead}
    <View style={styles.body}>
      <View style={styles.left}>{children}</View>
      <View style={styles.right}>{right}</View>
      {under && <View style={styles.under}>{under}</View>}
    </View>
  </View>
);

interface FigureRowProps extends Omit<SplitRowProps, 'right' | 'children'> {
  label: string;
  sub?: string;
  value: string;
  valueSub?: string;
  /** Colours the value alone. */
  color?: string;
  strong?: boolean;
}

export const FigureRow = ({ label, sub, value, valueSub, color, strong, ...row }: FigureRowProps) => (
  <SplitRow
    {...row}
    right={
      <>
        <FitText style={[type.number, strong && styles.strong, color ? { color } : null]}>{value}</FitText>
        {valueSub ? <Text style={type.caption}>{valueSub}</Text> : null}
      </>
    }
  >
    <Text style={strong ? type.bodyStrong : styles.label}>{label}</Text>
    {sub ? <Text style={type.caption}>{sub}</Text> : null}
  </SplitRow>
);

const styles = StyleSheet.create({
  row: { ...layout.row, gap: space.md, minHeight: 32, paddingVertical: space.sm },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  body: { ...layout.row, flex: 1, flexWrap: 'wrap', columnGap: space.md },
  left: { flexGrow: 1, maxWidth: '100%' },
  label: { ...type.body, color: colors.textMuted },
  right: { marginLeft: 'auto', alignItems: 'flex-end', maxWidth: '100%' },
  under: { flexBasis: '100%' },
  strong: { fontWeight: '800' },
});
