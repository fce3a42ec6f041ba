import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { formatQty } from '@/api/formatters';
import { colors, space, type } from '@/ui/theme';
import type { Shelf } from './CountSheet';
import { stockKey } from './stockBusy';
import { SAVED_TITLES, unsavedStore, unsavedText } from './unsaved';

/** Tells whoever enters something again, where they look, that it could not be saved, or has arrived after all. */
export function UnsavedNote({ branch, item }: Shelf) {
  const { writes, arrived } = unsavedStore();
  const write = branch ? writes[stockKey(branch.id, item.id)] : undefined;
  const [last, setLast] = useState(write);
  if (write && write !== last) setLast(write);
  if (write) return <Text style={[styles.note, styles.lost]}>{unsavedText(writes, branch?.id, item)}</Text>;
  if (!last || last !== arrived) return null;
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.note, styles.arrived]}>
      {/* As long as the text before: the keypad beneath stays in its place. */}
      {`${SAVED_TITLES[last.op]}: ${formatQty(last.quantity, item.unit)}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  note: { ...type.small, textAlign: 'center', paddingHorizontal: space.lg, paddingBottom: space.md },
  lost: { color: colors.dangerText },
  arrived: { color: colors.success },
});
