import { use } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { badgeCount } from '@/api/formatters';
import { useAccent } from '../accent';
import { alpha, colors, layout, radius, textOn, type } from '../theme';
import { ShowChip } from './ChipRow';
import { haptic } from './haptic';

export interface ChipProps {
  label: string;
  active?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  count?: number;
}

const LONG_PRESS_MS = 350;

export function Chip({ label, active = false, onPress, onLongPress, count }: ChipProps) {
  const accent = useAccent();
  const show = use(ShowChip);
  return (
    <Pressable
      onLayout={active && show ? (event) => show(event.nativeEvent.layout) : undefined}
      onPress={() => {
        haptic.select();
        onPress?.();
      }}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      hitSlop={6}
      role="tab"
      aria-selected={active}
      style={[styles.chip, active && { backgroundColor: alpha(accent, 0.2), borderColor: alpha(accent, 0.6) }]}
    >
      <Text style={[styles.label, active && styles.activeLabel]}>{label}</Text>
      {count ? (
        <View style={[styles.chipCount, active && { backgroundColor: accent }]}>
          <Text maxFontSizeMultiplier={1.3} style={[styles.chipNumber, active && { color: textOn(accent) }]}>
            {badgeCount(count)}
          </Text>
        </View>
      ) : null}
    </Pressable>
  );
}

export interface CountBadgeProps {
  n?: number | null;
  /** Grey in place of the accent. */
  muted?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function CountBadge({ n, muted = false, style }: CountBadgeProps) {
  const accent = useAccent();
  if (!n) return null;
  return (
    <View style={[styles.badge, { backgroundColor: muted ? colors.surface3 : accent }, style]}>
      <Text allowFontScaling={false} style={[styles.badgeNumber, !muted && { color: textOn(accent) }]}>
        {badgeCount(n)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    ...layout.row,
    ...layout.card,
    justifyContent: 'center',
    gap: 6,
    minHeight: 34,
    minWidth: 44,
    maxWidth: '100%',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    // In a browser a long press would select the label.
    userSelect: 'none',
  },
  label: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.textMuted },
  activeLabel: { color: colors.text },
  chipCount: {
    ...layout.centred,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 5,
    backgroundColor: colors.surface3,
  },
  chipNumber: { ...type.count, fontSize: 11 },
  badge: { ...layout.centred, minWidth: 21, height: 21, borderRadius: 11, paddingHorizontal: 6 },
  badgeNumber: { ...type.count, fontSize: 12 },
});
