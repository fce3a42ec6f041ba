/*
 * Draws a chip with the name of a branch. Access flags feed the request for the branch list, and
 * that list decides whether a press may open the picker. Without a list the chip is disabled and
 * shows no arrow.
 */
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import type { BranchRef } from '@/api/records/business';
import { ChevronDown, Store } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useBizAccess, useBranches, useBranchName, useForgetForeignBranch } from './bizHooks';
import { pickBranch } from './pickBranch';

interface BranchButtonProps {
  style?: StyleProp<ViewStyle>;
  /** Also offers "all branches". */
  allowAll?: boolean;
  /** The branch on the screen, where that may be another than the selected one. */
  shown?: BranchRef | null;
}

/** Shows the selected branch; users with access can switch it. */
export function BranchButton({ style, allowAll = true, shown }: BranchButtonProps) {
  const { v11, needsTenant } = useBizAccess();
  // The flag is false when the server lacks the business permissions or a platform owner has not
  // opened a tenant.
  const { data: list } = useBranches(v11 && !needsTenant);
  const name = useBranchName();
  useForgetForeignBranch(list);

  // `||` also passes over an empty name, so the chip falls back to the selected branch.
  const text = shown?.name || name;
  const canSwitch = list?.can_switch === true;

  return (
    <PlainButton
      accessibilityLabel={`Şube: ${text}${canSwitch ? '. Değiştir' : ''}`}
      disabled={!canSwitch}
      onPress={() => pickBranch(list, allowAll, shown?.id)}
      hitSlop={6}
      style={[styles.chip, style]}
      fade={0.8}
    >
      <Store size={15} color={colors.textMuted} style={styles.icon} />
      <Text maxFontSizeMultiplier={1.3} style={styles.text} numberOfLines={1}>
        {text}
      </Text>
      {canSwitch && <ChevronDown size={15} color={colors.textMuted} style={styles.icon} />}
    </PlainButton>
  );
}

/**
 * The chip is at most 180 wide and only its text shrinks, so a long name is cut while the icons
 * keep their size.
 */
const styles = StyleSheet.create({
  chip: {
    ...layout.row,
    ...layout.card,
    minHeight: 34,
    maxWidth: 180,
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
  },
  icon: { flexShrink: 0 },
  text: { flexShrink: 1, color: colors.text, fontSize: 13.5, fontWeight: '600' },
});
