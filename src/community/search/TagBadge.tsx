import { StyleSheet, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { Hash } from '@/ui/icons';
import { alpha, layout } from '@/ui/theme';

/** Stands for a hashtag where a person would have a photo. */
export function TagBadge({ size }: { size: number }) {
  const accent = useAccent();
  return (
    <View style={[styles.badge, { width: size, height: size, backgroundColor: alpha(accent, 0.16) }]}>
      <Hash size={size * 0.48} color={accent} />
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { ...layout.centred, flexShrink: 0, borderRadius: 999 },
});
