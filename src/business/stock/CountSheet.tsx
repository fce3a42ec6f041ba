import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { formatQty } from '@/api/formatters';
import type { BranchRef } from '@/api/records/business';
import type { StockItem } from '@/api/records/operations';
import { colors, space, type } from '@/ui/theme';
import { NumericKeypad, QtyDisplay, Sheet } from '../core/biz';
import { EntryFooter } from './EntryFooter';
import { countEntry } from './entryRules';
import { useIsStockBusy } from './stockBusy';
import { qtyDecimals } from './stockRules';
import { saveCount } from './stockWrites';
import { forgetUnsaved, unsavedText, useUnsaved } from './unsaved';
import { useFreshInput } from './useFreshInput';

interface CountSheetProps {
  visible: boolean;
  branch: BranchRef | null;
  item: StockItem | null;
  onClose: () => void;
}

/** Takes how much of an item lies on the shelf of the branch for which it was opened. */
export function CountSheet({ visible, branch, item, onClose }: CountSheetProps) {
  const [typed, setTyped] = useState('');
  useFreshInput(visible && item ? String(item.id) : null, () => setTyped(''));
  const busy = useIsStockBusy(branch?.id, item?.id);
  const unsaved = useUnsaved();
  if (!item) return <Sheet visible={visible} title="Sayım" onClose={onClose} />;

  const { value, caption } = countEntry(typed, item);
  const lost = unsavedText(unsaved, branch?.id, item);
  const level = item.tracked ? ` · Kritik: ${formatQty(item.min, item.unit)}` : '';
  const close = () => {
    if (branch) forgetUnsaved(branch.id, item.id);
    onClose();
  };
  const save = () => {
    if (!branch || value === null || busy) return;
    close();
    saveCount(branch.id, item, value);
  };

  return (
    <Sheet
      visible={visible}
      title={item.name}
      subtitle={[branch?.name, `Şu an: ${formatQty(item.quantity, item.unit)}${level}`].filter(Boolean).join(' · ')}
      onClose={close}
      sticky={
        <>
          <QtyDisplay value={typed} unit={item.unit} caption={caption} />
          {lost && <Text style={styles.lost}>{lost}</Text>}
        </>
      }
      footer={<EntryFooter busy={busy} disabled={value === null || !branch} onSave={save} />}
    >
      <NumericKeypad value={typed} onChange={setTyped} decimals={qtyDecimals(item.unit)} />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  lost: {
    ...type.small,
    color: colors.dangerText,
    textAlign: 'center',
    paddingHorizontal: space.lg,
    paddingBottom: space.md,
  },
});
