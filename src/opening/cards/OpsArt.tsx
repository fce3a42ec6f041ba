/*
 * Draws the picture of the business card: a live chip above three overlapping columns of record
 * cards, the last with a small bar chart. Places are given in the 320-wide square that IntroCards
 * scales as a whole. The page's props are passed on unchanged to the layers, which do the moving,
 * while t also drives the chip's pulsing dot.
 */
import { StyleSheet, View } from 'react-native';
import { Package, Receipt, TriangleAlert } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Layer, LiveDot, type OnPage } from './moving';
import { ArtText, BizCard, Card, Chip } from './pieces';

/**
 * Heights of the bars in units of the picture, drawn as they are and not scaled to the largest.
 */
const BARS = [10, 16, 12, 22, 18, 28, 24];
/**
 * Index into BARS, here the 28. It isn't computed, so it must be changed along with the heights.
 */
const BEST_BAR = 5;

/** What comes in from a business during the day. */
export function OpsArt(page: OnPage) {
  // Speeds rise from the top card to the bottom one, so they spread while the page turns: half a
  // page away at a width of 390 they lag by 27, 59 and 90. Different phases keep them from bobbing
  // in step. The second card ends at 28 + 292 = 320, exactly the square's edge.
  return (
    <>
      <Layer {...page} speed={0.5} float={3} phase={2.6} place={{ right: 6, top: 0 }}>
        <Chip icon={<LiveDot t={page.t} />} text="Canlı · şimdi" />
      </Layer>
      <Layer {...page} speed={0.14} float={3} place={{ left: 0, top: 44, width: 292 }}>
        <Card>
          <BizCard
            icon={Package}
            tone="brand"
            title="Malzeme talebi #51"
            sub="Merkez şube · 12 kalem"
            pill={{ text: 'Onaylandı', tone: 'success' }}
          />
        </Card>
      </Layer>
      <Layer {...page} speed={0.3} float={4} phase={1.4} place={{ left: 28, top: 128, width: 292 }}>
        <Card>
          <BizCard
            icon={TriangleAlert}
            tone="warning"
            title="Kritik stok uyarısı"
            sub="3 ürün kritik seviyede"
            pill={{ text: 'Kritik', tone: 'danger' }}
          />
        </Card>
      </Layer>
      <Layer {...page} speed={0.46} float={5} phase={2.9} place={{ left: 8, top: 212, width: 296 }}>
        <Card style={styles.report}>
          <BizCard
            icon={Receipt}
            tone="brand"
            title="Gün sonu (Z) raporu hazır"
            sub="Bugün · 3 kasa"
            pill={{ text: 'Hazır', tone: 'brand' }}
          />
          <View style={styles.takings}>
            <ArtText style={styles.amount} text="11.020 ₺" />
            <View style={styles.bars}>
              {BARS.map((height, at) => (
                <View key={at} style={[styles.bar, { height }, at === BEST_BAR && styles.bestBar]} />
              ))}
            </View>
          </View>
        </Card>
      </Layer>
    </>
  );
}

/**
 * Aligning the row and the bars to flex-end puts the bars on one ground line, level with the
 * bottom of the amount.
 */
const styles = StyleSheet.create({
  report: { gap: 10 },
  takings: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  amount: { ...type.display, fontSize: 24, lineHeight: 28 },
  bars: { flexDirection: 'row', alignItems: 'flex-end', gap: 4 },
  bar: { width: 7, borderRadius: 2, backgroundColor: colors.brand },
  bestBar: { backgroundColor: colors.brand2 },
});
