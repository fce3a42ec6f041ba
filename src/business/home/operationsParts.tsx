/*
 * Supplies three pieces to press: a link with a bubble, a pill-shaped action and a tile for a
 * business module. The first two hand the press to their caller, while the module tile navigates
 * by itself with the module's href. Where a piece has a count, nothing is drawn at zero; above
 * that, badgeCount makes the text on screen and the spoken label carries the number itself. The
 * pieces keep no state of their own.
 */
import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { badgeCount } from '@/api/formatters';
import { FitText } from '@/platform/fitText';
import { useAccent } from '@/ui/accent';
import type { LucideIcon } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import type { BizModule } from '../core/bizModules';
import { moduleGlyphs } from '../core/moduleGlyphs';

/**
 * Only the module tiles use it; as a constant it isn't made anew at each render.
 */
const ripple = { color: alpha(colors.white, 0.08) };

interface LinkTileProps {
  icon: LucideIcon;
  label: string;
  /**
   * Left out, it counts as 0 and no bubble is drawn.
   */
  count?: number;
  onPress: () => void;
}

/**
 * The bubble lies in the same box as the icon, so its offsets are measured from there and not from
 * the tile's edge. Its digits ignore the device's font scale because the bubble has a fixed height
 * of 19, which larger ones would outgrow.
 */
export function LinkTile({ icon: Icon, label, count = 0, onPress }: LinkTileProps) {
  return (
    <PlainButton
      accessibilityLabel={count > 0 ? `${label}, ${count} yeni` : label}
      onPress={onPress}
      style={styles.link}
      fade={0.8}
    >
      <View>
        <Icon size={22} color={colors.text} />
        {count > 0 && (
          <View style={styles.bubble}>
            <Text allowFontScaling={false} style={styles.bubbleText}>
              {badgeCount(count)}
            </Text>
          </View>
        )}
      </View>
      <FitText style={[type.small, styles.linkLabel]}>{label}</FitText>
    </PlainButton>
  );
}

interface QuickActionProps {
  label: string;
  icon: LucideIcon;
  onPress: () => void;
}

/**
 * Gives the haptic tick itself, before the caller's action, so callers need not add one. Border
 * and fill are the accent at 40 and 12 percent and follow it when it changes.
 */
export function QuickAction({ label, icon: Icon, onPress }: QuickActionProps) {
  const accent = useAccent();
  return (
    <PlainButton
      onPress={() => {
        haptic.light();
        onPress();
      }}
      style={[styles.action, { borderColor: alpha(accent, 0.4), backgroundColor: alpha(accent, 0.12) }]}
      fade={0.8}
    >
      <Icon size={17} color={accent} />
      <Text style={styles.actionLabel}>{label}</Text>
    </PlainButton>
  );
}

/** One business module; its count tells what waits there. */
export function ModuleTile({ m, count }: { m: BizModule; count: number }) {
  // urgent changes only the colour of the badge, so it has no effect while the count is 0.
  const { title, sub, glyph, color, href, urgent } = m;
  // The module names its glyph by a key, and the table turns that into the component to draw.
  const Icon = moduleGlyphs[glyph];
  const large = useLargeLetters();
  // Two measures of letter size are at work: a fontScale above 1 affects the title alone, while
  // useLargeLetters widens the whole tile.
  const { fontScale } = useWindowDimensions();
  // Whoever reads in larger letters gets a second line; a single word can only become smaller.
  const Title = fontScale > 1 && title.includes(' ') ? Text : FitText;
  // The cast takes the module's href for a valid route without a check by the compiler, so a wrong
  // path shows up only on a press.
  const open = () => {
    haptic.light();
    router.push(href as Href);
  };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count > 0 ? `${title}, ${count} bekleyen` : title}
      android_ripple={ripple}
      onPress={open}
      style={({ pressed }) => [styles.module, large && styles.wide, pressed && styles.pressedModule]}
    >
      <View style={styles.moduleHead}>
        <View style={[styles.glyph, { backgroundColor: alpha(color, 0.16) }]}>
          <Icon size={21} color={color} />
        </View>
        {count > 0 && (
          <View style={[styles.badge, urgent && styles.urgent]}>
            <Text allowFontScaling={false} style={styles.badgeText}>
              {badgeCount(count)}
            </Text>
          </View>
        )}
      </View>
      <Title style={type.bodyStrong}>{title}</Title>
      <Text style={type.caption}>{sub}</Text>
    </Pressable>
  );
}

/**
 * In a parent that wraps, a basis of 45 percent puts two module tiles on a line: two take 90 and
 * leave room for a gap, a third would need 135. Growth then fills the line, so a last tile on its
 * own becomes full width. wide sets the basis to 100, one tile a line.
 */
const styles = StyleSheet.create({
  link: {
    ...layout.centred,
    ...layout.card,
    flex: 1,
    minWidth: 0,
    minHeight: 72,
    gap: 6,
    paddingHorizontal: 4,
    borderRadius: radius.lg,
  },
  linkLabel: { maxWidth: '100%', color: colors.text, fontWeight: '600' },
  bubble: {
    ...layout.centred,
    position: 'absolute',
    top: -8,
    left: 12,
    minWidth: 19,
    height: 19,
    paddingHorizontal: 5,
    borderRadius: 10,
    backgroundColor: '#f43f5e',
  },
  bubbleText: { color: colors.white, fontSize: 11, fontWeight: '800' },
  action: {
    ...layout.row,
    minHeight: 40,
    gap: 6,
    paddingHorizontal: 11,
    paddingVertical: 6,
    borderRadius: radius.pill,
    borderWidth: 1,
  },
  actionLabel: { color: colors.text, fontSize: 13.5, fontWeight: '600', flexShrink: 1 },
  module: {
    ...layout.card,
    flexGrow: 1,
    flexBasis: '45%',
    minWidth: 0,
    minHeight: 124,
    padding: 14,
    gap: 3,
    borderRadius: radius.lg,
    overflow: 'hidden',
  },
  wide: { flexBasis: '100%' },
  pressedModule: { opacity: 0.88, transform: [{ scale: 0.985 }] },
  moduleHead: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-start', marginBottom: 8 },
  glyph: { ...layout.centred, width: 42, height: 42, borderRadius: 13 },
  badge: {
    ...layout.centred,
    minWidth: 24,
    height: 24,
    paddingHorizontal: space.sm,
    borderRadius: 12,
    backgroundColor: colors.warning,
  },
  urgent: { backgroundColor: colors.danger },
  badgeText: { color: colors.white, fontSize: 12.5, fontWeight: '800' },
});
