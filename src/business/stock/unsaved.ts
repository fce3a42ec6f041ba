import { create } from 'zustand';
import { formatQty } from '@/api/formatters';
import type { StockItemDetail } from '@/api/records/operations';
import { whenSignedOut } from '@/api/sessionStore';
import { stockKey } from './stockBusy';
import type { StockOp } from './stockRules';

interface Unsaved {
  op: StockOp;
  quantity: number;
  /** Finds the write in the item's record. Absent when the server has refused it. */
  look?: (record: StockItemDetail) => unknown;
}

type UnsavedWrites = Readonly<Record<string, Unsaved>>;

interface UnsavedStore {
  writes: UnsavedWrites;
  /** The last one that turned out to be saved after all. */
  arrived?: Unsaved;
}

/**
 * What could not be saved, by branch and item. A notice is gone after seconds, and the next one covers it: whoever
 * counts without a connection has to see later which items are missing.
 */
export const unsavedStore = create<UnsavedStore>()(() => ({ writes: {} }));
whenSignedOut(() => unsavedStore.setState({ writes: {}, arrived: undefined }));

export const SAVED_TITLES: Record<StockOp, string> = {
  count: 'Sayım kaydedildi',
  in: 'Giriş kaydedildi',
  out: 'Çıkış kaydedildi',
  waste: 'Fire kaydedildi',
};

export const FAILED_TITLES: Record<StockOp, string> = {
  count: 'Sayım kaydedilemedi',
  in: 'Giriş kaydedilemedi',
  out: 'Çıkış kaydedilemedi',
  waste: 'Fire kaydedilemedi',
};

export const keepUnsaved = (branch: number, item: number, write: Unsaved): void =>
  unsavedStore.setState(({ writes }) => ({ writes: { ...writes, [stockKey(branch, item)]: write } }));

/** The item has been saved since, or the user has seen the mark and let it be. */
export function forgetUnsaved(branch: number, item: number): void {
  const { [stockKey(branch, item)]: forgotten, ...writes } = unsavedStore.getState().writes;
  if (forgotten) unsavedStore.setState({ writes });
}

/** Lets go of what has been saved after all, and tells what it was. */
export function takeSaved(record: StockItemDetail): Unsaved | null {
  const write = unsavedStore.getState().writes[stockKey(record.branch.id, record.item.id)];
  if (!write?.look?.(record)) return null;
  forgetUnsaved(record.branch.id, record.item.id);
  unsavedStore.setState({ arrived: write });
  return write;
}

export const useUnsaved = (): UnsavedWrites => unsavedStore((state) => state.writes);

/** "Sayım kaydedilemedi: 7 kg", or null. */
export function unsavedText(
  writes: UnsavedWrites,
  branch: number | null | undefined,
  item: { id: number; unit: string | null },
): string | null {
  const write = branch == null ? undefined : writes[stockKey(branch, item.id)];
  return write ? `${FAILED_TITLES[write.op]}: ${formatQty(write.quantity, item.unit)}` : null;
}
