// What the cards' pictures are made of. Their letters do not grow with the reader's: each picture grows as a whole.
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import type { LucideIcon } from '@/ui/icons';
import { alpha, colors, gradients, layout, radius, type } from '@/ui/theme';

interface Tone {
  /**
   * For letters and icons on the fill.
   */
  ink: string;
  fill: string;
}

/**
 * The satisfies check demands an ink and a fill for each entry, while as const keeps the exact
 * keys, from which IntroTone is made. A misspelt tone therefore fails to compile.
 */
export const INTRO_TONES = {
  success: { ink: '#34d399', fill: colors.successSoft },
  danger: { ink: '#f87171', fill: colors.dangerSoft },
  warning: { ink: '#fbbf24', fill: colors.warningSoft },
  brand: { ink: '#c4b5fd', fill: colors.brandSoft },
  info: { ink: colors.info, fill: colors.infoSoft },
} as const satisfies Record<string, Tone>;

export type IntroTone = keyof typeof INTRO_TONES;

interface ArtTextProps {
  style: StyleProp<TextStyle>;
  /** One line, cut short at its end. */
  oneLine?: boolean;
  /**
   * Wraps when oneLine is not set, since the number of lines is then left undefined.
   */
  text: string;
}

export function ArtText({ style, oneLine, text }: ArtTextProps) {
  // Pieces sit at fixed places in the square and a chip has a fixed height, so letters enlarged by
  // the system setting would run out of them.
  return (
    <Text allowFontScaling={false} numberOfLines={oneLine ? 1 : undefined} style={style}>
      {text}
    </Text>
  );
}

export function Card({ style, children }: { style?: StyleProp<ViewStyle>; children?: ReactNode }) {
  // The caller's style comes last and wins. Without children it is a bare plate, which SafetyArt
  // uses for the notice behind.
  return <View style={[styles.card, style]}>{children}</View>;
}

interface ChipProps {
  icon: ReactNode;
  text: string;
}

export function Chip({ icon, text }: ChipProps) {
  // The height is fixed but the width follows the text, so a layer can hold it by its left or
  // right edge alone.
  return (
    <View style={styles.chip}>
      {icon}
      <ArtText style={styles.chipText} text={text} />
    </View>
  );
}

/** An icon on a tile in its tone. */
function IconTile({ icon: Icon, tone }: { icon: LucideIcon; tone: IntroTone }) {
  // Icon and tile take their colours from one entry, so they can't drift apart.
  const { ink, fill } = INTRO_TONES[tone];
  return (
    <View style={[styles.tile, { backgroundColor: fill }]}>
      <Icon size={18} color={ink} />
    </View>
  );
}

interface BizCardProps {
  icon: LucideIcon;
  tone: IntroTone;
  title: string;
  sub: string;
  /**
   * Its tone is independent of the icon's: the stock warning in OpsArt has a warning icon and a
   * danger pill.
   */
  pill?: { text: string; tone: IntroTone };
}

/** A record of the business, as a row. */
export function BizCard({ icon, tone, title, sub, pill }: BizCardProps) {
  // Undefined exactly when there is no pill, so the one check on look below also covers reading
  // pill.text.
  const look = pill && INTRO_TONES[pill.tone];
  // Title and sub keep to one line each, because a wrapped one would make the card higher and push
  // it into the next layer, whose top is fixed.
  return (
    <View style={styles.record}>
      <IconTile icon={icon} tone={tone} />
      <View style={layout.fill}>
        <ArtText oneLine style={styles.recordTitle} text={title} />
        <ArtText oneLine style={styles.recordSub} text={sub} />
      </View>
      {look && <ArtText style={[styles.pill, { color: look.ink, backgroundColor: look.fill }]} text={pill.text} />}
    </View>
  );
}

/** One option of a poll; the leading one stands out. */
export function PollRow({ label, pct, lead = false }: { label: string; pct: number; lead?: boolean }) {
  // For both the label and the number, so the leading option stands out in both.
  const ink = [styles.option, lead && styles.leading];
  // Expects pct from 0 to 100, as it is both the number shown and the bar's width: 45 reads "%45"
  // and fills 45% of the track. Two equal colours make the gradient a plain fill for the options
  // that don't lead.
  return (
    <View style={styles.pollRow}>
      <View style={styles.pollLine}>
        <ArtText style={ink} text={label} />
        <ArtText style={ink} text={`%${pct}`} />
      </View>
      <View style={styles.track}>
        <LinearGradient
          colors={lead ? gradients.brand : [colors.borderStrong, colors.borderStrong]}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={[styles.share, { width: `${pct}%` }]}
        />
      </View>
    </View>
  );
}

/**
 * The pill hides its overflow so that the background of a Text is cut to the rounded corners on
 * iOS too.
 */
const styles = StyleSheet.create({
  card: {
    padding: 12,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: alpha(colors.white, 0.08),
    backgroundColor: colors.surface2,
    boxShadow: '0 12px 28px rgba(0,0,0,0.4)',
  },
  chip: {
    ...layout.row,
    gap: 7,
    height: 34,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: alpha(colors.white, 0.08),
    backgroundColor: colors.surface3,
    boxShadow: '0 8px 20px rgba(0,0,0,0.35)',
  },
  chipText: { ...type.small, color: colors.text, fontSize: 12.5, fontWeight: '600' },
  tile: { ...layout.centred, width: 36, height: 36, borderRadius: 11 },
  record: { ...layout.row, gap: 10 },
  recordTitle: { ...type.small, color: colors.text, fontSize: 13, fontWeight: '700' },
  recordSub: { ...type.caption, fontSize: 11.5 },
  pill: {
    ...type.caption,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '700',
  },
  pollRow: { gap: 4 },
  pollLine: { flexDirection: 'row', justifyContent: 'space-between' },
  option: { ...type.caption, color: colors.textMuted, fontSize: 11.5, lineHeight: 15 },
  leading: { color: colors.text, fontWeight: '600' },
  track: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.surface3 },
  share: { height: 6, borderRadius: 3 },
});
