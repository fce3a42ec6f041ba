import { Pressable, StyleSheet, Text } from 'react-native';
import { ChevronRight } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';

export function SectionLink({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="link"
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Text role="heading" style={[type.label, layout.fill]}>
        {label}
      </Text>
      <ChevronRight size={16} color={colors.textSubtle} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { ...layout.row, gap: 4, paddingHorizontal: 4 },
  pressed: { opacity: 0.7 },
});
