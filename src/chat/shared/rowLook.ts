import { StyleSheet } from 'react-native';
import { alpha, colors, type } from '@/ui/theme';

/** The look of a row with a round picture and two lines of text. */
export const rowLook = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 66,
    paddingHorizontal: 16,
    paddingVertical: 9,
    userSelect: 'none',
  },
  pressed: { backgroundColor: alpha(colors.white, 0.04) },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  caption: { ...type.small, color: colors.textSubtle },
});
