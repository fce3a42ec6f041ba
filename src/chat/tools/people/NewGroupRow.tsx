/*
 * Draws one pressable row that pushes the '/yeni-grup' route onto the stack, keeping no state of
 * its own.
 */
import { router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Users } from '@/ui/icons';
import { alpha, colors, type } from '@/ui/theme';

interface NewGroupRowProps {
  /**
   * Colours the icon and title at full strength, and the circle behind the icon at 0.18 alpha.
   */
  accent: string;
  /**
   * An empty string counts as absent: no second line is rendered.
   */
  subtitle?: string;
}

/** Leads from the people to a group of them. */
export function NewGroupRow({ accent, subtitle }: NewGroupRowProps) {
  return (
    <Pressable
      onPress={() => router.push('/yeni-grup')}
      role="button"
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.circle, { backgroundColor: alpha(accent, 0.18) }]}>
        <Users size={21} color={accent} />
      </View>
      <View style={styles.texts}>
        <Text style={[type.bodyStrong, { color: accent }]}>Yeni grup oluştur</Text>
        {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
      </View>
    </Pressable>
  );
}

/**
 * The circle is round because its radius of 23 is half of its 46 sides, so resize them together.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 66,
    paddingHorizontal: 16,
    paddingVertical: 9,
  },
  pressed: { backgroundColor: alpha(colors.white, 0.04) },
  circle: { width: 46, height: 46, borderRadius: 23, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
  subtitle: { ...type.small, color: colors.textSubtle },
});
