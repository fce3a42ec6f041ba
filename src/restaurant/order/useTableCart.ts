/*
 * Gives a screen the unsent lines of one table with the sums derived from them on each render, and
 * a change function that writes to the shared store under the same key.
 */
import { type CartLine, cartCount, cartQtyByProduct, cartTotal } from '../core/cartRules';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';

/**
 * Shared by tables without a cart, so that lines stays the same array between renders.
 */
const NO_LINES: CartLine[] = [];

/** What the waiter has collected for a table and not sent yet. */
export function useTableCart(code: string) {
  const { tenant, branch } = useWaiterPlace();
  const key = cartKey(tenant, branch, code);
  const lines = useWaiterCarts(({ carts }) => carts[key]) ?? NO_LINES;
  return {
    lines,
    count: cartCount(lines),
    total: cartTotal(lines),
    byProduct: cartQtyByProduct(lines),
    change: (update: (cart: CartLine[]) => CartLine[]) => useWaiterCarts.getState().set(key, update),
  };
}

export type TableCart = ReturnType<typeof useTableCart>;
