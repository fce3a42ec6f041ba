/*
 * Shows how today's sales were paid, as a ring with a legend, and opens the reports on a tap. The
 * exported block decides from `standing` whether the chart, a failure note or nothing appears, and
 * the inner component turns the payments into slices. Ring and legend both take their colours from
 * `methodColor`, which is what ties a slice to its row.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { formatMoneyShort, formatPercent, trUpper } from '@/api/formatters';
import type { SalesReport } from '@/api/records/business';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { ROUTES } from '../../core/bizRoutes';
import { Donut, methodColor } from '../../core/kit/bizCharts';
import { FailedNote } from './FailedNote';
import type { Standing } from './homeFacts';
import { useTodaySales } from './homeQueries';
import { SectionHead, sectionFrame } from './sections';

/**
 * Spread into the ring as its props and used again in the styles for the width of the text inside
 * it.
 */
const RING = { size: 112, thickness: 14 };
/**
 * Limits the legend only; the ring and the total in its centre take in every method with a
 * positive amount.
 */
const MOST_METHODS = 5;

/** How the day was paid. */
function PaymentMix({ data: { payments } }: { data: Pick<SalesReport, 'payments'> }) {
  const large = useLargeLetters();
  // Amounts of 0 or less have no arc to draw. The total in the centre adds up these slices: 300, 0
  // and 200 give two slices and 500. The legend reads `payments` itself, so it can also name a
  // method without a slice.
  const slices = payments
    .filter(({ amount }) => amount > 0)
    .map(({ method, label, amount }) => ({ key: method, label, value: amount, color: methodColor(method) }));
  // Before the first payment of the day there is no section at all, rather than an empty ring.
  if (!slices.length) return null;
  return (
    <PlainButton onPress={() => router.push(ROUTES.reports as Href)} style={sectionFrame} lit={colors.surface2}>
      <SectionHead title={trUpper('Ödeme dağılımı')} opens />
      <View style={styles.row}>
        <Donut
          slices={slices}
          {...RING}
          center={
            <View style={styles.center}>
              <Text allowFontScaling={false} style={type.caption}>
                Toplam
              </Text>
              <FitText allowFontScaling={false} style={styles.total}>
                {formatMoneyShort(slices.reduce((sum, slice) => sum + slice.value, 0))}
              </FitText>
            </View>
          }
        />
        <View style={[styles.legend, large && styles.ownLine]}>
          {payments.slice(0, MOST_METHODS).map(({ method, label, share_pct }) => (
            <View key={method} style={styles.method}>
              <View style={[styles.dot, { backgroundColor: methodColor(method) }]} />
              <Text style={[type.small, styles.label]} numberOfLines={2}>
                {label}
              </Text>
              <Text style={[type.number, styles.share]}>{formatPercent(share_pct)}</Text>
            </View>
          ))}
        </View>
      </View>
    </PlainButton>
  );
}

export function PaymentBlock({ standing }: { standing: Standing }) {
  // Asked for before `standing` is looked at, since a hook has to run on every render.
  const { data } = useTodaySales();
  if (standing === 'failed') return <FailedNote what="Ödeme dağılımı" />;
  // `standing` comes from the parent and `data` from the query here, so both have to be there.
  // While the sales are still coming, nothing holds their place.
  return standing === 'here' && data ? <PaymentMix data={data} /> : null;
}

/**
 * The centre is 112 - 2 * 14 - 10 = 74 wide, which keeps the total 5 clear of the ring on either
 * side.
 */
const styles = StyleSheet.create({
  // Large letters push the legend under the ring.
  row: { ...layout.row, flexWrap: 'wrap', gap: space.lg },
  center: { width: RING.size - 2 * RING.thickness - 10, alignItems: 'center' },
  total: { color: colors.text, fontSize: 15, lineHeight: 20, fontWeight: '700', textAlign: 'center' },
  legend: { flexGrow: 1, flexBasis: 160, minWidth: 0, gap: 7 },
  ownLine: { flexBasis: '100%' },
  method: { ...layout.row, gap: space.sm },
  dot: { width: 9, height: 9, borderRadius: 5 },
  label: { flex: 1, minWidth: 0, color: colors.text },
  share: { fontSize: 14 },
});
