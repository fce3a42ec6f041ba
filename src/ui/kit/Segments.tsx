import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { colors, layout, radius, type } from '../theme';
import { haptic } from './haptic';
import { PlainButton } from './PlainButton';

export interface SegmentsProps<Key extends string | number> {
  items: readonly (readonly [key: Key, label: string, spoken?: string])[];
  value: Key;
  onChange(key: Key): void;
  /** Fits into the head of a card. */
  small?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A choice between a few views. In large letters it takes several lines. */
export const Segments = <Key extends string | number>({
  items,
  value,
  onChange,
  small = false,
  style,
}: SegmentsProps<Key>) => (
  <View role="tablist" style={[styles.row, style]}>
    {items.map(([key, label, spoken]) => (
      <PlainButton
        key={key}
        role="tab"
        aria-label={spoken}
        aria-selected={key === value}
        hitSlop={small ? 6 : 0}
        onPress={() => {
          if (key === value) return;
          haptic.select();
          onChange(key);
        }}
        style={[styles.segment, small && styles.small, key === value && styles.chosen]}
        fade={0.7}
      >
        <Text numberOfLines={1} style={[styles.label, key === value && styles.chosenLabel]}>
          {label}
        </Text>
      </PlainButton>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 3,
    padding: 3,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  segment: {
    ...layout.centred,
    flexGrow: 1,
    maxWidth: '100%',
    minHeight: 42,
    paddingHorizontal: 14,
    borderRadius: radius.sm + 1,
  },
  small: { minHeight: 30, paddingHorizontal: 12 },
  chosen: { backgroundColor: colors.borderStrong },
  label: { ...type.small, fontWeight: '600' },
  chosenLabel: { color: colors.text },
});
