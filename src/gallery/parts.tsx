import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { colors, layout, type } from '@/ui/theme';

/** A named specimen on a page of the gallery. */
export function Specimen({ name, children, row = false }: { name: string; children: ReactNode; row?: boolean }) {
  return (
    <View style={styles.specimen}>
      <Text style={type.caption}>{name}</Text>
      <View style={row ? styles.row : styles.column}>{children}</View>
    </View>
  );
}

/** The space that a screen would give to what is drawn inside. */
export const Frame = ({ children, height }: { children: ReactNode; height?: number }) => (
  <View style={[styles.frame, { height }]}>{children}</View>
);

const styles = StyleSheet.create({
  specimen: { paddingHorizontal: 16, paddingTop: 16, gap: 8 },
  row: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  column: { gap: 10 },
  frame: { borderWidth: 1, borderColor: colors.border, marginHorizontal: -8 },
});
