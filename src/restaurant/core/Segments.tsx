import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { colors, radius, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

interface SegmentsProps<Key extends string> {
  items: readonly (readonly [key: Key, label: string])[];
  value: Key;
  onChange(key: Key): void;
  style?: StyleProp<ViewStyle>;
}

/** A choice between a few views. In large letters it takes several lines. */
export const Segments = <Key extends string>({ items, value, onChange, style }: SegmentsProps<Key>) => (
  <View role="tablist" style={[styles.row, style]}>
    {items.map(([key, label]) => (
      <Pressable
        key={key}
        role="tab"
        aria-selected={key === value}
        onPress={() => {
          haptic.select();
          onChange(key);
        }}
        style={({ pressed }) => [styles.segment, key === value && styles.chosen, pressed && styles.pressed]}
      >
        <Text numberOfLines={1} style={[styles.label, key === value && styles.chosenLabel]}>
          {label}
        </Text>
      </Pressable>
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
    flexGrow: 1,
    maxWidth: '100%',
    minHeight: 42,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.sm + 1,
  },
  chosen: { backgroundColor: colors.borderStrong },
  pressed: { opacity: 0.7 },
  label: { ...type.small, fontWeight: '600' },
  chosenLabel: { color: colors.text },
});
