import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { clientId } from '@/api/ids';
import type { TableAnswer } from '@/api/records/restaurant';
import { repeated } from '@/services/repeated';
import { toCents } from '../core/amounts';
import { type CartLine, cartCount, stillIn, toOrderLines, withoutSent } from '../core/cartRules';
import type { WaiterMenu } from '../core/catalogRules';
import { type OpenOrder, useWaiterCarts } from '../core/waiterCarts';
import { haveLeft } from './tableGuests';

/** Answers with which the server has decided about the order itself, not about its table, who asks or how often. */
const DECIDED = [409, 422];

type Order = Pick<OpenOrder, 'uuid' | 'lines'>;

/**
 * What to send next. Lines that may have arrived already go again under their old key, by which the server knows them:
 * they are never cooked twice. What the waiter has added since is the next order.
 */
function nextOrder(cart: CartLine[], open: readonly OpenOrder[] = []): Order {
  for (const { uuid, lines, state } of open) {
    const again = stillIn(cart, lines);
    const unchanged = !withoutSent(cart, lines).length && !withoutSent(lines, cart).length;
    if (state === 'refused' ? unchanged : again.length > 0) return { uuid, lines: again };
  }
  return { uuid: clientId(), lines: cart };
}

/** What a failure says about an order, which may have been sent once before. */
export function stateAfter(error: unknown, before: OpenOrder['state'] | undefined): OpenOrder['state'] {
  const status = error instanceof ApiError ? error.status : 0;
  if (status < 400 || status >= 500) return 'unknown';
  return before === 'unknown' && !DECIDED.includes(status) ? 'unknown' : 'refused';
}

interface Destination {
  cart: string;
  code: string;
  branch: number | null;
  menu: WaiterMenu | undefined;
}

interface Sent {
  /** The table as the server answered. */
  answer: TableAnswer | null;
  count: number;
  /** The guests for whom the cart was are no longer there. */
  toOthers: boolean;
  /** What had reached another table before its cart was taken to this one. */
  earlier: { code: string; count: number }[];
}

/** Sends the cart as it is now. */
export async function sendCart(to: Destination): Promise<Sent> {
  const inCart = () => useWaiterCarts.getState().carts[to.cart] ?? [];
  let rest = inCart();
  let count = 0;
  let answer: TableAnswer | null = null;
  let guests = useWaiterCarts.getState().guests[to.cart];
  let toOthers = false;
  const earlier: Sent['earlier'] = [];
  while (rest.length) {
    const order = nextOrder(rest, useWaiterCarts.getState().orders[to.cart]);
    answer = await sendOrder(to, order);
    count = toCents(count + cartCount(order.lines));
    if (answer.table.code === to.code) {
      const now = { table: answer.table, at: Date.now() };
      toOthers ||= guests !== undefined && haveLeft(guests, now);
      guests = now;
    } else earlier.push({ code: answer.table.code, count: cartCount(order.lines) });
    rest = stillIn(inCart(), withoutSent(rest, order.lines));
  }
  return { answer, count, toOthers, earlier };
}

async function sendOrder(to: Destination, order: Order): Promise<TableAnswer> {
  const { carts, orders, set, setOrders } = useWaiterCarts.getState();
  let state = orders[to.cart]?.find(({ uuid }) => uuid === order.uuid)?.state;
  const replace = (...now: OpenOrder[]) =>
    setOrders(to.cart, (open) => [...open.filter(({ uuid }) => uuid !== order.uuid), ...now]);
  // Of the others only those matter that may have arrived and still stand in the cart.
  setOrders(to.cart, (open) =>
    open.filter(({ state, lines }) => state === 'unknown' && stillIn(carts[to.cart] ?? [], lines).length > 0),
  );
  replace({ ...order, state: 'unknown' });
  // By its key the server knows an order that has arrived after all.
  const answer = await repeated(
    () =>
      deliver(to, order).catch((error) => {
        state = stateAfter(error, state);
        replace({ ...order, state });
        throw error;
      }),
    // What has been taken out of the cart meanwhile must not be cooked.
    () => !withoutSent(order.lines, useWaiterCarts.getState().carts[to.cart] ?? []).length,
  );
  set(to.cart, (cart) => withoutSent(cart, order.lines));
  replace();
  return answer;
}

function deliver({ code, branch, menu }: Destination, { uuid, lines }: Order): Promise<TableAnswer> {
  const hasOptions = (id: string) => {
    const product = menu?.byId.get(id);
    if (product) return Boolean(product.groups?.length);
    return lines.some(({ productId, options }) => productId === id && options.length > 0);
  };
  return getApi().waiterOrder(code, toOrderLines(lines, hasOptions), uuid, branch);
}
