import { create } from 'zustand';
import { getApi } from '@/api/apiFactory';
import { errorMessage, isUnanswered } from '@/api/errors';
import type { MenuItem } from '@/api/records/restaurant';
import { sessionGuard } from '@/api/sessionGuard';
import { whenSignedOut } from '@/api/sessionStore';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { patchItem, readMenuAgain, stopReading } from './menuQueries';

const NOTHING: ReadonlySet<number> = new Set();

/** The items whose change is under way, also while the screen is left. */
const changing = create(() => ({ ids: NOTHING }));
whenSignedOut(() => changing.setState({ ids: NOTHING }));

export const useChangingItems = (): ReadonlySet<number> => changing(({ ids }) => ids);

const isChanging = (id: number) => changing.getState().ids.has(id);

function mark(id: number, busy: boolean): void {
  const others = [...changing.getState().ids].filter((one) => one !== id);
  changing.setState({ ids: new Set(busy ? [...others, id] : others) });
}

/** Marks an item as sold out, or puts it back on sale. */
export async function setOnSale(tenant: number | null, { id, name }: MenuItem, active: boolean): Promise<void> {
  if (isChanging(id)) return;
  mark(id, true);
  haptic.select();
  const isCurrent = sessionGuard();
  let readAgain = await stopReading(tenant);
  patchItem(tenant, id, { active });
  try {
    const { item } = await getApi().setMenuItemActive(id, active);
    if (!isCurrent()) return;
    patchItem(tenant, id, item);
    toast.success(active ? `${name} yeniden satışta` : `${name} bitti olarak işaretlendi`);
    // Waiters on this phone sell what is on sale now.
    invalidateBiz('waiter-catalog');
  } catch (error) {
    if (!isCurrent()) return;
    patchItem(tenant, id, { active: !active });
    toast.error(errorMessage(error));
    readAgain ||= isUnanswered(error);
  } finally {
    if (isCurrent()) mark(id, false);
  }
  if (!readAgain) return;
  readMenuAgain(tenant);
  invalidateBiz('waiter-catalog');
}
