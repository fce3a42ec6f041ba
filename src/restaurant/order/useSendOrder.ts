import { errorMessage } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { useMountedRef } from '@/services/useMountedRef';
import { haptic } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import type { WaiterMenu } from '../core/catalogRules';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { waiterCatalogKey } from '../core/waiterKeys';
import { sendCart } from './sendOrder';
import { readTableAgain, showTable } from './tableCache';

/** To be read by somebody who is already looking at the next guest. */
const LEFT_STAY_MS = 8000;

/** Sends a table's cart to the kitchen, and tells what is known of the last order. */
export function useSendOrder(code: string, menu: WaiterMenu | undefined) {
  const { tenant, branch } = useWaiterPlace();
  const place = { tenant, branch, code };
  const cart = cartKey(tenant, branch, code);
  const unknown = useWaiterCarts(({ orders }) => orders[cart]?.some(({ state }) => state === 'unknown') ?? false);
  const mounted = useMountedRef();
  // By then the waiter may stand at another table.
  const elsewhere = (text: string) => (mounted.current ? undefined : text);

  const order = useSoleChange(`order of ${cart}`, {
    send: () => sendCart({ cart, code, branch, menu }),
    done({ answer, count, toOthers, earlier }) {
      if (!answer) return;
      showTable(place, answer);
      const title = `Mutfağa gönderildi · ${qtyText(count)} ürün`;
      const doubts = earlier.map(
        (order) => `${qtyText(order.count)} ürün ${order.code} masasına gitmişti. Hesapta yoksa kasaya söyleyin.`,
      );
      if (toOthers) doubts.push(`${code} masasındaki misafirler değişmiş olabilir. Taşındılarsa kasaya söyleyin.`);
      if (doubts.length) {
        haptic.warning();
        toast.show({ kind: 'info', title, body: doubts.join(' '), duration: LEFT_STAY_MS });
      } else {
        haptic.success();
        toast.success(title, elsewhere(`Masa ${code}`));
      }
    },
    failed(error) {
      haptic.error();
      toast.error(errorMessage(error), elsewhere(`Masa ${code}: sipariş gönderilemedi`));
      // What did arrive has to be seen on the table.
      readTableAgain(place);
      // A refused order may hold what has sold out since the menu was read.
      void queryClient.invalidateQueries({ queryKey: waiterCatalogKey(tenant, branch) });
      return false;
    },
  });

  return { sending: order.busy, unknown: unknown && !order.busy, send: () => order.run() };
}
