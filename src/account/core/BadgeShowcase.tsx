/*
 * Draws a user's earned badges as one collection: the first in rarity order as a large card, the
 * others as a grid of tiles, or a short text when there are none. The list stored at an earlier
 * visit is read once at mount, and an effect then replaces it with the present one. A new badge
 * therefore keeps its tag while the screen stays mounted and loses it at the next visit. Both
 * kinds of card get their colours, label and press action from one helper.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { badgeTitle, RARITY_LABEL, rarityOf } from '@/api/badgeRules';
import { formatLongDate, trUpper } from '@/api/formatters';
import type { Badge } from '@/api/records/people';
import { BadgeGlyph, RARITY_TINT, useBadgeSheet } from '@/ui/badges/badgeGlyphs';
import { ShieldCheck } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { byRarity, rememberSeen, seenBadges, seenKey, useBadgeCelebration } from './badgeCollection';
import { PopIn } from './PopIn';
import { RarityFrame } from './RarityFrame';

const GLYPH_GROUND = '#141118';
const DIAGONAL = { start: { x: 0, y: 0 }, end: { x: 1, y: 1 } } as const;
/** A long word in letters of the usual size. */
const TILE_ROOM = 92;
const NOTHING_YET =
  'İlk rozetini kazanmaya çok yakınsın. Toplulukta paylaştıkça, arkadaşlarınla konuştukça ve Mirelo’yu kullandıkça rozetler gelir; burada parlarlar.';

export interface BadgeShowcaseProps {
  userId: number;
  items: Badge[];
  /** How many badges there are to earn. */
  total: number;
}

/** The user's own badge collection. What they have not seen on this phone is marked as new. */
export function BadgeShowcase({ userId, items, total }: BadgeShowcaseProps) {
  // The initializer runs in the first render, before the effect below overwrites the stored list.
  // Reading storage on each render instead would find the new badges already stored, and their
  // tags would vanish.
  const [seen] = useState(() => seenBadges(userId));
  const sorted = byRarity(items);
  // Without a stored list nothing is tagged, or a first visit would mark the whole collection as
  // new. The key holds the level too: with `x:1` stored, the same badge at level 2 is `x:2` and
  // counts as new.
  const isNew = (badge: Badge) => seen !== null && !seen.includes(seenKey(badge));
  useBadgeCelebration(items);
  // The stored list is replaced, not extended, so a badge that was missing at one visit is new
  // again when it returns. The effect depends on the identity of `items`: an equal list in a new
  // array is written again.
  useEffect(() => rememberSeen(userId, byRarity(items)), [userId, items]);

  const [hero, ...others] = sorted;
  // Keeps the count from passing the total: 5 badges with a `total` of 4 read as 5 / 5, and the
  // bar stops at 100%.
  const all = Math.max(total, items.length);
  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // when the first badge arrives.
  if (!hero) {
    return (
      <View style={styles.card}>
        <Head count={0} total={all} />
        <Text style={type.small}>{NOTHING_YET}</Text>
      </View>
    );
  }
  return (
    <View role="group" aria-label="Rozet koleksiyonun" style={styles.card}>
      <Head count={items.length} total={all} />
      <Progress count={items.length} total={all} />
      <Hero
        badge={hero}
        isOnly={!others.length}
        isNew={isNew(hero)}
        celebrates={seen === null || items.some((badge) => isNew(badge))}
      />
      {others.length > 0 && (
        <View style={styles.grid}>
          {others.map((badge) => (
            <Tile key={badge.key} badge={badge} isNew={isNew(badge)} />
          ))}
        </View>
      )}
      <Text style={type.caption}>Vitrindeki rozetlerin profilinde ve sohbetlerde adının yanında görünür.</Text>
    </View>
  );
}

const Head = ({ count, total }: { count: number; total: number }) => (
  <View style={styles.head}>
    <ShieldCheck size={18} color={colors.brandText} />
    <Text style={[type.bodyStrong, layout.fill]}>Rozet koleksiyonun</Text>
    <Text style={type.small}>
      <Text style={styles.count}>{count}</Text> / {total}
    </Text>
  </View>
);

/**
 * Divides by `total`, so that must be above zero. The caller draws the bar only when there is a
 * badge, which makes it at least 1. For example, 3 of 8 is 37.5 and gives a width of 38%.
 */
const Progress = ({ count, total }: { count: number; total: number }) => (
  <View
    role="progressbar"
    aria-label="Toplanan rozetler"
    aria-valuemin={0}
    aria-valuemax={total}
    aria-valuenow={count}
    style={styles.track}
  >
    <LinearGradient
      colors={['#7c4dff', '#d946ef', '#fbbf24']}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 0 }}
      style={[styles.fill, { width: `${Math.round((count / total) * 100)}%` }]}
    />
  </View>
);

/** What a card of a badge is drawn and called by. */
function lookOf(badge: Badge) {
  const rarity = rarityOf(badge);
  const { fg, glow } = RARITY_TINT[rarity];
  return {
    rarity,
    fg,
    glow: rarity === 'common' ? 'rgba(161,161,170,0.16)' : glow,
    // The store is read at the moment of the press, without a subscription, so an opening sheet
    // does not redraw the cards. It also keeps this helper free of hooks.
    open: () => useBadgeSheet.getState().open(badge),
    label: `${badgeTitle(badge)} rozeti, ${RARITY_LABEL[rarity]}`,
  };
}

interface HeroProps {
  badge: Badge;
  isOnly: boolean;
  isNew: boolean;
  /**
   * True on a first visit as well, when no tag is shown, and when the new badge is only among the
   * tiles.
   */
  celebrates: boolean;
}

