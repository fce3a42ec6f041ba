import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { formatNumber } from '@/api/formatters';
import type { ValueReport } from '@/api/records/restaurant';
import { FitText } from '@/platform/fitText';
import { Share2 } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Card, FigureRow } from '../../core/biz';
import { feeWidth, percentOf, ringArcs, SOURCE_COLORS, shortDay, type ValueSource } from './valueReport';

const SOURCES: ValueSource[] = ['loyalty', 'promo', 'qr'];

const GREEN = '#34d399';
const GROUND = ['#0b3b2e', '#0d1f1b'] as const;

export function Hero({ report: { brought, fee, multiple } }: { report: ValueReport }) {
  const { fontScale } = useWindowDimensions();
  const total = formatNumber(brought.total);
  const amount = `${total} ₺`;
  return (
    <LinearGradient colors={GROUND} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.hero}>
      <View style={[styles.sum, { flexBasis: SUM_ROOM * fontScale }]}>
        <Text style={styles.caption}>Getirdiği satış</Text>
        <FitText minimumFontScale={0.3} style={styles.total}>
          {amount}
        </FitText>
        <Text style={styles.caption}>
          {`${formatNumber(brought.receipts)} fiş · tüm satışın ${percentOf(brought.share)}`}
        </Text>
        <View style={styles.bars}>
          <Bar width={100} color={GREEN} value={total} />
          {fee ? (
            <Bar width={feeWidth(fee, brought.total)} color={colors.textSubtle} value={formatNumber(fee)} />
          ) : null}
        </View>
        {multiple != null && (
          <Text style={styles.caption}>
            {'Ücretin '}
            <Text style={styles.multiple}>{`${formatNumber(multiple, 1)}×`}</Text>
            {' katı geri döndü'}
          </Text>
        )}
      </View>
      <Ring amounts={SOURCES.map((source) => brought[source].amount)} />
    </LinearGradient>
  );
}

const Bar = ({ width, color, value }: { width: number; color: string; value: string }) => (
  <View style={styles.bar}>
    <View style={styles.track}>
      <View style={[styles.fill, { width: `${width}%`, backgroundColor: color }]} />
    </View>
    <Text style={styles.barValue}>{value}</Text>
  </View>
);

const SUM_ROOM = 160;
const RING = { size: 132, shown: 112, radius: 54, width: 14 };
const CIRCUMFERENCE = 2 * Math.PI * RING.radius;

function Ring({ amounts }: { amounts: number[] }) {
  const count = amounts.filter((amount) => amount > 0).length;
  const circle = { cx: RING.size / 2, cy: RING.size / 2, r: RING.radius, strokeWidth: RING.width, fill: 'none' };
  return (
    <View accessible role="img" aria-label={`${count} kaynak`} style={styles.ring}>
      <Svg width={RING.shown} height={RING.shown} viewBox={`0 0 ${RING.size} ${RING.size}`}>
        <Circle {...circle} stroke={alpha(colors.white, 0.1)} />
        {ringArcs(amounts, CIRCUMFERENCE).map(
          ({ start, length }, index) =>
            length > 0 && (
              <Circle
                key={index}
                {...circle}
                stroke={SOURCE_COLORS[SOURCES[index]!]}
                strokeDasharray={`${length} ${CIRCUMFERENCE}`}
                strokeDashoffset={-start}
                transform={`rotate(-90 ${circle.cx} ${circle.cy})`}
              />
            ),
        )}
      </Svg>
      <View style={styles.ringCenter}>
        <Text maxFontSizeMultiplier={1.3} style={styles.ringCount}>
          {count}
        </Text>
        <Text maxFontSizeMultiplier={1.3} style={styles.ringLabel}>
          kaynak
        </Text>
      </View>
    </View>
  );
}

export function Sources({ brought: { loyalty, promo, qr } }: { brought: ValueReport['brought'] }) {
  return (
    <Card>
      <View>
        <SourceLine name={<Text style={type.caption}>Kaynak</Text>} cells={['Fiş', 'Tutar']} cell={styles.headCell} />
        <SourceRow source="loyalty" label="Geri gelen üye" more={`${loyalty.members} kişi`} figures={loyalty} />
        <SourceRow source="promo" label="Kampanya, kupon" figures={promo} />
        <SourceRow source="qr" label="QR menü" figures={qr} />
      </View>
    </Card>
  );
}

interface SourceRowProps {
  source: ValueSource;
  label: string;
  more?: string;
  figures: { receipts: number; amount: number };
}

