import { useQuery } from '@tanstack/react-query';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { RarityFrame } from '@/account/core/RarityFrame';
import { getApi } from '@/api/apiFactory';
import { badgeTitle, RARITY_LABEL, rarityOf } from '@/api/badgeRules';
import { formatLongDate } from '@/api/formatters';
import type { Badge, CatalogBadge } from '@/api/records/people';
import { useSession } from '@/api/sessionStore';
import { BadgeGlyph, RARITY_TINT, useBadgeSheet } from '@/ui/badges/badgeGlyphs';
import { MY_BADGES_KEY } from '@/ui/badges/badgeSheetStore';
import { GrabHandle } from '@/ui/GrabHandle';
import { Lock } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { Backdrop, bottomPanel, PanelWindow } from '@/ui/PanelWindow';
import { colors, layout, radius, space, type } from '@/ui/theme';

export { MY_BADGES_KEY } from '@/ui/badges/badgeSheetStore';

const CATALOG_STALE_MS = 600_000;
const GLYPH = 84;

/** Adds missing facts from the badge catalogue. */
function completed(badge: Badge, catalog: readonly CatalogBadge[] | undefined): Badge {
  const entry = catalog?.find(({ key }) => key === badge.key);
  if (!entry) return badge;
  return {
    ...entry,
    ...badge,
    desc: badge.desc || entry.desc,
    how: badge.how || entry.how,
    rarity: badge.rarity || entry.rarity,
  };
}

function earnedPrefix(badge: Badge): string {
  if (badge.manual) return 'Verildi: ';
  return badge.key === 'veteran' ? 'Ulaşıldı: ' : 'Kazanıldı: ';
}

/** Shows one badge, whichever screen it was tapped on. */
export function BadgeSheet() {
  const { badge: opened, locked, close } = useBadgeSheet();
  const signedIn = useSession((state) => Boolean(state.token));
  const { data } = useQuery({
    queryKey: MY_BADGES_KEY,
    queryFn: () => getApi().myBadges(),
    staleTime: CATALOG_STALE_MS,
    enabled: signedIn && Boolean(opened && !opened.desc && opened.rarity),
  });
  if (!opened) return null;
  return (
    <PanelWindow label="Rozet" panel={opened.key} onClose={close}>
      <Backdrop onPress={close} entering={motion.fadeIn} />
      <Panel badge={completed(opened, data?.catalog)} locked={locked} />
    </PanelWindow>
  );
}

function Panel({ badge, locked }: { badge: Badge; locked: boolean }) {
  const insets = useSafeAreaInsets();
  const rarity = rarityOf(badge);
  const tint = RARITY_TINT[rarity].fg;
  return (
    <Animated.View style={styles.sheet} entering={motion.sheetIn}>
      <ScrollView bounces={false} contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}>
        <GrabHandle />
        <View>
          <RarityFrame rarity={rarity} size={GLYPH} locked={locked} bg={colors.surface}>
            <BadgeGlyph badge={badge} size={GLYPH} />
          </RarityFrame>
          {locked && (
            <View style={styles.lock}>
              <Lock size={16} color={colors.white} />
            </View>
          )}
        </View>
        <Text style={[type.title, styles.centred]}>{badgeTitle(badge)}</Text>
        {badge.rarity ? (
          <View style={[styles.rarity, { borderColor: tint }]}>
            <Text style={[styles.rarityText, { color: tint }]}>{RARITY_LABEL[rarity]}</Text>
          </View>
        ) : null}
        {badge.desc ? <Text style={[type.body, styles.centred, styles.muted]}>{badge.desc}</Text> : null}
        {locked ? <HowToEarn how={badge.how} /> : <Earned badge={badge} />}
        {badge.note ? <Text style={[type.caption, styles.centred, styles.note]}>Not: {badge.note}</Text> : null}
      </ScrollView>
    </Animated.View>
  );
}

function HowToEarn({ how }: { how: string | null | undefined }) {
  if (!how) return null;
  return (
    <View style={styles.how}>
      <Text style={[type.label, styles.centred]}>NASIL KAZANILIR</Text>
      <Text style={[type.body, styles.centred]}>{how}</Text>
    </View>
  );
}

function Earned({ badge }: { badge: Badge }) {
  const caption = [type.caption, styles.centred];
  return (
    <>
      {badge.since ? (
        <Text style={caption}>
          {earnedPrefix(badge)}
          {formatLongDate(badge.since)}
        </Text>
      ) : null}
      {badge.granted_by ? <Text style={[caption, styles.muted]}>{badge.granted_by} tarafından verildi</Text> : null}
      {badge.expires_at ? <Text style={caption}>Son geçerlilik: {formatLongDate(badge.expires_at)}</Text> : null}
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { ...bottomPanel, maxHeight: '88%' },
  content: { alignItems: 'center', gap: 8, padding: 24 },
  lock: {
    ...layout.centred,
    position: 'absolute',
    right: 6,
    bottom: 6,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
    borderColor: colors.surface,
    backgroundColor: '#3f3f46',
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  rarity: { borderWidth: 1, borderRadius: radius.pill, paddingHorizontal: 10, paddingVertical: 3 },
  rarityText: { fontSize: 12, fontWeight: '700', letterSpacing: 0.4 },
  how: {
    alignSelf: 'stretch',
    gap: space.xs,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.bgElevated,
  },
  note: { color: colors.warning },
});
