/*
 * Shows a stock item at the top of its page: name, status, quantity, level bar, four facts and the
 * buttons to count or move stock. The item's status picks the colours, and the rights that come
 * with the data decide which buttons exist. A press only calls back to the parent. The writes
 * themselves are seen here through two shared states, one for those under way and one for those
 * left unsaved.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatQty, formatRelative } from '@/api/formatters';
import type { StockItemDetail, StockMoveType } from '@/api/records/operations';
import { FitText } from '@/platform/fitText';
import { useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { ClipboardCheck } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, radius, space, textOn, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Card, ToneChip } from '../core/biz';
import { ShareBar } from '../core/kit/bizCharts';
import { MOVE_TYPES } from './moveTypes';
import { useIsStockBusy } from './stockBusy';
import { STATUS_LOOKS } from './stockLooks';
import { unsavedText, useUnsaved } from './unsaved';

/**
 * Stands in for a fact that is not known, so that all four boxes stay in place.
 */
const NONE = '–';

interface HeroProps {
  data: StockItemDetail;
  onCount: () => void;
  /**
   * Called with the type of the pressed button, one for each entry of MOVE_TYPES.
   */
  onMove: (type: StockMoveType) => void;
}

/** The item itself, above its movements. */
export function Hero({ data: { branch, item, can }, onCount, onMove }: HeroProps) {
  const accent = useAccent();
  // Disables the count and move buttons while a write of this item in this branch runs, so no
  // second one starts from here. The line that says so appears only for somebody who may count or
  // move.
  const busy = useIsStockBusy(branch.id, item.id);
  // The store holds entries for more than one item, so branch and item are needed to pick the text
  // that belongs here.
  const unsaved = unsavedText(useUnsaved(), branch.id, item);
  // A cost of null or undefined shows a dash, but a cost of 0 is a real price and is shown. The
  // stock value counts a negative quantity as 0: -3 pieces at 10 are worth 0, not -30.
  const { name, category, unit, quantity, min, tracked, status, unit_cost: cost, barcode, updated_at } = item;
  // One look gives the chip its label and tone, and colours both the quantity and the bar. The bar
  // ends at twice the critical level: with a minimum of 5 it runs to 10, so the critical level
  // lies in its middle. Items that are not tracked have no bar.
  const look = STATUS_LOOKS[status];
  // The text is relative to the present and so goes stale by itself; useNow is given the function
  // and not a finished text. An empty result becomes a dash.
  const since = useNow(() => formatRelative(updated_at));
  return (
    <Card>
      <View style={styles.head}>
        <View style={styles.names}>
          <Text style={type.heading}>{name}</Text>
          <Text style={type.small}>{category || 'Kategori yok'}</Text>
        </View>
        <ToneChip label={look.label} tone={look.tone} />
      </View>
      <View>
        <View style={styles.quantity}>
          <FitText maxFontSizeMultiplier={1.5} style={[type.hero, styles.figure, { color: look.quantity }]}>
            {formatQty(quantity)}
          </FitText>
          {unit ? <Text style={styles.unit}>{unit}</Text> : null}
        </View>
        <Text style={type.small}>
          {tracked ? `Kritik seviye: ${formatQty(min, unit)}` : 'Kritik seviye tanımlı değil'}
        </Text>
      </View>
      {tracked && <ShareBar value={quantity} max={2 * min} color={look.level} />}
      <View style={styles.facts}>
        <Fact label="Birim maliyet" value={cost == null ? NONE : `${formatMoney(cost)}${unit ? ` / ${unit}` : ''}`} />
        <Fact label="Stok değeri" value={cost == null ? NONE : formatMoney(cost * Math.max(0, quantity))} />
        <Fact label="Barkod" value={barcode || NONE} selectable />
        <Fact label="Güncellendi" value={since || NONE} />
      </View>
      {unsaved && <Text style={styles.unsaved}>{unsaved}</Text>}
      {(can.count || can.move) && busy && <Text style={styles.busy}>Kayıt gönderiliyor…</Text>}
      {can.count && (
        <Button
          title="Sayım yap"
          icon={<ClipboardCheck size={20} color={textOn(accent)} />}
          disabled={busy}
          onPress={onCount}
        />
      )}
      {can.move && (
        <View style={styles.moves}>
          {MOVE_TYPES.map(({ type: one, label, Icon, tone }) => (
            <Button
              key={one}
              title={label}
              size="md"
              variant="secondary"
              icon={<Icon size={18} color={tone} />}
              disabled={busy}
              onPress={() => onMove(one)}
              style={styles.move}
            />
          ))}
        </View>
      )}
    </Card>
  );
}

interface FactProps {
  label: string;
  value: string;
  /**
   * Set for the barcode alone, so that it can be copied.
   */
  selectable?: boolean;
}

function Fact({ label, value, selectable }: FactProps) {
  // With large letters each fact takes a whole row, as two side by side would leave too little
  // width for the figures.
  const large = useLargeLetters();
  return (
    <View style={[styles.fact, large && styles.wide]}>
      <Text numberOfLines={2} style={type.caption}>
        {label}
      </Text>
      <FitText selectable={selectable} style={type.number}>
        {value}
      </FitText>
    </View>
  );
}

/**
 * A basis of 45% puts two facts in a row and leaves room for the gap between them; two of 50% plus
 * the gap would not fit and would wrap. Growing then fills the rest of the row. The name's basis
 * of 190 sends the status chip to a second line when the card is too narrow for both.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.sm },
  names: { flexGrow: 1, flexBasis: 190, gap: 2 },
  quantity: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  figure: { maxWidth: '100%' },
  unit: { ...type.heading, color: colors.textMuted },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  fact: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: '45%',
    gap: 2,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  wide: { flexBasis: '100%' },
  unsaved: { ...type.small, color: colors.dangerText },
  busy: { ...type.caption, textAlign: 'center' },
  moves: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  move: { flexGrow: 1 },
});
