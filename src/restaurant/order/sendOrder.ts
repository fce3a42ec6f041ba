import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { clientId } from '@/api/ids';
import type { TableAnswer } from '@/api/records/restaurant';
import { sessionGuard } from '@/api/sessionGuard';
import { type CartLine, cartCount, toOrderLines, withoutSent } from '../core/cartRules';
import type { WaiterMenu } from '../core/catalogRules';
import { type OpenOrder, useWaiterCarts } from '../core/waiterCarts';

const uuid4 = clientId;

/** Answers with which the server has decided about the order itself, not about who asks or how often. */
const DECIDED = [404, 409, 422];
const ASK_AGAIN_MS = 800;

type Order = Pick<OpenOrder, 'uuid' | 'lines'>;

/** The lines of an earlier order that the cart still holds, as far as it does. */
const stillIn = (cart: readonly CartLine[], lines: readonly CartLine[]): CartLine[] =>
  lines.flatMap((line) => {
    const now = cart.find(({ key }) => key === line.key);
    return now ? { ...line, qty: Math.min(line.qty, now.qty) } : [];
  });

/**
 * What to send next. Lines that may have arrived already go again under their old key, by which the server knows them:
 * they are never cooked twice. What the waiter has added since is the next order.
 */
function nextOrder(cart: CartLine[], open: OpenOrder | undefined): Order {
  const whole = { uuid: uuid4(), lines: cart };
  if (!open) return whole;
  const again = stillIn(cart, open.lines);
  const unchanged = !withoutSent(cart, open.lines).length && !withoutSent(open.lines, cart).length;
  const known = open.state === 'refused' ? unchanged : again.length > 0;
  return known ? { uuid: open.uuid, lines: again } : whole;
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

/** Sends the cart as it is now. Gives the table as the server answered, and how much was sent. */
export async function sendCart(to: Destination): Promise<{ answer: TableAnswer | null; count: number }> {
  const isCurrent = sessionGuard();
  let rest = useWaiterCarts.getState().carts[to.cart] ?? [];
  const count = cartCount(rest);
  let answer: TableAnswer | null = null;
  while (rest.length && isCurrent()) {
    const order = nextOrder(rest, useWaiterCarts.getState().orders[to.cart]);
    answer = await sendOrder(to, order, isCurrent);
    rest = withoutSent(rest, order.lines);
  }
  return { answer, count };
}

async function sendOrder(to: Destination, order: Order, isCurrent: () => boolean): Promise<TableAnswer> {
  const { orders, set, setOrder } = useWaiterCarts.getState();
  const before = orders[to.cart]?.uuid === order.uuid ? orders[to.cart]?.state : undefined;
  setOrder(to.cart, { ...order, state: 'sending' });
  try {
    const answer = await deliver(to, order, isCurrent);
    set(to.cart, (cart) => withoutSent(cart, order.lines));
    setOrder(to.cart, null);
    return answer;
  } catch (error) {
    setOrder(to.cart, { ...order, state: stateAfter(error, before) });
    throw error;
  }
}

/** A connection that breaks loses answers, too: asking once more under the same key tells whether the order arrived. */
async function deliver({ code, branch, menu }: Destination, { uuid, lines }: Order, isCurrent: () => boolean) {
  const hasOptions = (id: string) => {
    const product = menu?.byId.get(id);
    if (product) return Boolean(product.groups?.length);
    return lines.some(({ productId, options }) => productId === id && options.length > 0);
  };
  const send = () => getApi().waiterOrder(code, toOrderLines(lines, hasOptions), uuid, branch);
  try {
    return await send();
  } catch (error) {
    if (!(error instanceof ApiError && error.code === 'network')) throw error;
    await new Promise((wait) => setTimeout(wait, ASK_AGAIN_MS));
    if (!isCurrent()) throw error;
    return send();
  }
}
