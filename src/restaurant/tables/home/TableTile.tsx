/*
 * Draws one table as a tile: its code and state, then either the running total or the number of
 * seats. Pills below appear only for orders that are ready and for goods still in the cart. The
 * same facts go through tileLabel into one spoken label, which stands for the whole button.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney } from '@/api/formatters';
import type { DiningTable } from '@/api/records/restaurant';
import { BellRing, ShoppingCart, Users } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { qtyText } from '../../core/amounts';
import type { TableAlert } from '../../core/tableAlerts';
import { isBusy, tableStatus } from '../../core/tableStatus';
import { ALERT_LOOKS } from './alertLooks';

interface TableTileProps {
  t: DiningTable;
  /**
   * Hands back the whole record, so the grid can give one handler to all its tiles.
   */
  onPress(table: DiningTable): void;
  accent: string;
  /** How much is in the table's cart and not sent. */
  pending: number;
  alert?: TableAlert;
}

export function TableTile({ t, onPress, accent, pending, alert }: TableTileProps) {
  // A record without ready counts as 0, which leaves out both the pill and the spoken part.
  const { code, status, seats, since_min, items, total, ready = 0 } = t;
  const { label, color } = tableStatus(status);
  // Being busy is not enough for the total: with items at 0 the tile still shows the seats.
  const busy = isBusy(status);
  // Compared with null and not tested for truth, so a table taken this minute still shows " · 0
  // dk".
  const since = busy && since_min !== null ? ` · ${since_min} dk` : '';
  // Later styles win. On a busy table with an alert the border takes the alert's colour and a
  // width of 2, while the fill keeps the faint tint of the status.
  return (
    <PlainButton
      onPress={() => onPress(t)}
      aria-label={tileLabel(t, label, pending, alert)}
      style={[
        styles.tile,
        busy && { borderColor: alpha(color, 0.55), backgroundColor: alpha(color, 0.08) },
        alert && { borderWidth: 2, borderColor: ALERT_LOOKS[alert.kind].color },
      ]}
      fade={0.7}
    >
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.code}>
          {code}
        </Text>
        <View style={[styles.dot, { backgroundColor: color }]} />
      </View>
      <Text style={[styles.status, { color }]}>{label + since}</Text>
      {busy && items > 0 ? (
        <Text style={[styles.total, { color: accent }]}>
          {formatMoney(total)}
          <Text style={type.small}> · {items} ürün</Text>
        </Text>
      ) : (
        <View style={styles.line}>
          <Users size={15} color={colors.textSubtle} />
          <Text style={type.small}>{seats} kişilik</Text>
        </View>
      )}
      {ready > 0 && (
        <View style={[styles.pill, { backgroundColor: colors.successSoft }]}>
          <BellRing size={15} color={colors.success} />
          <Text style={[styles.pillText, { color: colors.success }]}>{ready} hazır · götür</Text>
        </View>
      )}
      {pending > 0 && (
        <View style={[styles.pill, { backgroundColor: alpha(accent, 0.18) }]}>
          <ShoppingCart size={15} color={accent} />
          <Text style={[styles.pillText, { color: accent }]}>{qtyText(pending)} gönderilmedi</Text>
        </View>
      )}
    </PlainButton>
  );
}

/**
 * Parts that do not apply turn into false or undefined, and the filter drops them before the join,
 * so no stray commas are spoken. A free table A1 with 2 in the cart and nothing else gives the
 * code, the status label and the unsent part.
 */
const tileLabel = (
  { code, status, total, ready = 0 }: DiningTable,
  label: string,
  pending: number,
  alert: TableAlert | undefined,
): string =>
  [
    `Masa ${code}, ${label}`,
    isBusy(status) && formatMoney(total),
    pending > 0 && `gönderilmemiş ${qtyText(pending)} ürün`,
    ready > 0 && `mutfakta ${ready} sipariş hazır`,
    alert && `uyarı: ${alert.text}`,
  ]
    .filter(Boolean)
    .join(', ');

const styles = StyleSheet.create({
  tile: { ...layout.card, flex: 1, gap: 4, padding: space.md, borderRadius: radius.lg },
  head: { ...layout.row, gap: space.sm },
  code: { ...type.title, flex: 1, fontWeight: '800' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  status: { ...type.small, fontWeight: '600' },
  total: { ...type.number, fontWeight: '700' },
  line: { ...layout.row, gap: 6 },
  pill: { ...layout.row, gap: 6, marginTop: 2, paddingHorizontal: 8, paddingVertical: 5, borderRadius: radius.sm },
  pillText: { ...type.small, flexShrink: 1, fontWeight: '700' },
});
