import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ChevronRight, MapPin } from '@/ui/icons';
import { colors, radius, space, type } from '@/ui/theme';
import type { PlaceGroup } from './profilePlaces';

/** A place that somebody has posted from, and how often. */
export function PlaceRow({ group: { place, n } }: { group: PlaceGroup }) {
  return (
    <Pressable
      onPress={() => router.push(`/topluluk/yer/${place.id}` as Href)}
      role="button"
      aria-label={`${place.label}, ${n} gönderi`}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.tile}>
        <MapPin size={20} color={colors.brandText} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={type.bodyStrong}>
          {place.name}
        </Text>
        <Text numberOfLines={1} style={type.caption}>
          {`${place.label} · ${n} gönderi`}
        </Text>
      </View>
      <ChevronRight size={18} color={colors.textSubtle} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  pressed: { backgroundColor: 'rgba(255,255,255,0.04)' },
  tile: {
    width: 42,
    height: 42,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.brandSoft,
  },
  texts: { flex: 1, gap: 1 },
});
