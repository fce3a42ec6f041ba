import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatMoneyShort, formatNumber, formatPercent } from '@/api/formatters';
import type { SalesReport } from '@/api/records/business';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Card, FigureRow, StatTile } from '../../core/biz';
import { BarChart, Donut, methodColor } from '../../core/kit/bizCharts';
import { sumMoney } from '../money';
import { discountsLine, receiptsText, salesBars } from './salesView';

interface DataProps {
  data: SalesReport;
}

export function Hero({ data: { totals } }: DataProps) {
  const discounts = discountsLine(totals);
  return (
    <Card>
      <View>
        <Text style={type.label}>NET SATIŞ</Text>
        <FitText minimumFontScale={0.3} style={type.hero}>
          {formatMoney(totals.net)}
        </FitText>
      </View>
      <View style={styles.columns}>
        <Column label="Fiş" value={formatNumber(totals.receipts)} />
        <Column label="Ortalama fiş" value={formatMoney(totals.avg_ticket)} />
      </View>
      <View>
        <Line label="Brüt" value={formatMoney(totals.gross)} />
        <Line label={discounts.label} value={discounts.value} />
      </View>
    </Card>
  );
}

function Column({ label, value }: { label: string; value: string }) {
  const large = useLargeLetters();
  return (
    <View style={[styles.column, large && styles.whole]}>
      <Text style={type.caption}>{label}</Text>
      <FitText style={styles.columnValue}>{value}</FitText>
    </View>
  );
}

const Line = ({ label, value }: { label: string; value: string }) => <FigureRow ruled label={label} value={value} />;

export function SeriesCard({ data, color }: DataProps & { color: string }) {
  const { from, to, group, series } = data;
  if (!series.length) return null;
  return (
    <Card title={group === 'hour' ? 'Saatlere göre' : 'Günlere göre'}>
      <BarChart
        key={`${from} ${to} ${group}`}
        data={salesBars(data)}
        color={color}
        format={formatMoney}
        maxLabels={6}
      />
    </Card>
  );
}

export function PaymentsCard({ data: { payments } }: DataProps) {
  const total = formatMoneyShort(sumMoney(payments.map(({ amount }) => amount)));
  return (
    <Card title="Ödeme dağılımı">
      {payments.length === 0 ? (
        <Text style={type.small}>Bu aralıkta ödeme yok.</Text>
      ) : (
        <>
          <View style={styles.donut}>
            <Donut
              size={148}
              thickness={18}
              slices={payments.map(({ method, label, amount }) => ({
                key: method,
                label,
                value: Math.max(0, amount),
                color: methodColor(method),
              }))}
              center={
                <View style={styles.donutCenter}>
                  <Text maxFontSizeMultiplier={1.3} style={type.caption}>
                    Toplam
                  </Text>
                  <FitText maxFontSizeMultiplier={1.3} style={styles.donutTotal}>
                    {total}
                  </FitText>
                </View>
              }
            />
          </View>
          <View>
            {payments.map(({ method, label, amount, receipts, share_pct }, index) => (
              <FigureRow
                key={method}
                ruled={index > 0}
                lead={<View style={[styles.dot, { backgroundColor: methodColor(method) }]} />}
                label={label}
                strong
                sub={receiptsText(receipts)}
                value={formatMoney(amount)}
                valueSub={formatPercent(share_pct)}
              />
            ))}
          </View>
        </>
      )}
    </Card>
  );
}

export function FxCard({ data: { fx } }: DataProps) {
  if (!fx?.length) return null;
  return (
    <Card title="Döviz ödemeleri">
      <View>
        {fx.map(({ currency, amount, tl, receipts }, index) => (
          <FigureRow
            key={currency}
            ruled={index > 0}
            lead={
              <View style={styles.currency}>
                <Text maxFontSizeMultiplier={1.3} style={type.label}>
                  {currency}
                </Text>
              </View>
            }
            label={`${formatNumber(amount, 2)} ${currency}`}
            strong
            sub={receiptsText(receipts)}
            value={formatMoney(tl)}
          />
        ))}
      </View>
    </Card>
  );
}

export function ExtrasCard({ data: { totals } }: DataProps) {
  const { tips, discounts, promos, refunds, voids } = totals;
  return (
    <>
      <Card title="Bahşiş">
        <View style={styles.tiles}>
          <StatTile label="Kart" value={formatMoney(tips.card)} />
          <StatTile label="Nakit" value={formatMoney(tips.cash)} />
          <StatTile label="Toplam" value={formatMoney(tips.total)} />
        </View>
      </Card>
      <Card title="İndirim, iade ve iptal">
        <View style={styles.tiles}>
          <StatTile style={styles.half} label="İndirimler" value={formatMoney(discounts)} sub="Fiş + kampanya" />
          <StatTile style={styles.half} label="Kampanya" value={formatMoney(promos)} sub="İndirimlerin içinde" />
          <StatTile
            style={styles.half}
            label="İadeler"
            value={formatMoney(refunds.amount)}
            sub={receiptsText(refunds.count)}
            tone={refunds.count > 0 ? 'warn' : undefined}
          />
          <StatTile
            style={styles.half}
            label="İptaller"
            value={formatMoney(voids.amount)}
            sub={receiptsText(voids.count)}
            tone={voids.count > 0 ? 'bad' : undefined}
          />
        </View>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  column: { flexGrow: 1, flexBasis: '40%' },
  whole: { flexBasis: '100%' },
  columnValue: { ...type.number, fontSize: 18, lineHeight: 24 },
  donut: { alignItems: 'center', paddingVertical: space.xs },
  donutCenter: { alignItems: 'center', width: 96 },
  donutTotal: { ...type.number, fontSize: 17, lineHeight: 22, maxWidth: '100%' },
  dot: { width: 12, height: 12, borderRadius: 6 },
  currency: { ...layout.centred, minWidth: 44, height: 36, borderRadius: radius.sm, backgroundColor: colors.surface3 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  half: { flexBasis: '45%', minWidth: '45%' },
});
