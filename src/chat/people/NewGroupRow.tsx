import { router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { rowLook } from '@/chat/shared/rowLook';
import { Users } from '@/ui/icons';
import { alpha, colors, layout, type } from '@/ui/theme';

interface NewGroupRowProps {
  accent: string;
  subtitle?: string;
}

/** Opens the screen for a new group. */
export function NewGroupRow({ accent, subtitle }: NewGroupRowProps) {
  return (
    <Pressable
      onPress={() => router.push('/yeni-grup')}
      role="button"
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={({ pressed }) => [rowLook.row, pressed && rowLook.pressed]}
    >
      <View style={[styles.circle, { backgroundColor: alpha(accent, 0.18) }]}>
        <Users size={21} color={accent} />
      </View>
      <View style={rowLook.texts}>
        <Text style={[type.bodyStrong, { color: accent }]}>Yeni grup oluştur</Text>
        {subtitle ? <Text style={rowLook.caption}>{subtitle}</Text> : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  circle: { ...layout.centred, width: 46, height: 46, borderRadius: 23 },
});
