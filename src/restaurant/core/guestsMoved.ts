import { useEffect, useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { TableAnswer, TableLine, TableList } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { toast } from '@/services/toastStore';
import { cartCount } from './cartRules';
import { useWaiterPlace } from './useWaiterPlace';
import { cartKey, useWaiterCarts } from './waiterCarts';
import { type TablePlace, waiterTableKey } from './waiterKeys';

// The till moves guests to another table, or puts two tables together, while a waiter writes for them. Nobody tells the
// phone: it misses the order where it was, and finds it again by its lines.

const keyOf = ({ tenant, branch, code }: TablePlace) => waiterTableKey(tenant, branch, code);
const cartOf = ({ tenant, branch, code }: TablePlace) => cartKey(tenant, branch, code);
const known = (place: TablePlace) => queryClient.getQueryData<TableAnswer>(keyOf(place));

/** The server closed this table for good, or put it together with another one. */
export const isTableGone = (error: unknown): boolean => error instanceof ApiError && error.status === 404;

/** Whether any of an order still stands among the lines. An empty order has nothing to miss. */
export const staysHere = (order: readonly TableLine[], lines: readonly TableLine[]): boolean =>
  !order.length || order.some(({ id, name }) => lines.some((line) => line.id === id && line.name === name));

/** Whether another table has taken over an order. Ids may repeat from table to table, the time of a line does not. */
const hasTaken = (lines: readonly TableLine[], order: readonly TableLine[]): boolean =>
  order.every(({ id, name, at }) => at && lines.some((line) => line.id === id && line.name === name && line.at === at));

/** Screens that show a table, by the key of its cart. */
const screens = new Map<string, Set<(code: string) => void>>();

/** Orders that stand at no table: the guests have paid. */
const closed = new WeakSet<readonly TableLine[]>();

async function findOrder({ code, branch }: TablePlace, order: readonly TableLine[]): Promise<TableAnswer | null> {
  const { tables } = await getApi().waiterTables(branch);
  const count = Math.round(order.reduce((sum, { qty }) => sum + qty, 0));
  // Moved guests are alone at their new table. Others may have ordered where two tables were put together.
  const likely = tables
    .filter((table) => table.code !== code && table.items > 0)
    .sort((a, b) => Math.abs(a.items - count) - Math.abs(b.items - count));
  for (const table of likely) {
    const answer = await getApi().waiterTable(table.code, branch);
    if (hasTaken(answer.table.lines, order)) return answer;
  }
  return null;
}

/** Takes cart and screens along to where the guests sit now. Fails when that cannot be told yet. */
async function follow(from: TablePlace, order: readonly TableLine[], left: readonly TableLine[]): Promise<void> {
  const cart = cartOf(from);
  const isCurrent = sessionGuard();
  const { carts, orders, move } = useWaiterCarts.getState();
  if (closed.has(order) || !(carts[cart] || screens.has(cart))) return;
  const isSending = () => useWaiterCarts.getState().orders[cart]?.some(({ state }) => state === 'sending');
  if (orders[cart] && isSending()) throw new Error('Sipariş gönderiliyor.');
  const answer = await findOrder(from, order);
  if (!isCurrent()) return;
  if (isSending()) throw new Error('Sipariş gönderiliyor.');
  if (!answer) {
    closed.add(order);
    return;
  }
  const { code } = answer.table;
  const to = { ...from, code };
  const taken = cartCount(useWaiterCarts.getState().carts[cart] ?? []);
  queryClient.setQueryData(keyOf(to), answer);
  move(cart, cartOf(to));
  for (const show of [...(screens.get(cart) ?? [])]) show(code);
  toast.info(
    `Masa ${from.code}, ${code} masasına taşındı`,
    left.length
      ? `${from.code} masasında yeni sipariş de var. Yanlış masadaysa kasaya söyleyin.`
      : taken > 0
        ? 'Göndermediğiniz ürünler de yeni masanın sepetinde.'
        : undefined,
  );
}

/** Reads a table. Its order is followed when the guests have moved. */
export async function readTable(place: TablePlace): Promise<TableAnswer> {
  const order = known(place)?.table.lines ?? [];
  const reading = getApi().waiterTable(place.code, place.branch);
  const lines = await reading.then(
    ({ table }) => table.lines,
    // A failure of another kind tells nothing about the guests.
    (error) => (isTableGone(error) ? [] : order),
  );
  if (!staysHere(order, lines)) await follow(place, order, lines);
  return reading;
}

/** Codes of the tables whose cart holds something. */
export const tablesWithCart = (
  carts: Readonly<Record<string, unknown>>,
  { tenant, branch }: Omit<TablePlace, 'code'>,
): string[] => {
  const start = cartKey(tenant, branch, '');
  return Object.keys(carts).flatMap((key) => (key.startsWith(start) ? key.slice(start.length) : []));
};

/** Looks after carts whose table has become empty or is gone, while nobody has that table open. */
export function followCarts({ tables }: TableList, area: Omit<TablePlace, 'code'>): void {
  for (const code of tablesWithCart(useWaiterCarts.getState().carts, area)) {
    const place = { ...area, code };
    const order = known(place)?.table.lines ?? [];
    if (!order.length || closed.has(order) || tables.some((table) => table.code === code && table.items > 0)) continue;
    // What fails is tried again with the next look at the tables.
    queryClient.fetchQuery({ queryKey: keyOf(place), queryFn: () => readTable(place), staleTime: 0 }).catch(() => {});
  }
}

/** The table where the guests sit for whom a screen was opened. */
export function useGuestsTable(opened: string): string {
  const { tenant, branch } = useWaiterPlace();
  const [code, setCode] = useState(opened);
  const cart = cartKey(tenant, branch, code);
  useEffect(() => {
    const here = screens.get(cart) ?? new Set();
    screens.set(cart, here.add(setCode));
    return () => {
      here.delete(setCode);
      if (!here.size) screens.delete(cart);
    };
  }, [cart]);
  return code;
}
