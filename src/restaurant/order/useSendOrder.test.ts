/*
 * Checks what the toast tells the waiter after an order has gone out: the bare success title, or
 * that title with a doubt whether the guests at the table have changed. A case begins with what
 * the phone last knew of the table, adds a dish to the cart, sends it, and lets the mocked server
 * answer with the table as it is now. Carts and remembered guests lie in a global store, and
 * answers in the query client, so both are emptied after each test.
 */
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { DiningTableDetail, TableAnswer, TableLine } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { addToCart } from '../core/cartRules';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';
import { useSendOrder } from './useSendOrder';

const mockOrder = jest.fn();
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ waiterOrder: mockOrder }) }));
jest.mock('expo-router', () => ({ useLocalSearchParams: () => ({}) }));

/**
 * The mocked router gives no parameters, so the hook works with null for tenant and branch, and
 * the key has to be built from the same.
 */
const CART = cartKey(null, null, 'A1');
/**
 * A time may follow the name after a space: 'tost 12:00' gives a line with id 'tost' and at
 * '12:00', while 'çay' leaves at undefined. Only null makes the table empty; 0 is already
 * occupied.
 */
const tableWith = (since_min: number | null, ...ids: string[]): TableAnswer => {
  const lines = ids.map((text) => {
    const [name, at] = text.split(' ');
    return { id: name, name, at } as TableLine;
  });
  return {
    table: { code: 'A1', status: since_min === null ? 'empty' : 'occupied', since_min, lines } as DiningTableDetail,
  };
};
const seen = ({ table }: TableAnswer) => ({ table, at: Date.now() });
const line = { productId: 'tost', name: 'tost', unit: 10, qty: 1, note: '', options: [], optionNames: [] };
const add = () => useWaiterCarts.getState().set(CART, (cart) => addToCart(cart, line));

async function send(): Promise<[title: string, told: boolean]> {
  const { result } = renderHook(() => useSendOrder('A1', undefined));
  await act(async () => result.current.send());
  // A plain success toast has no body while the screen is mounted, hence the fallback to false.
  const { title, body } = useToast.getState().current!;
  return [title, body?.startsWith('A1 masasındaki misafirler değişmiş olabilir.') ?? false];
}

afterEach(() => {
  queryClient.clear();
  useWaiterCarts.setState({ carts: {}, orders: {}, guests: {} });
});

// The till moves guests and closes bills without telling the phones.
test.each<[string, TableAnswer | null, TableAnswer, boolean]>([
  ['nobody was known there', tableWith(null), tableWith(0, 'tost'), false],
  ['the table had not been read yet', null, tableWith(3, 'çay', 'tost'), false],
  ['the guests are still there', tableWith(5, 'çay', 'kek'), tableWith(6, 'kek', 'tost'), false],
  ['the guests have ordered for the first time', tableWith(5), tableWith(5, 'tost'), false],
  ['the earlier order is gone', tableWith(5, 'çay', 'kek'), tableWith(0, 'tost'), true],
  ['the same has been ordered anew', tableWith(5, 'tost 12:00'), tableWith(9, 'tost 14:00'), true],
  ['the guests had not ordered, and others came', tableWith(5), tableWith(0, 'tost'), true],
])('an order goes out without a look at its table, and its answer tells when %s', async (_, before, after, told) => {
  useWaiterCarts.getState().keepFor(CART, before ? seen(before) : undefined);
  mockOrder.mockResolvedValue(after);
  add();
  expect(await send()).toEqual(['Mutfağa gönderildi · 1 ürün', told]);
});

test('what is ordered after a lost answer tells that the guests have been moved meanwhile', async () => {
  useWaiterCarts.getState().keepFor(CART, seen(tableWith(null)));
  const silence = new ApiError('', 0, 'timeout');
  mockOrder.mockRejectedValueOnce(silence).mockRejectedValueOnce(silence);
  add();
  await send();
  // The title counts both dishes, the one with the lost answer and this one. The line of 12:00 is
  // missing from the second answer, and that has to raise the doubt.
  add();
  // The server repeats its first answer. Only the second one shows the table as it is.
  mockOrder.mockResolvedValueOnce(tableWith(0, 'tost 12:00')).mockResolvedValueOnce(tableWith(0, 'tost 12:05'));
  expect(await send()).toEqual(['Mutfağa gönderildi · 2 ürün', true]);
});
