/*
 * Lets somebody type a counted quantity on a keypad and hands it over to be saved. The typed text
 * is the only state; countEntry turns it into a value and a caption on each render. Saving closes
 * the sheet first and does not wait for the write, whose progress shows through the busy state of
 * the item.
 */
import { useState } from 'react';
import { formatQty, inOneLine } from '@/api/formatters';
import type { BranchRef } from '@/api/records/business';
import type { StockItem } from '@/api/records/operations';
import { NumericKeypad, QtyDisplay, Sheet } from '../core/biz';
import { EntryFooter } from './EntryFooter';
import { countEntry } from './entryRules';
import { useIsStockBusy } from './stockBusy';
import { qtyDecimals } from './stockRules';
import { saveCount } from './stockWrites';
import { UnsavedNote } from './UnsavedNote';
import { forgetUnsaved } from './unsaved';

/** What a sheet was opened for: another branch may be on screen before it is saved. */
export interface Shelf {
  branch: BranchRef | null;
  item: StockItem;
}

interface CountSheetProps {
  /**
   * Null means that the sheet is closed.
   */
  of: Shelf | null;
  onClose: () => void;
}

/** Takes how much of an item lies on the shelf. */
export function CountSheet({ of, onClose }: CountSheetProps) {
  const [typed, setTyped] = useState('');
  const busy = useIsStockBusy(of?.branch?.id, of?.item.id);
  // Stands after the hooks, because React needs the same hooks in the same order on each render,
  // open or closed.
  if (!of) return <Sheet visible={false} onClose={onClose} />;

  const { branch, item } = of;
  // A value of null means that there is nothing to save yet, and it disables the button.
  const { value, caption } = countEntry(typed, item);
  const level = item.tracked ? ` · Kritik: ${formatQty(item.min, item.unit)}` : '';
  const close = () => {
    setTyped('');
    // Closing by hand also drops what is kept as unsaved for this item in this branch.
    if (branch) forgetUnsaved(branch.id, item.id);
    onClose();
  };
  const save = () => {
    // Repeats the conditions of the button and also narrows branch and value to non-null for the
    // call below.
    if (!branch || value === null || busy) return;
    // Closing comes first, so that its forgetUnsaved cannot wipe anything that saveCount may
    // record. The value was read at render, so clearing the typed text does not touch it.
    close();
    saveCount(branch.id, item, value);
  };

  return (
    <Sheet
      visible
      title={item.name}
      subtitle={inOneLine(branch?.name, `Şu an: ${formatQty(item.quantity, item.unit)}${level}`)}
      onClose={close}
      sticky={
        <>
          <QtyDisplay value={typed} unit={item.unit} caption={caption} />
          <UnsavedNote {...of} />
        </>
      }
      footer={<EntryFooter busy={busy} disabled={value === null || !branch} onSave={save} />}
    >
      <NumericKeypad value={typed} onChange={setTyped} decimals={qtyDecimals(item.unit)} />
    </Sheet>
  );
}
