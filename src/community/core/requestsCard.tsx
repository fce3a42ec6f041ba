/*
 * Draws a card with the number of waiting follow requests and opens their screen when pressed. The
 * count comes from the parent, as nothing is fetched here; Feed puts the card above the posts of
 * followed accounts.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useAccent } from '@/ui/accent';
import { ChevronRight, Users } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CommunityRoutes } from './communityRoutes';

/** Leads to the follow requests that wait for the user. Without any there is no card. */
export function RequestsCard({ count }: { count: number }) {
  // The hook stands before the early return because React needs the same hooks in each render,
  // also when the count goes from 0 to 1.
  const accent = useAccent();
  // Zero and negative counts both leave nothing on screen, not even the card's margin.
  if (count <= 0) return null;
  return (
    <PlainButton onPress={() => router.push(CommunityRoutes.requests)} style={styles.card} fade={0.85}>
      <View style={[styles.tile, { backgroundColor: alpha(accent, 0.18) }]}>
        <Users size={20} color={accent} />
      </View>
      <View style={layout.fill}>
        <Text style={type.bodyStrong}>Takip istekleri</Text>
        <Text style={type.small}>{`${count} kişi seni takip etmek istiyor`}</Text>
      </View>
      <ChevronRight size={18} color={colors.textSubtle} />
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  card: {
    ...layout.row,
    ...layout.card,
    gap: 12,
    marginHorizontal: space.md,
    marginBottom: 14,
    padding: 10,
    borderRadius: radius.md,
  },
  tile: { ...layout.centred, width: 40, height: 40, borderRadius: radius.sm },
});
