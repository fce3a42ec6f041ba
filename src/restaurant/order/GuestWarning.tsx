import { Pressable, StyleSheet, Text } from 'react-native';
import { TriangleAlert } from '@/ui/icons';
import { colors, space, type } from '@/ui/theme';

/** An allergy has to be in sight while the order is taken, not in a sheet. */
export function GuestWarning({ note, onPress }: { note: string | null | undefined; onPress(): void }) {
  if (!note) return null;
  return (
    <Pressable
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`Ekip notu: ${note}`}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <TriangleAlert size={18} color={colors.warningText} />
      <Text style={styles.text}>{note}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    backgroundColor: colors.warningSoft,
  },
  pressed: { opacity: 0.6 },
  text: { ...type.small, flex: 1, color: colors.warningText, fontWeight: '700' },
});
