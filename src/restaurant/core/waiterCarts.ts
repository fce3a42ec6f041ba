import { create } from 'zustand';
import { type SessionState, useSession } from '@/api/sessionStore';
import type { CartLine } from './cartRules';

/** An order that has left the phone, until the server confirms it. */
export interface OpenOrder {
  /** The server takes an order once per key. */
  uuid: string;
  lines: CartLine[];
  /** `refused`: it has surely not arrived. `unknown`: it may have. */
  state: 'sending' | 'unknown' | 'refused';
}

interface WaiterCarts {
  /** What the waiter has not sent yet, by `cartKey`. A table without lines has no entry. */
  carts: Readonly<Record<string, CartLine[]>>;
  orders: Readonly<Record<string, OpenOrder>>;
  /** Changes one table's cart, from the list as it is at this moment. */
  set(key: string, update: (cart: CartLine[]) => CartLine[]): void;
  setOrder(key: string, order: OpenOrder | null): void;
}

export const cartKey = (tenant: number | null | undefined, branch: number | null | undefined, code: string): string =>
  [tenant ?? '', branch ?? '', code].join('|');

function withEntry<Value>(entries: Readonly<Record<string, Value>>, key: string, value: Value | null) {
  const { [key]: _, ...others } = entries;
  return value === null ? others : { ...others, [key]: value };
}

/** The carts of all tables, in memory only. */
export const useWaiterCarts = create<WaiterCarts>()((set) => ({
  carts: {},
  orders: {},
  set: (key, update) =>
    set(({ carts }) => {
      const lines = update(carts[key] ?? []);
      return { carts: withEntry(carts, key, lines.length ? lines : null) };
    }),
  setOrder: (key, order) => set(({ orders }) => ({ orders: withEntry(orders, key, order) })),
}));

const accountOf = ({ me, server, demo }: SessionState) => me && `${demo ? 'demo' : server}|${me.user.id}`;

// Signing out and in again keeps the carts. The next person, perhaps of another business, must not find them.
let owner = accountOf(useSession.getState());
useSession.subscribe((session) => {
  const account = accountOf(session);
  if (!account || account === owner) return;
  owner = account;
  useWaiterCarts.setState({ carts: {}, orders: {} });
});
