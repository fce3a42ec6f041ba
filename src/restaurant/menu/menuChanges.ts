import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { Menu, MenuItem } from '@/api/records/restaurant';
import { putAnswer } from '@/api/serverCache';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { choose } from '@/services/lastChoice';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import { menuKey, type Tenant } from './menuQueries';

/**
 * Shows what was changed of an item and nothing else, because the answers to a new price and a sold-out mark can
 * overtake one another.
 */
export const showChange = (tenant: Tenant, id: number, changes: Partial<MenuItem>): void =>
  putAnswer<Menu>(
    menuKey(tenant),
    (menu) => menu && { ...menu, items: menu.items.map((item) => (item.id === id ? { ...item, ...changes } : item)) },
  );

/** After a change: the waiters on this phone sell what the menu says, and the home warns of what is on sale. */
export const tellOfMenu = (): void => invalidateBiz('waiter-catalog', 'menu-runout');

type OnSale = Pick<MenuItem, 'active'>;

/** Marks an item as sold out, or puts it back on sale. */
export function setOnSale(tenant: Tenant, { id, name }: MenuItem, active: boolean): Promise<void> {
  haptic.select();
  return choose<boolean, OnSale, OnSale>(`on sale ${id}`, {
    value: active,
    before: { active: !active },
    meanwhile: { active },
    show: (item) => showChange(tenant, id, { active: item.active }),
    send: async (value) => (await getApi().setMenuItemActive(id, value)).item,
    done() {
      toast.success(active ? `${name} yeniden satışta` : `${name} bitti olarak işaretlendi`);
      tellOfMenu();
    },
    failed(error) {
      toast.error(errorMessage(error));
      tellOfMenu();
    },
  });
}
