/*
 * Shows one item inside the action sheet, with the earlier quantities as a reminder and a field
 * for the new one. The typed text belongs to the parent: each change is stripped of foreign
 * characters and passed up, and it comes back as "value". On receipt the same text is also read as
 * a number right away, so a deviation from the shipment shows before anything is submitted.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import { formatQty } from '@/api/formatters';
import type { MaterialRequestItem, RequestAction } from '@/api/records/operations';
import { useFormSight } from '@/platform/formSight';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainInput } from '@/ui/uiKit';
import { readQty, typedQty } from '../actionInput';
import { differenceText } from '../requestModel';

/** A unit with more letters than this leaves its number too little room. */
const SHORT_UNIT = 6;

interface QtyLineProps {
  action: RequestAction;
  item: MaterialRequestItem;
  /**
   * The raw text rather than a number, so half-typed input such as "1," survives between key
   * presses.
   */
  value: string;
  fault: string | undefined;
  first: boolean;
  onChange: (text: string) => void;
}

/** One line of the request, with the quantity that the action gives it. */
export function QtyLine({ action, item, value, fault, first, onChange }: QtyLineProps) {
  const { name, unit, quantity, approved_qty, shipped_qty } = item;
  const large = useLargeLetters();
  const line = useRef<ViewInstance>(null);
  useFormSight(line, fault);
  // Each action sees the steps before it: approving shows only what was asked for, receiving up to
  // three quantities. Conditions that fail leave false in the list, which the filter removes
  // before joining.
  const facts = [
    `İstenen ${formatQty(quantity, unit)}`,
    action !== 'approve' && approved_qty !== null && `Onaylanan ${formatQty(approved_qty, unit)}`,
    action === 'receive' && shipped_qty !== null && `Sevk ${formatQty(shipped_qty, unit)}`,
  ].filter(Boolean);
  // Reading depends on the unit: "1.500" is 1.5 for kg but 1500 for boxes, and the comparison has
  // to use the same reading as the submit.
  const difference = action === 'receive' ? differenceText(readQty(value, unit), shipped_qty, unit) : null;
  // The box takes the full width for large letters or a unit of more than six characters, so
  // "mililitre" widens it and "gram" does not. Below it a fault has precedence over the
  // difference, so at most one message is shown.
  return (
    <View ref={line} style={[styles.line, !first && styles.edge]}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={type.bodyStrong}>
            {name}
          </Text>
          <Text style={type.caption}>{facts.join(' · ')}</Text>
        </View>
        <View style={[styles.box, (large || unit.length > SHORT_UNIT) && styles.wide, fault ? styles.wrong : null]}>
          <PlainInput
            value={value}
            onChangeText={(text) => onChange(typedQty(text))}
            keyboardType="decimal-pad"
            selectTextOnFocus
            maxLength={12}
            aria-label={`${name} miktarı`}
            style={styles.input}
          />
          <Text numberOfLines={1} style={styles.unit}>
            {unit}
          </Text>
        </View>
      </View>
      {fault ? (
        <Text accessibilityLiveRegion="polite" style={styles.fault}>
          {fault}
        </Text>
      ) : difference ? (
        <Text style={styles.difference}>Fark: {difference}</Text>
      ) : null}
    </View>
  );
}

/**
 * The texts start from a width of 140 and the box from 156; when the row cannot hold both and the
 * gap, the box wraps below and stays on the right.
 */
const styles = StyleSheet.create({
  line: { gap: 4, paddingVertical: space.md },
  edge: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  row: { ...layout.row, flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.md },
  texts: { flexGrow: 1, flexBasis: 140, gap: 2 },
  box: {
    ...layout.row,
    width: 156,
    gap: 6,
    minHeight: 48,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface2,
  },
  wide: { width: '100%' },
  unit: { ...type.small, maxWidth: '50%' },
  wrong: { borderColor: colors.danger },
  input: { textAlign: 'right', fontWeight: '700', paddingVertical: 10 },
  fault: { ...type.small, color: colors.dangerText, textAlign: 'right' },
  difference: { ...type.small, color: colors.warningText, textAlign: 'right' },
});
