import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

export interface ChipRowProps {
  /** The chips; one of them is active. */
  children?: ReactNode;
  /** Other content after the chips, such as a button. */
  after?: ReactNode;
  /** Space at both ends. */
  edge?: number;
  style?: StyleProp<ViewStyle>;
}

/** A row of chips that scrolls sideways. */
export function ChipRow({ children, after, edge = 16, style }: ChipRowProps) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.row, style]}
      contentContainerStyle={[styles.content, { paddingHorizontal: edge }]}
    >
      <View role="tablist" style={styles.content}>
        {children}
      </View>
      {after}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  content: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
