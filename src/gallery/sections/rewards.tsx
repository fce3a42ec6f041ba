/*
 * Shows the badges in their sizes, frames and rarities, and fires rewards and sounds on demand.
 * Fixed sample badges and one generated medallion per palette colour feed the same components. The
 * chips don't draw anything themselves: they call the badge sheet's store, the reward functions or
 * the sound player. The sheet and the burst layer are therefore mounted once at the end of the
 * section.
 */
import { StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { RarityFrame } from '@/account/core/RarityFrame';
import { RARITY_RANK } from '@/api/badgeRules';
import type { Badge, BadgeRarity } from '@/api/records/people';
import { BadgeSheet } from '@/shell/BadgeSheetHost';
import { celebrateBadge } from '@/ui/badges/badgeCelebration';
import { BadgeGlyph, BadgeIcon, BadgeRow, useBadgeSheet, VerifiedSeal } from '@/ui/badges/badgeGlyphs';
import { BADGE_COLORS } from '@/ui/badges/badgePalette';
import { playChatSound } from '@/ui/chatSounds';
import { setFxEnabled, useFxSettings } from '@/ui/effectsSetting';
import { RewardBurst } from '@/ui/rewards/RewardBurst';
import { reward } from '@/ui/rewards/rewardBursts';
import { colors, layout, type } from '@/ui/theme';
import { Chip } from '@/ui/uiKit';

export const title = 'Rozetler ve ödüller';

/**
 * `veteran` and `seller` occur several times with other levels, so a badge's `key` is not unique
 * in this list. That is why the icons below take their index as React key.
 */
const BUILT_IN: Badge[] = [
  { key: 'mirelo_team', label: 'Mirelo ekibi', rarity: 'legendary', desc: 'Mirelo’yu geliştiren ekip.' },
  { key: 'owner', label: 'İşletme sahibi' },
  { key: 'admin', label: 'Yönetici' },
  { key: 'cofounder', label: 'Kurucu ortak' },
  { key: 'veteran', label: '3 yıllık üye', level: 3, rarity: 'rare', since: '2024-03-02T10:00:00Z' },
  { key: 'veteran', label: 'Üye', level: 12 },
  { key: 'seller', label: 'Satıcı', level: 1, level_label: 'Bronz' },
  { key: 'seller', label: 'Satıcı', level: 2, level_label: 'Gümüş' },
  { key: 'seller', label: 'Satıcı', level: 3, level_label: 'Altın' },
  { key: 'early', label: 'İlk filizler' },
  { key: 'helper', label: 'Yardımsever' },
  { key: 'beta', label: 'Deneyen' },
];

/**
 * The order follows the keys of `RARITY_RANK`, and `medallion` picks from this list by index.
 */
const RARITIES = Object.keys(RARITY_RANK) as BadgeRarity[];
/**
 * Each key of the palette yields one medallion, so a colour added there shows up here by itself.
 */
const COLORS = Object.keys(BADGE_COLORS);
/**
 * Matched to the colours by position: the first colour gets `badge-check`, the tenth `none`. A
 * colour after the tenth would get an undefined icon, so lengthen this list along with the
 * palette.
 */
const ICONS = ['badge-check', 'code', 'gem', 'calendar-star', 'heart', 'crown', 'trending-up', 'sprout', 'bug', 'none'];

/**
 * Builds a sample badge from a colour and its position, so that neighbours differ. Position 0 has
 * the first rarity, no level label and `manual` set; position 5 has the second rarity, since 5 % 4
 * is 1, and the label "5". Even positions have no level label. The 4 stands for the number of
 * rarities and has to follow `RARITY_RANK` if that grows or shrinks.
 */
const medallion = (color: string, i: number): Badge => ({
  key: `event_${color}`,
  label: `Etkinlik ${color}`,
  color,
  icon: ICONS[i],
  rarity: RARITIES[i % 4],
  level_label: i % 2 ? String(i) : null,
  desc: 'Kadıköy buluşmasına katılanların rozeti.',
  how: 'Bir buluşmaya katılın ve karekodu okutun.',
  since: '2026-05-14T18:30:00Z',
  granted_by: 'Mirelo',
  manual: i === 0,
});
/**
 * `map` passes the colour and its index, which are the two parameters of `medallion`. The chips
 * for the sheet read positions 2 and 3 with `!`, which only quiets the type checker, so the
 * palette needs at least four colours.
 */
const MEDALLIONS = COLORS.map(medallion);

/**
 * `as const` keeps the literal names, so the compiler can check each one against what
 * `playChatSound` accepts.
 */
const SOUNDS = ['send', 'receive', 'reward', 'error', 'tap', 'welcome'] as const;

// Bursts start from points of the window; the gallery's pages scroll.
const OVER_WINDOW = { position: 'fixed', inset: 0, pointerEvents: 'none' } as unknown as ViewStyle;

/**
 * The row beside the name mixes four built-in badges, positions 1 to 4, with a copy of the first
 * medallion marked hidden. The copy matters: the medallions are shared with the icon lists above,
 * and setting the flag on the original would change it there too. The locked sample differs from
 * the open one by the second argument of `open`.
 */
export default function RewardsSection() {
  // The selector reads one flag, so the section follows that flag alone. The chip hands its
  // opposite to `setFxEnabled` and keeps no state of its own.
  const effects = useFxSettings((state) => state.enabled);
  return (
    <View style={styles.page}>
      <Text style={type.heading}>Rozetler</Text>
      {[44, 16].map((size) => (
        <View key={size} style={styles.wrap}>
          {[...BUILT_IN, ...MEDALLIONS].map((badge, i) => (
            <BadgeIcon key={i} badge={badge} size={size} />
          ))}
        </View>
      ))}
      <View style={styles.wrap}>
        {RARITIES.map((rarity) => (
          <BadgeIcon key={rarity} badge={{ key: rarity, label: rarity, rarity, level_label: 'II' }} size={84} />
        ))}
      </View>
      <View style={styles.wrap}>
        {[false, true].flatMap((locked) =>
          RARITIES.map((rarity) => (
            <RarityFrame key={`${rarity}${locked}`} rarity={rarity} size={60} locked={locked} bg={colors.bg}>
              <BadgeGlyph badge={{ key: rarity, label: rarity, rarity, level_label: 'II' }} size={60} />
            </RarityFrame>
          )),
        )}
      </View>
      <View style={styles.name}>
        <Text style={type.bodyStrong}>Ayşe Yılmaz</Text>
        <VerifiedSeal />
        <BadgeRow badges={[...BUILT_IN.slice(1, 5), { ...MEDALLIONS[0]!, hidden: true }]} />
      </View>
      <View style={styles.wrap}>
        <Chip label="Rozet sayfası" onPress={() => useBadgeSheet.getState().open(MEDALLIONS[3]!)} />
        <Chip label="Kilitli rozet" onPress={() => useBadgeSheet.getState().open(MEDALLIONS[2]!, true)} />
      </View>

      <Text style={type.heading}>Ödüller</Text>
      <View style={styles.wrap}>
        {(['confetti', 'hearts', 'sparkle'] as const).map((kind) => (
          <Chip key={kind} label={kind} onPress={() => reward({ kind })} />
        ))}
        {RARITIES.map((rarity) => (
          <Chip key={rarity} label={`Rozet: ${rarity}`} onPress={() => celebrateBadge('Kadıköylü', { rarity })} />
        ))}
      </View>

      <Text style={type.heading}>Sesler</Text>
      <View style={styles.wrap}>
        <Chip label="Efektler" active={effects} onPress={() => setFxEnabled(!effects)} />
        {SOUNDS.map((name) => (
          <Chip key={name} label={name} onPress={() => playChatSound(name)} />
        ))}
      </View>
      <BadgeSheet />
      <View style={OVER_WINDOW}>
        <RewardBurst />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 16, padding: 16 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  name: { ...layout.row, gap: 6 },
});
