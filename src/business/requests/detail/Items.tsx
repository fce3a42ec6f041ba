/*
 * Shows each item of a request with the quantity asked for and, as far as they are known, those
 * approved, shipped and received. Items only walks the list; Item decides which stages to show and
 * whether to mark the line. A difference between received and shipped is the one thing that
 * changes its look, through the tint, the edge of the last stage and a line of text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatQty } from '@/api/formatters';
import type { MaterialRequestItem } from '@/api/records/operations';
import { alpha, colors, radius, space, type } from '@/ui/theme';
import { differenceText } from '../requestModel';

/** The requested products, with what became of them on their way. */
export const Items = ({ items }: { items: MaterialRequestItem[] }) => (
  <View>
    {items.map((item, index) => (
      <Item key={item.id} item={item} first={index === 0} />
    ))}
  </View>
);

/**
 * "first" drops the dividing line above the top item, where the card's title already stands.
 */
function Item({ item, first }: { item: MaterialRequestItem; first: boolean }) {
  const { name, unit, quantity, approved_qty, shipped_qty, received_qty, line_note } = item;
  // Compares the receipt with what was shipped, not with what was asked for or approved. Null
  // means there is nothing to report, and the marks below all depend on it.
  const difference = differenceText(received_qty, shipped_qty, unit);
  // Only null drops a stage; a quantity of 0 stays, since shipping nothing is a result too. With
  // 10 approved, 0 shipped and null received, the chips "Onay" and "Sevk" appear and "Teslim" does
  // not.
  const stages = [
    { word: 'Onay', qty: approved_qty, differs: false },
    { word: 'Sevk', qty: shipped_qty, differs: false },
    { word: 'Teslim', qty: received_qty, differs: difference !== null },
  ].filter(({ qty }) => qty !== null);
  return (
    <View style={[styles.item, !first && styles.line, difference !== null && styles.differs]}>
      <View style={styles.head}>
        <Text style={[type.bodyStrong, styles.name]}>{name}</Text>
        <Text style={styles.asked}>{formatQty(quantity, unit)}</Text>
      </View>
      {stages.length > 0 && (
        <View style={styles.stages}>
          {stages.map(({ word, qty, differs }) => (
            <Text key={word} style={[styles.stage, differs && styles.warnEdge]}>
              {word} <Text style={[styles.stageQty, differs && styles.warning]}>{formatQty(qty, unit)}</Text>
            </Text>
          ))}
        </View>
      )}
      {difference !== null && <Text style={styles.difference}>Fark: {difference} (sevk edilene göre)</Text>}
      {line_note && <Text style={styles.note}>“{line_note}”</Text>}
    </View>
  );
}

/**
 * In "differs" the negative margin equals the padding, so the tinted area reaches further out
 * while the text stays in line with the other items.
 */
const styles = StyleSheet.create({
  item: { gap: 6, paddingVertical: space.md },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  differs: {
    marginHorizontal: -space.sm,
    paddingHorizontal: space.sm,
    borderRadius: radius.sm,
    backgroundColor: alpha(colors.warning, 0.08),
  },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: space.sm },
  name: { flexGrow: 1, flexBasis: 120 },
  asked: { ...type.number, marginLeft: 'auto', color: colors.textMuted },
  stages: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  stage: {
    ...type.caption,
    paddingVertical: 3,
    paddingHorizontal: 8,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  stageQty: { fontWeight: '700', color: colors.text },
  warnEdge: { borderColor: alpha(colors.warning, 0.6) },
  warning: { color: colors.warningText },
  difference: { ...type.small, fontWeight: '700', color: colors.warningText },
  note: { ...type.small, fontStyle: 'italic' },
});
