/*
 * Lays out one titled part of the badge screen, with its content in the middle and an optional
 * note below.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { trUpper } from '@/api/formatters';
import { space, type } from '@/ui/theme';

interface BadgeGroupProps {
  /**
   * Passed in ordinary spelling; the group puts it into capitals itself.
   */
  title: string;
  /**
   * Without a text, no line is drawn, so no gap is left for it either.
   */
  footer?: string;
  children: ReactNode;
}

/** A part of the badge screen. Its tiles lie on the page itself. */
export const BadgeGroup = ({ title, footer, children }: BadgeGroupProps) => (
  <View style={styles.group}>
    <Text role="heading" style={styles.title}>
      {trUpper(title)}
    </Text>
    {children}
    {footer ? <Text style={styles.footer}>{footer}</Text> : null}
  </View>
);

const styles = StyleSheet.create({
  group: { gap: space.sm, marginTop: space.lg, paddingHorizontal: space.lg },
  title: { ...type.label, marginHorizontal: 4 },
  footer: { ...type.caption, marginHorizontal: 4 },
});
