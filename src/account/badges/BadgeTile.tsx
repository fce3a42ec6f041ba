/*
 * Draws the tiles of the badge grid, for badges already earned and for those still locked. Both
 * kinds put a framed glyph, a name and perhaps a tag into the same pressable `Tile`, which sets
 * width, border and spoken label. An earned tile leaves its press to the caller, whereas a locked
 * one opens the badge sheet itself.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { badgeTitle, rarityOf } from '@/api/badgeRules';
import type { Badge, CatalogBadge } from '@/api/records/people';
import { useAccent } from '@/ui/accent';
import { BadgeGlyph, useBadgeSheet } from '@/ui/badges/badgeGlyphs';
import { EyeOff } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { RarityFrame } from '../core/RarityFrame';
import { lockedTag } from './badgeChoice';

/**
 * `RarityFrame` adds 22 percent on each side, rounded: `44 + 2 * 10` makes 64 points, which have
 * to fit into the tile's width.
 */
const GLYPH = 44;

interface EarnedTileProps {
  badge: Badge;
  width: number;
  /**
   * Both flags may be set at once. Hiding then wins in the picture: the glyph is faded, the tag
   * says "Gizli" and the accent border is left out. The spoken label still names both, as in "Ad,
   * vitrinde, gizli".
   */
  isHidden: boolean;
  isShown: boolean;
  onPress: () => void;
}

export function EarnedTile({ badge, width, isHidden, isShown, onPress }: EarnedTileProps) {
  const accent = useAccent();
  const title = badgeTitle(badge);
  return (
    <Tile
      label={[title, isShown && 'vitrinde', isHidden && 'gizli'].filter(Boolean).join(', ')}
      width={width}
      outline={isShown && !isHidden ? accent : undefined}
      onPress={onPress}
    >
      <View style={isHidden && styles.hidden}>
        <RarityFrame rarity={rarityOf(badge)} size={GLYPH} animated={false}>
          <BadgeGlyph badge={badge} size={GLYPH} />
        </RarityFrame>
      </View>
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      {isHidden ? (
        <View style={styles.tag}>
          <EyeOff size={12} color={colors.textSubtle} />
          <Text style={styles.tagText}>Gizli</Text>
        </View>
      ) : (
        isShown && <Text style={[styles.tagText, { color: accent }]}>Vitrinde</Text>
      )}
    </Tile>
  );
}

/** A badge still to be earned. Its sheet tells how. */
export function LockedTile({ entry, width }: { entry: CatalogBadge; width: number }) {
  // May come back empty, and then the tile ends with the name.
  const tag = lockedTag(entry);
  return (
    <Tile
      label={`Kilitli rozet: ${entry.label}`}
      width={width}
      onPress={() => useBadgeSheet.getState().open(entry, true)}
    >
      <RarityFrame rarity={rarityOf(entry)} size={GLYPH} animated={false} locked>
        <BadgeGlyph badge={entry} size={GLYPH} />
      </RarityFrame>
      <Text numberOfLines={2} style={[styles.title, styles.subdued]}>
        {entry.label}
      </Text>
      {tag && <Text style={styles.tagText}>{tag}</Text>}
    </Tile>
  );
}

interface TileProps {
  label: string;
  width: number;
  /**
   * Left `undefined`, as `EarnedTile` does for a badge that is not on show, it falls back to the
   * ordinary border colour.
   */
  outline?: string;
  onPress: () => void;
  children: ReactNode;
}

/**
 * The border is present on every tile and only changes colour, so a badge entering the showcase
 * does not shift its neighbours. The label replaces the texts inside for screen readers, which is
 * why callers put the state into it.
 */
const Tile = ({ label, width, outline = colors.border, onPress, children }: TileProps) => (
  <PlainButton
    aria-label={label}
    onPress={onPress}
    style={[styles.tile, { width, borderColor: outline }]}
    lit={colors.surface2}
  >
    {children}
  </PlainButton>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    backgroundColor: colors.surface,
  },
  hidden: { opacity: 0.4 },
  title: { ...type.caption, color: colors.text, fontWeight: '600', textAlign: 'center' },
  subdued: { color: colors.textSubtle },
  tag: { ...layout.row, gap: 4 },
  tagText: { ...type.caption, fontSize: 11, fontWeight: '600' },
});
