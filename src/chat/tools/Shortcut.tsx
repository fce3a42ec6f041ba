import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { badgeCount } from '@/api/formatters';
import { colors, radius, textOn } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

interface ShortcutProps {
  icon: ReactNode;
  label: string;
  count?: number;
  accent: string;
  onPress: () => void;
}

/** A way from the list to another one. */
export function Shortcut({ icon, label, count = 0, accent, onPress }: ShortcutProps) {
  const shown = count > 0 ? badgeCount(count) : null;
  return (
    <Pressable
      onPress={() => {
        haptic.select();
        onPress();
      }}
      role="button"
      aria-label={shown ? `${label}, ${shown} yeni` : label}
      style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
    >
      {icon}
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      {shown && (
        <View style={[styles.count, { backgroundColor: accent }]}>
          <Text allowFontScaling={false} style={[styles.number, { color: textOn(accent) }]}>
            {shown}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    minHeight: 38,
    paddingHorizontal: 13,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  pressed: { backgroundColor: colors.surface3 },
  label: { color: colors.textMuted, fontSize: 13.5, fontWeight: '600' },
  count: {
    minWidth: 19,
    height: 19,
    borderRadius: 10,
    paddingHorizontal: 5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  number: { fontSize: 11.5, fontWeight: '800' },
});
