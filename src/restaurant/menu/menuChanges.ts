import { create } from 'zustand';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { Menu, MenuItem } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { whenSignedOut } from '@/api/sessionStore';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { menuKey, type Tenant } from './menuQueries';

const NOTHING: ReadonlySet<number> = new Set();

/** The items that are being marked as sold out or put back on sale, also while the screen is left. */
const switching = create(() => ({ ids: NOTHING }));
whenSignedOut(() => switching.setState({ ids: NOTHING }));

export const useSwitchingItems = (): ReadonlySet<number> => switching(({ ids }) => ids);

function mark(id: number, busy: boolean): void {
  const others = [...switching.getState().ids].filter((one) => one !== id);
  switching.setState({ ids: new Set(busy ? [...others, id] : others) });
}

/**
 * Shows what was changed of an item and nothing else, because the answers to a new price and a sold-out mark can
 * overtake one another.
 */
export async function showChange(tenant: Tenant, id: number, changes: Partial<MenuItem>): Promise<void> {
  const queryKey = menuKey(tenant);
  // A read that began earlier would bring back the old menu.
  await queryClient.cancelQueries({ queryKey, exact: true });
  queryClient.setQueryData<Menu>(
    queryKey,
    (menu) => menu && { ...menu, items: menu.items.map((item) => (item.id === id ? { ...item, ...changes } : item)) },
  );
}

/** After a change, here, for the waiters on this phone and for what the home warns of. The last of several reads for all. */
export function readMenuAgain(tenant: Tenant): void {
  if (switching.getState().ids.size) return;
  void queryClient.invalidateQueries({ queryKey: menuKey(tenant), exact: true });
  invalidateBiz('waiter-catalog', 'menu-runout');
}

/** Marks an item as sold out, or puts it back on sale. */
export async function setOnSale(tenant: Tenant, { id, name }: MenuItem, active: boolean): Promise<void> {
  if (switching.getState().ids.has(id)) return;
  mark(id, true);
  haptic.select();
  const isCurrent = sessionGuard();
  await showChange(tenant, id, { active });
  try {
    const { item } = await getApi().setMenuItemActive(id, active);
    if (!isCurrent()) return;
    await showChange(tenant, id, { active: item.active });
    toast.success(active ? `${name} yeniden satışta` : `${name} bitti olarak işaretlendi`);
  } catch (error) {
    if (!isCurrent()) return;
    await showChange(tenant, id, { active: !active });
    toast.error(errorMessage(error));
  }
  mark(id, false);
  readMenuAgain(tenant);
}
