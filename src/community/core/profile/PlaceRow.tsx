/*
 * Draws one row of the places tab, built from a group that pairs a place with a number of posts. A
 * tap opens the place's own screen by its id, and the label for screen readers joins the place's
 * label and the number.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { ChevronRight, MapPin } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { PlaceGroup } from './profilePlaces';

/** A place that somebody has posted from, and how often. */
export function PlaceRow({ group: { place, n } }: { group: PlaceGroup }) {
  // The name stands alone on the first line and the label goes with the number on the second; each
  // is cut to one line, so long names can't stretch the row.
  return (
    <PlainButton
      onPress={() => router.push(`/topluluk/yer/${place.id}` as Href)}
      aria-label={`${place.label}, ${n} gönderi`}
      style={styles.row}
      lit={alpha(colors.white, 0.04)}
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
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  row: { ...layout.row, gap: 12, minHeight: 64, paddingHorizontal: space.lg, paddingVertical: space.sm },
  tile: { ...layout.centred, width: 42, height: 42, borderRadius: radius.sm, backgroundColor: colors.brandSoft },
  texts: { flex: 1, gap: 1 },
});
