import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { Row } from '@/ui/uiKit';

/** The frame of one row between the fields of a form. */
export const RowFrame = ({ children }: { children: ReactNode }) => <View style={styles.frame}>{children}</View>;

interface AddRowProps {
  icon: LucideIcon;
  /** What a tap adds, as in "Şarkı ekle". */
  label: string;
  onPress: () => void;
}

/** Adds an optional part to a form. */
export const AddRow = ({ icon: Icon, label, onPress }: AddRowProps) => (
  <RowFrame>
    <Row
      icon={<Icon size={18} color={colors.textMuted} />}
      title={`${label} (isteğe bağlı)`}
      label={label}
      onPress={onPress}
      last
    />
  </RowFrame>
);

const styles = StyleSheet.create({
  frame: { ...layout.card, borderRadius: radius.md, overflow: 'hidden' },
});
