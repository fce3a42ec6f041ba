import { StyleSheet, Text } from 'react-native';
import { type LucideIcon, X } from '@/ui/icons';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

interface FilterChipProps {
  label: string;
  on: boolean;
  icon?: LucideIcon;
  /** Shows a cross while on: a tap removes the filter. */
  removable?: boolean;
  accent: string;
  onPress: () => void;
}

export function FilterChip({ label, on, icon: Icon, removable = false, accent, onPress }: FilterChipProps) {
  const color = on ? colors.text : colors.textMuted;
  return (
    <PlainButton
      onPress={() => {
        haptic.select();
        onPress();
      }}
      hitSlop={6}
      accessibilityState={{ selected: on }}
      // In a browser a button is never selected, but may be pressed in.
      aria-pressed={on}
      style={[styles.chip, on && { backgroundColor: alpha(accent, 0.2), borderColor: alpha(accent, 0.6) }]}
    >
      {Icon && <Icon size={15} color={color} />}
      <Text numberOfLines={1} style={[styles.label, { color }]}>
        {label}
      </Text>
      {removable && on && <X size={14} color={color} />}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  chip: {
    ...layout.row,
    ...layout.card,
    gap: 6,
    minHeight: 36,
    maxWidth: 200,
    paddingHorizontal: 13,
    borderRadius: radius.pill,
    userSelect: 'none',
  },
  label: { fontSize: 14, fontWeight: '600', flexShrink: 1 },
});
