/*
 * Draws the team's note about a guest as a strip that can be tapped.
 */
import { StyleSheet, Text } from 'react-native';
import { TriangleAlert } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

/** An allergy has to be in sight while the order is taken, not in a sheet. */
export function GuestWarning({ note, onPress }: { note: string | null | undefined; onPress(): void }) {
  // Null, undefined and an empty note all draw nothing, so a caller can pass the note on without
  // checking it.
  if (!note) return null;
  return (
    <PlainButton onPress={onPress} accessibilityLabel={`Ekip notu: ${note}`} style={styles.row} fade={0.6}>
      <TriangleAlert size={18} color={colors.warningText} />
      <Text style={styles.text}>{note}</Text>
    </PlainButton>
  );
}

/**
 * With flex 1 the text takes the width left beside the icon, and a long note wraps there.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    backgroundColor: colors.warningSoft,
  },
  text: { ...type.small, flex: 1, color: colors.warningText, fontWeight: '700' },
});
