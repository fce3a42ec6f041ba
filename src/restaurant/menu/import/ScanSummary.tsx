/*
 * Draws a summary that has been computed beforehand: the number of items found, how many prices
 * need a look, and a chip for each sample item. It keeps no state and counts nothing itself, so
 * every figure comes from scanSummary. An item without a price gets a question mark and an amber
 * chip, and items beyond the chips are told as one "+" chip. Letters grow with the phone's setting
 * only up to a limit, 1.5 in the first line and 1.3 in the chips.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { priceLabel, type scanSummary } from './importRules';

/**
 * Marks whatever needs a look. The unsure chip's background is the same colour at 16 percent,
 * written out as 251, 191, 36, so the two have to be changed together.
 */
const AMBER = '#fbbf24';

/** What has been read so far. */
export const ScanSummary = ({ summary }: { summary: ReturnType<typeof scanSummary> }) => (
  <View style={styles.summary}>
    <View style={styles.line}>
      <Text maxFontSizeMultiplier={1.5} style={[type.bodyStrong, styles.total]}>
        {summary.total} ürün bulundu
      </Text>
      {summary.check > 0 && (
        <View style={styles.check}>
          <View style={styles.square} />
          <Text maxFontSizeMultiplier={1.5} style={styles.checkText}>
            {summary.check} fiyat kontrol
          </Text>
        </View>
      )}
    </View>
    <View style={styles.chips}>
      {summary.chips.map(({ name, price }, index) => (
        <View key={index} style={[styles.chip, price === null && styles.unsure]}>
          <Text maxFontSizeMultiplier={1.3} numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text maxFontSizeMultiplier={1.3} style={[styles.price, price === null && styles.question]}>
            {price === null ? '?' : priceLabel(price)}
          </Text>
        </View>
      ))}
      {summary.more > 0 && (
        <View style={styles.chip}>
          <Text maxFontSizeMultiplier={1.3} style={styles.more}>
            +{summary.more}
          </Text>
        </View>
      )}
    </View>
  </View>
);

/**
 * A chip is at most as wide as its line. The name alone may shrink, and is cut to one line, so a
 * long name never pushes the price out. The total grows to fill the first line, which moves the
 * price warning to the right end, or below it when both do not fit.
 */
const styles = StyleSheet.create({
  summary: { gap: space.md, padding: space.md },
  line: { ...layout.row, flexWrap: 'wrap', columnGap: space.md },
  total: { flexGrow: 1 },
  check: { ...layout.row, gap: 6 },
  square: { width: 9, height: 9, borderRadius: 2, backgroundColor: AMBER },
  checkText: { ...type.small, fontWeight: '600', color: AMBER },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    flexDirection: 'row',
    gap: space.sm,
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.sm,
    backgroundColor: 'rgba(255,255,255,0.1)',
  },
  unsure: { backgroundColor: 'rgba(251,191,36,0.16)' },
  name: { ...type.small, flexShrink: 1, color: colors.text },
  price: { ...type.small, fontFamily: 'monospace', color: '#c4b5fd' },
  question: { color: AMBER },
  more: { ...type.small, color: colors.textMuted },
});