const SourceRow = ({ source, label, more, figures: { receipts, amount } }: SourceRowProps) => (
  <SourceLine
    ruled
    name={
      <>
        <View style={[styles.square, { backgroundColor: SOURCE_COLORS[source] }]} />
        <Text style={styles.source}>
          {label}
          {more && <Text style={type.caption}>{` ${more}`}</Text>}
        </Text>
      </>
    }
    cells={[formatNumber(receipts), formatNumber(amount)]}
    cell={type.number}
  />
);

interface SourceLineProps {
  name: ReactNode;
  cells: [receipts: string, amount: string];
  cell: object;
  ruled?: boolean;
}

/** The three columns fit from this width on. Letters of twice the size need twice as much. */
const COLUMNS_FROM = 300;

/** Where the columns don't fit, the name has a line of its own. */
function SourceLine({ name, cells: [receipts, amount], cell, ruled }: SourceLineProps) {
  const { width, fontScale } = useWindowDimensions();
  const narrow = width / fontScale < COLUMNS_FROM;
  return (
    <View style={[styles.line, ruled && styles.ruled]}>
      <View style={[styles.name, narrow && styles.wide]}>{name}</View>
      <FitText style={[cell, styles.right, narrow ? styles.half : { width: 44 * fontScale }]}>{receipts}</FitText>
      <FitText style={[cell, styles.right, narrow ? styles.half : { width: 76 * fontScale }]}>{amount}</FitText>
    </View>
  );
}

export function Caught({ caught }: { caught: ValueReport['caught'] }) {
  const { cash_short, cash_diffs, cash_dates = [], findings, finding_title } = caught;
  return (
    <Card title="Yakaladıkları">
      <View>
        <FigureRow
          strong
          lead={<View style={[styles.mark, { backgroundColor: colors.warning }]} />}
          label="Kasa sayım farkı"
          sub={
            cash_dates.length
              ? `${cash_dates.map(shortDay).join(' · ')} vardiyaları`
              : `${formatNumber(cash_diffs)} vardiyada fark`
          }
          value={cash_short > 0 ? `−${formatNumber(cash_short)} ₺` : '—'}
          color={colors.warning}
        />
        <FigureRow
          strong
          ruled
          lead={<View style={[styles.mark, { backgroundColor: colors.danger }]} />}
          label="Şüpheli işlem"
          sub={finding_title ?? undefined}
          value={`${findings} bulgu`}
          color={colors.dangerText}
        />
      </View>
    </Card>
  );
}

export const ShareButton = ({ onPress }: { onPress: () => void }) => (
  <Button title="Sonucu paylaş" icon={<Share2 size={18} color={colors.text} />} variant="secondary" onPress={onPress} />
);

const styles = StyleSheet.create({
  hero: {
    ...layout.row,
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: space.lg,
    padding: space.lg,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: alpha(GREEN, 0.25),
  },
  sum: { flexGrow: 1, flexShrink: 1, gap: 4 },
  caption: { ...type.small, color: alpha(colors.white, 0.72) },
  total: { ...type.hero, fontSize: 36, lineHeight: 42 },
  bars: { gap: 6, paddingVertical: space.sm },
  bar: { ...layout.row, gap: space.sm },
  track: { flex: 1, height: 8, borderRadius: 4, overflow: 'hidden', backgroundColor: alpha(colors.white, 0.08) },
  fill: { height: 8, borderRadius: 4 },
  barValue: { ...type.number, fontSize: 12, lineHeight: 16, color: alpha(colors.white, 0.8) },
  multiple: { color: GREEN, fontWeight: '800' },
  ring: { flexShrink: 1, width: RING.shown, height: RING.shown },
  ringCenter: { ...StyleSheet.absoluteFill, ...layout.centred },
  ringCount: { ...type.number, fontSize: 24, lineHeight: 28, fontWeight: '800' },
  ringLabel: { ...type.caption, color: alpha(colors.white, 0.72) },
  line: { ...layout.row, flexWrap: 'wrap', columnGap: space.sm, paddingVertical: 10 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  name: { ...layout.row, flex: 1, gap: space.sm },
  wide: { flexBasis: '100%' },
  half: { flexGrow: 1, flexBasis: '40%' },
  source: { ...type.body, flex: 1 },
  square: { width: 12, height: 12, borderRadius: 3 },
  headCell: type.caption,
  right: { textAlign: 'right' },
  mark: { width: 4, alignSelf: 'stretch', borderRadius: 2 },
});
