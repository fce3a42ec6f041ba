/*
 * Remembers which items have a write under way, under keys such as "3:100" for branch 3 and item
 * 100. `setBusy` puts a new object into the store instead of changing the old one, so that
 * subscribers notice, and signing out empties it.
 */
import { create } from 'zustand';
import { whenSignedOut } from '@/api/sessionStore';

type MaybeId = number | null | undefined;
type BusyKeys = Readonly<Record<string, true>>;

/** The writes under way, by branch and item. */
export const stockBusyStore = create<{ keys: BusyKeys }>()(() => ({ keys: {} }));
whenSignedOut(() => stockBusyStore.setState({ keys: {} }));

export const stockKey = (branch: number, item: number): string => `${branch}:${item}`;

export const isStockBusy = (keys: BusyKeys, branch: MaybeId, item: MaybeId): boolean =>
  branch != null && item != null && stockKey(branch, item) in keys;

export const isAnyBusy = (): boolean => Object.keys(stockBusyStore.getState().keys).length > 0;

export function setBusy(branch: number, item: number, busy: boolean): void {
  // The key is a flag and not a counter: one call with false clears it, however often it was set.
  const { [stockKey(branch, item)]: _, ...others } = stockBusyStore.getState().keys;
  stockBusyStore.setState({ keys: busy ? { ...others, [stockKey(branch, item)]: true } : others });
}

/** For lists: one subscription for all their rows, which ask `isStockBusy`. */
export const useStockBusyKeys = (): BusyKeys => stockBusyStore((state) => state.keys);

export const useIsStockBusy = (branch: MaybeId, item: MaybeId): boolean =>
  stockBusyStore((state) => isStockBusy(state.keys, branch, item));
