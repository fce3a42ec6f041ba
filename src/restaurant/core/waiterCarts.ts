import { create } from 'zustand';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { type SessionState, useSession } from '@/api/sessionStore';
import { addToCart, type CartLine, stillIn, withoutSent } from './cartRules';

/** An order that has left the phone, until the server confirms it. */
export interface OpenOrder {
  /** The server takes an order once per key. */
  uuid: string;
  lines: CartLine[];
  /** `refused`: it has surely not arrived. `unknown`: it may have. */
  state: 'unknown' | 'refused';
}

/** A table as it was read at a moment, by the phone's clock. */
export interface SeenTable {
  table: DiningTableDetail;
  at: number;
  /** The waiter has said that the cart stays at their emptied table, which holds until somebody sits down there. */
  stays?: boolean;
}

interface WaiterCarts {
  /** What the waiter has not sent yet, by `cartKey`. A table without lines has no entry. */
  carts: Readonly<Record<string, CartLine[]>>;
  /** Orders of a cart that the server has not confirmed. */
  orders: Readonly<Record<string, OpenOrder[]>>;
  /** For whom each cart is: its table as it was last read while they sat there. */
  guests: Readonly<Record<string, SeenTable | undefined>>;
  /** Changes one table's cart, from the list as it is at this moment. */
  set(key: string, update: (cart: CartLine[]) => CartLine[]): void;
  setOrders(key: string, update: (orders: OpenOrder[]) => OpenOrder[]): void;
  keepFor(key: string, guests: SeenTable | undefined): void;
  /** Puts lines of one table's cart into another's, with what is known of its orders. */
  move(from: string, to: string, lines: readonly CartLine[]): void;
}

export const cartKey = (tenant: number | null | undefined, branch: number | null | undefined, code: string): string =>
  [tenant ?? '', branch ?? '', code].join('|');

function withList<Item>(lists: Readonly<Record<string, Item[]>>, key: string, list: Item[]) {
  const { [key]: _, ...others } = lists;
  return list.length ? { ...others, [key]: list } : others;
}

/** The carts of all tables, in memory only. */
export const useWaiterCarts = create<WaiterCarts>()((set) => ({
  carts: {},
  orders: {},
  guests: {},
  set: (key, update) => set(({ carts }) => ({ carts: withList(carts, key, update(carts[key] ?? [])) })),
  setOrders: (key, update) => set(({ orders }) => ({ orders: withList(orders, key, update(orders[key] ?? [])) })),
  keepFor: (key, seen) => set(({ guests }) => ({ guests: { ...guests, [key]: seen } })),
  move: (from, to, lines) =>
    set(({ carts, orders, guests }) => {
      const here = carts[from] ?? [];
      const open = orders[from] ?? [];
      // By its key the server's answer finds a line that may have been sent: it is no part of another one.
      const isOpen = ({ key }: CartLine) => open.some(({ lines }) => lines.some((line) => line.key === key));
      const cart = stillIn(here, lines).reduce<CartLine[]>(
        (present, line) => (isOpen(line) ? present.concat(line) : addToCart(present, line)),
        carts[to] ?? [],
      );
      return {
        carts: withList(withList(carts, from, withoutSent(here, lines)), to, cart),
        orders: withList(withList(orders, from, []), to, [...(orders[to] ?? []), ...open]),
        // The waiter has chosen for each table what is for those who sit there now.
        guests: { ...guests, [from]: undefined, [to]: undefined },
      };
    }),
}));

const accountOf = ({ me, server, demo }: SessionState) => me && `${demo ? 'demo' : server}|${me.user.id}`;

// Signing out and in again keeps the carts. The next person, perhaps of another business, must not find them.
let owner = accountOf(useSession.getState());
useSession.subscribe((session) => {
  const account = accountOf(session);
  if (!account || account === owner) return;
  owner = account;
  useWaiterCarts.setState({ carts: {}, orders: {}, guests: {} });
});
