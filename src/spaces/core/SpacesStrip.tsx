import { type Href, router } from 'expo-router';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { SpaceRow } from '@/api/records/spaces';
import { sideways } from '@/platform/rowEnds';
import { Plus, Users } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { SpaceIcon } from './spaceKit';
import { useMySpaces } from './spaceQueries';
import { SpaceRoutes } from './spaceRoutes';

const ICON = 52;

const setUp = () => router.push(SpaceRoutes.setup as Href);

/** The user's spaces, at the top of the community. Nothing is drawn while they are unknown. */
export function SpacesStrip() {
  const { data } = useMySpaces();
  if (!data) return null;
  if (!data.spaces.length) return <FirstSpace />;
  return (
    <View style={styles.strip}>
      <Text role="heading" style={styles.heading}>
        Toplulukların
      </Text>
      <ScrollView {...sideways} contentContainerStyle={styles.tiles}>
        {data.spaces.map((space) => (
          <SpaceTile key={space.id} space={space} />
        ))}
        <PlainButton onPress={setUp} aria-label="Topluluk kur" style={styles.tile}>
          <View style={styles.newIcon}>
            <Plus size={22} color={colors.textMuted} />
          </View>
          <Text numberOfLines={1} style={styles.name}>
            Kur
          </Text>
        </PlainButton>
      </ScrollView>
    </View>
  );
}

function SpaceTile({ space: { id, name, initials, active } }: { space: SpaceRow }) {
  return (
    <PlainButton
      onPress={() => router.push(SpaceRoutes.home(id) as Href)}
      aria-label={active ? `${name}, yeni etkinlik` : name}
      style={styles.tile}
    >
      <View>
        <SpaceIcon initials={initials} size={ICON} />
        {active && <View testID="active" style={styles.dot} />}
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </PlainButton>
  );
}

function FirstSpace() {
  return (
    <PlainButton onPress={setUp} style={styles.card}>
      <Users size={22} color={colors.brandText} />
      <View style={layout.fill}>
        <Text style={type.bodyStrong}>Kendi topluluğunu kur</Text>
        <Text style={type.small}>Odalar, roller, davet · 30 saniyede hazır</Text>
      </View>
      <Plus size={20} color={colors.textMuted} />
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  strip: { paddingTop: 10 },
  heading: { ...type.label, paddingHorizontal: 16 },
  tiles: { gap: 10, paddingHorizontal: 16, paddingVertical: 10 },
  tile: { width: 64, alignItems: 'center', gap: 5 },
  name: { ...type.caption, maxWidth: 64, color: colors.textMuted },
  newIcon: {
    ...layout.centred,
    width: ICON,
    height: ICON,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    borderRadius: 0.3 * ICON,
  },
  dot: {
    position: 'absolute',
    top: -3,
    right: -3,
    width: 12,
    height: 12,
    borderWidth: 2,
    borderColor: colors.bg,
    borderRadius: 6,
    backgroundColor: '#a78bfa',
  },
  card: { ...layout.row, gap: 12, margin: 12, padding: 14, borderRadius: radius.md, backgroundColor: colors.surface },
});
