/*
 * Draws one item of the stock list: name and quantity, a line of facts with a status chip, a level
 * bar for tracked items and, if allowed, a count button. The status selects the colours and the
 * chip's label from a shared table. The row keeps no state; saving and unsaved states come in as
 * props, and taps go back to the parent with the item.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatQty, inOneLine } from '@/api/formatters';
import type { StockItem } from '@/api/records/operations';
import { useAccent } from '@/ui/accent';
import { ClipboardCheck } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { ToneChip } from '../core/biz';
import { ShareBar } from '../core/kit/bizCharts';
import { STATUS_LOOKS } from './stockLooks';

interface StockRowProps {
  item: StockItem;
  /** The item is being saved. */
  busy: boolean;
  /** Tells what could not be saved. */
  unsaved: string | null;
  onOpen: (item: StockItem) => void;
  /** Absent when the user may not count. */
  onCount?: (item: StockItem) => void;
}

export function StockRow({ item, busy, unsaved, onOpen, onCount }: StockRowProps) {
  const { name, category, unit, quantity, min, tracked, status } = item;
  const look = STATUS_LOOKS[status];
  const amount = formatQty(quantity, unit);
  // A normal status gets no chip, though its look still colours the amount and the bar.
  const chip = status === 'ok' ? null : look.label;
  // Only the first space is replaced, the one between number and unit, so that "5 kg" does not
  // break across lines. For an untracked item this is false rather than a text.
  const level = tracked && `Kritik: ${formatQty(min, unit).replace(' ', '\u00a0')}`;
  const facts = inOneLine(category, level);
  // An unsaved write takes the place of the facts. The spoken label leaves out what is null, so a
  // normal item reads "Somon, 5 kg". The bar's full length is twice the minimum: with a minimum of
  // 4 kg, a stock of 4 kg fills half of it.
  return (
    <View style={styles.row}>
      <PlainButton
        aria-label={[name, amount, chip, unsaved].filter(Boolean).join(', ')}
        onPress={() => onOpen(item)}
        style={styles.main}
        fade={0.7}
      >
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={[styles.amount, { color: look.quantity }]}>{amount}</Text>
        </View>
        <View style={[styles.line, styles.second]}>
          <Text style={[styles.facts, unsaved !== null && styles.unsaved]}>{unsaved ?? (facts || 'Kategori yok')}</Text>
          {chip && <ToneChip label={chip} tone={look.tone} />}
        </View>
        {tracked && <ShareBar value={quantity} max={2 * min} color={look.level} height={4} />}
      </PlainButton>
      {onCount && <CountButton name={name} busy={busy} onPress={() => onCount(item)} />}
    </View>
  );
}

/**
 * Stands beside the row's main button, not inside it, so counting does not open the item as well.
 * While busy it is disabled and the wheel replaces both icon and word; the fixed width and minimum
 * height keep the row from jumping.
 */
function CountButton({ name, busy, onPress }: { name: string; busy: boolean; onPress: () => void }) {
  const accent = useAccent();
  return (
    <PlainButton
      aria-label={`${name} için sayım yap`}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={styles.count}
      fade={0.7}
    >
      {busy ? <Wheel size="small" color={accent} /> : <ClipboardCheck size={20} color={accent} />}
      {!busy && (
        <Text maxFontSizeMultiplier={1.3} style={styles.countText}>
          Say
        </Text>
      )}
    </PlainButton>
  );
}

/**
 * The amount and chip are pushed to the right by the growing text before them, and by flex-end
 * once they have wrapped.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, gap: space.md, paddingHorizontal: space.lg },
  main: { flex: 1, gap: 6, paddingVertical: space.md },
  // Where one line does not hold both, what stands at the right moves below.
  line: { ...layout.row, flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.sm },
  // The chip comes and goes, and the row keeps its height.
  second: { minHeight: 24 },
  name: { ...type.bodyStrong, flexGrow: 1, maxWidth: '100%' },
  amount: type.number,
  facts: { ...type.caption, flexGrow: 1, flexBasis: 110 },
  unsaved: { color: colors.dangerText },
  count: {
    ...layout.centred,
    width: 56,
    minHeight: 52,
    gap: 2,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
  },
  countText: { ...type.caption, fontWeight: '600', color: colors.textMuted },
});
