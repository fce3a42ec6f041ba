import { StyleSheet, Text, View } from 'react-native';
import { badgeTitle } from '@/api/badgeRules';
import type { Badge } from '@/api/records/people';
import { PlainButton } from '../kit/PlainButton';
import { colors, layout } from '../theme';
import { BadgeSvg, isKnownBadge } from './badgeArt';
import { useBadgeSheet } from './badgeSheetStore';
import { Medallion } from './Medallion';

export { badgeTitle as badgeLabel } from '@/api/badgeRules';
export { BadgeSvg, SEAL } from './badgeArt';
export { RARITY_TINT } from './badgePalette';
export { useBadgeSheet } from './badgeSheetStore';

/** Any badge, as a square of `size` points. */
export function BadgeGlyph({ badge, size }: { badge: Badge; size: number }) {
  if (!isKnownBadge(badge.key)) return <Medallion badge={badge} size={size} />;
  return <BadgeSvg badge={{ key: badge.key, tier: badge.level ?? badge.tier }} size={size} />;
}

interface BadgeIconProps {
  badge: Badge;
  size?: number;
  /** A tap opens the badge's sheet. */
  interactive?: boolean;
}

export function BadgeIcon({ badge, size = 16, interactive = true }: BadgeIconProps) {
  if (!interactive) return <BadgeGlyph badge={badge} size={size} />;
  return (
    <PlainButton
      style={styles.touch}
      aria-label={`Rozet: ${badgeTitle(badge)}`}
      onPress={() => useBadgeSheet.getState().open(badge)}
    >
      <BadgeGlyph badge={badge} size={size} />
    </PlainButton>
  );
}

interface BadgeRowProps {
  badges: readonly Badge[] | null | undefined;
  size?: number;
  max?: number;
  interactive?: boolean;
}

/** The badges next to a name. */
export function BadgeRow({ badges, size = 15, max = 3, interactive = false }: BadgeRowProps) {
  const visible = badges?.filter((badge) => !badge.hidden) ?? [];
  if (!visible.length) return null;
  const more = visible.length - max;
  return (
    <View style={layout.row}>
      <View style={styles.icons}>
        {visible.slice(0, max).map((badge) => (
          <BadgeIcon key={badge.key} badge={badge} size={size} interactive={interactive} />
        ))}
      </View>
      {more > 0 && <Text style={styles.more}>+{more}</Text>}
    </View>
  );
}

/** The seal of the product's own team. */
export function VerifiedSeal({ size = 16 }: { size?: number }) {
  return <BadgeSvg badge={{ key: 'mirelo_team' }} size={size} />;
}

const styles = StyleSheet.create({
  // Enlarges the touch area by six points without changing the layout.
  touch: { padding: 6, margin: -6 },
  icons: { ...layout.row, gap: 3 },
  more: { marginLeft: 2, color: colors.textSubtle, fontSize: 11, fontWeight: '600' },
});
