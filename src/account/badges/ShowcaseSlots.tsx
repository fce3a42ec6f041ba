/*
 * Draws the showcase as a row of places, first the chosen badges with their buttons, then dashed
 * boxes up to the limit. It keeps no state: moves and removals are reported to the parent, whose
 * new `slots` bring the next picture. Tapping the badge itself opens its sheet.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { badgeTitle, rarityOf } from '@/api/badgeRules';
import type { Badge } from '@/api/records/people';
import { BadgeGlyph, useBadgeSheet } from '@/ui/badges/badgeGlyphs';
import { ChevronLeft, ChevronRight, Plus, X } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { RarityFrame } from '../core/RarityFrame';

/**
 * The frame around it measures `52 + 2 * 11`, that is 74 points, and the empty box is sized to
 * match.
 */
const GLYPH = 52;

interface ShowcaseSlotsProps {
  /**
   * The order is the one shown, and the position in it is what `onMove` reports. Keys must be
   * unique, as they identify the slots.
   */
  slots: readonly Badge[];
  max: number;
  /**
   * `by` is -1 for left and 1 for right. The arrows at both ends are disabled, so no move past the
   * edge is reported.
   */
  onMove: (index: number, by: -1 | 1) => void;
  onRemove: (key: string) => void;
}

/** The places beside the user's name, in order. */
export function ShowcaseSlots({ slots, max, onMove, onRemove }: ShowcaseSlotsProps) {
  // With `max` 3 and one badge this is `[0, 1]`, two empty places. If there are more badges than
  // `max`, it is empty and all badges are still drawn.
  const empty = Array.from({ length: Math.max(0, max - slots.length) }, (_, i) => i);
  return (
    <View style={styles.row}>
      {slots.map((badge, i) => (
        <View key={badge.key} style={styles.slot}>
          <PlainButton aria-label={`Rozet: ${badgeTitle(badge)}`} onPress={() => useBadgeSheet.getState().open(badge)}>
            <RarityFrame rarity={rarityOf(badge)} size={GLYPH} bg={colors.surface}>
              <BadgeGlyph badge={badge} size={GLYPH} />
            </RarityFrame>
          </PlainButton>
          <Text numberOfLines={1} style={styles.label}>
            {badge.label}
          </Text>
          <View style={styles.buttons}>
            <IconBtn label="Sola taşı" disabled={i === 0} onPress={() => onMove(i, -1)}>
              <ChevronLeft size={16} color={colors.text} />
            </IconBtn>
            <IconBtn label="Vitrinden çıkar" onPress={() => onRemove(badge.key)}>
              <X size={14} color={colors.text} />
            </IconBtn>
            <IconBtn label="Sağa taşı" disabled={i === slots.length - 1} onPress={() => onMove(i, 1)}>
              <ChevronRight size={16} color={colors.text} />
            </IconBtn>
          </View>
        </View>
      ))}
      {empty.map((i) => (
        <View key={`empty ${i}`} style={styles.slot}>
          <View role="img" aria-label="Boş vitrin yeri" style={styles.empty}>
            <Plus size={20} color={colors.textFaint} />
          </View>
        </View>
      ))}
      {/* With each change, another badge has come beneath the finger. */}
      <TapShield key={slots.map(({ key }) => key).join()} />
    </View>
  );
}

interface IconBtnProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  children: ReactNode;
}

/**
 * The circle is 28 points wide, and `hitSlop` widens the touch area by 6 on each side to 40.
 */
const IconBtn = ({ label, onPress, disabled = false, children }: IconBtnProps) => (
  <PlainButton
    aria-label={label}
    disabled={disabled}
    onPress={onPress}
    hitSlop={6}
    style={[styles.button, disabled && styles.off]}
    fade={0.6}
  >
    {children}
  </PlainButton>
);

/**
 * Several sizes depend on each other. A slot's least width of 92 is just what its buttons need:
 * three times 28 and two gaps of 4. The empty box is 60 high with margins of 7, which gives the 74
 * of a framed glyph, so empty and filled places line up. Changing one number means adjusting its
 * partners.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.card,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 4,
    paddingVertical: space.md,
    borderRadius: radius.lg,
  },
  slot: { flex: 1, minWidth: 92, minHeight: 130, alignItems: 'center', gap: 6 },
  label: { ...type.caption, color: colors.text, fontWeight: '600', maxWidth: '100%', paddingHorizontal: 4 },
  buttons: { flexDirection: 'row', gap: 4 },
  button: { ...layout.centred, width: 28, height: 28, borderRadius: 14, backgroundColor: colors.surface3 },
  off: { opacity: 0.35 },
  empty: {
    ...layout.centred,
    width: 60,
    height: 60,
    marginVertical: 7,
    borderRadius: radius.md,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
  },
});
