import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { Sheet, type SheetProps } from '@/ui/Sheet';
import { colors, type } from '@/ui/theme';

interface FormSheetProps extends Pick<SheetProps, 'open' | 'onClose' | 'title' | 'subtitle'> {
  children: ReactNode;
  error: string | null;
  /** Below the fields, and not scrolled with them. */
  actions: ReactNode;
}

/** A sheet with form fields, an error line and buttons. */
export function FormSheet({ children, error, actions, ...sheet }: FormSheetProps) {
  return (
    <Sheet {...sheet} contentStyle={styles.form}>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.scroll} contentContainerStyle={styles.fields}>
        {children}
      </ScrollView>
      {error ? (
        <Text role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
          {error}
        </Text>
      ) : null}
      {actions}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: 10, paddingHorizontal: 20, paddingBottom: 8 },
  scroll: { flexGrow: 0, flexShrink: 1, marginHorizontal: -20 },
  fields: { gap: 10, paddingHorizontal: 20, paddingTop: 4 },
  error: { ...type.small, color: colors.dangerText },
});
