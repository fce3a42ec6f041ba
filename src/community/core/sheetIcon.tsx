import type { LucideIcon } from '@/ui/icons';
import { colors } from '@/ui/theme';

/** The glyph of an action sheet's option. */
export const sheetIcon = (Icon: LucideIcon, destructive = false) => (
  <Icon size={20} color={destructive ? colors.danger : colors.text} />
);