function Hero({ badge, isOnly, isNew, celebrates }: HeroProps) {
  const { rarity, fg, glow, open, label } = lookOf(badge);
  // With large letters the glyph moves above the texts. They then need `wide`, since `flex: 1` in
  // a column would share out height instead of width.
  const stacked = useLargeLetters();
  // Seen from 1970, every date names its year.
  const date = badge.since && formatLongDate(badge.since, 0);
  return (
    <PlainButton aria-label={label} onPress={open} style={[styles.hero, { borderColor: alpha(fg, 0.53) }]} fade={0.85}>
      <LinearGradient colors={[glow, 'rgba(10,10,14,0.6)']} {...DIAGONAL} style={StyleSheet.absoluteFill} />
      <View style={[styles.heroContent, stacked && styles.stacked]}>
        <PopIn active={celebrates}>
          <RarityFrame rarity={rarity} size={60} bg={GLYPH_GROUND}>
            <BadgeGlyph badge={badge} size={60} />
          </RarityFrame>
        </PopIn>
        <View style={[styles.texts, stacked && styles.wide]}>
          <Text style={[styles.kicker, { color: fg }, isNew && styles.besideTag]}>
            {isOnly ? 'İLK ROZETİN' : 'EN NADİR ROZETİN'} · {trUpper(RARITY_LABEL[rarity])}
          </Text>
          <Text numberOfLines={2} style={type.heading}>
            {badgeTitle(badge)}
          </Text>
          {badge.desc ? (
            <Text numberOfLines={2} style={type.small}>
              {badge.desc}
            </Text>
          ) : null}
          {date ? <Text style={type.caption}>{date} tarihinde kazandın</Text> : null}
        </View>
      </View>
      {isNew && <NewTag />}
    </PlainButton>
  );
}

function Tile({ badge, isNew }: { badge: Badge; isNew: boolean }) {
  const { rarity, fg, glow, open, label } = lookOf(badge);
  // The least width follows the system's font scale so that a long word still fits. At 1.5 a tile
  // is 138 to 140 wide; at 2 both limits are 184, and fewer tiles fit in a row.
  const room = TILE_ROOM * useWindowDimensions().fontScale;
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={open}
      style={({ pressed }) => [
        styles.tile,
        { minWidth: room, maxWidth: Math.max(140, room) },
        { borderColor: alpha(fg, 0.33) },
        pressed && styles.shrunk,
      ]}
    >
      <LinearGradient colors={[glow, 'rgba(255,255,255,0.015)']} {...DIAGONAL} style={StyleSheet.absoluteFill} />
      <RarityFrame rarity={rarity} size={34} bg={GLYPH_GROUND}>
        <BadgeGlyph badge={badge} size={34} />
      </RarityFrame>
      <Text numberOfLines={2} style={styles.tileTitle}>
        {badgeTitle(badge)}
      </Text>
      <Text style={[styles.rarity, { color: fg }]}>{trUpper(RARITY_LABEL[rarity])}</Text>
      {isNew && <NewTag small />}
    </Pressable>
  );
}

/**
 * Lies over the card and takes no room in its layout, so its letters grow by 1.3 at most. The
 * large card's `besideTag` padding, which keeps the kicker clear of it, is a fixed 44.
 */
const NewTag = ({ small = false }: { small?: boolean }) => (
  <LinearGradient colors={['#fde68a', '#fbbf24']} {...DIAGONAL} style={[styles.tag, small && styles.smallTag]}>
    <Text maxFontSizeMultiplier={1.3} style={[styles.tagText, small && styles.smallTagText]}>
      YENİ
    </Text>
  </LinearGradient>
);

/**
 * Three tiles at 31% leave 7% of the row for the two gaps between them. They may grow to fill a
 * row, but the tile's own `maxWidth` keeps a lone last one from stretching across it. The cards
 * hide their overflow to cut the gradient to the round corners, and the tag lets touches through
 * to the card.
 */
const styles = StyleSheet.create({
  card: { ...layout.card, gap: space.md, padding: space.lg, borderRadius: radius.lg },
  head: { ...layout.row, gap: space.sm },
  count: { fontWeight: '700', color: colors.text },
  track: { height: 6, borderRadius: 3, backgroundColor: colors.surface3, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 3 },
  hero: { borderRadius: radius.lg, borderWidth: 1, overflow: 'hidden' },
  heroContent: { ...layout.row, gap: space.md, padding: space.md },
  stacked: { flexDirection: 'column' },
  texts: { flex: 1, gap: 2 },
  wide: { flex: 0, width: '100%' },
  kicker: { ...type.label, fontSize: 11, letterSpacing: 0.4 },
  besideTag: { paddingRight: 44 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
  tile: {
    flexBasis: '31%',
    flexGrow: 1,
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    overflow: 'hidden',
  },
  shrunk: { transform: [{ scale: 0.97 }] },
  tileTitle: { ...type.caption, color: colors.text, fontWeight: '600', textAlign: 'center' },
  rarity: { ...type.label, fontSize: 10, lineHeight: 14, letterSpacing: 0.3 },
  tag: {
    position: 'absolute',
    top: 10,
    right: 10,
    borderRadius: radius.pill,
    paddingHorizontal: 8,
    paddingVertical: 2,
    pointerEvents: 'none',
  },
  smallTag: { top: 5, right: 5, paddingHorizontal: 5, paddingVertical: 1 },
  tagText: { color: '#1a1206', fontSize: 11, fontWeight: '800' },
  smallTagText: { fontSize: 9 },
});
